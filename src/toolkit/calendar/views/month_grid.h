#pragma once

#include "toolkit/calendar/views/calendar_grid.h"

namespace sarvik {

// The weeks of a month, a cell a day. A tap on the number of a day shows it alone, and so does any tap on a
// cell that is too small for its events to be written out.
class MonthGrid : public CalendarGrid {
  KV_OBJECT(MonthGrid)

 public:
  using CalendarGrid::CalendarGrid;
  QRectF cell(int day) const;

 protected:
  void draw(QSizeF size) override;
  void tapped(QPointF point, PointerEvent& event) override;

 private:
  bool isCramped() const;
  void drawDay(int index, std::vector<Occurrence> occurrences);
};

}  // namespace sarvik
