/*
 * Draws the hours of a day or a week with the heads above them, and turns taps into a time, an
 * event or a free gap. DayGrid::draw lays down the hour lines, makes cards of each day's
 * occurrences, spreads overlapping ones over lanes and hands them to showEvent, and then marks the
 * present. Both sheets take their columns from dayColumn, so heads and hours line up when they are
 * equally wide. In the month form neither draws anything.
 */
#include "toolkit/calendar/views/day_grid.h"

#include "core/class_info.h"
#include "core/clock.h"
#include "platform/locale.h"
#include "toolkit/calendar/views/calendar_view.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(DayGrid, CalendarGrid, "");
KV_REGISTER(DayHeads, CalendarGrid, "");

namespace {

constexpr double lowestCard = 22, cardGap = 2;

struct Card {
  const Occurrence* occurrence;
  double top, bottom;
  int lane = 0, lanes = 1;
};

// Cards come by their tops. Those that hang together by overlaps share the width equally.
void shareLanes(std::vector<Card>& cards) {
  // The bottom of the latest card in each lane of the group that is still open.
  std::vector<double> laneEnds;
  auto first = cards.begin();
  const auto closeGroup = [&](auto end) {
    for (; first != end; ++first) first->lanes = int(laneEnds.size());
    laneEnds.clear();
  };
  for (auto card = cards.begin(); card != cards.end(); ++card) {
    const auto isOver = [&](double end) { return end <= card->top; };
    // Once all lanes have ended by this top, no earlier card can overlap this one or a later one,
    // so the group gets its final number of lanes. Before the first card this closes an empty
    // range.
    if (std::ranges::all_of(laneEnds, isOver)) closeGroup(card);
    // Takes the leftmost lane that has ended, or a new one when find_if reaches the end. Cards at
    // 0 to 100, 50 to 80 and 90 to 120 get lanes 0, 1 and 1, and share two lanes.
    card->lane = int(std::ranges::find_if(laneEnds, isOver) - laneEnds.begin());
    laneEnds.resize(std::max<size_t>(laneEnds.size(), card->lane + 1));
    laneEnds[card->lane] = card->bottom;
  }
  closeGroup(cards.end());
}

QRectF dayColumn(const CalendarSheet& sheet, int day, int days) {
  const QSizeF size = sheet.ownSize();
  const double left = sheet.scaled(DayGrid::hoursWidth);
  // Rounds the edges rather than the widths, so that neighbours meet exactly: 500 shared by 7 days
  // from 60 on has edges at 60, 131 and 203, thus columns of 71 and 72.
  const auto edge = [&](int index) { return std::round(left + (size.width() - left) * index / days); };
  return {edge(day), 0, edge(day + 1) - edge(day), size.height()};
}

std::optional<QDate> dayUnder(QPointF point, const CalendarSheet& sheet, const CalendarView& view) {
  for (int day = 0; day < view.dayCount(); ++day)
    if (dayColumn(sheet, day, view.dayCount()).contains(point)) return view.firstDay().addDays(day);
  return {};
}

}  // namespace

bool DayGrid::isFree(const Period& period, const CalendarItemSet& set, const CalendarItem* except) {
  // Occurrences of `except` do not count, so an event can be tested against the others of its own
  // set.
  return std::ranges::all_of(set.occurrences(period),
                             [&](const Occurrence& one) { return one.item.get() == except; });
}

void DayGrid::setScrolled(double distance) {
  scrolled_ = distance;
  // A card at 100 with a height of 80 has 30 hidden at a distance of 130. The bounds keep the
  // value between 0 and the card's height.
  for (const Ref<EventRenderer>& renderer : renderers())
    renderer->setHiddenHeight(std::max(0.0, std::min(distance - renderer->y(), renderer->height())));
}

QRectF DayGrid::column(int day) const {
  return dayColumn(*this, day, view()->dayCount());
}

void DayGrid::draw(QSizeF size) {
  // Written as a negation so that a width that is NaN is turned away as well.
  if (view()->form() == CalendarForm::Month || !(size.width() > scaled(hoursWidth))) return;
  drawHours(size);
  const std::vector<Occurrence> occurrences = view()->shownItems();
  for (int day = 0; day < view()->dayCount(); ++day) {
    drawHairline({column(day).x(), 0, 1, size.height()});
    showDay(day, occurrences);
  }
  // Renderers may be new or have moved in this pass, so their hidden heights are worked out again.
  setScrolled(scrolled_);
  drawPresent();
}

void DayGrid::drawHours(QSizeF size) {
  const QString pattern = hasHalfDays() ? "h a" : "HH:mm";
  const double left = scaled(hoursWidth);
  for (int minute = 0; minute < minutesOfDay; minute += view()->timeStep())
    if (minute % 60 != 0) drawHairline({left, yOf(minute), size.width() - left, 1}, 0.35);
  for (int hour = 1; hour < 24; ++hour) {
    drawHairline({left - 4, yOf(hour * 60), size.width() - left + 4, 1});
    write(formatDate({hour * 60 * oneMinute}, pattern, Zone::Utc), {0, yOf(hour * 60), left - 8, 0},
          format(Design::smallFont, Design::muted, TextAlign::Right));
  }
}

