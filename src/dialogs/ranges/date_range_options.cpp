/*
 * Shows the range, interval and rollup of a target and writes the user's changes back to the data
 * behind it. The constructor fills the pickers from one representative value, while follow() notes
 * each picker's change in an optional of its own. update() then passes the optionals that are set
 * to the values, bindings and queries it reaches through the target. The target is held weakly, so
 * the dialog does not keep it alive.
 */
#include "dialogs/ranges/date_range_options.h"

#include "canvas/wrapper/component_container.h"
#include "charts/binders/bound_series.h"
#include "charts/queries/query.h"
#include "dashboard/contracts/idata_map.h"
#include "dashboard/walks/tree_walk.h"
#include "runtime/objects/list_items.h"
#include "toolkit/visibility.h"

namespace sarvik {

SarvikDateRangeOptions::SarvikDateRangeOptions(Object* target)
    : Dialog("Adjust Date-Range"), target_(target) {
  // A chart series is only the drawing, so its bound history takes its place as the target.
  if (const auto* series = dynamic_cast<Series*>(target)) target_ = boundHistoryOf(*series);
  setWidth(400);
  range_->dressForDialog();
  addField("Date-Range", range_);
  intervalField_ = addField("Data Interval", interval_);
  addField("Rollup", rollup_);
  updateButton_ = addButton("Update", {this, &SarvikDateRangeOptions::update});

  const auto follow = [this](auto* picker, std::optional<QString>* choice) {
    picker->addEventListener("valueChanged"_n, Listener(this, [=](Event&) { *choice = picker->value(); }));
  };
  follow(range_.get(), &newRange_);
  follow(interval_.get(), &newInterval_);
  follow(rollup_.get(), &newRollup_);
  fill();
}

// A wrapper may hold many values, but the pickers can show just one: the first provider or, if
// that is a collection, its first member. Without such a value they keep their initial choices.
void SarvikDateRangeOptions::fill() {
  if (const auto* value = dynamic_cast<SarvikValue*>(target_.get())) return fillFrom(*value);
  const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(target_.get());
  Value first = itemAt(wrapper ? wrapper->sarvikDataProviders() : nullptr, 0);
  if (first.as<SarvikValueCollection>()) first = itemAt(first.object(), 0);
  const auto* value = first.as<SarvikValue>();
  if (value && &value->classInfo() == &SarvikValue::staticClass()) fillFrom(*value);
}

void SarvikDateRangeOptions::fillFrom(const SarvikValue& value) {
  range_->setValue(value.dateRange());
  rollup_->setValue(value.rollup());
  if (const auto* history = dynamic_cast<const SarvikValueSeries*>(&value))
    return interval_->setValue(history->interval());
  // Only a history has an interval. With the field hidden the user cannot change it, so
  // newInterval_ stays unset.
  setShown(*intervalField_, false);
}

void SarvikDateRangeOptions::update() {
  // Closing may release the last reference to the dialog, yet its members are still read below.
  const Ref<SarvikDateRangeOptions> kept = this;
  // When the typed dates are not accepted, the dialog stays open and nothing is written.
  if (!takeTypedDates(*this)) return;
  close();
  // The strong reference keeps the target alive while its data is being rewritten.
  const Ref<Object> target = target_.get();
  if (const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(target.get()))
    return updateContainer(*wrapper);
  updateProvider(target);
  if (auto* container = dynamic_cast<Container*>(target.get()))
    for (const auto* wrapper : traverseAllChildren<SarvikComponentContainer>(container, true))
      updateContainer(*wrapper);
}

// Collections are handled by recursion. Null or an object of another kind fails both casts and is
// passed over, so callers need not check.
void SarvikDateRangeOptions::updateProvider(Object* provider) const {
  if (const auto* collection = dynamic_cast<SarvikValueCollection*>(provider))
    for (const Ref<SarvikValue>& member : valuesIn(collection)) updateProvider(member);
  auto* value = dynamic_cast<SarvikValue*>(provider);
  if (!value) return;
  if (newRange_) value->setDateRange(*newRange_);
  if (auto* history = dynamic_cast<SarvikValueSeries*>(value); history && newInterval_)
    history->setInterval(*newInterval_);
  if (newRollup_) value->setRollup(*newRollup_);
  // Reloading comes after all the writes, so the one request sees the new range, interval and
  // rollup together. It also happens when the user has changed nothing.
  value->reloadSeries();
}

void SarvikDateRangeOptions::updateContainer(const SarvikComponentContainer& wrapper) const {
  for (const Value& provider : itemsOf(wrapper.sarvikDataProviders())) updateProvider(provider.object());
  for (const Value& binding : itemsOf(wrapper.sarvikDataBindings()))
    if (const auto* map = dynamic_cast<IDataMap*>(binding.object())) updateProvider(map->sarvikValue());
  // Queries are no SarvikValue, so updateProvider() would skip them, and they get the same changes
  // here.
  for (const Value& item : itemsOf(wrapper.sarvikQueries())) {
    auto* query = item.as<SarvikQuery>();
    if (query && newRange_) query->setDateRange(*newRange_);
    if (query && newInterval_) query->setInterval(*newInterval_);
    if (query && newRollup_) query->setRollup(*newRollup_);
  }
}

}  // namespace sarvik
