#include "controls/labels/kv_bound_label.h"

#include "core/class_info.h"
#include "dashboard/editing/snapping_point.h"
#include "dashboard/metadata/class_features.h"
#include "toolkit/component_events.h"

namespace sarvik {

KV_REGISTER(KvBoundLabel, PxBoundLabel, "com.tolvane.sarvik.components")
    .element("components", "KvBoundLabel")
    .element("px", "!PxBoundLabel")
    .feature(PxLabel::textBinder())
    .implements<IResizableDuct>();

namespace {

// A duct as if it ran along x; for an upright one all is transposed.
struct Duct {
  QPointF follow(QPointF point) const;

  QPointF direction;
  QSizeF before, now;
};

QPointF transposed(QPointF point) {
  return {point.y(), point.x()};
}

// Points at the start keep their distance from the corner where the duct begins, those at the end slide along
// it.
QPointF Duct::follow(QPointF point) const {
  constexpr double edge = 0.05;
  const bool forwards = direction.x() > 0, rises = direction.y() < 0;
  const double fromNear = std::abs(point.x()) / before.width(),
               fromFar = std::abs(point.x() - before.width()) / before.width();
  const bool atStart = (forwards ? fromNear : fromFar) < edge;
  if (!atStart && !((forwards ? fromFar : fromNear) <= edge)) return point;
  const QSizeF grown = now - before;
  if (atStart != forwards) point.rx() += grown.width();
  if (rises) point.ry() += grown.height();
  const double slope = direction.y() / direction.x();
  if (!atStart && std::isfinite(slope)) point.ry() += grown.width() * (rises ? -std::abs(slope) : slope);
  return point;
}

}  // namespace

void KvBoundLabel::modeChanged() {
  modeChanged_ = true;
  invalidateProperties();
  invalidateDisplay();
}

QPointF KvBoundLabel::direction() const {
  const double radians = ductAngle_ * M_PI / 180;
  return {std::cos(radians), std::sin(radians)};
}

bool KvBoundLabel::isHorizontal() const {
  if (ductDirection_ != u"auto") return ductDirection_ == u"horizontal";
  return std::abs(direction().y()) < std::abs(direction().x());
}

void KvBoundLabel::commitProperties() {
  PxBoundLabel::commitProperties();
  if (!std::exchange(modeChanged_, false)) return;
  PictureLoader& picture = makeImageComponent();
  picture.setDisabled(ductMode_);
  const Listener listener(this, &Component::invalidateDisplay);
  if (ductMode_) {
    picture.addEventListener("update"_n, listener);
    if (std::isnan(defaultImageX_)) setDefaultImageX(picture.x());
    if (std::isnan(defaultImageY_)) setDefaultImageY(picture.y());
  } else {
    picture.removeEventListener("update"_n, listener);
    setDefaultImageX(unset);
    setDefaultImageY(unset);
  }
}

void KvBoundLabel::updateDisplay(QSizeF size) {
  PxBoundLabel::updateDisplay(size);
  if (!imageComponent()) return;
  // It stays on the display, where it goes on playing.
  imageComponent()->setAlpha(ductMode_ ? 0 : 1);
  if (!ductMode_ || !blinkVisibleState() || pictureSize().isEmpty() || size.isEmpty()) return;
  if (const auto* shown = dynamic_cast<Bitmap*>(imageComponent()->contentHolder()->content()))
    drawDuct(size, shown->data()->image(shown->frame()));
}

void KvBoundLabel::drawDuct(QSizeF size, const QImage& tile) {
  const QRectF area(0, 0, std::trunc(size.width()), std::trunc(size.height()));
  const auto [c, s] = std::pair(direction().x(), direction().y());
  const double width = tile.width(), height = tile.height();
  QPointF place(c >= 0 ? defaultImageX_ : area.width() - width,
                s >= 0 ? defaultImageY_ : area.height() - height);
  const QPointF step = isHorizontal() ? QPointF(1, s / c) * (c >= 0 ? width : -width)
                                      : QPointF(c / s, 1) * (s >= 0 ? height : -height);
  constexpr double mostTiles = 10000;
  const double count =
      std::min(mostTiles, std::ceil(isHorizontal() ? area.width() / width : area.height() / height));
  for (int i = 0; i < count && std::isfinite(place.x() + place.y()); ++i, place += step) {
    const QRectF piece = QRectF(place, tile.size()) & area;
    if (piece.isEmpty()) continue;
    drawing().beginImageFill(tile, QTransform::fromTranslate(place.x(), place.y()), true, true);
    drawing().rect(piece.x(), piece.y(), piece.width(), piece.height());
    drawing().endFill();
  }
}

void KvBoundLabel::adjustSnappingPoints(const Ref<ObservableList>& points, const ResizeEvent& firstResize) {
  if (!points) return;
  const QSizeF before(firstResize.oldWidth(), firstResize.oldHeight()), now(width(), height());
  const bool lies = isHorizontal();
  const Duct duct = lies ? Duct{direction(), before, now}
                         : Duct{transposed(direction()), before.transposed(), now.transposed()};
  for (const Value& item : points->toArray()) {
    auto* point = item.as<SnappingPoint>();
    if (!point) continue;
    const QPointF old(point->x(), point->y());
    const QPointF moved = lies ? duct.follow(old) : transposed(duct.follow(transposed(old)));
    point->setX(moved.x());
    point->setY(moved.y());
  }
}

}  // namespace sarvik
