#pragma once

#include "toolkit/charts/axes/axis.h"

namespace sarvik {

// An axis with bounds that are assigned or follow the data. It sends "minimumChange" and "maximumChange" for
// either kind of change, and only for real ones.
class NumericAxis : public Axis {
  KV_OBJECT(NumericAxis)
  KV_MEMBER_THEN(bool, autoAdjust, setAutoAdjust, invalidateLabels, true)      // automatic bounds are rounded
  KV_MEMBER_THEN(bool, baseAtZero, setBaseAtZero, invalidateLabels, true)      // for columns, bars and areas
  KV_MEMBER_THEN(Ref<Function>, parseFunction, setParseFunction, dataChanged)  // (value); none leaves it out

 public:
  // Numbers of the axis: milliseconds on one of dates. NaN is automatic.
  double assignedMinimum() const { return assignedMinimum_; }
  double assignedMaximum() const { return assignedMaximum_; }
  double minimum() const { return std::isnan(assignedMinimum_) ? computedMinimum_ : assignedMinimum_; }
  double maximum() const { return std::isnan(assignedMaximum_) ? computedMaximum_ : assignedMaximum_; }
  void setMinimum(double minimum);
  void setMaximum(double maximum);

  // Between labels. NaN, 0 and less are automatic.
  double interval() const { return interval_; }
  virtual void setInterval(double interval);
  double minorInterval() const { return minorInterval_; }
  virtual void setMinorInterval(double interval);

  double numberOf(const Value& value) const override;
  Value valueOfNumber(double number) const override { return number; }
  QString formatForScreen(const Value& value) const override;
  double slotWidth() const override;

 protected:
  struct Range {
    double from, to;
  };
  void update() override;
  virtual Range findRange(const DataExtent& extent) = 0;  // never empty
  virtual bool isLogarithmic() const { return false; }
  virtual double slotSpan(const DataExtent& extent) const;  // as a number
  // The assigned bounds, else those of the data with the room that they need; `least` long where they meet.
  Range rangeOf(const DataExtent& extent, double least) const;
  const Range& range() const { return range_; }

 private:
  void announceBounds(double oldMinimum, double oldMaximum);

  double assignedMinimum_ = unset, assignedMaximum_ = unset;
  double computedMinimum_ = unset, computedMaximum_ = unset;
  double interval_ = unset, minorInterval_ = unset;
  double slotSpan_ = 1;
  Range range_{0, 1};
};

// Numbers, and texts that are nothing but one; NaN for all else.
double chartNumber(const Value& value);

}  // namespace sarvik
