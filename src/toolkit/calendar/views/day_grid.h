#pragma once

#include "toolkit/calendar/views/calendar_grid.h"

namespace sarvik {

// The hours of one day or of a week, a column a day. Events at the same time stand side by side.
//
// Sets do not stand in each other's way: time is free for a set when none of its own events lies there. Free
// time that is tapped is that between two events of the view's current set on one day; the rest is
// background.
class DayGrid : public CalendarGrid {
  KV_OBJECT(DayGrid)

 public:
  static constexpr double hourHeight = 44, hoursWidth = 60;  // higher only where a whole day has room
  using CalendarGrid::CalendarGrid;

  static bool isFree(const Period& period, const CalendarItemSet& set, const CalendarItem* except = nullptr);
  void setScrolled(double distance);  // the texts of long events stay in view
  QRectF column(int day) const;
  double yOf(int minute) const { return minute * ownSize().height() / minutesOfDay; }

 protected:
  void draw(QSizeF size) override;
  void tapped(QPointF point, PointerEvent& event) override;

 private:
  void drawHours(QSizeF size);
  void drawPresent();
  void showDay(int day, const std::vector<Occurrence>& occurrences);
  std::optional<Period> freePeriodAt(Date time) const;

  Ref<Shape> present_;
  double scrolled_ = 0;
};

// The names and numbers of the days above such a grid. A tap on one shows it alone.
class DayHeads : public CalendarGrid {
  KV_OBJECT(DayHeads)

 public:
  using CalendarGrid::CalendarGrid;

 protected:
  void draw(QSizeF size) override;
  void tapped(QPointF point, PointerEvent& event) override;
};

}  // namespace sarvik
