#include "px/attributes/plain_setters.h"

#include "core/numbers.h"
#include "px/px_enumerations.h"
#include "toolkit/geometry.h"

namespace sarvik {

void BooleanPropertySetter::setPxAttributeForComponent(Object& component, Name attribute,
                                                       const Value& value) const {
  component.set(attribute, value.toText() == u"true");
}

void BooleanPropertySetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                                        const QString& text) const {
  descriptor.propertyDescriptors[attribute] = text == u"true";
}

void SimplePropertySetter::setPxAttributeForComponent(Object& component, Name attribute,
                                                      const Value& value) const {
  component.set(target_ ? target_ : attribute, value);
}

void SimplePropertySetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                                       const QString& text) const {
  descriptor.propertyDescriptors[target_ ? target_ : attribute] = text;
}

void LayoutSetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name,
                                               const QString& text) const {
  const Name inPixels[] = {"x"_n, "y"_n, "width"_n, "height"_n};
  const Name inPercent[] = {"percentX"_n, "percentY"_n, "percentWidth"_n, "percentHeight"_n};
  QStringList parts = text.split(u',');
  if (parts.size() < 4) return;
  for (int i = 0; i < 4; ++i) {
    if (parts[i].contains(u"pref")) continue;
    const Name property = parts[i].contains(u'%') ? inPercent[i] : inPixels[i];
    descriptor.propertyDescriptors[property] = parseFloat(parts[i].remove(u'%'));
  }
}

void ViewSizeSetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                                 const QString& text) const {
  const QStringList parts = text.split(u',');
  if (parts.size() != 2) return;
  descriptor.propertyDescriptors[attribute] =
      make<Rectangle>(QRectF(0, 0, parseFloat(parts[0]), parseFloat(parts[1])));
}

void MarginSetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                               const QString& text) const {
  const QStringList parts = text.split(u' ');
  if (parts.size() != 4) return;
  const QPointF topLeft(parseFloat(parts[3]), parseFloat(parts[0]));
  const QPointF bottomRight(parseFloat(parts[1]), parseFloat(parts[2]));
  descriptor.propertyDescriptors[attribute] = make<Rectangle>(QRectF(topLeft, bottomRight));
}

void ScrollPolicySetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                                     const QString& text) const {
  const Name property = attribute == "hpolicy"_n ? "horizontalScrollPolicy"_n : "verticalScrollPolicy"_n;
  if (text == PxBorderPolicy::ALWAYS)
    descriptor.propertyDescriptors[property] = "on";
  else
    descriptor.propertyDescriptors[property] = text == PxBorderPolicy::AS_NEEDED ? "auto" : "off";
}

}  // namespace sarvik
