/*
 * Draws one schedule as a list row: a colour swatch, the name and, below it, a note on its state.
 * The row listens to its schedule, so a change there leads to a new drawing. A double click flips
 * the schedule's visibility, which decides the eye in the swatch and the colour of the name.
 */
#include "dialogs/schedules/schedule_row.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "toolkit/design/design.h"
#include "toolkit/painting/contrast.h"

namespace sarvik {

KV_REGISTER(ScheduleRow, CalendarSheet, "com.tolvane.sarvik.calendar")
    .implements<IDataRenderer>()
    .property("data", &ScheduleRow::data, &ScheduleRow::setData)
    .property("remark", &ScheduleRow::remark);

ScheduleRow::ScheduleRow() {
  setDoubleClickEnabled(true);
  setMouseChildren(false);
  addEventListener("doubleClick"_n, {this, &ScheduleRow::flipVisible});
}

void ScheduleRow::setData(const Value& data) {
  auto* schedule = data.as<KvCalendarItemSet>();
  // The listener leaves the former schedule before the field is overwritten, else a row given
  // another schedule would still redraw for the old one.
  moveListeners(schedule_, schedule, {{"propertyChange"_n, {this, &ScheduleRow::invalidateDisplay}}});
  schedule_ = schedule;
  invalidateDisplay();
  dispatch("dataChange"_n);
}

void ScheduleRow::flipVisible() {
  if (const Ref<KvCalendarItemSet> schedule = schedule_) schedule->setVisible(!schedule->visible());
}

QString ScheduleRow::remark() const {
  if (!schedule_) return {};
  // A state other than Read speaks first; unsaved changes and then the read-only mark count only
  // after it.
  switch (schedule_->state()) {
    case ScheduleState::Awaited:
      return "Loading...";
    case ScheduleState::Unreadable:
      return "Could not be read";
    case ScheduleState::Saving:
      return "Saving...";
    case ScheduleState::Refused:
      return "Saving failed";
    case ScheduleState::Read:
      break;
  }
  if (schedule_->changed()) return "Not saved yet";
  return schedule_->readOnly() ? "Read-only" : "";
}

void ScheduleRow::draw(QSizeF size) {
  if (!schedule_) return;
  constexpr double side = 16, indent = 10, textLeft = indent + side + 8;
  // A row 44 high has its middle at 22 and the swatch from 14 to 30; text starts at 10 + 16 + 8 =
  // 34. A note moves the name up to make room.
  const double middle = std::round(size.height() / 2), width = size.width() - textLeft - 2;
  drawSwatch({indent, middle - side / 2, side, side});
  const QString note = remark();
  const bool isTrouble =
      schedule_->state() == ScheduleState::Unreadable || schedule_->state() == ScheduleState::Refused;
  write(schedule_->name(), {textLeft, note.isEmpty() ? middle : middle - scaled(8), width, 0},
        format(Design::bodyFont, schedule_->visible() ? Design::ink : Design::outline));
  write(note, {textLeft, middle + scaled(9), width, 0},
        format(12, isTrouble ? Design::danger : Design::muted));
}

void ScheduleRow::drawSwatch(const QRectF& swatch) {
  Drawing& art = drawing();
  art.beginFill(schedule_->color());
  art.roundRect(swatch, 4);
  art.endFill();
  if (!schedule_->visible()) return;
  const uint32_t color = isLight(schedule_->color()) ? Design::ink : Design::surface;
  const double x = swatch.center().x(), y = swatch.center().y();
  art.lineStyle(1.1, color);
  // The eye's lids meet 6 left and right of the centre, inside the 16 wide swatch.
  art.moveTo(x - 6, y);
  art.curveTo(x, y - 7.5, x + 6, y);
  art.curveTo(x, y + 7.5, x - 6, y);
  art.noLine();
  art.beginFill(color);
  art.circle(x, y, 1.9);
  art.endFill();
}

}  // namespace sarvik
