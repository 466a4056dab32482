/*
 * Draws a component scaled into a picture of fixed size, keeping its proportions and centring it
 * along its shorter side. When nothing can be rendered, a transparent picture of the same size is
 * returned.
 */
#include "runtime/pictures/component_icon.h"

#include "toolkit/node.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

QImage createIconForComponent(const Node& component, QSize size) {
  constexpr double margin = 1;
  const double width = component.width(), height = component.height(), longest = std::max(width, height);
  // A component of 200 by 100 in 32 by 32 gets 30 / 200 = 0.15, and y = (32 - 2 - 15) / 2 = 7.5.
  const double scale = longest > 0 ? (size.width() - 2 * margin) / longest : 0;
  const double x = height > width ? (size.width() - 2 * margin - width * scale) / 2 : 0;
  const double y = width > height ? (size.height() - 2 * margin - height * scale) / 2 : 0;
  const QImage icon =
      renderToImage(component, size, QTransform::fromTranslate(x + margin, y + margin).scale(scale, scale));
  if (!icon.isNull()) return icon;
  QImage empty(size, QImage::Format_ARGB32_Premultiplied);
  empty.fill(Qt::transparent);
  return empty;
}

}  // namespace sarvik
