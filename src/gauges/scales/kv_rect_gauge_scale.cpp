/*
 * Turns the value into a distance along the width and keeps the track in line with the ticks. A
 * resize makes the output stale, since the distance depends on the width. The track is placed
 * after the other elements, and again whenever the scale renderer reports new tick bounds.
 */
#include "gauges/scales/kv_rect_gauge_scale.h"

#include "gauges/parts/gauge_features.h"
#include "toolkit/gauges/bars/rectangular_scale_renderer.h"
#include "toolkit/gauges/bars/rectangular_track_renderer.h"

namespace sarvik {

KV_REGISTER(KvRectGaugeScale, BareScale, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvRectGaugeScale")
    .include(takesOneNumber)
    .member("valuePosition")
    .bindingOnly()
    .method("getRadius", &KvRectGaugeScale::getRadius);

KvRectGaugeScale::KvRectGaugeScale() {
  setAspectRatio(unset);
  // The setters called in here already reach the overrides of this class, so the first renderer
  // gets its listener too.
  setParts(make<GaugeScale>(), make<RectangularTrackRenderer>(), make<RectangularScaleRenderer>());
  addEventListener("resize"_n, {this, &KvRectGaugeScale::invalidateOutput});
}

void KvRectGaugeScale::setScale(const Ref<GaugeScale>& scale) {
  BareScale::setScale(scale);
  // Puts the settings held here in force on each new scale, even if none of them was written.
  rangeChanged();
}

void KvRectGaugeScale::setScaleRenderer(const Ref<ScaleRenderer>& renderer) {
  const Listener listener(this, &KvRectGaugeScale::placeTrack);
  // Without this a replaced renderer would go on moving the track.
  if (scaleRenderer()) scaleRenderer()->removeEventListener("tickAreaBoundsChanged"_n, listener);
  if (renderer) renderer->addEventListener("tickAreaBoundsChanged"_n, listener);
  BareScale::setScaleRenderer(renderer);
}

void KvRectGaugeScale::commitOutput() {
  // A width of 200 and a share of 0.25 give 50.
  setValuePosition(maximum() == minimum() ? 0 : width() * valueShare());
}

void KvRectGaugeScale::placeElements(QSizeF area) {
  area_ = area;
  for (const Ref<GaugeElement>& element : Elements(elements()))
    if (element != track()) element->place({QPointF(), area});
  placeTrack();
}

void KvRectGaugeScale::placeTrack() {
  if (!track() || !showsTrack()) return;
  const auto* ticks = dynamic_cast<const RectangularScaleRenderer*>(scaleRenderer());
  track()->place(ticks ? ticks->tickAreaBounds() : QRectF(QPointF(), area_));
}

}  // namespace sarvik
