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

// Narrows the axes that the series of a chart have of their own, and remembers how they were. Documents keep
// axes and histories as they were before all zooming.
class AxisZoom {
 public:
  explicit AxisZoom(Object& owner);
  ~AxisZoom();
  AxisZoom(const AxisZoom&) = delete;

  // Linear axes can be zoomed, and those of dates unless columns or bars stand along them.
  static bool isPossible(const CartesianChart& chart, Dimension dimension);

  // To what lies between two points of the chart. Histories are loaded anew for a narrowed time.
  void narrow(const CartesianChart& chart, Dimension dimension, QPointF from, QPointF to);
  void reset();
  void forget();
  std::vector<Ref<SarvikValueSeries>> histories() const;  // that it has loaded anew
  bool isOvertaken() const;                               // somebody has given one of them another period
  static void resetOvertaken();                           // before saving, which keeps that period

 private:
  struct Bounds {
    WeakRef<NumericAxis> axis;
    double minimum, maximum;
    bool autoAdjust;

    static Bounds of(NumericAxis& axis);
    void apply() const;
  };
  struct Period {
    WeakRef<SarvikValueSeries> history;
    QString dateRange;
    QString zoomed;  // what the zoom made of it
  };

  static QString rangeBeforeZooming(const SarvikValueSeries& history);
  void setBounds(NumericAxis& axis, double minimum, double maximum);
  void reload(SarvikValueSeries& history, const NumericAxis& time);

  Object& owner_;
  std::vector<Bounds> bounds_;
  std::vector<Period> periods_;
};

}  // namespace sarvik
