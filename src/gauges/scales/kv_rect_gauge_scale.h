#pragma once

#include "gauges/scales/bare_scale.h"

namespace sarvik {

// A straight scale. `valuePosition` is how far from the left edge the value lies, whatever the direction.
class KvRectGaugeScale : public BareScale {
  KV_OBJECT(KvRectGaugeScale)
  KV_MEMBER(double, valuePosition, setValuePosition, unset)
  KV_MEMBER_THEN(QString, direction, setDirection, directionChanged, "horizontal")  // or "vertical"

 public:
  KvRectGaugeScale();

  void setScale(const Ref<GaugeScale>& scale) override;
  void setScaleRenderer(const Ref<ScaleRenderer>& renderer) override;

 protected:
  void commitOutput() override;
  void placeElements(QSizeF area) override;

 private:
  void directionChanged() { setVertical(direction_ == u"vertical"); }
  void placeTrack();

  QSizeF area_;
};

}  // namespace sarvik
