/*
 * Turns changes of settings, wrapper and table into delayed commits. Setters raise a flag for
 * series or data and book one callback on the commit timer; that callback runs commitProperties,
 * which synchronizes or lets the subclass load data. synchronize calls the subclass's hook for the
 * query type, books the stacking for later and asks for a data pass, which comes with a following
 * commit. The helpers further down find the query's own values by comparing query ids, so they
 * work only while the id is set.
 */
#include "charts/queries/component_query_base.h"

#include <QScopeGuard>

#include "charts/binders/bound_series.h"
#include "charts/queries/automatic_stacking.h"
#include "core/error.h"
#include "dashboard/documents/binding_utils.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/contracts/while_alive.h"
#include "platform/texts.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/property_commit.h"
#include "runtime/settings/icons.h"
#include "runtime/settings/settings.h"
#include "runtime/timing/time_tracer.h"
#include "runtime/timing/timer.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

KV_REGISTER(ComponentQueryBase, Object, "com.tolvane.sarvik.datatypes")
    .property("table", &ComponentQueryBase::table, &ComponentQueryBase::setTable)
    .bindingOnly()
    .property("sarvikComponentContainer", &ComponentQueryBase::sarvikComponentContainer,
              [](ComponentQueryBase& query, const Value& wrapper) {
                query.setSarvikComponentContainer(wrapper.as<SarvikComponentContainer>());
              })
    .type("SarvikComponentContainer")
    .bindingOnly()
    .property("owner", &ComponentQueryBase::sarvikComponentContainer)
    .writeOnly("forceSynchronize", &ComponentQueryBase::setForceSynchronize)
    .writeOnly("deleteQuery", &ComponentQueryBase::setDeleteQuery)
    .method("getName", &ComponentQueryBase::getName);

ComponentQueryBase::ComponentQueryBase() = default;
ComponentQueryBase::~ComponentQueryBase() = default;

// --- wrapper and table ---

void ComponentQueryBase::setSarvikComponentContainer(ISarvikComponentContainer* container) {
  auto* wrapper = dynamic_cast<SarvikComponentContainer*>(container);
  if (wrapper == wrapper_.get()) return;
  const Listener listener(this, &ComponentQueryBase::widgetAdded);
  const Ref<SarvikComponentContainer> old = std::exchange(wrapper_, wrapper).get();
  if (old) old->removeEventListener("childAdd"_n, listener);
  SarvikBindingUtils::checkSetBinding(this, "sarvikComponentContainer"_n, wrapper);
  // Without a widget descriptor there is nothing to fill yet, so the work waits for childAdd.
  if (wrapper && !wrapper->binderDescriptor())
    wrapper->addEventListener("childAdd"_n, listener);
  else
    invalidateSeries();
  announce("sarvikComponentContainer"_n, old, Ref(wrapper));
}

void ComponentQueryBase::widgetAdded() {
  // A child can arrive before the descriptor is there; the listener then stays for the next one.
  if (!wrapper_ || !wrapper_->binderDescriptor()) return;
  wrapper_->removeEventListener("childAdd"_n, {this, &ComponentQueryBase::widgetAdded});
  invalidateSeries();
}

void ComponentQueryBase::setTable(const Ref<KvTableData>& table) {
  const Listener listener(this, &ComponentQueryBase::handleTableDataChanged);
  // The old table is still held here; after the assignment it could no longer be reached to take
  // the listener off.
  if (table_ && table_ != table) table_->removeEventListener("changed"_n, listener);
  assign(table_, table, "table"_n, [&] {
    if (table_) table_->addEventListener("changed"_n, listener);
    SarvikBindingUtils::checkSetBinding(this, "table"_n, table_);
    invalidateSeries();
  });
}

void ComponentQueryBase::handleTableDataChanged(TableChangeEvent& event) {
  // Bits other than CHANGED_ROWS count: a change of rows alone is ignored, while rows together
  // with another bit synchronizes.
  if (event.changeType() & ~TableChangeEvent::CHANGED_ROWS) invalidateSeries();
}

// --- the commit ---

// A query that serves nobody has nothing to commit; it does so when it gets its wrapper.
void ComponentQueryBase::invalidateProperties() {
  // The wrapper is tested first so that the flag stays down without one. Were it raised with no
  // callback booked, later calls would return here and no commit would follow.
  if (!wrapper_ || std::exchange(invalidatePropertiesFlag_, true)) return;
  SarvikTimer::getTimerMs(COMMIT_DUTY).addCallback(this, &ComponentQueryBase::validateProperties);
}

void ComponentQueryBase::invalidateSeries() {
  invalidateSeriesFlag_ = true;
  invalidateProperties();
}

void ComponentQueryBase::invalidateData() {
  invalidateDataFlag_ = true;
  invalidateProperties();
}

