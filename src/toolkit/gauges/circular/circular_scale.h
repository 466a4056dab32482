#pragma once

#include <QPointF>
#include "toolkit/gauges/gauge_scale.h"

namespace sarvik {

// A scale along an arc. Equal angles are a full turn.
class CircularScale : public GaugeScale {
  KV_OBJECT(CircularScale)
  KV_MEMBER_THEN(double, startAngle, setStartAngle, changed, 210)
  KV_MEMBER_THEN(double, endAngle, setEndAngle, changed, 330)
  KV_MEMBER_THEN(QString, orientation, setOrientation, changed, "clockwise")  // any other: the other way

 public:
  bool isClockwise() const { return orientation_ == u"clockwise"; }
  double sweep() const;  // from start to end; negative when clockwise
  double angleAt(double fraction) const;
  double fractionAt(double angle) const;  // in the gap: of the nearer end
};

// The degrees that lie between two angles, going that way; above 0 and up to 360.
double spanBetween(double startAngle, double endAngle, bool clockwise);
// On the screen, where y grows downwards.
QPointF pointAt(QPointF center, double angle, double distance);

}  // namespace sarvik
