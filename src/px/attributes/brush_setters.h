#pragma once

#include "px/attributes/base_visual_setter.h"
#include "toolkit/vector/px_pen.h"

namespace sarvik {

// A brush text, as a PxBackgroundSkin.
class BackgroundSetter : public BaseVisualSetter {
 public:
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

// A border text, as a PxBorderSkin; an empty one too.
class BorderSetter : public BaseVisualSetter {
 public:
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

// A pen text, as a PxPen: "2 capRound joinBevel dash(8,2)".
class PenSetter : public BaseVisualSetter {
 public:
  static Ref<PxPen> decodeFromString(const QString& text);
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

}  // namespace sarvik
