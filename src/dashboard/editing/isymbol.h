#pragma once

#include <QString>

namespace sarvik {

class ClassInfo;

// A group that is an instance of a widget of the editor's palette.
class ISymbol {
 public:
  static const ClassInfo& staticClass();
  virtual ~ISymbol() = default;

  virtual bool symbolMode() const = 0;  // the content is built from the widget's markup
  virtual void setSymbolMode(bool symbol) = 0;
  virtual bool symbolJustCreated() const = 0;
  virtual void setSymbolJustCreated(bool created) = 0;
  virtual QString widgetUid() const = 0;
  virtual void setWidgetUid(const QString& id) = 0;
  virtual void needUpdate() = 0;  // the content becomes the widget's, and that of its other instances
};

}  // namespace sarvik
