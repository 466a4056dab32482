#include "toolkit/dates/month_view.h"

#include "core/class_info.h"
#include "platform/locale.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(MonthView, Component, "").event("change");

namespace {

constexpr int daysOfWeek = 7, shownWeeks = 6;
constexpr double dayWidth = 46, dayHeight = 42, weekdayHeight = 24;

bool isSameDay(Date one, Date other) {
  const Calendar a = calendarOf(one), b = calendarOf(other);
  return !std::isnan(other.time) && a.year == b.year && a.month == b.month && a.day == b.day;
}

}  // namespace

MonthView::MonthView() : title_(Design::label("", "monthTitle")) {
  addChrome(title_);
  addTurner(QStringLiteral("\u00AB"), -12);
  addTurner(QStringLiteral("\u2039"), -1);
  addTurner(QStringLiteral("\u203A"), 1);
  addTurner(QStringLiteral("\u00BB"), 12);
  for (int column = 0; column < daysOfWeek; ++column)
    weekdays_.emplace_back(addChrome(Design::label("", "weekday")));
  for (int cell = 0; cell < daysOfWeek * shownWeeks; ++cell) {
    const Listener chosen(this, [this, cell](Event&) { choose(cell); });
    days_.emplace_back(addChrome(Design::button("", "day", chosen)))->setTabEnabled(false);
  }
  turnToSelection();
}

void MonthView::addTurner(const QString& label, int months) {
  const Listener turn(this, [this, months](Event&) {
    month_ = calendarOf(dateOf({month_.year, month_.month + months, 1, 12}));
    invalidateProperties();
  });
  turners_.emplace_back(addChrome(Design::button(label, "monthTurner", turn)));
}

void MonthView::turnToSelection() {
  const Calendar day = calendarOf(std::isnan(selectedDate_.time) ? Date{wallTime()} : selectedDate_);
  month_ = calendarOf(dateOf({day.year, day.month, 1, 12}));
  invalidateProperties();
}

Date MonthView::dayAt(int cell) const {
  const int before = (month_.weekday - firstWeekday() + daysOfWeek) % daysOfWeek;
  return dateOf({month_.year, month_.month, 1 - before + cell, 12});
}

void MonthView::choose(int cell) {
  const Ref<MonthView> kept = this;
  const Calendar day = calendarOf(dayAt(cell));
  const Calendar time = std::isnan(selectedDate_.time) ? Calendar() : calendarOf(selectedDate_);
  setSelectedDate(dateOf({day.year, day.month, day.day, time.hour, time.minute, time.second}));
  dispatch("change"_n);
}

void MonthView::commitProperties() {
  Component::commitProperties();
  title_->setText(formatDate(dateOf(month_), "LLL yyyy"));
  for (int column = 0; column < daysOfWeek; ++column)
    weekdays_[column]->setText(formatDate(dayAt(column), "cccccc"));
  for (int cell = 0; cell < std::ssize(days_); ++cell) {
    const Date day = dayAt(cell);
    const char* look = calendarOf(day).month == month_.month ? "day" : "dayOfOtherMonth";
    if (isSameDay(day, {wallTime()})) look = "today";
    if (isSameDay(day, selectedDate_)) look = "chosenDay";
    days_[cell]->setLabel(QString::number(calendarOf(day).day));
    days_[cell]->setStyleName(look);
  }
}

void MonthView::measure() {
  setMeasured(daysOfWeek * dayWidth, Design::fingerSize + weekdayHeight + shownWeeks * dayHeight);
}

void MonthView::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const double column = std::floor(size.width() / daysOfWeek), top = Design::fingerSize + weekdayHeight;
  const auto place = [column](Component& part, int first, int columns, double y, double height) {
    part.setActualSize(columns * column, height);
    part.move(first * column, y);
  };
  for (int index = 0; index < std::ssize(turners_); ++index)
    place(*turners_[index], index < 2 ? index : index + 3, 1, 0, Design::fingerSize);
  place(*title_, 2, 3, std::round((Design::fingerSize - title_->preferredHeight()) / 2),
        title_->preferredHeight());
  for (int index = 0; index < daysOfWeek; ++index)
    place(*weekdays_[index], index, 1, Design::fingerSize, weekdayHeight);
  for (int cell = 0; cell < std::ssize(days_); ++cell)
    place(*days_[cell], cell % daysOfWeek, 1, top + cell / daysOfWeek * dayHeight, dayHeight);
}

}  // namespace sarvik
