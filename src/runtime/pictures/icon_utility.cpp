/*
 * Turns an icon source into something that can be shown: values other than text pass through,
 * empty text gives null, and an address gives either the built-in icon or a factory of images with
 * the wanted size.
 */
#include "runtime/pictures/icon_utility.h"

#include "core/factory.h"
#include "runtime/settings/settings.h"
#include "toolkit/images/image.h"

namespace sarvik::IconUtility {

Value getClass(const Value& source, double width, double height) {
  if (!source.isText()) return source;
  const QString address = source.toText();
  if (address.isEmpty()) return nullptr;
  if (address.contains(QStringLiteral("ord?") + SarvikSettings::absoluteDefaultIconPath))
    return SarvikSettings::icon();
  return make<ClassFactory>(
      Image::staticClass(),
      Record::of({{"source", source}, {"width", width}, {"height", height}, {"maintainAspectRatio", false}}));
}

}  // namespace sarvik::IconUtility