bool ComponentQueryBase::validateProperties() {
  // The flag falls before the commit runs, so that invalidateData at the end of synchronize can
  // book the next tick.
  invalidatePropertiesFlag_ = false;
  const Ref<Object> wrapper = wrapper_.get();
  guard(this, [this] { commitProperties(); });
  return true;
}

void ComponentQueryBase::commitProperties() {
  internalTrace(QStringLiteral("commitProperties"));
  // If both flags are up, the series go first and the data flag stays for a later commit.
  if (std::exchange(invalidateSeriesFlag_, false))
    synchronize();
  else if (std::exchange(invalidateDataFlag_, false))
    checkLoadData();
}

void ComponentQueryBase::synchronize() {
  internalTrace(QStringLiteral("synchronize"));
  if (!wrapper_ || !canBeSynchronized()) return;
  // The hooks below may drop other references to the query or its wrapper; these two hold both
  // until the end.
  const Ref<Object> self = this, wrapper = wrapper_.get();
  blockInspector();
  const Ref<ChartBase> shown = chart();
  if (shown) {
    // Remembered before the hooks change the list. A first series that is no set clears the
    // memory, while an empty chart leaves the earlier set in it.
    if (autostack_ && shown->series()->size() > 0) lastStacker_ = (*shown->series())[0].as<StackedSeries>();
    SarvikTimer::getTimerMs(500).addCallback(this, &ComponentQueryBase::updateStacking);
  }
  if (queryType_ == PQT_REALTIME) synchronizeRealtime();
  if (queryType_ == PQT_HISTORIC) synchronizeHistoric();
  // With a chart, updateStacking refreshes the inspector once it has regrouped the series.
  if (!shown) updatePropertyInspector();
  invalidateData();
}

bool ComponentQueryBase::updateStacking() {
  const Ref<Object> wrapper = wrapper_.get();
  const Ref<ChartBase> shown = chart();
  if (!shown) return true;
  if (autostack_)
    stackSeries(*shown, lastStacker_);
  else
    dissolveLeadingSet(*shown);
  // Stacking replaces the chart's list of series, so the subclass adjusts them after it.
  guard(this, [this] { customizeSeries(); });
  updatePropertyInspector();
  return true;
}

void ComponentQueryBase::blockInspector() {
  auto& inspector = PropertyInspectorAdapter::instance();
  if (wrapper_ && inspector.checkComponentSelected(wrapper_->chart()))
    inspector.blockReselectForObject(wrapper_->chart());
}

void ComponentQueryBase::updatePropertyInspector() {
  auto& inspector = PropertyInspectorAdapter::instance();
  if (!wrapper_ || !inspector.checkComponentSelected(wrapper_->chart())) return;
  // Lifts the block that blockInspector has set, before the reselection that it is meant to hold
  // back.
  inspector.blockReselectForObject(nullptr);
  inspector.reselectObject();
}

void ComponentQueryBase::internalTrace(const QString& message) const {
  TimeTracer::instance().trace0(QStringLiteral("  CALL %1: %2").arg(getClassName(), message));
}

// --- what it manages ---

Ref<ChartBase> ComponentQueryBase::chart() const {
  return wrapper_ ? dynamic_cast<ChartBase*>(wrapper_->chart()) : nullptr;
}

Ref<ObservableList> ComponentQueryBase::providers() const {
  return wrapper_ ? wrapper_->sarvikDataProviders() : nullptr;
}

bool ComponentQueryBase::owns(const SarvikValue& value) const {
  // An empty id matches nothing; otherwise a query without an id would claim the values that have
  // none either.
  return !queryId_.isEmpty() && value.queryId() == queryId_;
}

std::vector<Ref<SarvikValue>> ComponentQueryBase::ownValuesIn(const ObservableList* list) const {
  std::vector<Ref<SarvikValue>> values = valuesIn(list);
  std::erase_if(values, [this](const Ref<SarvikValue>& value) { return !owns(*value); });
  return values;
}

std::vector<Ref<SarvikValueSeries>> ComponentQueryBase::getManagedSarvikValueSeries() const {
  std::vector<Ref<SarvikValueSeries>> histories;
  for (const Ref<SarvikValue>& value : ownValuesIn(providers()))
    if (auto* history = dynamic_cast<SarvikValueSeries*>(value.get())) histories.emplace_back(history);
  return histories;
}

// Pies and gauges keep their values as the providers themselves, a list of points a collection for each row.
Ref<ObservableList> ComponentQueryBase::getManagedSarvikValueCollection() {
  if (const auto* withAxes = dynamic_cast<AxisChart*>(chart().get())) return collectionShownBy(*withAxes);
  std::vector<Value> firsts;
  for (const Ref<SarvikValueCollection>& row : collectionsIn(providers()))
    if (const auto own = ownValuesIn(row); !own.empty()) firsts.emplace_back(own.front());
  return firsts.empty() ? providers() : make<ObservableList>(std::move(firsts));
}

