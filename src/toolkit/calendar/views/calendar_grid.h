/*
 * Base for sheets that show events through reused renderers: a subclass draws by calling
 * showEvent, and gets in tapped just the clicks that end inside the sheet and near their press.
 */
#pragma once

#include "toolkit/calendar/views/event_renderer.h"

namespace sarvik {

class CalendarView;
class PointerEvent;

// A sheet of a calendar view that shows its days and is tapped.
class CalendarGrid : public CalendarSheet {
  KV_OBJECT(CalendarGrid)

 public:
  explicit CalendarGrid(CalendarView* view = nullptr);
  ~CalendarGrid() override;

  const std::vector<Ref<EventRenderer>>& renderers() const { return renderers_; }

 protected:
  void updateDisplay(QSizeF size) override;
  virtual void tapped(QPointF point, PointerEvent& event) = 0;

  CalendarView* view() const;
  void showEvent(const Occurrence& occurrence, const QRectF& place, const ClassInfo& rendererClass);
  CalendarItem* itemAt(QPointF point) const;
  void tellEditor(CalendarTap tap, PointerEvent& event);

 private:
  void clicked(PointerEvent& event);

  // Weak, since the view holds its grids by Ref and a strong link would close a cycle.
  WeakRef<CalendarView> view_;
  std::vector<Ref<EventRenderer>> renderers_;
  size_t usedRenderers_ = 0;
  QPointF pressPoint_;
};

}  // namespace sarvik
