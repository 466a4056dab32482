/*
 * Connects the wrapper to its data: it watches the list of values and collections, turns a point
 * into a value or a query, and shows an indicator until first values arrive. addBinding tries the
 * binder's default first and otherwise calls createDataProvider; a value then goes to the binder,
 * a query into a list of its own. Monitored values drive the waiting: one that reports
 * firstPollStarted is held weakly in the loading state, and leaves it on firstPollEnded or once
 * the providers no longer hold it.
 */
#include "canvas/wrapper/component_container.h"
#include "core/rest.h"
#include "dashboard/contracts/ichart_widget.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "environment/preferences/local_settings.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/nodes/tree_node.h"
#include "live/values/value_collection.h"
#include "live/values/value_series.h"
#include "runtime/application_mode.h"
#include "runtime/settings/settings.h"
#include "toolkit/controls/progress/loading_animation.h"

namespace sarvik {

namespace {

// With two fitting classes the order of ClassInfo::all() decides; the result is null when none
// fits.
const QueryForPoints* queryForPoints(const std::function<bool(const QString& prefix)>& fits) {
  for (const ClassInfo* type : ClassInfo::all())
    if (const auto* query = type->ownFeatures().find<QueryForPoints>(); query && fits(query->nodeOrdPrefix))
      return query;
  return nullptr;
}

// Writes into the definition it is given, so a caller that wants its own unchanged must pass a
// copy, as addBinding does.
void placeUnder(const SarvikTreeNode& node, SarvikDataDefinition& definition) {
  definition.setHost(node.host());
  definition.setNavOrd(node.navOrd());
  definition.setTags(node.tags());
}

// Only the exact text historic gives a series; any other type, an empty one too, gives a plain
// value. A trended definition turns the live mode off.
Ref<SarvikValue> valueOfType(const QString& type, const SarvikDataDefinition& definition) {
  if (type != u"historic") return make<SarvikValue>();
  auto series = make<SarvikValueSeries>();
  series->setLiveMode(!definition.trended());
  return series;
}

// Whether the value is in the list, or in one inside it.
bool holdsValue(const ObservableList* providers, const Object* value) {
  return providers && std::ranges::any_of(providers->toArray(), [value](const Value& provider) {
           return provider.object() == value || holdsValue(provider.as<ObservableList>(), value);
         });
}

}  // namespace

// --- values ---

void SarvikComponentContainer::setSarvikDataProviders(const Ref<ObservableList>& providers) {
  const Listener listener(this, &SarvikComponentContainer::providersChanged);
  // The listener must leave the old list before it is replaced, or changes there would still reach
  // this wrapper. Setting the same list again leaves it in place.
  if (providers_ && providers_ != providers) providers_->removeEventListener("collectionChange"_n, listener);
  assign(providers_, providers, "sarvikDataProviders"_n, [&] {
    stopWaitingFor(nullptr);
    if (!providers_) return;
    providers_->addEventListener("collectionChange"_n, listener);
    monitor(providers_->toArray());
  });
}

// Updates are ignored. Any other kind but an addition may have taken values out, so the awaited
// ones are checked against the list.
void SarvikComponentContainer::providersChanged(CollectionEvent& event) {
  if (event.kind() == CollectionEvent::Kind::Add)
    monitor(event.items());
  else if (event.kind() != CollectionEvent::Kind::Update)
    stopWaitingFor(nullptr);
}

// Goes down into inner lists, so their values are watched as well. A value that already has a
// listener for the start of its first poll gets no second one.
void SarvikComponentContainer::monitor(const std::vector<Value>& providers) {
  for (const Value& provider : providers) {
    if (auto* collection = provider.as<SarvikValueCollection>()) collection->setParent(this);
    if (const auto* list = provider.as<ObservableList>()) monitor(list->toArray());
    auto* value = provider.as<SarvikValue>();
    if (!value) continue;
    if (!value->hasEventListener("firstPollStarted"_n))
      value->addEventListener("firstPollStarted"_n, {this, &SarvikComponentContainer::firstPollStarted});
    value->setParent(this);
  }
}

void SarvikComponentContainer::setDataProvidersEnabled(bool enabled) {
  providersEnabled_ = enabled;
  if (!providers_) return;
  for (const Value& provider : providers_->toArray()) enableDisableDataProvider(provider.object(), enabled);
}

// Opens collections one level deep and takes a lone value as a list of one; other providers are
// left out. The references keep the values alive when the provider list is cleared afterwards, as
// replaceChart does.
std::vector<Ref<SarvikValue>> SarvikComponentContainer::boundValues() const {
  std::vector<Ref<SarvikValue>> values;
  if (!providers_) return values;
  for (const Value& provider : providers_->toArray()) {
    const auto* collection = provider.as<SarvikValueCollection>();
    for (const Value& item : collection ? collection->toArray() : std::vector{provider})
      if (auto* value = item.as<SarvikValue>()) values.emplace_back(value);
  }
  return values;
}

bool SarvikComponentContainer::addSarvikValueBinding(const Ref<Object>& object) {
  auto* value = dynamic_cast<SarvikValue*>(object.get());
  if (!value || !binder() || !binder()->isAcceptableDataDefinition(value->dataDefinition(), 1)) return false;
  // The list must exist, with its listener, before the binder runs, so that a value put into it is
  // monitored.
  if (!providers_) setSarvikDataProviders(make<ObservableList>());
  value->setEnabled(true);
  binder()->bindToData(*value);
  if (auto* widget = dynamic_cast<IChartWidget*>(chart())) widget->setShowDataTips(true);
  if (reselectAfterBinding_) refreshInspector(false);
  return true;
}

void SarvikComponentContainer::removeDataSeries(const Value& item) {
  if (!binder()) return;
  binder()->unbindFromData(item);
  stopWaitingFor(nullptr);
  refreshInspector(true);
}

// --- queries and dropped points ---

void SarvikComponentContainer::keepQuery(const Ref<Object>& query) {
  if (!sarvikQueries_) setSarvikQueries(make<ObservableList>());
  sarvikQueries_->addItem(query);
}

void SarvikComponentContainer::addQuery(const Ref<Object>& object) {
  auto* query = dynamic_cast<IComponentQuery*>(object.get());
  if (!query) return;
  if (query->keepsContainerAsBinding())
    KVMLBindingUtils::bindProperty(object, "sarvikComponentContainer"_n, this);
  else
    query->setSarvikComponentContainer(this);
  keepQuery(object);
}

void SarvikComponentContainer::dropQueries() {
  const Ref<ObservableList> queries = std::exchange(sarvikQueries_, nullptr);
  if (!queries) return;
  for (const Value& item : queries->toArray())
    if (auto* query = item.as<IComponentQuery>()) {
      // Undoes either way of addQuery. The binding goes first, so that none is left to write the
      // wrapper back after the null.
      KVMLBindingUtils::unbindProperty(item.object(), "sarvikComponentContainer"_n);
      query->setSarvikComponentContainer(nullptr);
    }
}

void SarvikComponentContainer::addBinding(SarvikTreeNode* node, SarvikDataDefinition* definition,
                                          const QString& type) {
  if (!definition || !binder() || binder()->addDefaultBinding(node, definition, type)) return;
  // The copy is needed because createDataProvider rewrites host, ord and tags for the node; the
  // definition passed in stays as it was.
  const Ref<Object> provider = createDataProvider(node, definition->clone(), type);
  if (auto* query = dynamic_cast<IComponentQuery*>(provider.get())) {
    query->startIn(*this);
    keepQuery(provider);
  } else {
    addSarvikValueBinding(provider);
  }
}

Ref<Object> SarvikComponentContainer::createDataProvider(SarvikTreeNode* node,
                                                         const Ref<SarvikDataDefinition>& definition,
                                                         const QString& type) {
  // Comes before the search, which compares prefixes with the ord written here.
  if (node) placeUnder(*node, *definition);
  // Every ord starts with an empty prefix, so that is excluded here; otherwise a class without a
  // prefix could take points of any kind.
  const QueryForPoints* kind = queryForPoints(
      [&](const QString& prefix) { return !prefix.isEmpty() && definition->navOrd().startsWith(prefix); });
  if (!kind && ApplicationMode::dynamicMode) {
    // In dynamic mode a class with an empty prefix is the fallback, and the definition then moves
    // from the node to its parent, if there is one.
    kind = queryForPoints(&QString::isEmpty);
    if (kind && node && node->parentNode()) placeUnder(*node->parentNode(), *definition);
  }
  if (kind) {
    const Ref<Object> query = kind->make(definition, type);
    KVMLBindingUtils::bindProperty(query, "sarvikComponentContainer"_n, this);
    return query;
  }
  const Ref<SarvikValue> value = valueOfType(type, *definition);
  value->setDataDefinition(definition);
  if (node && !node->displayName().isEmpty()) value->setDisplayName(node->displayName());
  return value;
}

// --- while the first values are on their way ---

SarvikComponentContainer::Loading& SarvikComponentContainer::loading() {
  if (!loading_) loading_ = std::make_unique<Loading>();
  return *loading_;
}

void SarvikComponentContainer::firstPollStarted(Event& event) {
  // A value that has left the providers may still have the listener from monitor; its poll must
  // not bring up the indicator.
  if (!holdsValue(providers_, event.target())) return;
  loading().awaited.emplace_back(event.target());
  event.target()->addEventListener("firstPollEnded"_n, {this, &SarvikComponentContainer::firstPollEnded});
  showLoadingIndicator();
  if (!loading_->nextLook.isPending()) lookAfterAwaited();
}

void SarvikComponentContainer::firstPollEnded(Event& event) {
  event.target()->removeEventListener("firstPollEnded"_n, {this, &SarvikComponentContainer::firstPollEnded});
  stopWaitingFor(event.target());
}

// Also for all that have left the providers.
void SarvikComponentContainer::stopWaitingFor(const Object* value) {
  // Without awaited values it returns before hiding, so an indicator that was asked for directly
  // stays up.
  if (!loading_ || loading_->awaited.empty()) return;
  std::erase_if(loading_->awaited, [&](const WeakRef<Object>& awaited) {
    // A dead reference goes in any case, a given value goes by itself, and null sweeps out
    // whatever the providers no longer hold. Several entries of one value go together.
    return !awaited || awaited == value || (!value && !holdsValue(providers_, awaited));
  });
  if (loading_->awaited.empty()) hideLoadingIndicator();
}

// A value may leave a collection inside the providers, or go, without a word to the wrapper.
void SarvikComponentContainer::lookAfterAwaited() {
  constexpr double interval = 1000;
  if (loading_->awaited.empty()) return;
  loading_->nextLook = Rest::after(interval, this, [this] {
    stopWaitingFor(nullptr);
    lookAfterAwaited();
  });
}

void SarvikComponentContainer::showLoadingIndicator(Indicator kind) {
  if (kind == Indicator::Loading && !loading().busy) {
    loading_->busy = startLoadingAnimation(*this, SarvikSettings::loadingAnimationClass).get();
    invalidateDisplay();
  } else if (kind == Indicator::Polling && SarvikLocalSettings::instance().enableDataPollingProgress() &&
             !loading().progress) {
    KvProgressBar* bar = addChrome(make<KvProgressBar>());
    loading_->progress = bar;
    bar->setIndeterminate(true);
    bar->callLater([bar] { bar->setProgress(72, 100); });
    invalidateDisplay();
  }
}

void SarvikComponentContainer::hideLoadingIndicator() {
  if (!loading_) return;
  endLoadingAnimation(*this, std::exchange(loading_->busy, nullptr).get());
  if (KvProgressBar* bar = std::exchange(loading_->progress, nullptr)) removeChrome(bar);
}

void SarvikComponentContainer::placeIndicators(QSizeF size) {
  if (!loading_) return;
  if (BaseLoadingAnimation* busy = loading_->busy) {
    busy->setX(size.width() / 2);
    busy->setY(size.height() / 2);
  }
  // The bar takes 80 percent of the width, with a tenth left free on each side: in 500 by 200 with
  // a height of 6 it lies at 50, 97 and is 400 wide.
  if (KvProgressBar* bar = loading_->progress) {
    const double height = bar->getPrefferedHeight();
    bar->move(0.1 * size.width(), (size.height() - height) / 2);
    bar->setActualSize(0.8 * size.width(), height);
  }
}

}  // namespace sarvik
