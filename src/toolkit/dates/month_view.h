#pragma once

#include "core/calendar.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

// The days of a month to choose one from; weeks begin on the locale's first weekday. It sends "change" when a
// day is pressed, also the chosen one. The time of day of `selectedDate` stays.
class MonthView : public Component {
  KV_OBJECT(MonthView)
  KV_MEMBER_THEN(Date, selectedDate, setSelectedDate, turnToSelection, unset)

 public:
  MonthView();

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  void addTurner(const QString& label, int months);
  void turnToSelection();
  Date dayAt(int cell) const;  // its noon, which every day has
  void choose(int cell);

  Calendar month_;
  Ref<Label> title_;
  std::vector<Ref<Label>> weekdays_;
  std::vector<Ref<Button>> turners_, days_;
};

}  // namespace sarvik
