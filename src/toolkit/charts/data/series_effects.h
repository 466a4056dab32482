#pragma once

#include <QRectF>

#include "core/object.h"

namespace sarvik {

// How the items of a series come and go: its styles "showDataEffect" and "hideDataEffect". Milliseconds.
class SeriesEffect : public Object {
  KV_OBJECT(SeriesEffect)
  KV_MEMBER(double, duration, setDuration, 1000)
  KV_MEMBER(double, elementOffset, setElementOffset, 20)  // from the start of one item to that of the next
  KV_MEMBER(double, minimumElementDuration, setMinimumElementDuration, 0)
  KV_MEMBER(double, offset, setOffset, 0)  // before the first

 public:
  // Where an item is while it is not shown. `before`: where it was, or would rise from.
  virtual QRectF hiddenPlace(const QRectF& shown, const QRectF& before, const QRectF& region) const = 0;
  double totalDuration() const;
  double progressOf(size_t index, size_t count, double time) const;  // 0 to 1, eased
};

class SeriesInterpolate : public SeriesEffect {
  KV_OBJECT(SeriesInterpolate)

 public:
  QRectF hiddenPlace(const QRectF&, const QRectF& before, const QRectF&) const override { return before; }
};

class SeriesSlide : public SeriesEffect {
  KV_OBJECT(SeriesSlide)
  KV_MEMBER(QString, direction, setDirection, "left")  // "right", "up", "down"

 public:
  QRectF hiddenPlace(const QRectF& shown, const QRectF& before, const QRectF& region) const override;
};

class SeriesZoom : public SeriesEffect {
  KV_OBJECT(SeriesZoom)
  KV_MEMBER(QString, horizontalFocus, setHorizontalFocus, "center")  // "left", "right"
  KV_MEMBER(QString, verticalFocus, setVerticalFocus, "center")      // "top", "bottom"
  KV_MEMBER(QString, relativeTo, setRelativeTo, "series")            // "chart"; "item": each by itself

 public:
  QRectF hiddenPlace(const QRectF& shown, const QRectF& before, const QRectF& region) const override;
};

}  // namespace sarvik
