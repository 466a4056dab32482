/*
 * Turns taps on a calendar into one open panel and writes its result back to a schedule. The
 * handlers choose between a new and an existing event, and both ways meet in createEditorPopUp(),
 * which keeps the tap and the item for as long as the panel is open. The callbacks for saving and
 * deleting work from that state and finish through removeAndClosePopUp(), which clears it, so they
 * first copy what they still need. A panel that is set means the editor is busy, and further taps
 * open nothing.
 */
#include "dialogs/schedules/editor/kv_baloon_item_editor.h"

#include "core/class_info.h"
#include "dialogs/schedules/kv_calendar_item_set.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(KvBaloonItemEditor, Object, "com.tolvane.sarvik.calendar.editor");

using PanelPurpose = KvBaloonEditorPanel::Purpose;

KvBaloonItemEditor::KvBaloonItemEditor(CalendarView* calendar, ListBase* list)
    : calendar_(calendar), list_(list) {
  // The panel must not outlive the view it edits, so it closes without saving when the calendar
  // leaves the stage.
  if (calendar)
    calendar->addEventListener("removedFromStage"_n, {this, &KvBaloonItemEditor::removeAndClosePopUp});
}

KvBaloonItemEditor::~KvBaloonItemEditor() {
  if (!panel_) return;
  // Closing sends "closed", which would call back into this half-destroyed object if the listener
  // were still there.
  panel_->removeEventListener("closed"_n, {this, &KvBaloonItemEditor::removeAndClosePopUp});
  panel_->close();
}

// Of each pair of handlers just one acts, depending on the flag, so a double click cannot open an
// event that the single click has opened already.
void KvBaloonItemEditor::calendarClickHandler(const CalendarTap& tap) {
  if (!doubleClickOnCalendar_) addNewItemPopup(tap);
}

void KvBaloonItemEditor::calendarDoubleClickHandler(const CalendarTap& tap) {
  if (doubleClickOnCalendar_) addNewItemPopup(tap);
}

void KvBaloonItemEditor::rendererClickHandler(const CalendarTap& tap) {
  if (!doubleClickOnRenderers_) editItemPopup(tap);
}

void KvBaloonItemEditor::rendererDoubleClickHandler(const CalendarTap& tap) {
  if (doubleClickOnRenderers_) editItemPopup(tap);
}

// A tap on a space renderer makes a new event, yet it follows the flag for renderers and not the
// one for the calendar.
void KvBaloonItemEditor::spaceRendererClickHandler(const CalendarTap& tap) {
  if (!doubleClickOnRenderers_) addNewItemPopup(tap);
}

void KvBaloonItemEditor::spaceRendererDoubleClickHandler(const CalendarTap& tap) {
  if (doubleClickOnRenderers_) addNewItemPopup(tap);
}

void KvBaloonItemEditor::addNewItemPopup(const CalendarTap& tap) {
  auto* schedule = list_ ? list_->selectedItem().as<KvCalendarItemSet>() : nullptr;
  if (!schedule || !schedule->isEditable()) return;
  // The item belongs to no schedule until saveCallback() adds it, so cancelling simply drops it.
  const auto item = make<KvCalendarItem>();
  item->setStart(tap.time);
  item->setEnd({tap.time.time + tap.duration});
  item->setValue(schedule->defaultValue());
  createEditorPopUp(tap, *item, *schedule, PanelPurpose::Create);
}

void KvBaloonItemEditor::editItemPopup(const CalendarTap& tap) {
  auto* item = dynamic_cast<KvCalendarItem*>(tap.item.get());
  // An event without a schedule cannot be opened; one whose schedule is not editable opens for
  // reading only.
  if (!item || !item->itemSet()) return;
  createEditorPopUp(tap, *item, *item->itemSet(),
                    item->itemSet()->isEditable() ? PanelPurpose::Change : PanelPurpose::Read);
}

void KvBaloonItemEditor::createEditorPopUp(const CalendarTap& tap, KvCalendarItem& item,
                                           CalendarItemSet& schedule, PanelPurpose purpose) {
  if (panel_ || !calendar_ || !calendar_->dataProvider()) return;
  CalendarDataProvider& schedules = *calendar_->dataProvider();
  tap_ = tap;
  item_ = &item;
  const ItemDraft draft =
      ItemConverter(calendar_->firstDayOfWeek()).draftOf(item, schedules.indexOf(&schedule));
  panel_ = make<KvBaloonEditorPanel>(draft, item.value(), schedules, purpose);
  panel_->addEventListener("save"_n, {this, &KvBaloonItemEditor::saveCallback});
  panel_->addEventListener("delete"_n, {this, &KvBaloonItemEditor::deleteCallback});
  panel_->addEventListener("closed"_n, {this, &KvBaloonItemEditor::removeAndClosePopUp});
  // Needs panel_ to be set, and comes before showAt() so that the panel is placed with its final
  // fields.
  showAvailable();
  panel_->showAt(Stage::instance().pointer());
}

