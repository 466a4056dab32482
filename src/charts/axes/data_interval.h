#pragma once

#include <QString>

namespace sarvik {

class CartesianChart;

// How a date axis steps through samples of an interval: 120 minutes are 2 "hours".
struct AxisInterval {
  QString unit;
  double count;
};
AxisInterval axisInterval(double milliseconds);

// Makes a chart's date axis step as the finest of the histories is sampled that its columns or bars show. The
// axis stays as it is when there is none, and outside of a wrapper.
void doAutodetectDataInterval(CartesianChart& chart, bool horizontal);

}  // namespace sarvik