// Some documents hold the collection twice: among the providers, and where a series is bound to it.
Ref<ObservableList> ComponentQueryBase::collectionShownBy(const ChartBase& chart) {
  const auto holdsOwn = [this](const ObservableList* values) { return !ownValuesIn(values).empty(); };
  const Ref<ObservableList> all = providers();
  const std::vector<Ref<SarvikValueCollection>> listed = collectionsIn(all);
  const auto provider = std::ranges::find_if(listed, holdsOwn);
  if (provider == listed.end()) return nullptr;
  for (const Ref<Series>& series : flattenSeries(chart.series())) {
    const Ref<SarvikValueCollection> shown = collectionOf(*series);
    if (!holdsOwn(shown)) continue;
    // The collection that a series is bound to wins: it takes the place of the listed one, so that
    // the providers and the chart agree on one object.
    if (!all->contains(shown)) {
      all->removeItem(*provider);
      all->addItem(shown);
    }
    return shown;
  }
  return nullptr;
}

// The result is a copy, so callers may remove providers while they walk through it.
std::vector<Ref<SarvikValue>> ComponentQueryBase::managedProviders() {
  if (queryType_ == PQT_REALTIME) return ownValuesIn(getManagedSarvikValueCollection());
  if (queryType_ != PQT_HISTORIC) return {};
  const std::vector<Ref<SarvikValueSeries>> histories = getManagedSarvikValueSeries();
  return {histories.begin(), histories.end()};
}

bool ComponentQueryBase::bind(SarvikValue& value) {
  const Ref<SarvikComponentContainer> wrapper = wrapper_.get();
  if (!wrapper) return false;
  wrapper->setReselectAfterBinding(false);
  const auto restore = qScopeGuard([&] { wrapper->setReselectAfterBinding(true); });
  return wrapper->addSarvikValueBinding(&value);
}

void ComponentQueryBase::remove(SarvikValue& provider) {
  const Ref<ChartBase> shown = chart();
  Ref<Object> item = &provider;
  // In a chart with axes a history goes by way of its series; if no series shows it, the item is
  // null and nothing is removed.
  if (dynamic_cast<AxisChart*>(shown.get()) && provider.isA(SarvikValueSeries::staticClass()))
    item = findSeries(shown->series(), &provider);
  if (wrapper_ && item) wrapper_->removeDataSeries(item);
}

void ComponentQueryBase::setPropertyInManagedProviders(Name property, const QString& text) {
  // The text goes to every managed provider, but a reload follows just for histories whose set
  // returned true.
  for (const Ref<SarvikValue>& provider : managedProviders())
    if (provider->set(property, text) && queryType_ == PQT_HISTORIC) provider->reloadSeries();
}

void ComponentQueryBase::setPropertyForAllManagedSeries(Name property, const QString& text) {
  const Ref<ChartBase> shown = chart();
  if (!shown) return;
  const Ref<ObservableList> values = queryType_ == PQT_REALTIME ? getManagedSarvikValueCollection() : nullptr;
  for (const Ref<Series>& series : flattenSeries(shown->series())) {
    const SarvikValueSeries* history = queryType_ == PQT_HISTORIC ? boundHistoryOf(*series) : nullptr;
    // A history's series is recognised by the query id of that history, a live series by showing
    // the managed collection as its source.
    if (history ? owns(*history) : values && sourceOf(*series) == values.get())
      commitProperty(*series, property, text);
  }
}

// --- deleting ---

void ComponentQueryBase::setDeleteQuery(const Value&) {
  using enum Alert::Answer;
  if (!wrapper_) return;
  Alert::show({.text = text("CommonContext1", "PropertyInspectorAdapter.deleteAllDependantProvidersQuery"),
               .title = SarvikSettings::sarvikName,
               .choices = {{Yes}, {No}, {Cancel}},
               .standard = Yes,
               .icon = iconFactory(Picture::Warning, 32)},
              whileAlive(this, [this](Alert::Answer answer) {
                // Yes removes the providers too, No keeps them without a query id, and Cancel
                // leaves everything as it is.
                if (answer != Cancel) processBeforeDelete(answer == Yes);
              }));
}

void ComponentQueryBase::processBeforeDelete(bool deleteSeries) {
  // The wrapper's list of queries may hold the last reference, and the steps after the removal
  // still need the object.
  const Ref<Object> self = this;
  // Must run while the id is set, because managedProviders finds the values by it. The inspector
  // refresh below likewise needs the wrapper, which is therefore let go after it.
  for (const Ref<SarvikValue>& provider : managedProviders()) {
    if (deleteSeries)
      remove(*provider);
    else
      provider->setQueryId({});
  }
  if (wrapper_ && wrapper_->sarvikQueries()) wrapper_->sarvikQueries()->removeItem(self);
  updatePropertyInspector();
  setQueryId({});
  setSarvikComponentContainer(nullptr);
  setTable(nullptr);
}

}  // namespace sarvik
