#pragma once

#include "toolkit/calendar/model/calendar_item_set.h"
#include "toolkit/calendar/views/calendar_sheet.h"

namespace sarvik {

// An event as a strip in the colours of its set, with one line of text.
class EventRenderer : public CalendarSheet {
  KV_OBJECT(EventRenderer)
  KV_MEMBER_THEN(double, hiddenHeight, setHiddenHeight, invalidateDisplay, 0)  // scrolled out of view

 public:
  const Occurrence& occurrence() const { return occurrence_; }
  void show(const Occurrence& occurrence, const QRectF& place);

 protected:
  void draw(QSizeF size) override;
  const CalendarItemSet* itemSet() const { return occurrence_.item ? occurrence_.item->itemSet() : nullptr; }
  void drawCard(QSizeF size);

 private:
  Occurrence occurrence_;
};

// An event of a day view as a card: what it is, its set and its times, as far as they fit.
class ModernDayEventRenderer : public EventRenderer {
  KV_OBJECT(ModernDayEventRenderer)

 protected:
  void draw(QSizeF size) override;
};

}  // namespace sarvik
