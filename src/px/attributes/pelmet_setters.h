#pragma once

#include "px/attributes/base_visual_setter.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

// Stores a brush text as it is. Whoever receives it decodes it, since a picture is looked for in that
// document.
class BrushTextSetter : public BaseVisualSetter {
 public:
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

class PelmetFillSetter : public BrushTextSetter {
 public:
  static Ref<IFill> decodeFromString(const QString& text, Object* component);  // none for what is no brush
};

class PelmetStrokeSetter : public BrushTextSetter {
 public:
  static Ref<IStroke> decodeFromString(const QString& text, Object* component);
};

}  // namespace sarvik
