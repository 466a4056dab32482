#pragma once

#include "dialogs/ranges/key_pickers.h"
#include "tables/range/time_range_picker.h"
#include "toolkit/design/dialog.h"

namespace sarvik {

class SarvikComponentContainer;
class SarvikValue;

// Changes range, interval and rollup of what a chart shows. Only what the user has changed is written.
class SarvikDateRangeOptions : public Dialog {
 public:
  // A chart's series, a value or a history, a wrapper with all its data, or a container with all wrappers in
  // it.
  explicit SarvikDateRangeOptions(Object* target);

  SarvikTimeRangePIcker& timeRangePicker() const { return *range_; }
  SarvikIntervalPicker& intervalPicker() const { return *interval_; }
  SarvikRollupPicker& rollupPicker() const { return *rollup_; }
  Button& updateButton() const { return *updateButton_; }

 private:
  void fill();
  void fillFrom(const SarvikValue& value);
  void update();
  void updateProvider(Object* provider) const;
  void updateContainer(const SarvikComponentContainer& wrapper) const;

  WeakRef<Object> target_;
  Ref<SarvikTimeRangePIcker> range_ = make<SarvikTimeRangePIcker>();
  Ref<SarvikIntervalPicker> interval_ = make<SarvikIntervalPicker>();
  Ref<SarvikRollupPicker> rollup_ = make<SarvikRollupPicker>();
  Ref<Container> intervalField_;
  Ref<Button> updateButton_;
  std::optional<QString> newRange_, newInterval_, newRollup_;
};

}  // namespace sarvik
