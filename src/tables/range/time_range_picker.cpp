/*
 * Offers a list of ranges and, depending on the choice, the controls for an offset or for two
 * dates, and turns them into one text and back. A written text goes through setValue, and from
 * there through readOffset or readEnds, into the controls; value() builds the text from the
 * controls again, so they hold the only copy of it. What the user changes passes through
 * userChanged, which settles the dates before it announces anything. The lists, the keys and the
 * tests on the choice are tied together by the positions of the entries in the two tables below.
 */
#include "tables/range/time_range_picker.h"

#include <span>

#include "core/calendar.h"
#include "core/class_info.h"
#include "core/clock.h"
#include "core/numbers.h"
#include "runtime/objects/list_items.h"
#include "runtime/texts/type_util.h"
#include "toolkit/design/design.h"
#include "toolkit/visibility.h"

namespace sarvik {

using RangePicker = SarvikTimeRangePIcker;

KV_REGISTER(SarvikTimeRangePIcker, Box, "com.tolvane.sarvik.components")
    .property("value", &RangePicker::value, &RangePicker::setValue)
    .changes("valueChanged")
    .writeOnly("rangesCollectionValue", &RangePicker::setRangesCollectionValue)
    .writeOnly("offsetUnitsCollectionValue", &RangePicker::setOffsetUnitsCollectionValue)
    .property("startDateValue", &RangePicker::startDateValue, &RangePicker::setStartDateValue)
    .property("endDateValue", &RangePicker::endDateValue, &RangePicker::setEndDateValue)
    .event("valueChanged");

namespace {

// The label is what the list shows, and may be replaced later; the key is what goes into the
// expression, and stays.
struct Choice {
  const char* label;
  const char* key;
};

constexpr Choice rangesCollection[] = {{"Default Range", ""},
                                       {"Current", "current"},
                                       {"Previous", "previous"},
                                       {"Next", "next"},
                                       {"Date Range", "daterange"},
                                       {"Today", "today"},
                                       {"Yesterday", "yesterday"},
                                       {"This Week", "thisWeek"},
                                       {"Last Week", "lastWeek"},
                                       {"This Month", "thisMonth"},
                                       {"Last Month", "lastMonth"},
                                       {"This Year", "thisYear"},
                                       {"Last Year", "lastYear"},
                                       {"Week To Date", "weekToDate"},
                                       {"Month To Date", "monthToDate"},
                                       {"Year To Date", "yearToDate"}};
// Positions in rangesCollection: 1 to 3 take a number and a unit, 4 takes two dates, the others
// stand alone. Whoever moves an entry of the table has to change these too.
constexpr int firstOffset = 1, explicitRange = 4;  // the offset forms stand between them

constexpr Choice offsetUnitsCollection[] = {
    {"Seconds", "seconds"}, {"Minutes", "minutes"}, {"Hours", "hours"}, {"Days", "days"},
    {"Weeks", "weeks"},     {"Months", "months"},   {"Years", "years"}};

// Fills the list in the order of the table, so that a selected index is also a position in the
// table; keyChosenIn relies on that.
void offer(ComboBox& box, std::span<const Choice> choices) {
  auto items = make<ObservableList>();
  for (const auto& [label, key] : choices) items->addItem(Record::of({{"label"_n, label}, {"data"_n, key}}));
  box.setDataProvider(items);
  box.setSelectedIndex(0);
}

// An index outside the table, such as -1, is clamped to its nearest entry, so nothing is read
// beyond its ends.
QString keyChosenIn(const ComboBox& box, std::span<const Choice> choices) {
  return QString::fromLatin1(choices[std::clamp<int>(box.selectedIndex(), 0, choices.size() - 1)].key);
}

// Seven minutes past eight on 5 March 2024 in UTC gives "2024-03-05T08:07:00-00:00"; fractions of
// a second are dropped.
QString utcText(Date date) {
  const Calendar at = calendarOf(date, Zone::Utc);
  return QString::asprintf("%04d-%02d-%02dT%02d:%02d:%02d-00:00", at.year, at.month, at.day, at.hour,
                           at.minute, at.second);
}

// By the calendar, however long the day is.
Date dayLessASecondFrom(Date date, int sign) {
  Calendar fields = calendarOf(date);
  // With sign 1, 1 May 00:00:00 becomes day 2 and second -1, which dateOf has to carry to 1 May
  // 23:59:59. With sign -1, 1 May 23:59:59 becomes day 0 and second 60, which is 1 May 00:00:00
  // again.
  fields.day += sign;
  fields.second -= sign;
  return dateOf(fields);
}

}  // namespace

// Changes only the labels of the records, never their keys, so the expression stays the same in
// any language. Surplus labels are ignored, and entries without a new label keep the old one.
void relabelChoices(ComboBox& box, const Value& labels) {
  for (int index = 0; index < std::min(box.itemCount(), itemCount(labels.object())); ++index)
    if (Object* item = box.items()->getItemAt(index).object())
      item->set("label"_n, itemAt(labels.object(), index));
  // The records were changed in place, so the list is told to show them anew.
  if (box.items()) box.items()->refresh();
}

SarvikTimeRangePIcker::SarvikTimeRangePIcker() {
  setToolTip("Date Range Interval");
  const Listener changed(this, &RangePicker::userChanged);
  offer(*rangeSelector_, rangesCollection);
  rangeSelector_->setRowCount(8);
  rangeSelector_->addEventListener("change"_n, changed);
  // The value is announced on "change", but the controls of the new choice appear only when the
  // list closes.
  rangeSelector_->addEventListener("close"_n, {this, &RangePicker::showControlsOfChoice});
  addChild(rangeSelector_);

  offsetNumStepper_->setMaximum(1'000'000);
  offsetNumStepper_->setValue(1);
  offsetNumStepper_->addEventListener("change"_n, changed);
  offer(*offsetUnits_, offsetUnitsCollection);
  offsetUnits_->setRowCount(std::size(offsetUnitsCollection));
  offsetUnits_->addEventListener("change"_n, changed);
  offsetBox_->addChild(offsetNumStepper_);
  offsetBox_->addChild(offsetUnits_);

  addEnd(start_, "Start Date");
  addEnd(end_, "End Date");
  // Gives both pickers a date from the start, since value() writes both ends, fixed or not.
  makeDatesConsistent();
  state("offsetState");
  state("valueState");
}

// Each end gets a row of its own in valueBox_; dressForDialog later reaches that row as the parent
// of the check.
void SarvikTimeRangePIcker::addEnd(const End& end, const QString& label) {
  HBox* line = valueBox_->add(make<HBox>());
  line->setStyle("verticalAlign"_n, "middle");
  end.check->setLabel(label);
  for (Component* control : std::initializer_list<Component*>{end.check, end.picker}) {
    control->addEventListener("change"_n, {this, &RangePicker::userChanged});
    line->addChild(control);
  }
}

void SarvikTimeRangePIcker::setDirection(const QString& direction) {
  Box::setDirection(direction);
  // The two ends follow the direction of the picker, also after showEndsIn has moved them
  // elsewhere.
  valueBox_->setDirection(direction);
}

void SarvikTimeRangePIcker::setControlHeight(double height) {
  for (Component* control :
       std::initializer_list<Component*>{rangeSelector_, offsetNumStepper_, offsetUnits_, start_.check,
                                         start_.picker, end_.check, end_.picker})
    control->setHeight(height);
}

void SarvikTimeRangePIcker::dressForDialog() {
  setControlHeight(Design::fingerSize);
  for (Component* field : std::initializer_list<Component*>{rangeSelector_, offsetNumStepper_, offsetUnits_,
                                                            start_.picker, end_.picker})
    Design::dressField(*field);
  for (Component* box : std::initializer_list<Component*>{this, offsetBox_, valueBox_, start_.check->parent(),
                                                          end_.check->parent()}) {
    box->setPercentWidth(100);
    box->setMinWidth(0);
    static_cast<Container*>(box)->setClipContent(false);
  }
  // One width for both checks, so that the pickers beside them begin at the same place.
  constexpr double checkWidth = 108;
  for (const End* end : {&start_, &end_}) end->check->setWidth(checkWidth);
}

// Moves the two ends into the given line for good; from then on showForm shows or hides that line
// instead of adding valueBox_ here. The line is hidden without a look at the current state, so
// this has to come before an explicit range is shown.
void SarvikTimeRangePIcker::showEndsIn(Container& line) {
  lineOfEnds_ = &line;
  line.addChild(valueBox_);
  setShown(line, false);
}

void SarvikTimeRangePIcker::setRangesCollectionValue(const Value& labels) {
  relabelChoices(*rangeSelector_, labels);
}

void SarvikTimeRangePIcker::setOffsetUnitsCollectionValue(const Value& labels) {
  relabelChoices(*offsetUnits_, labels);
}

// --- the expression ---

QString SarvikTimeRangePIcker::value() const {
  const int choice = rangeSelector_->selectedIndex();
  // Both dates are written whatever the checks say; makeDatesConsistent has already given a date
  // to an end that is not fixed.
  if (choice == explicitRange)
    return utcText(start_.picker->selectedDate()) + u';' + utcText(end_.picker->selectedDate());
  const QString key = keyChosenIn(*rangeSelector_, rangesCollection);
  // A named range is its key alone. An offset is key, number and unit: position 2 with the number
  // 2 and the unit "days" gives "previous2days".
  if (choice < firstOffset || choice > explicitRange) return key;
  return key + numberToText(offsetNumStepper_->value()) + keyChosenIn(*offsetUnits_, offsetUnitsCollection);
}

void SarvikTimeRangePIcker::setValue(const QString& expression) {
  if (expression.isNull()) return rangeSelector_->setSelectedIndex(0);
  // Whole keys come first, as a bare "current" would otherwise be taken for an offset by the
  // search further down.
  for (int choice = 0; choice < std::ssize(rangesCollection); ++choice)
    if (expression == QLatin1String(rangesCollection[choice].key)) {
      rangeSelector_->setSelectedIndex(choice);
      return showForm("");
    }
  for (int choice = firstOffset; choice < explicitRange; ++choice)
    if (expression.contains(QLatin1String(rangesCollection[choice].key)))
      return readOffset(expression, choice);
  if (expression.contains(u';')) readEnds(expression.split(u';'));
}

// Cuts the known words out of its own copy of the text until only the number is left:
// "previous2days" becomes "2days", then "2".
void SarvikTimeRangePIcker::readOffset(QString expression, int choice) {
  const auto takeOut = [&expression](const char* word) {
    const qsizetype place = expression.indexOf(QLatin1String(word));
    if (place >= 0) expression.remove(place, qstrlen(word));
    return place >= 0;
  };
  takeOut(rangesCollection[choice].key);
  for (int unit = 0; unit < std::ssize(offsetUnitsCollection); ++unit) {
    if (!takeOut(offsetUnitsCollection[unit].key)) continue;
    offsetUnits_->setSelectedIndex(unit);
    // If the rest is no finite number, the unit is still taken and the stepper keeps its value.
    if (const double count = textToNumber(expression); std::isfinite(count))
      offsetNumStepper_->setValue(count);
    break;
  }
  // The choice holds even when no unit was found; number and unit then stay as they were.
  rangeSelector_->setSelectedIndex(choice);
  showControlsOfChoice();
}

void SarvikTimeRangePIcker::readEnds(const QStringList& ends) {
  const auto read = [](const End& end, const QString& text) {
    // The word "null" stands for the present moment and counts as given. An empty or unreadable
    // text clears the check and leaves the picker's date alone.
    const Date date = text == u"null" ? Date{wallTime()} : SarvikTypeUtil::parseW3CDTF(text);
    const bool isGiven = !text.isEmpty() && !std::isnan(date.time);
    end.check->setSelected(isGiven);
    if (isGiven) end.picker->setSelectedDate(date);
  };
  if (ends.size() == 2) {
    read(start_, ends[0]);
    read(end_, ends[1]);
    // Has to follow both reads, because it takes both checks to tell which end is free.
    makeDatesConsistent();
  }
  rangeSelector_->setSelectedIndex(explicitRange);
  showControlsOfChoice();
}

// An end that the user has not fixed lies a day from the other one.
void SarvikTimeRangePIcker::makeDatesConsistent() {
  TimePicker &from = *start_.picker, &to = *end_.picker;
  // Without any date the range begins at today's midnight, which the last branch below may still
  // replace.
  if (std::isnan(from.selectedDate().time)) {
    const Calendar today = calendarOf({wallTime()});
    from.setSelectedDate(dateOf({today.year, today.month, today.day}));
  }
  const bool hasStart = start_.check->selected(), hasEnd = end_.check->selected();
  // With only the start fixed at 1 May 00:00:00, the end becomes 1 May 23:59:59, and the other way
  // round. When both or neither are fixed, dates that exist stay as they are.
  if (std::isnan(to.selectedDate().time) || (hasStart && !hasEnd))
    to.setSelectedDate(dayLessASecondFrom(from.selectedDate(), 1));
  else if (hasEnd && !hasStart)
    from.setSelectedDate(dayLessASecondFrom(to.selectedDate(), -1));
  // A date that is derived from the other end cannot be edited until its check is selected.
  from.setEnabled(hasStart);
  to.setEnabled(hasEnd);
}

// --- the controls ---

void SarvikTimeRangePIcker::showControlsOfChoice() {
  const int choice = rangeSelector_->selectedIndex();
  if (choice == explicitRange) return showForm("valueState");
  showForm(choice >= firstOffset && choice < explicitRange ? "offsetState" : "");
}

// The current state tells which form is shown, so asking for the same one again does nothing. Both
// boxes are taken out before one is put in, so the forms never stand together.
void SarvikTimeRangePIcker::showForm(const QString& state) {
  if (state == currentState()) return;
  removeChild(offsetBox_);
  removeChild(valueBox_);
  const bool showsEnds = state == u"valueState";
  // The reference is weak: once the line is gone, the ends appear in the picker itself again.
  if (lineOfEnds_) {
    setShown(*lineOfEnds_, showsEnds);
  } else if (showsEnds) {
    addChild(valueBox_);
  }
  if (state == u"offsetState") addChild(offsetBox_);
  setCurrentState(state);
}

void SarvikTimeRangePIcker::userChanged() {
  // Comes before the event, so that a listener that reads value() finds the dates already settled.
  makeDatesConsistent();
  dispatch("valueChanged"_n);
}

}  // namespace sarvik