void KvBaloonItemEditor::showAvailable() {
  // The setters of both flags also end here, mostly while no panel is open.
  if (!panel_) return;
  panel_->setRepetitionAvailable(repetitionAvailable_);
  panel_->setAlarmsAvailable(alarmsAvailable_);
}

void KvBaloonItemEditor::saveCallback() {
  const Ref<CalendarView> calendar = calendar_.get();
  if (!panel_ || !calendar || !calendar->dataProvider()) return removeAndClosePopUp();
  ItemDraft draft = panel_->item();
  const Ref<CalendarItemSet> schedule = calendar->dataProvider()->itemSetAt(draft.itemSetIndex);
  const Period fixed = fixRange(draft.period);
  // Both periods must pass: the typed one, so that a clash is reported and not hidden by the
  // shift, and the fixed one, because that is what gets written. A refusal returns before anything
  // is changed.
  for (const Period& period : {draft.period, fixed})
    if (const QString objection = objectionTo(period, schedule); !objection.isEmpty())
      return panel_->showRefusal(objection);

  // Item, value and isNew are taken now because removeAndClosePopUp() clears panel_, item_ and
  // tap_.
  const Ref<KvCalendarItem> item = item_;
  const QString value = panel_->value();
  const bool isNew = !tap_.item;
  removeAndClosePopUp();
  draft.period = fixed;
  ItemConverter(calendar->firstDayOfWeek()).write(draft, *item);
  item->setValue(value);
  // An event that stays in its schedule only needs the mark. Otherwise addItem() takes it in, and
  // for a KvCalendarItemSet that sets the mark as well.
  if (item->itemSet() == schedule.get())
    schedule->markChanged();
  else
    schedule->addItem(item);
  calendar->refresh();
  if (!isNew) calendar->dispatchEvent(*make<CalendarItemEvent>("itemModified"_n, item));
}

QString KvBaloonItemEditor::objectionTo(const Period& period, const CalendarItemSet* schedule) const {
  if (!schedule) return "Choose a schedule.";
  // Moving an event changes the schedule it leaves as well as the one it enters, so both must be
  // editable. A new event has no schedule of its own yet, and that null is skipped.
  for (const CalendarItemSet* set : {schedule, static_cast<const CalendarItemSet*>(item_->itemSet())})
    if (set && !set->isEditable())
      return QStringLiteral("\"%1\" %2.")
          .arg(set->name(), set->readOnly() ? "is read-only" : "has not been read from the host");
  // Overlap is refused only for taps that came from a DayGrid.
  if (dynamic_cast<DayGrid*>(tap_.container.get()) && !DayGrid::isFree(period, *schedule, item_))
    return QStringLiteral("\"%1\" has another event at that time.").arg(schedule->name());
  return {};
}

// Pulls a period that crosses an edge of the tapped free time back to that edge, with the length
// of the tap. With 08:00 to 12:00 free and a tap of one hour, 07:00 to 09:00 becomes 08:00 to
// 09:00, and 11:30 to 12:30 becomes 11:00 to 12:00. An end that is not after the start is replaced
// too: 09:00 to 08:30 becomes 09:00 to 10:00.
Period KvBaloonItemEditor::fixRange(const Period& period) const {
  const auto from = [this](double start) { return Period{{start}, {start + tap_.duration}}; };
  if (const std::optional<Period>& free = tap_.freePeriod) {
    if (period.start.time < free->start.time || period.end.time <= free->start.time)
      return from(free->start.time);
    if (period.start.time >= free->end.time || period.end.time > free->end.time)
      return from(free->end.time - tap_.duration);
  }
  return period.duration() > 0 ? period : from(period.start.time);
}

void KvBaloonItemEditor::deleteCallback() {
  if (!panel_) return;
  const Ref<KvCalendarItem> item = item_;
  const Ref<CalendarItemSet> schedule = item->itemSet();
  // The empty period does no harm here: objectionTo() returns at the schedule that is not
  // editable, before it looks at times.
  if (schedule && !schedule->isEditable()) return panel_->showRefusal(objectionTo({}, schedule));
  removeAndClosePopUp();
  if (schedule) schedule->removeItem(item);
}

void KvBaloonItemEditor::removeAndClosePopUp() {
  tap_ = {};
  item_ = nullptr;
  // panel_ is emptied before close(), because "closed" leads back here, and the second run then
  // finds nothing to close. The local reference keeps the panel alive until close() returns.
  if (const Ref<KvBaloonEditorPanel> panel = std::exchange(panel_, nullptr)) panel->close();
}

}  // namespace sarvik
