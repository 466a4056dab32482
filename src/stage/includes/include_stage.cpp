/*
 * Brings a document into the stage of an include and ties its properties to the container around
 * it. setOrd resolves an address into host and ord, puts both into the context and marks the
 * change; commitProperties later turns that mark into one fetch, whose answer arrived hands on as
 * markup. Properties are merged twice per document: when its holder object has been created, and
 * when reading ends without an error. Taking a document away runs the other way round: cancel the
 * loading first, then let go of what refers to it.
 */
#include "stage/includes/include_stage.h"

#include "canvas/properties/property_values.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/relativization/display_names.h"
#include "dashboard/walks/parent_search.h"
#include "environment/users/user_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/contracts/api.h"
#include "live/contracts/base_address.h"
#include "runtime/texts/string_util.h"
#include "stage/includes/kvml_include.h"
#include "stage/loading/deserializer.h"
#include "stage/stage_container.h"

namespace sarvik {

KV_REGISTER(KVMLIncludeStage, StageContainer, "com.tolvane.sarvik.components")
    .implements<INeedClear>()
    .implements<IModelContainer>()
    .property("ord", &KVMLIncludeStage::ord, &KVMLIncludeStage::setOrd)
    .property("host", &KVMLIncludeStage::host, &KVMLIncludeStage::setHost)
    .property("propertyBox", &KVMLIncludeStage::propertyBox, &KVMLIncludeStage::setPropertyBox)
    .transient()
    .property("dynamicProperties", &KVMLIncludeStage::dynamicProperties,
              &KVMLIncludeStage::setDynamicProperties)
    .transient()
    .property("dashboardStoredProperties", &KVMLIncludeStage::dashboardStoredProperties,
              &KVMLIncludeStage::setDashboardStoredProperties)
    .transient()
    .property("storedSystemProperties", &KVMLIncludeStage::storedSystemProperties,
              &KVMLIncludeStage::setStoredSystemProperties)
    .transient()
    .property("scrollbarsCustomized", &KVMLIncludeStage::scrollbarsCustomized,
              &KVMLIncludeStage::setScrollbarsCustomized)
    .property("scrollColorFilter", &KVMLIncludeStage::scrollColorFilter,
              &KVMLIncludeStage::setScrollColorFilter)
    .inheritedStyle("scrollColorFilter", StyleType::Object);

// The host starts as the user's own, so it is known before an ord is set. The callback recolours
// the scroll bars when the document's own filter changes.
KVMLIncludeStage::KVMLIncludeStage()
    : properties_(make<DocumentProperties>(*this, [this] { scrollColorFilterChanged(); })),
      sweep_(make<RemovalSweep>(*this)) {
  equipForDashboards(*this);
  context_->setHost(trimmedHost(UserManager::instance().host()));
  context_->registerFor(runtime());
  addEventListener("deserializationComplete"_n, {this, &KVMLIncludeStage::objectCreated});
  addEventListener("KVML_DESERIALIZATION_END"_n, {this, &KVMLIncludeStage::readingEnded});
}

KVMLInclude* KVMLIncludeStage::include() const {
  return dynamic_cast<KVMLInclude*>(parent());
}

// --- loading ---

KVMLIncludeStage::Place KVMLIncludeStage::placeOf(const QString& ord) {
  // Without "http" in front, the ord is looked up on the user's host; "file:!a.kvml", for
  // instance, gives that host and withStation("file:!a.kvml").
  if (!ord.startsWith(u"http")) return {trimmedHost(UserManager::instance().host()), withStation(ord)};
  const QString address = StringUtil::replaceFirst(ord, u"|sarvikView:", "|kvml:");
  const QString host = trimmedHost(ord);
  // The user's own host keeps the scheme of the login.
  const bool isOther = host != trimmedHost(UserManager::instance().host());
  // An "http:" address, or one on the user's host, leaves the scheme alone.
  if (isOther && ord.startsWith(u"https:")) useSchemeOf(QStringLiteral("https://") + host);
  return {host, withStation(SarvikAPI::getInstance(host)->getResourceOrd(address, {}))};
}

void KVMLIncludeStage::setOrd(const QString& ord) {
  const Place place = placeOf(ord);
  // Read before the context takes the new ord, which is what ord() returns.
  const bool hadOrd = !this->ord().isEmpty();
  // Without this, an answer to the previous ord could still come in and be shown under the new
  // one.
  loader_->cancelFetch();
  setHost(place.host);
  context_->setCurrentFullNavOrd(place.ord);
  if (hadOrd) {
    // The wrapper lets go of the old document's properties before their tables are destroyed and
    // the list is dropped.
    cleanParentProperties();
    for (const Ref<DynamicProperty>& property : propertiesIn(dynamicProperties()))
      property->destroyOwnedTable();
    setDynamicProperties(nullptr);
  }
  // Set without comparing old and new. Several calls before the next commit still lead to one
  // fetch, for the last ord.
  ordChanged_ = true;
  invalidateProperties();
}

// Does not mark the ord as changed, so a new host alone loads nothing. Called after setOrd and
// before the commit, it redirects the pending fetch.
void KVMLIncludeStage::setHost(const QString& host) {
  context_->setHost(trimmedHost(host));
  invalidateProperties();
}

void KVMLIncludeStage::commitProperties() {
  StageContainer::commitProperties();
  // With no host here and none from a login, the method returns before the exchange. The mark
  // stays set, and a later commit can still load.
  const bool awaitsLogin = host().isEmpty() && UserManager::instance().host().isEmpty();
  if (isClean_ || awaitsLogin || !std::exchange(ordChanged_, false)) return;
  // Reached when the user has a host but the address yielded none.
  if (host().isEmpty() && !ord().isEmpty()) {
    setMxml({});
    return showRenderError(QStringLiteral("The address of the dashboard names no host."));
  }
  // An empty ord empties the stage without asking a host.
  if (ord().isEmpty()) return setMxml({});
  showRenderError({});
  loader_->fetch(host(), ord(), [this](const DocumentLoader::Document& document) { arrived(document); });
}

// Also runs with empty markup, after a first failed attempt, which clears the old document. A
// label that is already set wins over the one delivered.
void KVMLIncludeStage::arrived(const DocumentLoader::Document& document) {
  if (!document.file.isEmpty()) context_->setCurrentFilePath(document.file);
  if (label().isEmpty() && !document.label.isEmpty()) setLabel(document.label);
  setMxml(document.markup);
  if (!include()) return;
  include()->ensureOverlayOnTop();
  // An inspector that shows this include still lists the properties from before the new document.
  if (PropertyInspectorAdapter::instance().checkComponentSelected(include())) rebuildInspectorSoon();
}

// Before the widgets come, so that they start with the values of the dashboard around them.
void KVMLIncludeStage::objectCreated(KVMLDeserializationEvent& event) {
  if (event.id() == DocumentProperties::holderId) synchronizeProperties();
}

void KVMLIncludeStage::readingEnded(KVMLRenderEvent& event) {
  // After a failed reading the wrapper keeps the properties it has.
  if (!event.error().isNull()) return;
  RelativizationHelper::updateDisplayNamesOnLoad(this);
  synchronizeProperties();
}

void KVMLIncludeStage::updateDisplay(QSizeF size) {
  StageContainer::updateDisplay(size);
  loader_->fitIndicator(size);
}

// --- properties ---

Ref<ObservableList> KVMLIncludeStage::dynamicProperties() const {
  // Reading asks for the existing holder and returns null if there is none, whereas the setter
  // goes through holder().
  const VirtualSarvikContainer* holder = properties_->existingHolder();
  return holder ? holder->dynamicProperties() : nullptr;
}

void KVMLIncludeStage::setDynamicProperties(const Ref<ObservableList>& properties) {
  properties_->holder().setDynamicProperties(properties);
}

// Runs up to twice for one document, so each step must bear repetition.
void KVMLIncludeStage::synchronizeProperties() {
  for (const Ref<DynamicProperty>& property : propertiesIn(propertyBox()->dynamicProperties()))
    property->setShared(true);
  updateParentProperties();
  properties_->fillInDevice(DocumentProperties::Missing::Skip);
  properties_->fillInUser(DocumentProperties::Missing::Skip);
}

void KVMLIncludeStage::updateParentProperties() {
  auto* wrapper = findParentOrOwnerOfType<ISarvikComponentContainer>(this, true);
  const Ref<ObservableList> inner = dynamicProperties();
  if (!wrapper || propertiesIn(inner).empty()) return;
  // The merge needs a list to write into, so a wrapper without one gets an empty one first.
  if (!wrapper->dynamicProperties()) wrapper->setDynamicProperties(make<SarvikParentedCollection>());
  ModelContainerUtil::mergeContentProperties(*wrapper->dynamicProperties(), inner);
}

// What points into the document that is about to go must not stay in the wrapper.
void KVMLIncludeStage::cleanParentProperties() {
  // Filters into a new list: a property whose value is an object inside this include is dropped,
  // one holding a plain text or number stays. Without a wrapper or an include there is nothing to
  // test against.
  auto* wrapper = findParentOrOwnerOfType<ISarvikComponentContainer>(this, true);
  if (!wrapper || !include()) return;
  std::vector<Value> kept;
  for (const Ref<DynamicProperty>& property : propertiesIn(wrapper->dynamicProperties()))
    if (include()->testNotInternalScope(property)) kept.emplace_back(property);
  wrapper->setDynamicProperties(make<SarvikParentedCollection>(std::move(kept)));
}

void KVMLIncludeStage::scrollColorFilterChanged() {
  // With keepScollbarStyle the document's own filter counts. Otherwise the filter of the
  // surrounding dashboard is used, and its change event leads back here.
  if (include() && include()->keepScollbarStyle()) return colorScrollBars(*this, scrollColorFilter());
  auto* dashboard = findParentOfType<SarvikStageContainer>(this);
  if (!dashboard) return;
  dashboard->addEventListener("scrollColorFilterChanged"_n,
                              {this, &KVMLIncludeStage::scrollColorFilterChanged});
  colorScrollBars(*this, dashboard->scrollColorFilter());
}

// --- clearing ---

void KVMLIncludeStage::clearStage() {
  // Cancelled first, so that no late answer fills the stage while it is being emptied.
  loader_->cancel();
  properties_->clear();
  StageContainer::clearStage();
  properties_->setHolder(nullptr);
  sweep_->forget();
}

// Context and runtime are given up by way of runtime(), after the stage is empty. From then on
// isClean_ keeps commitProperties from loading.
bool KVMLIncludeStage::clearAll() {
  clearStage();
  SarvikStageCommonContext::clearFor(runtime());
  KVMLRuntimeManager::instance().unregisterRuntime(runtime());
  isClean_ = true;
  return true;
}

}  // namespace sarvik
