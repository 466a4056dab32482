#pragma once

#include <cmath>
#include <optional>
#include <vector>
#include "core/object.h"

namespace sarvik {

QString plainTickText(double value);  // rounded down to two decimals

// A linear range of values and its ticks. Each change sends "change".
class GaugeScale : public Object {
  KV_OBJECT(GaugeScale)
  KV_MEMBER_THEN(double, minimum, setMinimum, changed, 0)
  KV_MEMBER_THEN(double, maximum, setMaximum, changed, 100)
  KV_MEMBER(double, snapInterval, setSnapInterval, 1)

 public:
  static constexpr int mostTicks = 2000;

  struct Tick {
    double value;
    double fraction;
    bool isMajor;
  };

  // Until they are set: a tenth of the range, and a third of that.
  double majorTickInterval() const { return majorTickInterval_.value_or((maximum_ - minimum_) / 10); }
  void setMajorTickInterval(double interval);
  double minorTickInterval() const { return minorTickInterval_.value_or(majorTickInterval() / 3); }
  void setMinorTickInterval(double interval);

  // How far along the scale a value lies, from 0 to 1. What is no number lies at the start.
  virtual double fractionOf(double value) const;
  virtual double valueAt(double fraction) const { return std::lerp(minimum_, maximum_, fraction); }
  double snapped(double value) const;  // to the nearest step from the minimum, within the range
  // In order, counted from the minimum. Steps that would run into each other are widened to multiples; there
  // are none of a kind whose interval is not above 0 or gives too many.
  virtual std::vector<Tick> ticks() const;
  virtual QString tickText(double value) const { return plainTickText(value); }

 protected:
  void changed() { dispatch("change"_n); }

 private:
  std::optional<double> majorTickInterval_, minorTickInterval_;
};

// Cuts the fraction off a count that came out of a division: 11.999999999 is 12.
double wholeCount(double count);

}  // namespace sarvik
