#pragma once

#include "toolkit/charts/axes/numeric_axis.h"

namespace sarvik {

// Labels stand at powers of ten; `interval` is the factor between two. Values and bounds of 0 and less have
// no place on it.
class LogAxis : public NumericAxis {
  KV_OBJECT(LogAxis)

 public:
  double numberOf(const Value& value) const override;
  double baseNumber() const override { return range().from; }
  AxisLabelSet getLabels(double length) override;

 protected:
  Range findRange(const DataExtent& extent) override;
  bool isLogarithmic() const override { return true; }

 private:
  std::vector<AxisLabel> labelsAt(int decades, std::initializer_list<double> factors);
};

}  // namespace sarvik
