#pragma once

#include "toolkit/gauges/gauge_element.h"

namespace sarvik {

// A band of colours along the scale, between two of its values.
class TrackRenderer : public GaugeElement {
  KV_OBJECT(TrackRenderer)
  KV_MEMBER_THEN(double, minimum, setMinimum, invalidateDisplay, 0)
  KV_MEMBER_THEN(double, maximum, setMaximum, invalidateDisplay, 100)
  KV_MEMBER_THEN(QString, placement, setPlacement, invalidateDisplay, "cross")
  KV_MEMBER_THEN(double, percentStartThickness, setPercentStartThickness, invalidateDisplay, 10)
  KV_MEMBER_THEN(double, percentEndThickness, setPercentEndThickness, invalidateDisplay, 10)

 public:
  static Ref<List> trafficLightEntries();  // green, yellow, red

  const Ref<List>& gradientEntries() const { return gradientEntries_; }
  void setGradientEntries(const Ref<List>& entries);  // the same list again is drawn anew
  // A colour, the number of steps to the next, that colour, and so on.
  void setColors(const Ref<List>& steps);
  void setPercentThickness(double percent);  // at both ends

 protected:
  void updateDisplay(QSizeF size) override;
  // Between two fractions of the scale, the first of which is the smaller.
  virtual void drawBand(double from, double to, const QGradientStops& colors) = 0;

 private:
  Ref<List> gradientEntries_ = trafficLightEntries();
};

}  // namespace sarvik
