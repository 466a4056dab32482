#pragma once

#include "toolkit/charts/axes/numeric_axis.h"

namespace sarvik {

// Labels stand at multiples of 1, 2, 2.5 or 5 times a power of ten, the smallest that fit.
class LinearAxis : public NumericAxis {
  KV_OBJECT(LinearAxis)

 public:
  AxisLabelSet getLabels(double length) override;

 protected:
  Range findRange(const DataExtent& extent) override;

 private:
  Range rounded(Range range, double step) const;
  std::vector<AxisLabel> labelsAt(Range range, double step);
  bool isUsable(double step, Range range, double length) const;

  double step_ = 1;
  bool endsWithSlots_ = false;  // half a column beyond the first and the last sample
};

}  // namespace sarvik
