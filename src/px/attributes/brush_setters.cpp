#include "px/attributes/brush_setters.h"

#include "core/numbers.h"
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

Ref<PxPen> PenSetter::decodeFromString(const QString& text) {
  const QStringList parts = text.split(u' ');
  auto pen = make<PxPen>();
  pen->setWeight(parseFloat(parts.first()));
  for (const QString& token : parts.mid(1)) {
    if (token == u"capButt") pen->setCaps(QStringLiteral("none"));
    if (token == u"capSquare") pen->setCaps(QStringLiteral("square"));
    if (token == u"capRound") pen->setCaps(QStringLiteral("round"));
    if (token == u"joinMiter") pen->setJoints(QStringLiteral("miter"));
    if (token == u"joinRound") pen->setJoints(QStringLiteral("round"));
    if (token == u"joinBevel") pen->setJoints(QStringLiteral("bevel"));
    if (token == u"dash(8,2)") pen->setType(PxPen::PT_DASHED);
    if (token == u"dash(2,2)") pen->setType(PxPen::PT_DOTTED);
  }
  return pen;
}

void PenSetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                            const QString& text) const {
  if (!text.isEmpty()) descriptor.propertyDescriptors[attribute] = decodeFromString(text);
}

}  // namespace sarvik
