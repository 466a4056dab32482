/*
 * Lays out the days of a view as rows of seven cells under a line of weekday names, and turns a
 * tap into a jump to one day or a message to the editor. Drawing and hit testing both take their
 * geometry from cell(), so they agree on where a day lies. draw() fetches the shown events once
 * and hands them to drawDay() for each day; isCramped() decides both how events look and what a
 * tap does.
 */
#include "toolkit/calendar/views/month_grid.h"

#include "core/class_info.h"
#include "platform/locale.h"
#include "toolkit/calendar/views/calendar_view.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(MonthGrid, CalendarGrid, "");

namespace {

constexpr double weekdaysHeight = 28, numberHeight = 30, stripPitch = 24, markPitch = 7;

}  // namespace

// Corners are rounded, not sizes, so neighbours share an edge without gaps: at a width of 100,
// column 1 starts at 14 and column 2 at 29.
QRectF MonthGrid::cell(int day) const {
  const int weeks = std::max(1, view()->dayCount() / daysOfAWeek);
  const auto corner = [&](int column, int row) {
    return QPointF(
        std::round(ownSize().width() * column / daysOfAWeek),
        std::round(scaled(weekdaysHeight) + (ownSize().height() - scaled(weekdaysHeight)) * row / weeks));
  };
  const int column = day % daysOfAWeek, row = day / daysOfAWeek;
  return {corner(column, row), corner(column + 1, row + 1)};
}

bool MonthGrid::isCramped() const {
  return cell(0).width() < scaled(80) || cell(0).height() < scaled(numberHeight) + scaled(stripPitch);
}

void MonthGrid::draw(QSizeF size) {
  if (view()->form() != CalendarForm::Month || !(size.height() > scaled(weekdaysHeight))) return;
  const std::vector<Occurrence> occurrences = view()->shownItems();
  for (int index = 0; index < view()->dayCount(); ++index) drawDay(index, occurrences);
  for (int index = 0; index < view()->dayCount(); index += daysOfAWeek)
    drawHairline({0, cell(index).y(), size.width(), 1});
  for (int index = 0; index < daysOfAWeek; ++index) {
    const QRectF area = cell(index);
    if (index > 0) drawHairline({area.x(), area.y(), 1, size.height() - area.y()});
    write(formatDate(timeOn(view()->firstDay().addDays(index)), "ccc"),
          {area.x(), 0, area.width(), scaled(weekdaysHeight)},
          format(Design::smallFont, Design::muted, TextAlign::Center));
  }
}

// The list comes by value because events of other days are erased from it; an event over several
// days stays in each cell it overlaps.
void MonthGrid::drawDay(int index, std::vector<Occurrence> occurrences) {
  const QRectF area = cell(index);
  const QDate day = view()->firstDay().addDays(index);
  const bool isOfMonth = day.month() == view()->shownDay().month();
  if (!isOfMonth) drawing().fillRect(area, Design::ground, 0.7);
  const QPointF number(area.center().x(), area.y() + scaled(numberHeight) / 2 + 1);
  writeDayNumber(day, number, 14, isOfMonth ? Design::ink : Design::muted);

  const Period whole = daysFrom(day, 1);
  std::erase_if(occurrences, [&](const Occurrence& one) { return !one.period.overlaps(whole); });
  const double pitch = isCramped() ? markPitch : scaled(stripPitch);
  // With a height of 100, a header of 30 and a pitch of 24, 70 / 24 gives 2 rows, so five events
  // show two strips and "+3". A cell lower than its header gets 0.
  const int room = int(std::clamp((area.height() - scaled(numberHeight)) / pitch, 0.0, 100.0));
  const int shown = std::min(room, int(occurrences.size()));
  for (int row = 0; row < shown; ++row)
    showEvent(occurrences[row],
              {area.x() + 4, area.y() + scaled(numberHeight) + row * pitch, area.width() - 7, pitch - 2},
              EventRenderer::staticClass());
  if (shown < std::ssize(occurrences) && !isCramped())
    write(QStringLiteral("+%1").arg(occurrences.size() - shown),
          {number.x(), number.y(), area.width() / 2 - 6, 0},
          format(Design::smallFont, Design::muted, TextAlign::Right));
}

void MonthGrid::tapped(QPointF point, PointerEvent& event) {
  for (int index = 0; index < view()->dayCount(); ++index) {
    // Edges count as inside, so a point on a shared edge goes to the earlier day; a tap on the
    // weekday names meets no cell and does nothing.
    if (!cell(index).contains(point)) continue;
    const QDate day = view()->firstDay().addDays(index);
    if (isCramped() || point.y() < cell(index).y() + scaled(numberHeight) - 1) return view()->showDay(day);
    return tellEditor({.time = timeOn(day), .duration = daysFrom(day, 1).duration(), .item = itemAt(point)},
                      event);
  }
}

}  // namespace sarvik
