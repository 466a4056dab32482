/*
 * Converts between a range expression and the controls with which a user edits it. initValue()
 * works out the kind of an expression and spreads its parts over the controls, and showControls()
 * puts only those of the current kind on view. A user's change runs the other way: composed()
 * builds an expression from the controls and take() stores and announces it. The kinds are
 * numbered by the Kind enum, which also indexes rangeKinds and linesByKind, so these three must
 * keep the same order.
 */
#include "dialogs/ranges/date_range_picker.h"

#include <QRegularExpression>
#include "core/numbers.h"
#include "platform/locale.h"
#include "runtime/dates/calendar_range.h"
#include "runtime/dates/date_range_util.h"
#include "toolkit/design/design.h"

namespace sarvik {

namespace {

using RangeKind = DateRangePicker::Kind;

// By kind. The first four have words for the present and the last period.
constexpr struct {
  const char* label;
  // Null marks a kind without keywords. kindOfRange() stops at the first such entry, so kinds with
  // keywords have to come first.
  const char *presentLabel = nullptr, *present = nullptr, *lastLabel = nullptr, *last = nullptr;
} rangeKinds[] = {{"Day", "Today", "today", "Yesterday", "yesterday"},
                  {"Week", "This Week", "thisWeek", "Last Week", "lastWeek"},
                  {"Month", "This Month", "thisMonth", "Last Month", "lastMonth"},
                  {"Year", "This Year", "thisYear", "Last Year", "lastYear"},
                  {"Several Days"},
                  {"Date and Time"},
                  {"Relative"}};

QRegularExpressionMatch readRelative(const QString& expression) {
  // Captures the direction, the count and the unit: "previous7days" gives "previous", "7" and
  // "days". Without digits the middle part swallows the rest, so "previousMonth" leaves count and
  // unit empty.
  static const QRegularExpression relative(QStringLiteral("^(current|previous|next)\\D*(\\d*)(.*)$"));
  return relative.match(expression);
}

CalendarRange weekAround(const Calendar& day) {
  const int first = toInt32(DateRangeUtil::instance().firstDayOfWeek()) % 7;
  // Adding 7 before the remainder keeps the distance from 0 to 6. With weekday 0 and first day 1
  // it is (0 - 1 + 7) % 7 = 6 days back; without it the result would be -1, a day ahead. The day
  // passed on can be 0 or less when the week begins in the month before.
  return CalendarRange::days({day.year, day.month, day.day - (day.weekday - first + 7) % 7}, 7);
}

// Keywords are tested first, then relative expressions, and only the rest is parsed as calendar
// dates.
RangeKind kindOfRange(const QString& expression) {
  for (size_t kind = 0; rangeKinds[kind].present; ++kind)
    if (expression == rangeKinds[kind].present || expression == rangeKinds[kind].last) return RangeKind(kind);
  if (readRelative(expression).hasMatch()) return RangeKind::Relative;
  const auto range = CalendarRange::parse(expression);
  // An expression that cannot be parsed still needs a kind, and the semicolon alone decides
  // between moments and days.
  if (!range) return expression.contains(u';') ? RangeKind::FullTime : RangeKind::Range;
  switch (range->form) {
    case CalendarRange::Form::Year:
      return RangeKind::Year;
    case CalendarRange::Form::Month:
      return RangeKind::Month;
    case CalendarRange::Form::Day:
      return RangeKind::Day;
    case CalendarRange::Form::Days:
      // Days count as a week only if they equal the calendar week around their first day. Seven
      // days that begin in the middle of a week are a plain range.
      return weekAround(calendarOf(range->start())).toText() == range->toText() ? RangeKind::Week
                                                                                : RangeKind::Range;
    default:
      return RangeKind::FullTime;
  }
}

Ref<ObservableList> monthChoices() {
  const auto months = make<ObservableList>();
  // The year does not matter, as only the month's name is shown. Day 15 stays within its month in
  // every time zone.
  for (int month = 1; month <= 12; ++month)
    months->addItem(
        Record::of({{"label"_n, formatDate(dateOf({2000, month, 15}), "LLLL")}, {"data"_n, month}}));
  return months;
}

// The two dates may come in either order: from the 10th to the 3rd becomes the 3rd to the 10th.
QString spanText(CalendarRange::Form form, Date one, Date other) {
  return CalendarRange{form, calendarOf({std::min(one.time, other.time)}),
                       calendarOf({std::max(one.time, other.time)})}
      .toText();
}

}  // namespace

DateRangePicker::DateRangePicker()
    : kind_(make<KeyPicker>(make<ObservableList>())),
      month_(make<KeyPicker>(monthChoices())),
      direction_(make<KeyPicker>(
          keyedChoices({{"Current", "current"}, {"Previous", "previous"}, {"Next", "next"}}))),
      unit_(make<KeyPicker>(keyedChoices({{"Seconds", "seconds"},
                                          {"Minutes", "minutes"},
                                          {"Hours", "hours"},
                                          {"Days", "days"},
                                          {"Weeks", "weeks"},
                                          {"Months", "months"},
                                          {"Years", "years"}}))) {
  setClipContent(false);
  setMinWidth(0);
  setStyle("verticalGap"_n, Design::gap);
  const Listener changed(this, [this](Event&) { take(composed()); });
  for (Component* field :
       std::initializer_list<Component*>{firstDay_, lastDay_, start_, end_, year_, count_}) {
    Design::dressField(*field);
    field->addEventListener("change"_n, changed);
  }
  // A new kind does two things: it swaps the controls and, through the listener added below,
  // composes a value of that kind from the dates already set.
  kind_->addEventListener("valueChanged"_n, {this, &DateRangePicker::showControls});
  for (KeyPicker* picker : {kind_, month_, direction_, unit_})
    picker->addEventListener("valueChanged"_n, changed);
  year_->setMinimum(1970);
  year_->setMaximum(2200);
  count_->setMinimum(1);
  count_->setMaximum(10'000);
  unit_->setValue("days");
}

void DateRangePicker::initValue(const QString& expression, const std::vector<Kind>& offered) {
  const auto kinds = make<ObservableList>();
  for (const Kind kind : offered)
    kinds->addItem(Record::of({{"label"_n, rangeKinds[size_t(kind)].label}, {"data"_n, int(kind)}}));
  kindSelector().setDataProvider(kinds);
  // KeyPicker::setValue() ignores a key it does not find, so the first kind offered stays selected
  // when the expression's own kind is not among them.
  kindSelector().setSelectedIndex(0);
  kind_->setValue(QString::number(int(kindOfRange(expression))));
  if (const auto relative = readRelative(expression); relative.hasMatch()) {
    direction_->setValue(relative.captured(1));
    count_->setValue(relative.captured(2).toDouble());
    unit_->setValue(relative.captured(3));
  }
  showDatesOf(expression);
  showControls();
  // Set directly and not through take(), so opening an expression sends no "change". Coming last,
  // it holds the given text and not one composed from the controls.
  value_ = expression;
}

void DateRangePicker::showDatesOf(const QString& expression) {
  DateRange range = DateRangeUtil::instance().getRange(expression);
  // The sum is NaN as soon as either end is, so one test covers both. Today's dates then give the
  // controls something valid to show.
  if (std::isnan(range.start.time + range.end.time)) range = DateRangeUtil::instance().getRange("today");
  firstDay_->setSelectedDate(range.start);
  lastDay_->setSelectedDate(range.end);
  start_->setSelectedDate(range.start);
  end_->setSelectedDate(range.end);
  year_->setValue(calendarOf(range.start).year);
  month_->setValue(QString::number(calendarOf(range.start).month));
}

HBox* DateRangePicker::addLine() {
  HBox* line = add(make<HBox>());
  line->setPercentWidth(100);
  line->setMinWidth(0);
  line->setClipContent(false);
  return line;
}

void DateRangePicker::addKeyword(Container& line, const QString& label, const QString& keyword) {
  const Listener chosen(this, [this, keyword](Event&) {
    // The controls move to the keyword's dates first, so that a listener to "change" finds them up
    // to date. The value taken is the keyword itself: "today" goes on meaning the current day,
    // which a composed date would not.
    showDatesOf(keyword);
    take(keyword);
  });
  line.add(Design::button(label, "plainButton", chosen))->setPercentWidth(100);
}

void DateRangePicker::showControls() {
  using Lines = std::vector<std::vector<Component*>>;
  // Each inner list is one line of controls, so a month and its year share a line while the two
  // ends of a range stand below each other.
  const Lines linesByKind[] = {{{firstDay_}},
                               {{firstDay_}},
                               {{month_, year_}},
                               {{year_}},
                               {{firstDay_}, {lastDay_}},
                               {{start_}, {end_}},
                               {{direction_}, {count_, unit_}}};
  while (numChildren() > 1) removeChildAt(1);
  // The kind picker stays as the first child, since this method also runs from its own event. The
  // other controls are held by members, so they keep their settings while they are off view.
  if (numChildren() == 0) addChild(kind_);
  // Without offered kinds there is no selection to choose controls by.
  if (kindSelector().itemCount() == 0) return;
  for (const auto& controls : linesByKind[size_t(kind())]) {
    HBox* line = addLine();
    for (Component* control : controls) line->addChild(control);
  }
  const auto& words = rangeKinds[size_t(kind())];
  if (!words.present) return;
  HBox* line = addLine();
  addKeyword(*line, words.lastLabel, words.last);
  addKeyword(*line, words.presentLabel, words.present);
}

QString DateRangePicker::composed() const {
  // Day and Week share this one field; for a week any of its days will do.
  const Calendar day = calendarOf(firstDay_->selectedDate());
  switch (kind()) {
    case Kind::Day:
      return CalendarRange::days({day.year, day.month, day.day}, 1).toText();
    case Kind::Week:
      return weekAround(day).toText();
    case Kind::Month:
      return CalendarRange::month(int(year_->value()), month_->value().toInt()).toText();
    case Kind::Year:
      return CalendarRange::year(int(year_->value())).toText();
    case Kind::Range:
      return spanText(CalendarRange::Form::Days, firstDay_->selectedDate(), lastDay_->selectedDate());
    case Kind::FullTime:
      return spanText(CalendarRange::Form::Moments, start_->selectedDate(), end_->selectedDate());
    default:
      // Direction, count and unit are joined without separators, as in "previous7days", which
      // readRelative() can take apart again.
      return direction_->value() + numberToText(count_->value()) + unit_->value();
  }
}

void DateRangePicker::take(const QString& expression) {
  // Stored before the event, because listeners read value() while it is being sent.
  value_ = expression;
  dispatch("change"_n);
}

}  // namespace sarvik
