/*
 * Keeps a pool of event renderers and turns clicks into calls on the view's item editor. A display
 * pass sets the count of used renderers to zero, lets the subclass claim them through showEvent
 * while it draws, and then removes the surplus. A press records its stage point, so that the click
 * after it can be told from a drag before it reaches tapped.
 */
#include "toolkit/calendar/views/calendar_grid.h"

#include "core/class_info.h"
#include "toolkit/calendar/views/calendar_view.h"
#include "toolkit/input/pointer.h"

namespace sarvik {

KV_REGISTER(CalendarGrid, CalendarSheet, "");

CalendarGrid::CalendarGrid(CalendarView* view) : view_(view) {
  setDoubleClickEnabled(true);
  addEventListener("mouseDown"_n, Listener(this, [this](Event& event) {
                     if (const auto* pointer = dynamic_cast<PointerEvent*>(&event))
                       pressPoint_ = pointer->stagePoint;
                   }));
  for (Name type : {"click"_n, "doubleClick"_n}) addEventListener(type, {this, &CalendarGrid::clicked});
}

CalendarGrid::~CalendarGrid() = default;

CalendarView* CalendarGrid::view() const {
  return view_;
}

void CalendarGrid::updateDisplay(QSizeF size) {
  usedRenderers_ = 0;
  // Without a view nothing is drawn and the loop below removes every renderer, so a draw method
  // may use view() unchecked.
  if (view_) CalendarSheet::updateDisplay(size);
  for (; renderers_.size() > usedRenderers_; renderers_.pop_back()) removeChrome(renderers_.back());
}

void CalendarGrid::showEvent(const Occurrence& occurrence, const QRectF& place,
                             const ClassInfo& rendererClass) {
  if (usedRenderers_ == renderers_.size()) renderers_.emplace_back();
  Ref<EventRenderer>& renderer = renderers_[usedRenderers_++];
  // Slots go by position, not by event: a renderer may show another occurrence after each pass and
  // is replaced only when the class differs.
  if (!renderer || &renderer->classInfo() != &rendererClass) {
    if (renderer) removeChrome(renderer);
    // The cast is unchecked, so rendererClass must derive from EventRenderer.
    renderer = static_cast<EventRenderer*>(rendererClass.create().get());
    addChrome(renderer, Layer::Behind);
  }
  renderer->show(occurrence, place);
}

CalendarItem* CalendarGrid::itemAt(QPointF point) const {
  for (const Ref<EventRenderer>& renderer : renderers_)
    if (QRectF({renderer->x(), renderer->y()}, renderer->ownSize()).adjusted(-1, -1, 1, 1).contains(point))
      return renderer->occurrence().item;
  return nullptr;
}

// A finger that has swiped, or dragged against the end of the day, has not tapped.
void CalendarGrid::clicked(PointerEvent& event) {
  // Holds the view until the tap is dealt with, as the editor's code may let go of it.
  const Ref<CalendarView> kept = view();
  const QPointF point = globalToLocal(event.stagePoint);
  if (kept && QRectF({}, ownSize()).contains(point) &&
      QLineF(pressPoint_, event.stagePoint).length() < 2 * Pointer::tapDistance)
    tapped(point, event);
}

void CalendarGrid::tellEditor(CalendarTap tap, PointerEvent& event) {
  using Editor = ICalendarItemEditor;
  const Ref<Object> kept = view()->itemEditor();
  auto* editor = dynamic_cast<Editor*>(kept.get());
  if (!editor) return;
  tap.container = this;
  tap.target = dynamic_cast<Node*>(event.target());
  const bool isDouble = event.type() == "doubleClick"_n;
  auto handler = isDouble ? &Editor::calendarDoubleClickHandler : &Editor::calendarClickHandler;
  // Later choices override earlier ones: an item beats free time, which beats the background.
  if (tap.freePeriod)
    handler = isDouble ? &Editor::spaceRendererDoubleClickHandler : &Editor::spaceRendererClickHandler;
  if (tap.item) handler = isDouble ? &Editor::rendererDoubleClickHandler : &Editor::rendererClickHandler;
  (editor->*handler)(tap);
}

}  // namespace sarvik
