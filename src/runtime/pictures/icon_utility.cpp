#include "runtime/pictures/icon_utility.h"

#include "core/factory.h"
#include "toolkit/images/image.h"

namespace sarvik::IconUtility {

namespace {
struct ProductIcon {
  QString address;
  Value icon;
};
ProductIcon& productIcon() {
  static auto& icon = *new ProductIcon;
  return icon;
}
}  // namespace

void setProductIcon(const QString& ord, const Value& icon) {
  productIcon() = {ord.isEmpty() ? QString() : QStringLiteral("ord?") + ord, icon};
}

Value getClass(const Value& source, double width, double height) {
  if (!source.isText()) return source;
  const QString address = source.toText();
  if (address.isEmpty()) return nullptr;
  const auto& [own, icon] = productIcon();
  if (!own.isNull() && address.contains(own)) return icon;
  return make<ClassFactory>(Image::staticClass(),
                            Record::of({{"source", source}, {"width", width}, {"height", height}}));
}

}  // namespace sarvik::IconUtility
