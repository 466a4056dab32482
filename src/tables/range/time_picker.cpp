/*
 * Reads a typed date and time on Enter or when the focus leaves, and writes the accepted value
 * back in one fixed format. Text that cannot be read is replaced by the last date.
 */
#include "tables/range/time_picker.h"

#include <QDateTime>

#include "core/calendar.h"
#include "core/class_info.h"
#include "platform/locale.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(TimePicker, Component, "com.tolvane.sarvik.components").event("change");

TimePicker::TimePicker() {
  addChrome(input_);
  input_->addEventListener("enter"_n, {this, &TimePicker::takeTyped});
  input_->addEventListener("focusOut"_n, {this, &TimePicker::takeTyped});
}

void TimePicker::setEnabled(bool enabled) {
  Component::setEnabled(enabled);
  input_->setEnabled(enabled);
}

void TimePicker::showDate() {
  input_->setText(
      std::isnan(selectedDate_.time) ? "" : formatDate(selectedDate_, "yyyy-MM-dd HH:mm:ss", Zone::Local));
}

void TimePicker::takeTyped() {
  // The added Z makes Qt read the clock time as UTC, so no local time shift alters the typed
  // digits before dateOf() gets them. Text with a date alone falls through to midnight.
  const QDateTime typed = QDateTime::fromString(input_->text().simplified() + u'Z', Qt::ISODate);
  const QDate day = typed.isValid() ? typed.date() : QDate::fromString(input_->text().trimmed(), Qt::ISODate);
  const QTime time = typed.isValid() ? typed.time() : QTime(0, 0);
  const Date date = dateOf({day.year(), day.month(), day.day(), time.hour(), time.minute(), time.second()});
  // After Enter, the loss of focus finds the same date and sends no second "change".
  if (!day.isValid() || date == selectedDate_) return showDate();
  setSelectedDate(date);
  dispatch("change"_n);
}

void TimePicker::measure() {
  constexpr double frame = 16;
  // The sample text is as long as what showDate() writes.
  setMeasured(measureLine("0000-00-00 00:00:00", TextFormat::of(*this)).width + frame,
              input_->preferredHeight());
}

void TimePicker::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  input_->setActualSize(size.width(), size.height());
}

}  // namespace sarvik
