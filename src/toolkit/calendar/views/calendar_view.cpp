/*
 * Puts together a calendar from a bar of buttons, day heads, scrolling hours and a month grid. A
 * change of mode, date or data calls refresh, which invalidates the properties of the view and the
 * display of it and its sheets; commitProperties then decides which sheets are visible, and draw
 * places them. What is in view follows from mode, date and width through form, shownDay, firstDay
 * and dayCount, which the day sheets ask as well. followClock repeats the refresh every minute
 * while the view is on a stage.
 */
#include "toolkit/calendar/views/calendar_view.h"

#include "core/class_info.h"
#include "core/rest.h"
#include "platform/locale.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/design/design.h"
#include "toolkit/design/glyph.h"
#include "toolkit/input/gesture_event.h"

namespace sarvik {

KV_REGISTER(CalendarView, CalendarSheet, "")
    .property("dataProvider", &CalendarView::dataProvider, &CalendarView::setDataProvider)
    .property("timeStep", &CalendarView::timeStep, &CalendarView::setTimeStep)
    .property("firstDayOfWeek", &CalendarView::firstDayOfWeek, &CalendarView::setFirstDayOfWeek)
    .property("minimalDaysInFirstWeek", &CalendarView::minimalDaysInFirstWeek,
              &CalendarView::setMinimalDaysInFirstWeek)
    .member("itemEditor")
    .readOnly()
    .method("refresh", &CalendarView::refresh)
    .event("itemAdded")
    .event("itemRemoved")
    .event("itemModified");

namespace {

constexpr double roomForAWeek = 560, roomForOneBar = 680, barPadding = 6, formWidth = 72, headsHeight = 58;
constexpr double roomForArrows = 180;  // the part of the bar that does not grow with the type
constexpr double firstHourInView = 4.6, hoursInView = 15.5;

void placePart(Component& part, const QRectF& rect) {
  part.setActualSize(std::max(0.0, rect.width()), std::max(0.0, rect.height()));
  part.move(rect.x(), rect.y());
}

}  // namespace

// The first weekday also settles how weeks are numbered: where it is Monday, a first week needs
// four days in the year, otherwise one is enough.
CalendarView::CalendarView()
    : firstDayOfWeek_(firstWeekday()),
      minimalDaysInFirstWeek_(firstDayOfWeek_ == 1 ? 4 : 1),
      hours_(make<VBox>()) {
  back_ = addButton("", [this] { turn(-1); });
  back_->setIcon(glyphIcon(Glyph::Left));
  forward_ = addButton("", [this] { turn(1); });
  forward_->setIcon(glyphIcon(Glyph::Right));
  // An unset date makes shownDay go by the clock, so the view moves on by itself at midnight.
  today_ = addButton("Today", [this] { setDate({unset}); });
  // Must keep the order of CalendarForm after Automatic, as commitProperties takes index + 1 for
  // the form.
  forms_ = {addButton("Day", [this] { setMode(CalendarForm::Day); }),
            addButton("Week", [this] { setMode(CalendarForm::Week); }),
            addButton("Month", [this] { setMode(CalendarForm::Month); })};

  dayGrid_->setPercentWidth(100);
  hours_->addChild(dayGrid_);
  hours_->setHorizontalScrollPolicy("off");
  hours_->setStyle("verticalScrollBarStyleName"_n, "hiddenScrollBar");
  scrolling_ = watch(hours_, "verticalScrollPosition",
                     [this](const Value& top) { dayGrid_->setScrolled(top.toNumber()); });
  addChrome(heads_);
  addChrome(hours_);
  addChrome(monthGrid_);
  addEventListener("gestureSwipe"_n, {this, &CalendarView::swiped});
  addEventListener("addedToStage"_n, {this, &CalendarView::followClock});
  // The automatic form depends on the width, so a new size has to pass through commitProperties
  // too, not just through draw.
  addEventListener("resize"_n, {this, &CalendarView::refresh});
}

Ref<Button> CalendarView::addButton(const QString& label, std::function<void()> act) {
  Button* button = addChrome(Design::button(label, "quietButton", Listener(this, [act](Event&) { act(); })));
  button->setName(label);
  Design::pad(*button, {});
  return button;
}

void CalendarView::setDataProvider(CalendarDataProvider* provider) {
  // A provider points back to a single view. The old one is released only if it still points here,
  // since another view may have taken it over.
  if (provider_ && provider_->view() == this) provider_->view_ = nullptr;
  if (provider) provider->view_ = this;
  assign(provider_, provider, "dataProvider"_n, [this] { refresh(); });
}

void CalendarView::setTimeStep(int minutes) {
  // The lower bound matters to DayGrid, which divides by the step and counts up by it: a step of 0
  // would never end its loop.
  assign(timeStep_, std::clamp(minutes, 5, minutesOfDay), "timeStep"_n, [this] { refresh(); });
}

void CalendarView::setFirstDayOfWeek(int day) {
  assign(firstDayOfWeek_, std::clamp(day, 0, daysOfAWeek - 1), "firstDayOfWeek"_n, [this] { refresh(); });
}

void CalendarView::setMinimalDaysInFirstWeek(int days) {
  assign(minimalDaysInFirstWeek_, std::clamp(days, 1, daysOfAWeek), "minimalDaysInFirstWeek"_n,
         [this] { refresh(); });
}

void CalendarView::setDayEventRenderer(const ClassInfo& type) {
  if (type.isA(EventRenderer::staticClass())) dayEventRenderer_ = &type;
  refresh();
}

void CalendarView::refresh() {
  invalidateProperties();
  for (Component* part : std::initializer_list<Component*>{this, heads_, dayGrid_, monthGrid_})
    part->invalidateDisplay();
}

void CalendarView::followClock() {
  // The view can be added to a stage again while a call is pending; without this, two chains would
  // run. Off the stage the chain ends until addedToStage starts it anew.
  nextMinute_.cancel();
  if (!stage()) return;
  refresh();
  // Waits for the rest of the current minute: at 20 seconds past, that is 40 seconds, so the mark
  // of the present moves when the clock does.
  nextMinute_ = Rest::after(oneMinute - std::fmod(wallTime(), oneMinute), this, [this] { followClock(); });
}

void CalendarView::turn(int pages) {
  const QDate day = shownDay();
  // A month page moves by a calendar month, not by the days on show. Qt shortens the day where it
  // must: from 31 January one page leads to the last day of February.
  const Date next =
      timeOn(form() == CalendarForm::Month ? day.addMonths(pages) : day.addDays(qint64(pages) * dayCount()));
  if (isInCalendar(next)) setDate(next);
}

void CalendarView::showDay(QDate day) {
  setDate(timeOn(day));
  setMode(CalendarForm::Day);
}

void CalendarView::swiped(GestureEvent& event) {
  if (event.movement.offsetX == 0) return;
  event.stopPropagation();
  turn(-event.movement.offsetX);
}

// --- what is in view ---

CalendarForm CalendarView::form() const {
  if (mode_ != CalendarForm::Automatic) return mode_;
  // The limit grows with the type: at a font factor of 1.5 a week needs a width of 840 instead of
  // 560.
  return ownSize().width() < scaled(roomForAWeek) ? CalendarForm::Day : CalendarForm::Week;
}

QDate CalendarView::shownDay() const {
  return dayOf(isInCalendar(date_) ? date_ : Date{wallTime()});
}

QDate CalendarView::weekStart(QDate day) const {
  // Qt counts Monday as 1 and Sunday as 7. With Monday first, a Wednesday goes back (3 - 1 + 7) %
  // 7 = 2 days; the added week keeps the remainder from being negative.
  return day.addDays(-((day.dayOfWeek() - firstDayOfWeek_ + daysOfAWeek) % daysOfAWeek));
}

QDate CalendarView::firstDay() const {
  const QDate day = shownDay();
  if (form() == CalendarForm::Day) return day;
  return weekStart(form() == CalendarForm::Week ? day : day.addDays(1 - day.day()));
}

int CalendarView::dayCount() const {
  if (form() != CalendarForm::Month) return form() == CalendarForm::Day ? 1 : daysOfAWeek;
  const QDate day = shownDay();
  // Whole weeks, from the one with the 1st to the one with the last day. With Monday first, a
  // month of 30 days that begins on a Sunday gives 35 + 7 = 42.
  return int(firstDay().daysTo(weekStart(day.addDays(day.daysInMonth() - day.day())))) + daysOfAWeek;
}

// A week counts for the year in which enough of its last days lie.
int CalendarView::weekNumber(QDate day) const {
  // With four minimal days this looks at the fourth day of the week: if that is 8 January, (8 - 1)
  // / 7 + 1 makes it week 2.
  return (weekStart(day).addDays(daysOfAWeek - minimalDaysInFirstWeek_).dayOfYear() - 1) / daysOfAWeek + 1;
}

std::vector<Occurrence> CalendarView::shownItems() const {
  return provider_ ? provider_->visibleItems(daysFrom(firstDay(), dayCount())) : std::vector<Occurrence>();
}

QString CalendarView::title() const {
  const QDate first = firstDay(), last = first.addDays(dayCount() - 1);
  if (form() == CalendarForm::Day) return formatDate(timeOn(first), DateStyle::Medium, DateStyle::None);
  // Takes the month from shownDay, because the first day of a month page may lie in the month
  // before.
  if (form() == CalendarForm::Month || first.month() == last.month())
    return formatDate(timeOn(shownDay()), "LLLL yyyy");
  const char* start = first.year() == last.year() ? "LLL" : "LLL yyyy";
  return formatDate(timeOn(first), start) + QStringLiteral(" \u2013 ") + formatDate(timeOn(last), "LLL yyyy");
}

// --- passes ---

void CalendarView::styleChanged(Name name) {
  CalendarSheet::styleChanged(name);
  refresh();
}

void CalendarView::commitProperties() {
  CalendarSheet::commitProperties();
  for (Button* button : std::initializer_list<Button*>{today_, forms_[0], forms_[1], forms_[2]})
    button->setStyle("fontSize"_n, scaled(Design::bodyFont));
  for (int index = 0; index < std::ssize(forms_); ++index)
    forms_[index]->setStyleName(CalendarForm(index + 1) == form() ? "blueButton" : "quietButton");
  const bool showsMonth = form() == CalendarForm::Month;
  monthGrid_->setVisible(showsMonth);
  heads_->setVisible(!showsMonth);
  hours_->setVisible(!showsMonth);
}

void CalendarView::draw(QSizeF size) {
  drawing().fillRect(QRectF(QPointF(), size), Design::surface);
  const double top = placeBar(size.width());
  const QRectF page(0, top, size.width(), size.height() - top);
  placePart(*monthGrid_, page);
  placePart(*heads_, {0, top, size.width(), scaled(headsHeight)});
  placePart(*hours_, page.adjusted(0, scaled(headsHeight), 0, 0));
  // Comes after the hours have been placed, since their height is the room to fill.
  fitHours(hours_->height());
}

// A working day is seen without dragging, as long as an hour still holds a line of text.
void CalendarView::fitHours(double room) {
  constexpr double lowestHour = 24;
  // At normal type size a room of 620 gives an hour 620 / 15.5 = 40, within the bounds of 24 and
  // 44.
  const double hour = std::clamp(room / hoursInView, scaled(lowestHour), scaled(DayGrid::hourHeight));
  const double height = std::max(room, std::round(24 * hour)), before = dayGrid_->height();
  if (height == before) return;
  // The position is kept as a share of the height, so the same time stays at the top when the size
  // changes. The first time, it is 4.6 hours of 24.
  const double top = before > 0 ? hours_->verticalScrollPosition() / before : firstHourInView / 24;
  dayGrid_->setHeight(height);
  // Lays out the new height first, so that the position below is set against the new extent.
  hours_->validateNow();
  hours_->setVerticalScrollPosition(std::round(top * height));
}

double CalendarView::placeBar(double width) {
  constexpr double side = Design::fingerSize, left = barPadding;
  const double right = width - barPadding, buttonWidth = scaled(formWidth), formsWidth = 3 * buttonWidth;
  // Only the part beside the arrows grows with the type: at a factor of 1.5 one line takes 180 +
  // 1.5 * 500 = 930. Below that, today and the forms move to a second line and the title stands
  // between the arrows.
  const bool isOneLine = width >= roomForArrows + scaled(roomForOneBar - roomForArrows);
  const double lastLine = isOneLine ? barPadding : barPadding + side;
  const double todayLeft = isOneLine ? right - formsWidth - buttonWidth - Design::margin : left;
  const double forwardLeft = isOneLine ? left + side : right - side;
  placePart(*back_, {left, barPadding, side, side});
  placePart(*forward_, {forwardLeft, barPadding, side, side});
  placePart(*today_, {todayLeft, lastLine, buttonWidth, side});
  for (int index = 0; index < std::ssize(forms_); ++index)
    placePart(*forms_[index], {right - formsWidth + index * buttonWidth, lastLine, buttonWidth, side});

  TextFormat strong = format(Design::titleFont, Design::ink, isOneLine ? TextAlign::Left : TextAlign::Center);
  strong.bold = true;
  const double titleLeft = isOneLine ? forwardLeft + side + barPadding : left + side;
  write(title(), {titleLeft, barPadding, (isOneLine ? todayLeft : forwardLeft) - titleLeft, side}, strong);
  return lastLine + side + barPadding;
}

}  // namespace sarvik
