/*
 * Puts grouped number labels and the names under which bounds and intervals can be bound on top of
 * the shared axis base. Both number axes are the same template over different toolkit axes, so a
 * change to it reaches both. The switch for grouping works by exchanging the axis's label
 * function, not by formatting labels itself.
 */
#pragma once

#include "charts/axes/kv_axis.h"
#include "toolkit/charts/axes/linear_axis.h"
#include "toolkit/charts/axes/log_axis.h"

namespace sarvik {

Ref<Function> thousandsLabelFunction();  // "1,234,567.5"

// What linear and logarithmic axes share. The assigned bounds are not-a-number while they follow the data.
template <class Base>
class WithNumberLabels : public WithLabelsMode<Base> {
 public:
  bool useThousandsFormatting() const { return useThousandsFormatting_; }
  void setUseThousandsFormatting(bool grouped) {
    // Switching grouping off sets no function at all, so a label function that was set by other
    // means goes as well.
    this->assign(useThousandsFormatting_, grouped, "useThousandsFormatting"_n,
                 [&] { this->setLabelFunction(grouped ? thousandsLabelFunction() : nullptr); });
  }
  // Groups the number whatever the switch says.
  QString customLabelFunction(double number) const {
    return thousandsLabelFunction()->invoke({number}).toText();
  }
  // Being in a flat chart is enough here, while category and time axes also need a series with
  // table data.
  bool isReplacable() const override { return isInCartesianChart(*this); }

  // Documents keep the bounds and intervals under the toolkit's names.
  template <class Builder>
  static void registerAxis(Builder& builder) {
    WithLabelsMode<Base>::registerAxis(builder);
    // The added names for bounds and intervals read and write the toolkit's own members, so there
    // is no second value to keep in step.
    builder
        .property("useThousandsFormatting", &WithNumberLabels::useThousandsFormatting,
                  &WithNumberLabels::setUseThousandsFormatting)
        .method("customLabelFunction", &WithNumberLabels::customLabelFunction)
        .property("kvAssignedMinimum", &Base::assignedMinimum, &Base::setMinimum)
        .changes("minimumChange")
        .bindingOnly()
        .property("kvAssignedMaximum", &Base::assignedMaximum, &Base::setMaximum)
        .changes("maximumChange")
        .bindingOnly()
        .property("assignedInterval", &Base::interval, &Base::setInterval)
        .bindingOnly();
  }

 private:
  bool useThousandsFormatting_ = false;
};

class KvLinearAxis : public WithNumberLabels<LinearAxis> {
  KV_OBJECT(KvLinearAxis)
};

class KvLogAxis : public WithNumberLabels<LogAxis> {
  KV_OBJECT(KvLogAxis)
};

}  // namespace sarvik
