/*
 * Builds the form for one event, fills it from a draft and a value, and hands the edited state
 * back through item() and value(), which read the controls rather than the draft. The type of the
 * chosen schedule decides which of two value fields is shown and how save() checks it. The draft
 * is kept to tell what the user has altered from what was filled in, and change listeners on
 * schedule, start and repeat keep the dependent controls in step. Nothing here compares start with
 * end; the receiver of "save" has to settle that.
 */
#include "dialogs/schedules/editor/kv_baloon_editor_panel.h"

#include "core/record.h"
#include "dialogs/schedules/kv_calendar_item.h"
#include "dialogs/schedules/kv_calendar_item_set.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"

namespace sarvik {

namespace {

constexpr double panelWidth = 384;

// Choices are compared by the text of their "data", so a number such as 2 finds the entry whose
// data reads "2". A value that is not among the choices selects the first one.
void offer(ComboBox& box, const Ref<List>& variants, const Value& chosen) {
  box.setDataProvider(variants);
  const auto found = std::ranges::find(*variants, chosen.toText(), [](const Value& variant) {
    return variant.object()->get("data"_n).toText();
  });
  box.setSelectedIndex(found == variants->end() ? 0 : int(found - variants->begin()));
}

// The host's own word for a state stays among the choices.
Ref<List> flagVariants(const QString& value) {
  auto variants = make<List>();
  variants->add(Record::of({{"label", "On"}, {"data", "true"}}));
  variants->add(Record::of({{"label", "Off"}, {"data", "false"}}));
  // With the value "1" the list becomes On, Off, "1", and offer() then selects index 2, so saving
  // without touching the box returns "1" and not "true".
  if (!QStringList{"", "true", "false"}.contains(value))
    variants->add(Record::of({{"label", value}, {"data", value}}));
  return variants;
}

}  // namespace

KvBaloonEditorPanel::KvBaloonEditorPanel(const ItemDraft& draft, const QString& value,
                                         CalendarDataProvider& schedules, Purpose purpose)
    : Dialog(purpose == Purpose::Create ? "New event" : "Event"), schedules_(&schedules), draft_(draft) {
  setWidth(std::min(panelWidth, Stage::instance().width()));
  addFields();
  addButtons(purpose);
  // The order matters from here on: showValue() needs type_, and showIntervals() reads the repeat
  // box, so both must come after these are set.
  offer(*schedule, ItemConverter::itemSetVariants(schedules), draft.itemSetIndex);
  offer(*repeat, ItemConverter::repeatVariants(draft), int(draft.repeat));
  offer(*alarm, ItemConverter::alarmVariants(), draft.alarm);
  start->setSelectedDate(draft.period.start);
  end->setSelectedDate(draft.period.end);
  // When the index leads to no KvCalendarItemSet, type_ stays empty and the value is edited as
  // plain text.
  if (const auto* own = dynamic_cast<KvCalendarItemSet*>(schedules.itemSetAt(draft.itemSetIndex)))
    type_ = own->type();
  showValue(value);
  showIntervals();

  // Listening starts only after all controls are filled, so that filling them cannot run the
  // handlers and replace the given value or end.
  schedule->addEventListener("change"_n, {this, &KvBaloonEditorPanel::scheduleChosen});
  start->addEventListener("change"_n, {this, &KvBaloonEditorPanel::startChosen});
  repeat->addEventListener("change"_n, {this, &KvBaloonEditorPanel::showIntervals});
}

void KvBaloonEditorPanel::addFields() {
  const auto field = [this](const QString& caption, Component* control) {
    Design::dressField(*control);
    return addField(caption, control);
  };
  refusal_ = add(Design::paragraph("", "warning"));
  setShown(*refusal_, false);
  if (draft_.repeat != ItemDraft::Never) add(Design::paragraph("Changes apply to every repetition.", "hint"));
  field("Schedule", schedule);
  // Both fields carry the same caption because showValue() shows just one of them at a time.
  flagField_ = field("Value", flag);
  textField_ = field("Value", text);
  text->setStyleName("navigationInput");
  field("Start", start);
  field("End", end);
  intervalField_ = field("Every", interval);
  // The interval field is also kept by itself: showIntervals() hides it alone, while
  // setRepetitionAvailable() hides the whole line.
  repetition_ = addPair(field("Repeat", repeat), intervalField_);
  alarmField_ = field("Alarm", alarm);
}

Container* KvBaloonEditorPanel::addPair(Container* first, Container* second) {
  HBox* line = add(make<HBox>());
  line->setPercentWidth(100);
  line->setClipContent(false);
  line->setStyle("horizontalGap"_n, Design::gap);
  line->addChild(first);
  line->addChild(second);
  return line;
}

void KvBaloonEditorPanel::addButtons(Purpose purpose) {
  // A panel for reading gets neither saveButton nor deleteButton, and both stay null. The loop
  // needs the fields to exist already, and passes over the control bar so that "Close" can still
  // be pressed.
  if (purpose == Purpose::Read) {
    cancelButton = addButton("Close", {this, &Dialog::close});
    for (Node* field : getChildren())
      if (auto* box = dynamic_cast<Container*>(field); box && box != controlBar()) box->setEnabled(false);
    return showRefusal("This schedule is read-only.");
  }
  saveButton = addButton("OK", {this, &KvBaloonEditorPanel::save});
  if (purpose == Purpose::Change)
    deleteButton = addButton("Delete", Listener(this, [this](Event&) { dispatch("delete"_n); }));
  cancelButton = addButton("Cancel", {this, &Dialog::close});
}

// This only hides the line. item() still returns the repeat and interval that the hidden boxes
// hold.
void KvBaloonEditorPanel::setRepetitionAvailable(bool available) {
  setShown(*repetition_, available);
}

void KvBaloonEditorPanel::setAlarmsAvailable(bool available) {
  setShown(*alarmField_, available);
}

// The right side is tried first, then the left; the height is left as show() set it. On a stage
// 1000 wide with a panel of 384, a point at 500 puts the panel at 524, since it ends at 908. A
// point at 700 would end at 1108, so the panel goes to 292. If neither side has room, the panel
// stays where show() put it.
void KvBaloonEditorPanel::showAt(QPointF point) {
  constexpr double distance = 24;
  show();
  const double left = point.x() - distance - width(), right = point.x() + distance;
  if (right + width() <= Stage::instance().width())
    move(std::round(right), y());
  else if (left >= 0)
    move(std::round(left), y());
}

void KvBaloonEditorPanel::showRefusal(const QString& reason) {
  refusal_->setText(reason);
  setShown(*refusal_, true);
  // The reason stands at the top of the form, so a scrolled panel has to go back there for it to
  // be seen. The new line changes the height, hence the centring, which is left out when the
  // constructor calls this before the panel is shown.
  setVerticalScrollPosition(0);
  if (PopUps::isShown(this)) PopUps::center(this);
}

// An interval below 1 counts as 1, which also covers a repeat that offers no intervals.
ItemDraft KvBaloonEditorPanel::item() const {
  return {.period = {start->selectedDate(), end->selectedDate()},
          .itemSetIndex = schedule->value().toInt(),
          .repeat = ItemDraft::Repeat(repeat->value().toInt()),
          .interval = std::max(1, interval->value().toInt()),
          .alarm = alarm->value().toInt()};
}

// Numbers lose the spaces around them, while a text is returned exactly as typed.
QString KvBaloonEditorPanel::value() const {
  if (scheduleTypeOf(type_) == ScheduleType::Boolean) return flag->value().toText();
  return scheduleTypeOf(type_) == ScheduleType::Numeric ? text->text().trimmed() : text->text();
}

void KvBaloonEditorPanel::showValue(const QString& value) {
  const bool isFlag = scheduleTypeOf(type_) == ScheduleType::Boolean;
  setShown(*flagField_, isFlag);
  setShown(*textField_, !isFlag);
  offer(*flag, flagVariants(value), value);
  text->setText(value);
}

// A value of one type means nothing to a schedule of another.
void KvBaloonEditorPanel::scheduleChosen() {
  const auto* chosen = dynamic_cast<KvCalendarItemSet*>(schedules_->itemSetAt(item().itemSetIndex));
  // The type names themselves are compared, so a change from "int" to "float" also resets the
  // value to the default, though both are numeric. Between schedules of equal type the typed value
  // is kept.
  if (!chosen || chosen->type() == type_) return;
  type_ = chosen->type();
  showValue(chosen->defaultValue());
}

// The end goes along, unless the user has set it already.
void KvBaloonEditorPanel::startChosen() {
  // The draft holds the end that was last set from here, so a different end must come from the
  // user. An event from 09:00 to 10:00 whose start moves to 11:00 gets 12:00 as its end; after the
  // end has been set to 12:30 by hand, further starts leave it alone.
  if (end->selectedDate() != draft_.period.end) return;
  draft_.period = {start->selectedDate(), {start->selectedDate().time + draft_.period.duration()}};
  end->setSelectedDate(draft_.period.end);
}

void KvBaloonEditorPanel::showIntervals() {
  // The draft's interval belongs to the draft's repeat only. With an interval of 2, choosing
  // another repeat offers 1, and going back to the first offers 2 again.
  const Ref<List> variants = ItemConverter::intervalVariants(item().repeat);
  offer(*interval, variants, item().repeat == draft_.repeat ? draft_.interval : 1);
  setShown(*intervalField_, variants->size() > 0);
}

void KvBaloonEditorPanel::save() {
  // This comes first because the checks below and item() read the selected dates, which must
  // already include what was typed.
  if (!takeTypedDates(*this)) return showRefusal("Write a time like 2026-03-04 09:30.");
  bool isNumber = false;
  if (scheduleTypeOf(type_) == ScheduleType::Numeric &&
      !(std::isfinite(value().toDouble(&isNumber)) && isNumber))
    return showRefusal("The value must be a number.");
  if (!isInCalendar(start->selectedDate()) || !isInCalendar(end->selectedDate()))
    return showRefusal("Start and end must lie between the years 1902 and 2499.");
  dispatch("save"_n);
}

}  // namespace sarvik
