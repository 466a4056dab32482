/*
 * Gives each kind of Zinc value its forms for computing, showing, filling cells and writing back.
 * BaseZincData answers all of them from one text, and the classes below override the answers that
 * differ. Values are shared through ZincValue, pointers to const, so one instance can stand in
 * many cells.
 */
#pragma once

#include <memory>

#include "core/value.h"

namespace sarvik {

// What every value of a Zinc grid answers. None changes after it is made.
class IZincData {
 public:
  virtual ~IZincData() = default;
  virtual Value value() const = 0;  // for computations
  virtual QString disp() const = 0;
  virtual QString toolTip() const = 0;   // null without one
  virtual QString toString() const = 0;  // what fills cells
  virtual QString toZinc() const = 0;
};
using ZincValue = std::shared_ptr<const IZincData>;

// A value that is the text which it was read from.
class BaseZincData : public IZincData {
 public:
  explicit BaseZincData(QString text) : raw(std::move(text)) {}
  Value value() const override { return raw; }
  QString disp() const override { return raw; }
  QString toolTip() const override { return {}; }
  // Goes through the virtual disp(), so a class that overrides disp() changes its cells too,
  // unless it overrides toString() as SNumber, SMarker and SRef do.
  QString toString() const override { return disp(); }
  QString toZinc() const override { return raw; }

  const QString raw;
};

// Here raw is the text without quotes and escapes, so toZinc has to put them back: a"b is written
// as "a\"b".
class SStr : public BaseZincData {
 public:
  using BaseZincData::BaseZincData;
  QString toolTip() const override { return raw; }
  QString toZinc() const override { return escape(raw); }

  static QString escape(const QString& text, QChar wrapper = u'"');
  static QString unescape(QStringView text);  // without its quotes; a cut-off "\u" is an Error
};

// The unit counts in some answers only: "12.5kW" computes as 12.5, is shown as "12.5 kW", fills a
// cell with "12.5" and is written as "12.5kW".
class SNumber : public BaseZincData {
 public:
  explicit SNumber(QString token);  // "12.5kW"; a word is 0 with itself as the unit
  explicit SNumber(double number);
  static const ZincValue& nan();
  static const ZincValue& inf();
  static const ZincValue& ninf();

  QString unit() const;
  Value value() const override { return val; }
  QString disp() const override;
  QString toolTip() const override { return raw; }
  QString toString() const override;
  QString toZinc() const override;

  const double val;
};

class SBool : public BaseZincData {
 public:
  using BaseZincData::BaseZincData;
  static const ZincValue& of(bool truth);
  // Whatever is not exactly "T" is false.
  Value value() const override { return raw == u"T"; }
  QString disp() const override { return value().toText(); }
};

// Shows as an empty text, so the tooltip is what tells it from an empty string on the screen.
class SNull : public BaseZincData {
 public:
  SNull() : BaseZincData(QStringLiteral("N")) {}
  static const ZincValue& val();
  Value value() const override { return nullptr; }
  QString disp() const override { return QStringLiteral(""); }
  QString toolTip() const override { return QStringLiteral("Null"); }
};

// Four answers differ: true for computing, "O" on show, "true" in cells and "M" in Zinc.
class SMarker : public BaseZincData {
 public:
  SMarker() : BaseZincData(QStringLiteral("M")) {}
  static const ZincValue& val();
  Value value() const override { return true; }
  QString disp() const override { return QStringLiteral("O"); }
  QString toString() const override { return QStringLiteral("true"); }
};

// Takes a tag off a record.
class SRemove : public BaseZincData {
 public:
  // Computes and shows like SNull; the letter written to Zinc tells the two apart.
  SRemove() : BaseZincData(QStringLiteral("R")) {}
  static const ZincValue& val();
  Value value() const override { return nullptr; }
  QString disp() const override { return QStringLiteral(""); }
};

// The scanner passes the whole token, brackets included, so raw is already valid Zinc and toZinc
// needs no override.
class SBin : public BaseZincData {
 public:
  using BaseZincData::BaseZincData;  // "Bin(text/plain)"
  static const ZincValue& val();
};

class SUri : public BaseZincData {
 public:
  using BaseZincData::BaseZincData;
  // The wrapper is a backquote, the character by which readScalar knows a URI.
  QString toZinc() const override { return SStr::escape(raw, u'`'); }
};

// Expects the text between the brackets, as readCoordinate cuts it out; toZinc adds them again.
class SCoord : public BaseZincData {
 public:
  using BaseZincData::BaseZincData;  // "37.55,-77.45"
  QString toZinc() const override { return "C(" + raw + u')'; }
};

// The id comes without its "@", which toZinc puts back. The display text serves disp() alone: `@a
// "Office"` shows "Office", but fills cells with "a" and is written as "@a".
class SRef : public BaseZincData {
 public:
  explicit SRef(QString id, QString text = {}) : BaseZincData(std::move(id)), display(std::move(text)) {}
  QString disp() const override { return display.isEmpty() ? raw : display; }
  QString toString() const override { return raw; }
  QString toZinc() const override { return u'@' + raw; }

  const QString display;
};

}  // namespace sarvik
