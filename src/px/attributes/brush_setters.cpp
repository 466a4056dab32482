#include "px/attributes/brush_setters.h"

#include "px/brushes/px_border_skin.h"

namespace sarvik {

void BackgroundSetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                                   const QString& text) const {
  if (!text.isEmpty()) descriptor.propertyDescriptors[attribute] = PxBackgroundSkin::of(text);
}

void BorderSetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                               const QString& text) const {
  descriptor.propertyDescriptors[attribute] = PxBorderSkin::of(text);
}

}  // namespace sarvik
