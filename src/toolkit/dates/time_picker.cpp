#include "toolkit/dates/time_picker.h"

#include "core/class_info.h"
#include "platform/locale.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/design/design.h"
#include "toolkit/sliders/numeric_stepper.h"

namespace sarvik {

KV_REGISTER(TimePicker, DateField, "com.tolvane.sarvik.components");

QString TimePicker::pattern() const {
  return hasHalfDays() ? QStringLiteral("yyyy-MM-dd h:mm:ss a") : QStringLiteral("yyyy-MM-dd HH:mm:ss");
}

void TimePicker::fillDropDown(Container& panel, MonthView& month) {
  month.addEventListener("change"_n, Listener(this, [this, &month](Event&) { enter(month.selectedDate()); }));
  HBox* line = panel.add(make<HBox>());
  line->setPercentWidth(100);
  line->setStyle("verticalAlign"_n, "middle");
  line->setStyle("horizontalGap"_n, 2);
  addStepper(*line, month, &Calendar::hour, 23);
  line->add(Design::label(":", "title"));
  addStepper(*line, month, &Calendar::minute, 59);
  panel.add(Design::button("OK", "blueButton", {this, &TimePicker::close}))->setPercentWidth(100);
}

void TimePicker::addStepper(Container& line, MonthView& month, int Calendar::*field, int most) {
  NumericStepper* stepper = line.add(make<NumericStepper>());
  Design::dressField(*stepper);
  stepper->setWidth(150);
  stepper->setMaximum(most);
  stepper->setValue(std::isnan(selectedDate().time) ? 0 : calendarOf(selectedDate()).*field);
  stepper->addEventListener("change"_n, Listener(this, [this, stepper, &month, field](Event&) {
                              const Calendar today = calendarOf({wallTime()});
                              Calendar fields = std::isnan(selectedDate().time)
                                                    ? Calendar{today.year, today.month, today.day}
                                                    : calendarOf(selectedDate());
                              fields.*field = int(stepper->value());
                              month.setSelectedDate(dateOf(fields));
                              enter(dateOf(fields));
                            }));
}

}  // namespace sarvik
