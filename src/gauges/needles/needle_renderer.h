#pragma once

#include "toolkit/gauges/circular/circular_value_renderer.h"

namespace sarvik {

// A flat needle from its base to a tip at its radius. Each of its four measures is absolute or a percentage;
// a number in one of a pair clears the other.
class NeedleRenderer : public CircularValueRenderer {
  KV_OBJECT(NeedleRenderer)
  KV_MEMBER_THEN(double, thickness, setThickness, thicknessChanged, unset)
  KV_MEMBER_THEN(double, percentThickness, setPercentThickness, percentChanged, 5)  // of the radius
  KV_MEMBER_THEN(double, pointThickness, setPointThickness, pointThicknessChanged, unset)
  // Of the thickness.
  KV_MEMBER_THEN(double, percentPointThickness, setPercentPointThickness, percentChanged, 100)
  KV_MEMBER_THEN(double, baseRadius, setBaseRadius, baseRadiusChanged, unset)
  KV_MEMBER_THEN(double, percentBaseRadius, setPercentBaseRadius, percentChanged, 0)
  KV_MEMBER_THEN(double, pointRadius, setPointRadius, pointRadiusChanged, unset)
  KV_MEMBER_THEN(double, percentPointRadius, setPercentPointRadius, percentChanged, 95)

 protected:
  void drawShape(Drawing& drawing, double radius) override;

 private:
  void thicknessChanged() { absoluteChanged(thickness_, percentThickness_); }
  void pointThicknessChanged() { absoluteChanged(pointThickness_, percentPointThickness_); }
  void baseRadiusChanged() { absoluteChanged(baseRadius_, percentBaseRadius_); }
  void pointRadiusChanged() { absoluteChanged(pointRadius_, percentPointRadius_); }
  void absoluteChanged(double absolute, double& percent);
  void percentChanged();
};

}  // namespace sarvik
