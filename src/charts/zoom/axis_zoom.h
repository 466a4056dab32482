#pragma once

#include "toolkit/charts/axes/numeric_axis.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"

namespace sarvik {

class SarvikValueSeries;

// A chart whose zoom can be switched off; others zoom both ways.
class IZoomSwitches {
 public:
  virtual ~IZoomSwitches() = default;

  virtual bool enableHorizontalZoom() const = 0;
  virtual void setEnableHorizontalZoom(bool enabled) = 0;
  virtual bool enableVerticalZoom() const = 0;
};

// Narrows the axes that the series of a chart have of their own, and remembers how they were.
class AxisZoom {
 public:
  // Linear axes can be zoomed, and those of dates unless columns or bars stand along them.
  static bool isPossible(const CartesianChart& chart, Dimension dimension);

  // To what lies between two points of the chart. Histories are loaded anew for a narrowed time.
  void narrow(const CartesianChart& chart, Dimension dimension, QPointF from, QPointF to);
  void reset();

 private:
  struct Bounds {
    WeakRef<NumericAxis> axis;
    double minimum, maximum;
    bool autoAdjust;
  };
  struct Period {
    WeakRef<SarvikValueSeries> history;
    QString dateRange;
  };

  void setBounds(NumericAxis& axis, double minimum, double maximum);
  void reload(SarvikValueSeries& history, const NumericAxis& time);

  std::vector<Bounds> bounds_;
  std::vector<Period> periods_;
};

}  // namespace sarvik
