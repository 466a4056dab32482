/*
 * Holds the text work behind the values: escaping strings and splitting number tokens into digits
 * and unit. It also keeps the shared instances, made on first use, that the scanner hands out for
 * fixed words.
 */
#include "connectors/skyspark/zinc_values.h"

#include <QVarLengthArray>
#include <cmath>

#include "core/error.h"
#include "core/numbers.h"

namespace sarvik {

namespace {

// A backslash and the character of the second text stand for the one at that place in the first.
constexpr QStringView escapedCharacters = u"\"'`$\\\b\f\n\r\t";
// Both texts must keep the same length and order, since a place found in one is used in the other.
constexpr QStringView escapeLetters = u"\"'`$\\bfnrt";

bool isUnitCharacter(QChar c) {
  return c.unicode() > 128 || c.isLetter() || QStringView(u"@_/%").contains(c);
}

// Cuts from the end, so the "e" of an exponent survives: "1e5kW" leaves "1e5".
QStringView withoutUnit(QStringView token) {
  while (!token.isEmpty() && isUnitCharacter(token.back())) token.chop(1);
  return token;
}

// Underscores only group digits, so "1_000kW" is 1000. What is no number counts as 0.
double numberOfToken(QStringView token) {
  QVarLengthArray<QChar, 32> digits;
  for (const QChar c : withoutUnit(token))
    if (c != u'_') digits.append(c);
  const double number = parseFloat(QStringView(digits.data(), digits.size()));
  return std::isnan(number) ? 0 : number;
}

}  // namespace

QString SStr::escape(const QString& text, QChar wrapper) {
  QString escaped(wrapper);
  for (const QChar c : text) {
    if (const qsizetype place = escapedCharacters.indexOf(c); place >= 0)
      escaped.append(u'\\').append(escapeLetters[place]);
    else if (c < u' ')
      escaped += QString::asprintf("\\u%04x", c.unicode());
    else
      escaped += c;
  }
  return escaped + wrapper;
}

QString SStr::unescape(QStringView text) {
  // An empty text gives "" and not null, because readDisplay uses null for a missing text.
  if (!text.contains(u'\\')) return text.isEmpty() ? QStringLiteral("") : text.toString();
  QString plain;
  for (qsizetype at = 0; at < text.size(); ++at) {
    // A backslash at the very end has nothing to escape and is kept.
    if (text[at] != u'\\' || at + 1 == text.size()) {
      plain += text[at];
      continue;
    }
    const QChar letter = text[++at];
    if (const qsizetype place = escapeLetters.indexOf(letter); place >= 0) {
      plain += escapedCharacters[place];
    } else if (letter == u'u') {
      // Here `at` stands on the "u", so the last of the four digits is at + 4 and must lie within
      // the text.
      if (at + 4 >= text.size())
        throw Error(QStringLiteral("Unexpected end of input.  Expecting 4 hex digits after \\u."));
      plain += QChar(char16_t(toUInt32(parseInt(text.sliced(at + 1, 4), 16))));
      at += 4;
    } else {
      // "\/" becomes "/"; other unknown pairs keep their backslash, so "\x" stays as it is.
      if (letter != u'/') plain += u'\\';
      plain += letter;
    }
  }
  return plain;
}

// The base is built first, so raw already holds the text; the token has been moved from by then.
SNumber::SNumber(QString token) : BaseZincData(std::move(token)), val(numberOfToken(raw)) {}

SNumber::SNumber(double number) : BaseZincData(QStringLiteral("")), val(number) {}

QString SNumber::unit() const {
  return raw.mid(withoutUnit(raw).size());
}

QString SNumber::disp() const {
  return unit().isEmpty() ? toString() : toString() + u' ' + unit();
}

QString SNumber::toString() const {
  return numberToText(val);
}

QString SNumber::toZinc() const {
  // A number that was read goes back letter for letter, with its unit and underscores. One made
  // from a double has an empty raw and is written from val.
  if (!raw.isEmpty()) return raw;
  if (std::isinf(val)) return val > 0 ? QStringLiteral("INF") : QStringLiteral("-INF");
  return toString();
}

const ZincValue& SNumber::nan() {
  static const ZincValue shared = std::make_shared<SNumber>(qQNaN());
  return shared;
}

const ZincValue& SNumber::inf() {
  static const ZincValue shared = std::make_shared<SNumber>(qInf());
  return shared;
}

const ZincValue& SNumber::ninf() {
  static const ZincValue shared = std::make_shared<SNumber>(-qInf());
  return shared;
}

const ZincValue& SBool::of(bool truth) {
  static const ZincValue yes = std::make_shared<SBool>("T"), no = std::make_shared<SBool>("F");
  return truth ? yes : no;
}

const ZincValue& SNull::val() {
  static const ZincValue shared = std::make_shared<SNull>();
  return shared;
}

// SRecord::isPoint compares addresses with this instance, so markers have to come from here; one
// made separately would not count.
const ZincValue& SMarker::val() {
  static const ZincValue shared = std::make_shared<SMarker>();
  return shared;
}

const ZincValue& SRemove::val() {
  static const ZincValue shared = std::make_shared<SRemove>();
  return shared;
}

const ZincValue& SBin::val() {
  static const ZincValue shared = std::make_shared<SBin>("Bin");
  return shared;
}

}  // namespace sarvik
