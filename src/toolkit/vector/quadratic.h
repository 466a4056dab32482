#pragma once

#include <QPointF>

namespace sarvik {

// One segment of a curve; its parameter runs from 0 at the start to 1 at the end.
struct Quadratic {
  QPointF at(double t) const;
  // Of the point that is nearest. Of the two ends the start wins only when it is strictly nearer.
  double nearestParameter(QPointF point) const;

  QPointF start, control, end;
};

}  // namespace sarvik
