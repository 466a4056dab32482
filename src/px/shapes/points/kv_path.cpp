/*
 * Draws a path from its geometry text and stretches it to the component's size. Everything rests
 * on farCorner, the bottom right of the unscaled figure: doAutoSize takes it as size, and
 * updateDisplay divides by it.
 */
#include "px/shapes/points/kv_path.h"

namespace sarvik {

KV_REGISTER(KvPath, PxPath, "com.tolvane.sarvik.components.shapes")
    .element("componentsShapes", "KvPath")
    .implements<IAutoSize>()
    .include(addPointShapeMembers)
    .method("doAutoSize", &KvPath::doAutoSize);

void KvPath::setGeom(const QString& text) {
  PxPath::setGeom(text);
  if (parent()) parent()->invalidateDisplay();
}

// With no points to measure, the argument is ignored; without a parent the rectangle is empty.
QRectF KvPath::getRectBounds(const QPolygonF&) const {
  return parent() ? QRectF(QPointF(), parent()->ownSize()) : QRectF();
}

std::optional<QPointF> KvPath::farCorner() const {
  const auto bounds = mainGeometry_ ? mainGeometry_->bounds() : std::nullopt;
  return bounds ? std::optional(bounds->bottomRight()) : std::nullopt;
}

void KvPath::doAutoSize() {
  const auto corner = farCorner();
  if (!corner) return;
  setWidth(corner->x());
  setHeight(corner->y());
}

void KvPath::updateDisplay(QSizeF size) {
  PxPath::updateDisplay(size);
  const QPointF corner = farCorner().value_or(QPointF());
  // A far corner at x 50 in a width of 100 gives scale 2. A corner at 0 keeps scale 1, which
  // avoids a division by zero.
  mainGroup_->setScaleX(corner.x() == 0 ? 1 : size.width() / corner.x());
  mainGroup_->setScaleY(corner.y() == 0 ? 1 : size.height() / corner.y());
}

}  // namespace sarvik
