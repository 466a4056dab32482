#pragma once

#include "toolkit/component.h"

namespace sarvik {

// A control for a number between two bounds. What was written outside them is remembered, so that value and
// bounds can be given in any order. "change" tells of what the user did, "valueCommit" of any other value.
class RangedControl : public Component {
  KV_OBJECT(RangedControl)
  KV_MEMBER_THEN(double, minimum, setMinimum, valueMayDiffer, 0)
  KV_MEMBER_THEN(double, maximum, setMaximum, valueMayDiffer, 10)

 public:
  double value() const { return within(wanted_); }
  virtual void setValue(double value);
  void drawFocus(bool shown) override;

 protected:
  double within(double value) const;                // the minimum for what is no number
  double snapped(double value, double step) const;  // to steps from the minimum, and within the bounds
  void changeValue(double value);                   // as the user does

 private:
  void valueMayDiffer();

  double wanted_ = 0;
  double announced_ = 0;
};

}  // namespace sarvik
