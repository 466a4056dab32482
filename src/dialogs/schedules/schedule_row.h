#pragma once

#include "core/factory.h"
#include "dialogs/schedules/kv_calendar_item_set.h"
#include "toolkit/calendar/views/calendar_sheet.h"

namespace sarvik {

// A schedule in the list: its colour, with an eye while its events are shown, its name, and what keeps it
// from being the same as on the host. A double tap hides or shows the events.
class ScheduleRow : public CalendarSheet, public IDataRenderer {
  KV_OBJECT(ScheduleRow)

 public:
  ScheduleRow();

  Value data() const override { return schedule_; }
  void setData(const Value& data) override;
  QString remark() const;

 protected:
  void draw(QSizeF size) override;

 private:
  void drawSwatch(const QRectF& swatch);
  void flipVisible();

  Ref<KvCalendarItemSet> schedule_;
};

}  // namespace sarvik
