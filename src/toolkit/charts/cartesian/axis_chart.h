#pragma once

#include "toolkit/charts/base/chart_base.h"
#include "toolkit/charts/series/stacking.h"

namespace sarvik {

class AxisRenderer;

// A chart whose series are placed by two axes: flat, as a radar, or in space.
class AxisChart : public ChartBase {
  KV_OBJECT(AxisChart)
  KV_MEMBER_THEN(StackType, type, setType, updateSeries, StackType::Clustered)

 public:
  // Of series without their own. While none is assigned they get a linear one.
  Axis* horizontalAxis() const { return horizontalAxis_; }
  virtual void setHorizontalAxis(Axis* axis);
  Axis* verticalAxis() const { return verticalAxis_; }
  virtual void setVerticalAxis(Axis* axis);
  Axis& defaultAxis(Dimension dimension);
  Axis& mainAxis(Dimension dimension);  // the assigned one, else that of the first series

  void invalidateStacking();
  void validateStacking();

 protected:
  void applySeriesSet(const std::vector<Ref<Series>>& series) override;
  // Gives columns and bars their `offset`. Only they and their sets take slots, whatever the index.
  void customizeSeries(Series& series, int index) override;
  virtual Name axisProperty(Dimension dimension) const;  // by which it is registered
  // Finds the bounds of the axes that these renderers show, and of all others that series use.
  void fitAxes(const std::vector<Ref<AxisRenderer>>& renderers, QSizeF lengths);

 private:
  Ref<Axis> horizontalAxis_, verticalAxis_;
  std::array<Ref<Axis>, 3> standardAxes_;
  bool stackingIsStale_ = true;
};

}  // namespace sarvik
