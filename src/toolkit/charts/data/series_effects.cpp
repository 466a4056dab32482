/*
 * Works out when and from where each item of a series moves during an effect. totalDuration()
 * gives the length of the whole, progressOf() the eased share that one item has covered at a given
 * time, and hiddenPlace() the far end of its way. All times pass through effectTime() first, so
 * both methods reckon with the same bounds.
 */
#include "toolkit/charts/data/series_effects.h"

#include "core/class_info.h"
#include "toolkit/effects/easing.h"

namespace sarvik {

KV_REGISTER(SeriesEffect, Object, "mx.charts.effects");
KV_REGISTER(SeriesInterpolate, SeriesEffect, "mx.charts.effects");
KV_REGISTER(SeriesSlide, SeriesEffect, "mx.charts.effects");
KV_REGISTER(SeriesZoom, SeriesEffect, "mx.charts.effects");

static double effectTime(double milliseconds) {
  constexpr double longest = 60000;
  // Negative times and NaN fail the comparison and become 0.
  return milliseconds > 0 ? std::min(milliseconds, longest) : 0;
}

double SeriesEffect::totalDuration() const {
  return effectTime(offset_) + std::max(effectTime(duration_), effectTime(minimumElementDuration_));
}

// Items start one after the other, but closer when the last would be left too little time.
double SeriesEffect::progressOf(size_t index, size_t count, double time) const {
  const double whole = totalDuration() - effectTime(offset_);
  const double least = std::max(effectTime(minimumElementDuration_), whole / 2);
  // With the defaults, 101 items share 1000 ms: at least 500 is kept for each, so the lag shrinks
  // from 20 to 5. The last one starts at 500 and ends at 1000.
  const double lag =
      count > 1 ? std::min(effectTime(elementOffset_), (whole - least) / double(count - 1)) : 0;
  const double own = whole - lag * double(count - 1);
  const double elapsed = time - effectTime(offset_) - lag * double(index);
  static const Easing ease = easing(QStringLiteral("Cubic.easeOut"));
  // The end is tested first, so that an effect without duration is finished at once and nothing is
  // divided by zero.
  return elapsed >= own ? 1 : elapsed <= 0 ? 0 : ease(elapsed / own);
}

QRectF SeriesSlide::hiddenPlace(const QRectF& shown, const QRectF&, const QRectF& region) const {
  // The direction is that of an item coming in: for "up" it waits one height of the region below
  // its place. Words not known here count as "left".
  if (direction_ == u"up") return shown.translated(0, region.height());
  if (direction_ == u"down") return shown.translated(0, -region.height());
  return shown.translated(direction_ == u"right" ? -region.width() : region.width(), 0);
}

QRectF SeriesZoom::hiddenPlace(const QRectF& shown, const QRectF&, const QRectF& region) const {
  const QRectF& frame = relativeTo_ == u"item" ? shown : region;
  QPointF focus = frame.center();
  if (horizontalFocus_ == u"left") focus.setX(frame.left());
  if (horizontalFocus_ == u"right") focus.setX(frame.right());
  if (verticalFocus_ == u"top") focus.setY(frame.top());
  if (verticalFocus_ == u"bottom") focus.setY(frame.bottom());
  // The hidden item has shrunk to a point. Focus words that match nothing leave that point in the
  // centre.
  return {focus, focus};
}

}  // namespace sarvik
