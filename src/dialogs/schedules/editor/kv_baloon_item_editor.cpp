#include "dialogs/schedules/editor/kv_baloon_item_editor.h"

#include "core/class_info.h"
#include "dialogs/schedules/kv_calendar_item_set.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(KvBaloonItemEditor, Object, "com.tolvane.sarvik.calendar.editor");

using PanelPurpose = KvBaloonEditorPanel::Purpose;

KvBaloonItemEditor::KvBaloonItemEditor(CalendarView* calendar, ListBase* list)
    : calendar_(calendar), list_(list) {
  if (calendar) calendar->addEventListener("removedFromStage"_n, {this, &KvBaloonItemEditor::close});
}

KvBaloonItemEditor::~KvBaloonItemEditor() {
  if (!panel_) return;
  panel_->removeEventListener("closed"_n, {this, &KvBaloonItemEditor::close});
  panel_->close();
}

void KvBaloonItemEditor::calendarClickHandler(const CalendarTap& tap) {
  if (!doubleClickOnCalendar_) addNewItem(tap);
}

void KvBaloonItemEditor::calendarDoubleClickHandler(const CalendarTap& tap) {
  if (doubleClickOnCalendar_) addNewItem(tap);
}

void KvBaloonItemEditor::rendererClickHandler(const CalendarTap& tap) {
  if (!doubleClickOnRenderers_) editItem(tap);
}

void KvBaloonItemEditor::rendererDoubleClickHandler(const CalendarTap& tap) {
  if (doubleClickOnRenderers_) editItem(tap);
}

void KvBaloonItemEditor::spaceRendererClickHandler(const CalendarTap& tap) {
  if (!doubleClickOnRenderers_) addNewItem(tap);
}

void KvBaloonItemEditor::spaceRendererDoubleClickHandler(const CalendarTap& tap) {
  if (doubleClickOnRenderers_) addNewItem(tap);
}

void KvBaloonItemEditor::addNewItem(const CalendarTap& tap) {
  auto* schedule = list_ ? list_->selectedItem().as<KvCalendarItemSet>() : nullptr;
  if (!schedule || !schedule->isEditable()) return;
  const auto item = make<KvCalendarItem>();
  item->setStart(tap.time);
  item->setEnd({tap.time.time + tap.duration});
  item->setValue(schedule->defaultValue());
  open(tap, *item, *schedule, PanelPurpose::Create);
}

void KvBaloonItemEditor::editItem(const CalendarTap& tap) {
  auto* item = dynamic_cast<KvCalendarItem*>(tap.item.get());
  if (!item || !item->itemSet()) return;
  open(tap, *item, *item->itemSet(),
       item->itemSet()->isEditable() ? PanelPurpose::Change : PanelPurpose::Read);
}

void KvBaloonItemEditor::open(const CalendarTap& tap, KvCalendarItem& item, CalendarItemSet& schedule,
                              PanelPurpose purpose) {
  if (panel_ || !calendar_ || !calendar_->dataProvider()) return;
  CalendarDataProvider& schedules = *calendar_->dataProvider();
  tap_ = tap;
  item_ = &item;
  const ItemDraft draft =
      ItemConverter(calendar_->firstDayOfWeek()).draftOf(item, schedules.indexOf(&schedule));
  panel_ = make<KvBaloonEditorPanel>(draft, item.value(), schedules, purpose);
  panel_->addEventListener("save"_n, {this, &KvBaloonItemEditor::save});
  panel_->addEventListener("delete"_n, {this, &KvBaloonItemEditor::deleteItem});
  panel_->addEventListener("closed"_n, {this, &KvBaloonItemEditor::close});
  showAvailable();
  panel_->showAt(Stage::instance().pointer());
}

void KvBaloonItemEditor::showAvailable() {
  if (!panel_) return;
  panel_->setRepetitionAvailable(repetitionAvailable_);
  panel_->setAlarmsAvailable(alarmsAvailable_);
}

void KvBaloonItemEditor::save() {
  const Ref<CalendarView> calendar = calendar_.get();
  if (!panel_ || !calendar || !calendar->dataProvider()) return close();
  ItemDraft draft = panel_->item();
  const Ref<CalendarItemSet> schedule = calendar->dataProvider()->itemSetAt(draft.itemSetIndex);
  const Period fixed = fixedRange(draft.period);
  for (const Period& period : {draft.period, fixed})
    if (const QString objection = objectionTo(period, schedule); !objection.isEmpty())
      return panel_->showRefusal(objection);

  const Ref<KvCalendarItem> item = item_;
  const QString value = panel_->value();
  const bool isNew = !tap_.item;
  close();
  draft.period = fixed;
  ItemConverter(calendar->firstDayOfWeek()).write(draft, *item);
  item->setValue(value);
  if (item->itemSet() == schedule.get())
    schedule->markChanged();
  else
    schedule->addItem(item);
  calendar->refresh();
  if (!isNew) calendar->dispatchEvent(*make<CalendarItemEvent>("itemModified"_n, item));
}

QString KvBaloonItemEditor::objectionTo(const Period& period, const CalendarItemSet* schedule) const {
  if (!schedule) return "Choose a schedule.";
  for (const CalendarItemSet* set : {schedule, static_cast<const CalendarItemSet*>(item_->itemSet())})
    if (set && !set->isEditable())
      return QStringLiteral("\"%1\" %2.")
          .arg(set->name(), set->readOnly() ? "is read-only" : "has not been read from the host");
  if (dynamic_cast<DayGrid*>(tap_.container.get()) && !DayGrid::isFree(period, *schedule, item_))
    return QStringLiteral("\"%1\" has another event at that time.").arg(schedule->name());
  return {};
}

Period KvBaloonItemEditor::fixedRange(const Period& period) const {
  const auto from = [this](double start) { return Period{{start}, {start + tap_.duration}}; };
  if (const std::optional<Period>& free = tap_.freePeriod) {
    if (period.start.time < free->start.time || period.end.time <= free->start.time)
      return from(free->start.time);
    if (period.start.time >= free->end.time || period.end.time > free->end.time)
      return from(free->end.time - tap_.duration);
  }
  return period.duration() > 0 ? period : from(period.start.time);
}

void KvBaloonItemEditor::deleteItem() {
  if (!panel_) return;
  const Ref<KvCalendarItem> item = item_;
  const Ref<CalendarItemSet> schedule = item->itemSet();
  if (schedule && !schedule->isEditable()) return panel_->showRefusal(objectionTo({}, schedule));
  close();
  if (schedule) schedule->removeItem(item);
}

void KvBaloonItemEditor::close() {
  tap_ = {};
  item_ = nullptr;
  if (const Ref<KvBaloonEditorPanel> panel = std::exchange(panel_, nullptr)) panel->close();
}

}  // namespace sarvik
