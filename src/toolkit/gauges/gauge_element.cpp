/*
 * Holds what the layers of a gauge have in common: their place, the geometry of round ones, and
 * one drawing for all layers that look alike. Setters go through geometryChanged, which by default
 * asks for a new layout. That layout lets go of the shared drawing, and drawShared then finds or
 * makes the next one under its key. While a layer holds a shared drawing, its bounds, hit test and
 * painting go by it; otherwise the first two fall back to Component, and paint draws nothing.
 */
#include "toolkit/gauges/gauge_element.h"

#include "core/class_info.h"
#include "toolkit/gauges/gauge.h"
#include "toolkit/lengths.h"
#include "toolkit/painting/picture_cache.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/within_view.h"

namespace sarvik {

KV_REGISTER(GaugeElement, Component, "")
    .abstract()
    .property("scale", &GaugeElement::scale)
    .property("x", &GaugeElement::x, &GaugeElement::setX)
    .transient()
    .property("y", &GaugeElement::y, &GaugeElement::setY)
    .transient()
    // A dial places whatever element it is given; only round ones store these.
    .property("originX", &GaugeElement::originX, &GaugeElement::setOriginX)
    .transient()
    .property("originY", &GaugeElement::originY, &GaugeElement::setOriginY)
    .transient()
    .property("percentRadius", &GaugeElement::percentRadius, &GaugeElement::setPercentRadius)
    .transient()
    .property("radius", &GaugeElement::radius, &GaugeElement::setRadius)
    .transient();

Gauge* GaugeElement::gauge() const {
  return dynamic_cast<Gauge*>(owner());
}

GaugeScale* GaugeElement::scale() const {
  const Gauge* gauge = this->gauge();
  return gauge ? gauge->scale() : nullptr;
}

void GaugeElement::setOriginX(double percent) {
  assign(originX_, percent, "originX"_n, [this] { geometryChanged(); });
}

void GaugeElement::setOriginY(double percent) {
  assign(originY_, percent, "originY"_n, [this] { geometryChanged(); });
}

void GaugeElement::setPercentRadius(double percent) {
  // An absolute radius would win in getRadius, so a percentage that is a number clears it first.
  // NaN leaves it alone.
  if (!std::isnan(percent)) setRadius(unset);
  assign(percentRadius_, percent, "percentRadius"_n, [this] { geometryChanged(); });
}

void GaugeElement::setRadius(double radius) {
  assign(radius_, radius, "radius"_n, [this] { geometryChanged(); });
}

QPointF GaugeElement::origin() const {
  return {lengthOrZero(width() * originX_ / 100), lengthOrZero(height() * originY_ / 100)};
}

double GaugeElement::getRadius() const {
  // A height of 200 and 50 percent give 100 as long as radius_ is NaN. A negative radius becomes
  // 0.
  return std::max(0.0, lengthOrZero(std::isnan(radius_) ? height() * percentRadius_ / 100 : radius_));
}

void GaugeElement::place(const QRectF& rect) {
  move(rect.x(), rect.y());
  setActualSize(std::max(0.0, rect.width()), std::max(0.0, rect.height()));
}

// --- shared drawings ---

struct GaugeElement::Shared {
  static QHash<QByteArray, std::weak_ptr<const Shared>>& all() {
    // Never freed, so that a Shared destroyed while the program ends still finds the table. Its
    // weak pointers keep no drawing alive: the layers own them together.
    static auto& all = *new QHash<QByteArray, std::weak_ptr<const Shared>>;
    return all;
  }
  ~Shared() {
    // The cached pixels are filed under this address, which a later Shared may be given.
    PictureCache::drop(this);
    all().remove(likeness);
  }

  QByteArray likeness;
  Drawing drawing;
};

void GaugeElement::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  if (std::exchange(shared_, nullptr)) damage();
}

void GaugeElement::drawShared(const QByteArray& likeness, const std::function<void(Drawing&)>& draw) {
  damage();
  // When a layer of the same key still lives, `draw` is not called at all, so it must do nothing
  // that a layer needs besides drawing.
  shared_ = Shared::all().value(likeness).lock();
  if (shared_) return;
  const auto made = std::make_shared<Shared>();
  made->likeness = likeness;
  draw(made->drawing);
  shared_ = made;
  Shared::all().insert(likeness, shared_);
}

QRectF GaugeElement::drawnBounds() const {
  return shared_ ? shared_->drawing.bounds() : Component::drawnBounds();
}

bool GaugeElement::containsPoint(QPointF local) const {
  return shared_ ? shared_->drawing.contains(local) : Component::containsPoint(local);
}

void GaugeElement::paint(QPainter& painter) const {
  constexpr qint64 mostPixels = 512 * 512;  // of larger ones there are few
  if (!shared_) return;
  const auto replay = [this](QPainter& surface) { shared_->drawing.paint(surface); };
  const QRect place = pixelsAround(painter.deviceTransform().mapRect(drawnBounds()));
  // A place of 600 by 400 pixels has 240000 and goes through the picture; 600 by 500 is above the
  // 262144 allowed and is replayed. The product is taken in 64 bits, as two large sides would
  // overflow an int.
  if (!paintsPixels(painter) || place.isEmpty() || qint64(place.width()) * place.height() > mostPixels)
    return replay(painter);
  paintByPicture(painter, shared_.get(), place, replay);
}

}  // namespace sarvik
