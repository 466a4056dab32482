#pragma once

#include "dialogs/ranges/key_pickers.h"
#include "toolkit/dates/time_picker.h"
#include "toolkit/sliders/numeric_stepper.h"

namespace sarvik {

// Picks a range expression: first its kind, then which one of that kind. "change" follows what the user does.
class DateRangePicker : public VBox {
 public:
  enum class Kind : uint8_t { Day, Week, Month, Year, Range, FullTime, Relative };

  DateRangePicker();

  // The expression stays the value until the user changes something, also when its kind is not offered.
  void initValue(const QString& expression, const std::vector<Kind>& offered);
  const QString& value() const { return value_; }
  ComboBox& kindSelector() const { return kind_->selector(); }

 private:
  Kind kind() const { return Kind(kind_->value().toInt()); }
  HBox* addLine();
  void addKeyword(Container& line, const QString& label, const QString& keyword);
  void showDatesOf(const QString& expression);
  void showControls();
  QString composed() const;
  void take(const QString& expression);

  QString value_;
  Ref<KeyPicker> kind_, month_, direction_, unit_;
  Ref<DateField> firstDay_ = make<DateField>(), lastDay_ = make<DateField>();
  Ref<TimePicker> start_ = make<TimePicker>(), end_ = make<TimePicker>();
  Ref<NumericStepper> year_ = make<NumericStepper>(), count_ = make<NumericStepper>();
};

}  // namespace sarvik