void DayGrid::drawPresent() {
  if (!present_) {
    present_ = addChrome(make<Shape>());
    present_->setMouseEnabled(false);
  }
  Drawing& mark = present_->drawing();
  // Cleared before the test below, so the mark vanishes when today is not in view.
  mark.clear();
  const qint64 today = view()->firstDay().daysTo(dayOf({wallTime()}));
  if (today < 0 || today >= view()->dayCount()) return;
  const QRectF area = column(int(today));
  const double y = std::round(yOf(minuteOf({wallTime()})));
  mark.fillRect({area.x(), y - 1, area.width(), 2}, Design::danger);
  mark.beginFill(Design::danger);
  mark.circle(area.x(), y, 4);
  mark.endFill();
}

void DayGrid::showDay(int day, const std::vector<Occurrence>& occurrences) {
  const Period whole = daysFrom(view()->firstDay().addDays(day), 1);
  const QRectF area = column(day);
  std::vector<Card> cards;
  for (const Occurrence& one : occurrences) {
    if (!one.period.overlaps(whole)) continue;
    // An event that crosses midnight gets a card in each day it touches, cut at the day's top or
    // bottom.
    const double start = one.period.start.time <= whole.start.time ? 0 : yOf(minuteOf(one.period.start));
    const double end = one.period.end.time >= whole.end.time ? area.height() : yOf(minuteOf(one.period.end));
    // Keeps the lowest card inside the day: in a grid 1056 high at normal type size, an event from
    // 23:50 to midnight would start at 1049 but gets a card from 1034 to 1056.
    const double top = std::min(start, area.height() - scaled(lowestCard));
    cards.push_back({&one, std::round(top), std::round(std::max(end, top + scaled(lowestCard)))});
  }
  shareLanes(cards);
  const double width = area.width() - std::min(area.width() / 10, 40.0);  // the rest is there to be tapped
  for (const Card& card : cards) {
    const auto edge = [&](int lane) { return std::round(area.x() + width * lane / card.lanes); };
    const double cardWidth = std::max(1.0, edge(card.lane + 1) - edge(card.lane) - cardGap);
    showEvent(*card.occurrence,
              {edge(card.lane) + cardGap, card.top + 1, cardWidth, card.bottom - card.top - 1},
              view()->dayEventRenderer());
  }
}

std::optional<Period> DayGrid::freePeriodAt(Date time) const {
  if (!view()->currentItemSet()) return {};
  Period gap;
  // The nearest end before the time and the nearest start after it bound the gap: with events from
  // 9 to 10 and from 13 to 14, a time of 11:20 gives 10 to 13. fmin and fmax pass over a NaN,
  // while the last comparison fails on one.
  for (const Occurrence& one : view()->currentItemSet()->occurrences(daysFrom(dayOf(time), 1))) {
    if (one.period.start.time > time.time)
      gap.end.time = std::fmin(gap.end.time, one.period.start.time);
    else
      gap.start.time = std::fmax(gap.start.time, one.period.end.time);
  }
  return gap.start.time <= time.time && time.time < gap.end.time ? std::optional(gap) : std::nullopt;
}

void DayGrid::tapped(QPointF point, PointerEvent& event) {
  const std::optional<QDate> day = dayUnder(point, *this, *view());
  if (!day) return;
  const int step = view()->timeStep(), minute = int(point.y() / ownSize().height() * minutesOfDay);
  CalendarTap tap{
      .time = timeOn(*day, minute / step * step), .duration = step * oneMinute, .item = itemAt(point)};
  // Asks with the exact minute, as the time rounded down to a step may lie in the event before the
  // gap.
  if (!tap.item) tap.freePeriod = freePeriodAt(timeOn(*day, minute));
  if (tap.freePeriod) {
    // With steps of 30 minutes and a gap from 10:15 to 10:40, a tap at 10:20 is first rounded to
    // 10:00, then moved to 10:15 and shortened to 25 minutes.
    tap.time.time = std::max(tap.time.time, tap.freePeriod->start.time);
    tap.duration = std::min(tap.duration, tap.freePeriod->end.time - tap.time.time);
  }
  tellEditor(tap, event);
}

void DayHeads::draw(QSizeF size) {
  if (view()->form() == CalendarForm::Month) return;
  drawHairline({0, size.height() - 1, size.width(), 1});
  write(QStringLiteral("W%1").arg(view()->weekNumber(view()->firstDay())),
        {0, scaled(36), scaled(DayGrid::hoursWidth) - 8, 0},
        format(Design::smallFont, Design::muted, TextAlign::Right));
  for (int index = 0; index < view()->dayCount(); ++index) {
    const QRectF area = dayColumn(*this, index, view()->dayCount());
    const QDate day = view()->firstDay().addDays(index);
    write(formatDate(timeOn(day), view()->dayCount() == 1 ? "cccc" : "ccc"),
          {area.x(), scaled(10), area.width(), 0},
          format(Design::smallFont, Design::muted, TextAlign::Center));
    writeDayNumber(day, {area.center().x(), scaled(36)}, 17, Design::ink);
  }
}

void DayHeads::tapped(QPointF point, PointerEvent&) {
  if (const std::optional<QDate> day = dayUnder(point, *this, *view())) view()->showDay(*day);
}

}  // namespace sarvik
