#pragma once

#include "toolkit/controls/buttons/check_box.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/dates/time_picker.h"
#include "toolkit/skinned/kv_skined_combo_box.h"
#include "toolkit/sliders/numeric_stepper.h"

namespace sarvik {

// Edits a date-range expression in one of three forms: a named range ("today"), so many units from now
// ("previous2days"), or a start and an end in UTC, joined by ";". "valueChanged" follows what the user does,
// and no write.
class SarvikTimeRangePIcker : public Box {
  KV_OBJECT(SarvikTimeRangePIcker)

 public:
  SarvikTimeRangePIcker();

  QString value() const;
  void setValue(const QString& expression);  // one of another form changes nothing
  void setControlHeight(double height);      // for fingers
  void dressForDialog();
  void showEndsIn(Container& line);  // where a row has no room for them; the line shows only when they do

  // Other labels, by position.
  void setRangesCollectionValue(const Value& labels);
  void setOffsetUnitsCollectionValue(const Value& labels);
  QString startDateValue() const { return start_.check->label(); }
  void setStartDateValue(const QString& label) { start_.check->setLabel(label); }
  QString endDateValue() const { return end_.check->label(); }
  void setEndDateValue(const QString& label) { end_.check->setLabel(label); }

  ComboBox* rangeSelector() const { return rangeSelector_; }
  NumericStepper* offsetNumStepper() const { return offsetNumStepper_; }
  ComboBox* offsetUnits() const { return offsetUnits_; }
  CheckBox* startDateCheck() const { return start_.check; }
  CheckBox* endDateCheck() const { return end_.check; }
  TimePicker* fromTimePicker() const { return start_.picker; }
  TimePicker* toTimePicker() const { return end_.picker; }
  void setDirection(const QString& direction) override;

 private:
  struct End {
    Ref<CheckBox> check = make<CheckBox>();  // the user has fixed it
    Ref<TimePicker> picker = make<TimePicker>();
  };

  void addEnd(const End& end, const QString& label);
  void readOffset(QString expression, int choice);
  void readEnds(const QStringList& ends);
  void makeDatesConsistent();
  void showControlsOfChoice();
  void showForm(const QString& state);
  void userChanged();

  Ref<ComboBox> rangeSelector_ = make<KvSkinedComboBox>();
  Ref<Box> offsetBox_ = make<HBox>();
  Ref<NumericStepper> offsetNumStepper_ = make<NumericStepper>();
  Ref<ComboBox> offsetUnits_ = make<KvSkinedComboBox>();
  Ref<Box> valueBox_ = make<Box>();
  WeakRef<Container> lineOfEnds_;
  End start_, end_;
};

void relabelChoices(ComboBox& box, const Value& labels);  // its records, by position

}  // namespace sarvik
