/*
 * Renders a node at the density of the screen and wraps the image in a bitmap measured in the
 * node's units. Likeness takes such a picture once, in its constructor, and from then on just
 * stretches it.
 */
#include "docking/effects/snapshot.h"

#include "core/class_info.h"
#include "docking/effects/effect_component.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/painting/painting.h"
#include "toolkit/painting/pixels.h"

namespace sarvik {

KV_REGISTER(Likeness, Component, "net.pranto.mx.dockable");

Ref<Bitmap> snapshotOf(const Node& node, const QRectF& area) {
  const double density = Painting::instance().pixelRatio();
  const QSize pixels(toPixel(area.width() * density), toPixel(area.height() * density));
  if (pixels.isEmpty()) return nullptr;
  // The corner of the area moves to the origin before the scaling, so the shift is in the node's
  // units. At density 2 an area of 100 by 50 becomes 200 by 100 pixels.
  const QImage image = renderToImage(
      node, pixels,
      QTransform::fromTranslate(-area.x(), -area.y()) * QTransform::fromScale(density, density));
  if (image.isNull()) return nullptr;
  auto bitmap = make<Bitmap>(make<ImageData>(image));
  bitmap->setWidth(area.width());
  bitmap->setHeight(area.height());
  return bitmap;
}

Likeness::Likeness(const Component& source) {
  setMouseEnabled(false);
  setMouseChildren(false);
  const Ref<Node> picture = snapshotOf(source, QRectF(QPointF(), source.ownSize()));
  raw_ = addChrome(picture ? picture : Ref<Node>(make<EffectComponent>()));
}

void Likeness::place(const QRectF& area) {
  move(area.x(), area.y());
  setWidth(area.width());
  setHeight(area.height());
}

void Likeness::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  // A default constructed likeness has no picture to stretch.
  if (!raw_) return;
  raw_->setWidth(size.width());
  raw_->setHeight(size.height());
}

}  // namespace sarvik
