/*
 * Listens to a list of series, their sample lists and their data definitions, and reduces the
 * events to two reactions: merge again, or rename one column. Whenever the list or a member's
 * sources change, followSeries() drops all its listeners and attaches them afresh.
 */
#include "tables/histories/series_watch.h"

#include "core/listening.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

void SeriesWatch::setList(ObservableList* list) {
  moveListeners(list_, list, {{"collectionChange"_n, {this, &SeriesWatch::listChanged}}});
  list_ = list;
  // Reports nothing itself; the caller has to mark its data as stale.
  followSeries();
}

void SeriesWatch::move(int from, int to) {
  const Ref<ObservableList> list = list_;
  if (std::min(from, to) < 0 || std::max(from, to) >= itemCount(list)) return;
  const Value series = list->removeItemAt(from);
  // The place counts after the removal: moving 0 to 2 among three series leaves two and appends at
  // 2.
  list->addItemAt(series, std::min(to, list->length()));
}

// A definition that arrives brings the name, and so the key, and the unit.
void SeriesWatch::followSeries() {
  const Listener samples(this, &SeriesWatch::samplesChanged), definition(this, &SeriesWatch::changed);
  // The entries do not say which event they were followed for, so both listeners are removed from
  // each.
  for (const WeakRef<Object>& old : std::exchange(followed_, {})) {
    if (!old) continue;
    old->removeEventListener("collectionChange"_n, samples);
    old->removeEventListener("dataDefinitionUpdated"_n, definition);
  }
  const auto follow = [this](Object* source, Name event, const Listener& listener) {
    if (!source) return;
    source->addEventListener(event, listener);
    followed_.emplace_back(source);
  };
  for (const Value& item : itemsOf(list_))
    if (const auto* series = item.as<SarvikValueSeries>()) {
      follow(series->series(), "collectionChange"_n, samples);
      follow(series->dataDefinition(), "dataDefinitionUpdated"_n, definition);
    }
}

void SeriesWatch::listChanged(CollectionEvent& event) {
  // An update that carries a property change concerns one member; anything else is treated as a
  // change of the list.
  if (event.kind() == CollectionEvent::Kind::Update && !event.items().empty())
    if (const auto* change = event.items().front().as<PropertyChangeEvent>()) return memberChanged(*change);
  followSeries();
  changed();
}

void SeriesWatch::memberChanged(const PropertyChangeEvent& change) {
  auto* series = dynamic_cast<SarvikValueSeries*>(change.source());
  if (!series) return;
  if (change.property() == "series"_n || change.property() == "dataDefinition"_n) {
    followSeries();
    changed();
  } else if (change.property() == "displayName"_n) {
    // An emptied name is replaced before the reaction runs, so the header never reads it as "".
    if (same(change.newValue(), Value(""))) series->setDisplayName(series->formatedFullName());
    if (const int index = list_ ? list_->getItemIndex(series) : -1; index >= 0) reactions_.renamed(index);
  }
}

void SeriesWatch::samplesChanged(CollectionEvent& event) {
  // Updates of samples already in the list do not start a merge.
  if (event.kind() != CollectionEvent::Kind::Update) changed();
}

}  // namespace sarvik
