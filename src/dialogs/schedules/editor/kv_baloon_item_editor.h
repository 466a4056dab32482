#pragma once

#include "dialogs/schedules/editor/kv_baloon_editor_panel.h"
#include "dialogs/schedules/kv_calendar_item.h"
#include "toolkit/calendar/views/calendar_view.h"
#include "toolkit/lists/list_base.h"

namespace sarvik {

// Makes of a tap on free time a new event of the schedule that the list has selected, and opens the event
// that is tapped. What cannot be taken leaves the panel open, with the reason.
class KvBaloonItemEditor : public Object, public ICalendarItemEditor {
  KV_OBJECT(KvBaloonItemEditor)
  KV_MEMBER_THEN(bool, repetitionAvailable, setRepetitionAvailable, showAvailable, true)
  KV_MEMBER_THEN(bool, alarmsAvailable, setAlarmsAvailable, showAvailable, false)
  KV_MEMBER(bool, doubleClickOnRenderers, setDoubleClickOnRenderers, false)
  KV_MEMBER(bool, doubleClickOnCalendar, setDoubleClickOnCalendar, false)

 public:
  explicit KvBaloonItemEditor(CalendarView* calendar = nullptr, ListBase* list = nullptr);
  ~KvBaloonItemEditor() override;

  KvBaloonEditorPanel* panel() const { return panel_; }  // none while idle

  void calendarClickHandler(const CalendarTap& tap) override;
  void calendarDoubleClickHandler(const CalendarTap& tap) override;
  void rendererClickHandler(const CalendarTap& tap) override;
  void rendererDoubleClickHandler(const CalendarTap& tap) override;
  void spaceRendererClickHandler(const CalendarTap& tap) override;
  void spaceRendererDoubleClickHandler(const CalendarTap& tap) override;

 private:
  void addNewItemPopup(const CalendarTap& tap);
  void editItemPopup(const CalendarTap& tap);
  void createEditorPopUp(const CalendarTap& tap, KvCalendarItem& item, CalendarItemSet& schedule,
                         KvBaloonEditorPanel::Purpose purpose);
  void showAvailable();
  void saveCallback();
  QString objectionTo(const Period& period, const CalendarItemSet* schedule) const;
  Period fixRange(const Period& period) const;
  void deleteCallback();
  void removeAndClosePopUp();

  WeakRef<CalendarView> calendar_;
  WeakRef<ListBase> list_;
  Ref<KvBaloonEditorPanel> panel_;
  Ref<KvCalendarItem> item_;
  CalendarTap tap_;
};

}  // namespace sarvik
