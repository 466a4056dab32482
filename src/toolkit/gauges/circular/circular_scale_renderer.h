#pragma once

#include "toolkit/gauges/circular/circular_scale.h"
#include "toolkit/gauges/scale_renderer.h"

namespace sarvik {

// Ticks and labels around a circle; their lengths are percentages of its radius. Placements are "inside" and
// "outside" of their circle; any other centres them on it.
class CircularScaleRenderer : public ScaleRenderer {
  KV_OBJECT(CircularScaleRenderer)
  KV_MEMBER_THEN(double, percentLabelRadius, setPercentLabelRadius, invalidateDisplay, 86)

 public:
  CircularScaleRenderer();

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void drawRing(const CircularScale& scale, bool isMajor);
  void placeLabel(GaugeText& text, double angle) const;
};

// How far from its circle the middle of something lies that is placed so, in halves of its depth.
double outwardsBy(const QString& placement);

}  // namespace sarvik
