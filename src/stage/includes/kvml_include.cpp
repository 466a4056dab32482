/*
 * Decides whether, when and how an include shows another document, and leaves the loading itself
 * to its stage. A change of ord, login type or token only asks for a check; the next commit
 * compares the address with the documents around the include, then loads, waits until the include
 * is on view, or goes back to the last accepted address. Loading may pass through a login first.
 * The rest serves the dashboard around it: credentials, shared dynamic properties, drag and drop,
 * history and relative addresses.
 */
#include "stage/includes/kvml_include.h"

#include "canvas/properties/dynamic_property.h"
#include "connectors/notices.h"
#include "core/stored_as.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/tree_nodes.h"
#include "docking/geometry/hint_manager.h"
#include "environment/login/auto_login_manager.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/navigation/synch_manager.h"
#include "inspector/facade/property_inspector_manager.h"
#include "kvml/markup/kvml_serializer.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/application_mode.h"
#include "runtime/settings/settings.h"
#include "stage/stage_container.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/visibility.h"

namespace sarvik {

// The ord is saved through ordToSave, so a refused address is not lost from the document. Children
// are not serialized, as stage and overlay are built anew in createChildren. forceReload reads as
// an empty value and acts on each write, even of the same value.
KV_REGISTER(KVMLInclude, Canvas, "com.tolvane.sarvik.components")
    .element("components", "KVMLInclude")
    .implements<IKVMLInclude>()
    .implements<INeedClear>()
    .implements<IStageNavigator>()
    .implements<IRelativizable>()
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .feature(ShouldSerializeChildren{false})
    .member("ord")
    .with(StoredAs{
        [](const Object& include) { return static_cast<const KVMLInclude&>(include).ordToSave(); }})
    .member("autoLoginType")
    .changes("autoLoginTypeChange")
    .member("firstTimeOnStage")
    .transient()
    .property("username", &KVMLInclude::username, &KVMLInclude::setUsername)
    .property("password", &KVMLInclude::password, &KVMLInclude::setPassword)
    .with(DocumentPassword::Holder{"ord"})
    .property("auth", &KVMLInclude::auth, &KVMLInclude::setAuth)
    .with(DocumentPassword::Holder{"ord"})
    .property(
        "forceReload", [](const KVMLInclude&) { return Value(); }, &KVMLInclude::setForceReload)
    .everyWrite()
    .bindingOnly()
    .property("absoluteNodeOrd", &KVMLInclude::absoluteNodeOrd)
    .property("modelContainer", &KVMLInclude::modelContainer)
    .method("navTo", &KVMLInclude::navTo)
    .method("navBack", &KVMLInclude::navBack)
    .method("navForward", &KVMLInclude::navForward)
    .method("openKVMLFile", &KVMLInclude::openKVMLFile);

namespace {

// Makes two spellings of one address equal: "local:|station:|x" loses its first 7 characters and
// is then treated like "station:|x".
QString comparable(QString ord) {
  if (ord.startsWith(u"local:|")) ord.remove(0, 7);
  return withStation(ord);
}

// The documents that a node stands in, the nearest first.
std::vector<KVMLIncludeStage::Place> documentsAround(const Node& node) {
  std::vector<KVMLIncludeStage::Place> places;
  // Climbs the parent chain. An include in document B, itself included in dashboard A, gets B
  // first and then A. A dashboard without an ord is known by its file.
  for (const Component* above = node.parent(); above; above = above->parent()) {
    if (const auto* included = dynamic_cast<const KVMLIncludeStage*>(above))
      places.push_back({included->host(), included->ord()});
    if (const auto* dashboard = dynamic_cast<const SarvikStageContainer*>(above))
      places.push_back(
          {dashboard->host(), dashboard->ord().isEmpty() ? dashboard->file() : dashboard->ord()});
  }
  return places;
}

}  // namespace

KVMLInclude::KVMLInclude() {
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  addEventListener("dragEnter"_n, {this, &KVMLInclude::dragEntered});
  addEventListener("dragDrop"_n, {this, &KVMLInclude::dropped});
}

void KVMLInclude::createChildren() {
  Canvas::createChildren();
  setFirstTimeOnStage(false);
  // A cleared include builds no stage, and the methods that may run later check stage_ for that
  // reason.
  if (isClean_) return;
  // The stage is added before the overlay, which thus lies above it. It must have its parent
  // before the scroll bars are coloured, because that step asks the include.
  stage_ = addFilling(*this, make<KVMLIncludeStage>());
  stage_->scrollColorFilterChanged();
  overlay_ = addFilling(*this, make<KVMLIncludeOverlay>());
  applicationMode_ = overlay_->showWhileEditing(*this);
}

void KVMLInclude::commitProperties() {
  Canvas::commitProperties();
  // Tried again here because the include may have had no parent when the properties were set.
  pushDynamicPropertiesToParent();
  // Order matters: without a stage the request stays pending, and with one it is taken back before
  // the address is checked.
  if (!stage_ || !std::exchange(wantsOrdCheck_, false) || !acceptOrd()) return;
  // An empty ord does not wait, so an include that is out of view is still emptied at once.
  waitsToBeShown_ = loadOnShow_ && !ord_.isEmpty() && !isOnView(*this);
  if (waitsToBeShown_)
    whenOnView(*this, [this] { loadOnceShown(); });
  else
    load();
}

void KVMLInclude::scrollStyleChanged() {
  if (stage_) stage_->scrollColorFilterChanged();
}

// --- loading ---

void KVMLInclude::checkOrdSoon() {
  // Ord, login type and token often change together; the flag gathers them into one check and one
  // load.
  wantsOrdCheck_ = true;
  invalidateProperties();
}

QString KVMLInclude::absoluteNodeOrd() const {
  const SarvikRuntimeContext* context = const_cast<KVMLInclude*>(this)->ctx();
  // Without a context, or for an ord that cannot be made absolute, the ord is returned as it
  // stands.
  if (!context || !OrdUtils::isStringUnrelativizableOrd(ord_)) return ord_;
  return OrdUtils::getAbsoluteOrdFor(ord_, context->currentFullNavOrd());
}

// Accepts ord_ or puts the last accepted one back, and returns whether to load.
bool KVMLInclude::acceptOrd() {
  const QString absolute = absoluteNodeOrd();
  const KVMLIncludeStage::Place wanted = KVMLIncludeStage::placeOf(absolute);
  const std::vector<KVMLIncludeStage::Place> around = documentsAround(*this);
  // The host counts for web addresses alone. Any other address matches by its ord, whatever host
  // the surrounding document came from.
  const auto same = std::ranges::find_if(around, [&](const KVMLIncludeStage::Place& place) {
    return comparable(place.ord) == comparable(wanted.ord) &&
           (place.host == wanted.host || !absolute.startsWith(u"http"));
  });
  const bool isCircle = !ord_.isEmpty() && !skipOrdCheck_ && same != around.end();
  // A dashboard with seven include stages inside each other gives 8 places, and 8 > 8 is false, so
  // one more is accepted. With eight stages there are 9, and it is refused. skipOrdCheck lifts the
  // circle check but not this one.
  const bool isTooDeep = !ord_.isEmpty() && around.size() > deepest;
  if (!isCircle && !isTooDeep) {
    acceptedOrd_ = ord_;
    refusedOrd_ = QString();
    return true;
  }
  if (!isCircle)
    refuseOrd(
        QStringLiteral("\"%1\" is not shown here: dashboards include each other too deeply.").arg(absolute));
  else if (same != around.begin())
    refuseOrd(QStringLiteral("\"%1\" is not shown here: it would include itself.").arg(absolute));
  else
    refuseOrd({});
  return false;
}

// A template that shows its neighbours meets itself as a matter of course, and says nothing of it.
void KVMLInclude::refuseOrd(const QString& message) {
  // Saved before setOrd overwrites ord_. If nothing was accepted before, ord_ becomes empty and
  // ordToSave returns this one.
  refusedOrd_ = ord_;
  setOrd(acceptedOrd_);
  // setOrd has just asked for another check; the address put back was accepted already and must
  // not be loaded again.
  wantsOrdCheck_ = false;
  if (message.isNull()) return;
  // An empty stage has room for the message. If a document is on show it stays, and the message
  // goes out as a notice. stage_ is set here, as commitProperties checks it before acceptOrd.
  if (stage_->mxml().isEmpty())
    stage_->showRenderError(message);
  else
    Notices::instance().notify(message, SarvikSettings::sarvikName, Notices::Kind::Warning);
}

void KVMLInclude::loadOnceShown() {
  // Several waits may have been started. The first to end takes the flag and loads, and the others
  // find it false, as they do after a direct load or clearAll.
  if (std::exchange(waitsToBeShown_, false)) load();
}

void KVMLInclude::load() {
  const QString ord = absoluteNodeOrd();
  // A login begun for an earlier address is let go before the new one is handled.
  applianceLogin_ = nullptr;
  if (autoLoginType_ == AutoLogin::Station) logInToStation(ord);
  // An address that does not parse as an appliance's is loaded like any other.
  const auto address =
      autoLoginType_ == AutoLogin::Appliance ? ApplianceLogin::Address::parse(ord) : std::nullopt;
  if (!address) return stage_->setOrd(ord);
  stage_->showLoadingIndicator();
  applianceLogin_ = make<ApplianceLogin>(*address, [this, address] {
    // A "file:!" ord makes setOrd choose the user's host, so setHost has to follow to name the
    // appliance's. Both come before the next commit of the stage, which then fetches once.
    stage_->setOrd(QStringLiteral("file:!") + address->path);
    stage_->setHost(address->dataHost());
  });
  applianceLogin_->start(credentials_.username(), credentials_.passwordFor(ord));
}

void KVMLInclude::logInToStation(const QString& ord) const {
  const QString token = credentials_.tokenFor(ord);
  if (!ord.startsWith(u"http") || token.isEmpty()) return;
  AutoLoginManager& logins = AutoLoginManager::instance();
  const QString domain = AutoLoginManager::getDomainFromUrl(ord);
  // A domain that already has this token is not logged in to again on each load.
  if (logins.getAuthForDomain(domain) != token) logins.setAuthForDomainAndAutoLogin(token, domain);
}

// --- credentials ---

QString KVMLInclude::password() const {
  // Outside of serializing, the shown form is returned; while a document is written, the stored
  // form, which is made with the address that the ord names.
  if (!ISerializer::isSerializing()) return credentials_.shownPassword();
  return credentials_.storedPassword(DocumentPassword::namedAddress(*this, "ord"_n));
}

QString KVMLInclude::auth() const {
  if (!ISerializer::isSerializing()) return credentials_.shownToken();
  return credentials_.storedToken(DocumentPassword::namedAddress(*this, "ord"_n));
}

void KVMLInclude::setAuth(const QString& token) {
  // Until the include is initialized, a token that counts as older than the present one is
  // ignored. Later, any token is taken.
  if (initialized() || !credentials_.isOlder(token)) changeCredentials(&DocumentCredentials::setToken, token);
}

void KVMLInclude::changeCredentials(void (DocumentCredentials::*set)(const QString&), const QString& value) {
  // The copy lets all three values be compared after the setter has run, since one setter may
  // change more than its own value. A new token asks for a reload; a new name or password is just
  // announced.
  const DocumentCredentials old = credentials_;
  (credentials_.*set)(value);
  if (!same(old.username(), username())) announce("username"_n, old.username(), username());
  if (!same(old.shownPassword(), password())) announce("password"_n, old.shownPassword(), password());
  if (same(old.shownToken(), auth())) return;
  checkOrdSoon();
  announce("auth"_n, old.shownToken(), auth());
}

// --- dynamic properties ---

void KVMLInclude::pushDynamicPropertiesToParent() {
  // Hands the list over once, by emptying dynamicProperties_. If the wrapper already has
  // properties, they win and the include's own are dropped. Without a wrapper the list stays here
  // for a later try.
  auto* wrapper = dynamic_cast<ISarvikComponentContainer*>(parent());
  if (!wrapper || !dynamicProperties_) return;
  const Ref<ObservableList> own = std::exchange(dynamicProperties_, nullptr);
  const Ref<ObservableList> present = wrapper->dynamicProperties();
  if (!present || present->length() == 0) wrapper->setDynamicProperties(own);
}

bool KVMLInclude::testNotInternalScope(const IDynamicProperty* property) const {
  const auto* declared = dynamic_cast<const DynamicProperty*>(property);
  // Undeclared properties, outputs and plain values count as not internal. An object counts as
  // internal when the nearest include above it is this one.
  if (!declared || declared->output() || !declared->value().isObject()) return true;
  return findParentOrOwnerOfType<KVMLInclude>(declared->value().object()) != this;
}

// --- editing ---

void KVMLInclude::ensureOverlayOnTop() {
  if (overlay_) overlay_->comeToTopOf(*this);
}

void KVMLInclude::openKVMLFile() {
  // The choice comes back through a callback, and the include may be gone by then; the weak
  // reference turns that into no action.
  const auto chosen = [self = WeakRef<KVMLInclude>(this)](const QString& ord, const QString&) {
    if (self) self->setOrd(ord);
  };
  NavigationManagerAdapter::instance().editor().openOrdBrowser("Open KVML", "kvml", {}, chosen, {}, false);
}

static QString draggedDashboard(const DragEvent& event) {
  // An empty result means that nothing usable is dragged; both drag handlers rely on it.
  if (!event.dragSource()) return {};
  return getNodeOrdFromDragSource(
      [&](const QString& format) { return event.dragSource()->dataForFormat(format); }, DS_SARVIK_VIEW,
      [](const QString& label) { return SynchManager::instance().getDocumentOrd(label); });
}

void KVMLInclude::dragEntered(DragEvent& event) {
  if (draggedDashboard(event).isEmpty()) return;
  DataDrag::acceptDragDrop(this);
  HintManager::instance().setHintposition(this);
}

void KVMLInclude::dropped(DragEvent& event) {
  const QString ord = draggedDashboard(event);
  if (ord.isEmpty()) return;
  setOrd(ord);
  IPropertyInspector& inspector = PropertyInspectorManager::instance();
  // Gives the inspector its initial data again after the ord has changed underneath it.
  inspector.setData(inspector.initialData());
}

// --- history ---

void KVMLInclude::navTo(const QString& ord, const Ref<Record>&) {
  if (ord == ord_) return;
  // Records the present address too if the history does not end with it. Showing A with no
  // history, navTo("B") stores A and B, so that navBack finds A.
  if (!ord_.isEmpty() && (!history_.present() || history_.present()->ord != ord_)) history_.add({ord_});
  history_.add({ord});
  setOrd(ord);
}

void KVMLInclude::goThroughHistory(int steps) {
  // Uses setOrd, not navTo, which would add entries while moving among them. A step beyond the
  // history changes nothing.
  if (const auto entry = history_.go(steps)) setOrd(entry->ord);
}

// --- relativization ---

SarvikRuntimeContext* KVMLInclude::ctx() {
  return SarvikRuntimeContextManager::getContextForObject(this);
}

void KVMLInclude::relativize(bool hostItemsOnly) {
  const QString given = ordToSave();
  // With hostItemsOnly the ord is left alone. Otherwise a refused address is considered too,
  // through ordToSave.
  if (!hostItemsOnly && ctx() && OrdUtils::isStringRelativizableOrd(given))
    setOrd(OrdUtils::getRelativeOrdFor(given, ctx()->currentFullNavOrd()));
}

bool KVMLInclude::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QString before = ordToSave();
  const QString ord = OrdUtils::replaceNodeOrd(before, find, replacement, operations);
  // An unchanged ord is not set, since that would load the document again.
  if (ord == before) return false;
  setOrd(ord);
  return true;
}

std::vector<Ref<RelativizableDataItem>> KVMLInclude::getRelativizableDataItems() {
  if (ord_.isEmpty()) return {};
  const auto item = make<RelativizableDataItem>();
  item->setNavOrd(ord_);
  item->setInstance(this);
  item->setNavOrdField("ord"_n);
  return {item};
}

bool KVMLInclude::clearAll() {
  // Waiting and login end first, so that neither starts a load during the clearing. The stage is
  // cleared while it is still a child, then removed; with stage_ null, later commits stop early.
  waitsToBeShown_ = false;
  applianceLogin_ = nullptr;
  applicationMode_.end();
  if (stage_) stage_->clearAll();
  removeAllChildren();
  stage_ = nullptr;
  overlay_ = nullptr;
  isClean_ = true;
  return true;
}

}  // namespace sarvik
