/*
 * Translates between the recurrence rule of an item and the pair of repetition and interval that
 * an editor offers, and lists the choices for its fields. ruleOf is the only place that writes
 * rules; draftOf inverts it by trying every pair until the text matches. A rule that no pair
 * produces becomes OwnRule and survives the saving untouched.
 */
#include "toolkit/calendar/model/item_converter.h"

#include "core/record.h"

namespace sarvik {

namespace {

// Bounds both the choices and the search in draftOf, so "FREQ=DAILY;INTERVAL=13" is read as an own
// rule.
constexpr int longestInterval = 12;

struct Repetition {
  const char *label, *rule, *unit;
};
// In the order of ItemDraft::Repeat, whose values are used as indexes here.
constexpr Repetition repetitions[] = {{"Never", "", ""},
                                      {"Daily", "FREQ=DAILY", "day"},
                                      {"Mon to Fri", "FREQ=WEEKLY;BYDAY=MO,TU,WE,TH,FR", "week"},
                                      {"Weekends", "FREQ=WEEKLY;BYDAY=SA,SU", "week"},
                                      {"Weekly", "FREQ=WEEKLY", "week"},
                                      {"Monthly", "FREQ=MONTHLY", "month"},
                                      {"Yearly", "FREQ=YEARLY", "year"},
                                      {"Own rule", "", ""}};

Value variant(const QString& label, int data) {
  return Record::of({{"label", label}, {"data", data}});
}

}  // namespace

QString ItemConverter::ruleOf(ItemDraft::Repeat repeat, int interval) const {
  static const char* const weekdays[] = {"SU", "MO", "TU", "WE", "TH", "FR", "SA"};
  QString rule = repetitions[repeat].rule;
  if (rule.isEmpty() || interval <= 1) return rule;
  rule += QStringLiteral(";INTERVAL=%1").arg(interval);
  // With several weeks between rounds, the first day of the week decides which days share a round.
  // Weekdays at interval 2 and first day 1 end in ";INTERVAL=2;WKST=MO". The day must lie between
  // 0, Sunday, and 6.
  if (repeat == ItemDraft::Weekdays) rule += QStringLiteral(";WKST=") + weekdays[firstDayOfWeek_];
  return rule;
}

ItemDraft ItemConverter::draftOf(const CalendarItem& item, int itemSetIndex) const {
  const auto draft = [&](ItemDraft::Repeat repeat, int interval) {
    return ItemDraft{item.period(), itemSetIndex, repeat, interval, item.alarm()};
  };
  // The comparison is by text: "FREQ=WEEKLY;INTERVAL=2" gives Weekly and 2, but the same parts in
  // another order give OwnRule.
  for (int repeat = ItemDraft::Never; repeat < ItemDraft::OwnRule; ++repeat)
    for (int interval = 1; interval <= longestInterval; ++interval)
      if (ruleOf(ItemDraft::Repeat(repeat), interval) == item.recurrence())
        return draft(ItemDraft::Repeat(repeat), interval);
  return draft(ItemDraft::OwnRule, 1);
}

void ItemConverter::write(const ItemDraft& draft, CalendarItem& item) const {
  item.setStart(draft.period.start);
  item.setEnd(draft.period.end);
  item.setAlarm(draft.alarm);
  // The draft does not hold the text of an own rule, so the item has to keep the one it has.
  if (draft.repeat != ItemDraft::OwnRule) item.setRecurrence(ruleOf(draft.repeat, draft.interval));
}

Ref<List> ItemConverter::repeatVariants(const ItemDraft& draft) {
  auto variants = make<List>();
  // An own rule can be kept but not newly chosen, so it is offered only when the draft already has
  // it.
  const int last = draft.repeat == ItemDraft::OwnRule ? ItemDraft::OwnRule : ItemDraft::Yearly;
  for (int repeat = 0; repeat <= last; ++repeat) variants->add(variant(repetitions[repeat].label, repeat));
  return variants;
}

Ref<List> ItemConverter::intervalVariants(ItemDraft::Repeat repeat) {
  auto variants = make<List>();
  const QString unit = repetitions[repeat].unit;
  // Gives "1 day", "2 days" and so on up to 12; a repetition without a unit gets no choices.
  for (int interval = 1; !unit.isEmpty() && interval <= longestInterval; ++interval)
    variants->add(
        variant(QStringLiteral("%1 %2%3").arg(interval).arg(unit, interval > 1 ? "s" : ""), interval));
  return variants;
}

Ref<List> ItemConverter::alarmVariants() {
  auto variants = make<List>(std::vector<Value>{variant("None", -1), variant("At the start", 0)});
  for (int minutes : {5, 15, 30, 60})
    variants->add(variant(QStringLiteral("%1 minutes before").arg(minutes), minutes));
  return variants;
}

Ref<List> ItemConverter::itemSetVariants(const CalendarDataProvider& provider) {
  auto variants = make<List>();
  // The data is the position in the provider, which is what itemSetIndex of a draft means.
  for (int index = 0; index < provider.itemSetCount(); ++index)
    if (const CalendarItemSet* set = provider.itemSetAt(index)) variants->add(variant(set->name(), index));
  return variants;
}

}  // namespace sarvik
