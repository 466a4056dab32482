#pragma once

#include "core/object.h"
#include "toolkit/text/text_format.h"

namespace sarvik {

// A text format as a widget holds it in a property.
class WidgetTextFormat : public Object {
 public:
  explicit WidgetTextFormat(const TextFormat& format = {}) : format(format) {}
  TextFormat format;
};

// The same as dashboards hold it, field by field.
class TextFormatProxy : public Object {
  KV_OBJECT(TextFormatProxy)
  KV_MEMBER(QString, font, setFont)
  KV_MEMBER(double, size, setSize, 12)
  KV_MEMBER(uint32_t, color, setColor, 0)
  KV_MEMBER(QString, align, setAlign)
  KV_MEMBER(double, letterSpacing, setLetterSpacing, 0)
  KV_MEMBER(bool, bold, setBold, false)
  KV_MEMBER(bool, italic, setItalic, false)
  KV_MEMBER(bool, underline, setUnderline, false)

 public:
  Object* parent() const { return parent_; }
  void setParent(Object* parent) { parent_ = parent; }

 private:
  WeakRef<Object> parent_;
};

}  // namespace sarvik
