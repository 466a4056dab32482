#pragma once

#include "toolkit/component.h"
#include "toolkit/gauges/gauge_scale.h"

namespace sarvik {

class Gauge;

// One layer of a gauge, which owns it and gives it its place.
class GaugeElement : public Component {
  KV_OBJECT(GaugeElement)

 public:
  Gauge* gauge() const;
  GaugeScale* scale() const;  // the gauge's
  virtual void scaleChanged() { invalidateDisplay(); }

  // Of round elements: the origin in percent of width and height, the radius in percent of the height. An
  // absolute radius that is a number wins.
  double originX() const { return originX_; }
  void setOriginX(double percent);
  double originY() const { return originY_; }
  void setOriginY(double percent);
  double percentRadius() const { return percentRadius_; }
  void setPercentRadius(double percent);
  double radius() const { return radius_; }
  void setRadius(double radius);

  QPointF origin() const;            // in pixels
  virtual double getRadius() const;  // in pixels

  void place(const QRectF& rect);

 protected:
  virtual void geometryChanged() { invalidateDisplay(); }

 private:
  double originX_ = 50, originY_ = 50;
  double percentRadius_ = 50, radius_ = unset;
};

// For the registration of round elements: `.include(addRoundMembers)`.
inline constexpr auto addRoundMembers = [](auto& builder) {
  builder.property("originX", &GaugeElement::originX, &GaugeElement::setOriginX)
      .property("originY", &GaugeElement::originY, &GaugeElement::setOriginY)
      .property("percentRadius", &GaugeElement::percentRadius, &GaugeElement::setPercentRadius)
      .property("radius", &GaugeElement::radius, &GaugeElement::setRadius)
      .method("getRadius", &GaugeElement::getRadius);
};

}  // namespace sarvik
