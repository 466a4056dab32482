#pragma once

#include "toolkit/dates/date_field.h"

namespace sarvik {

// A day with a time: "2026-03-04 10:00:00", or "10:00:00 AM" as the locale has it; typed also without seconds
// or without time. Below the calendar stand the hour and the minute.
class TimePicker : public DateField {
  KV_OBJECT(TimePicker)

 protected:
  QString pattern() const override;
  void fillDropDown(Container& panel, MonthView& month) override;

 private:
  void addStepper(Container& line, MonthView& month, int Calendar::*field, int most);
};

}  // namespace sarvik
