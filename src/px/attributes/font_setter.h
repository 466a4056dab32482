#pragma once

#include "px/attributes/base_visual_setter.h"

namespace sarvik {

// A font text, "bold italic 12pt Tahoma", as the text styles of the element.
class FontSetter : public BaseVisualSetter {
 public:
  // Style by style. Size and family are there only when the text has a size.
  static Ref<Record> decodeFromString(const QString& text);
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

// The same styles as one property, for widgets that hand them on.
class FontPropertySetter : public FontSetter {
 public:
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

}  // namespace sarvik
