/*
 * Shows one dashboard at a time, addressed by ord or by file, and moves between them. The setters
 * only record the address in context_ and raise ordChanged_ or fileChanged_; commitProperties()
 * turns the flags into a load once the stage is complete and has a host. The loader brings the
 * markup to arrived(), setMxml() has it read, and readingEnded() fills in parameters and facts.
 * loadedAddress_ remembers what was last asked for, which tells a file from an ord and a repeated
 * request from a new one. Properties of the dashboard are kept by properties_, not here.
 */
#include "stage/stage_container.h"

#include "core/class_info.h"
#include "dashboard/documents/deferred_creation.h"
#include "dashboard/documents/stage_clearing.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/relativization/display_names.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/preferences/local_settings.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "platform/addresses.h"
#include "runtime/settings/settings.h"
#include "runtime/texts/string_util.h"
#include "stage/loading/deserializer.h"

namespace sarvik {

namespace {

using DashboardStage = SarvikStageContainer;

// Null for a view, whose file only the host knows.
QString fileNamedBy(const QString& address) {
  // "local:|file:/a.kvml" gives "file:/a.kvml" and a plain "a.kvml" gives itself.
  // "station:|slot:/a.kvml" gives null, since its last part is neither the whole address nor a
  // file.
  const QString last = address.section(u'|', -1);
  const bool isFile =
      last.endsWith(u".kvml", Qt::CaseInsensitive) && (last == address || last.startsWith(u"file:"));
  return isFile ? last : QString();
}

}  // namespace

// The tool tip is worked out from the ord, so writing it is ignored and the ord announces itself
// by the same event. The property lists are transient here because the holder in the document
// already keeps them.
KV_REGISTER(SarvikStageContainer, ISarvikStageContainer, "com.tolvane.sarvik.components")
    .implements<IDockLayer>()
    .implements<IModelContainer>()
    .implements<IStageNavigator>()
    .property("host", &DashboardStage::host, &DashboardStage::setHost)
    .property("dataHost", &DashboardStage::dataHost, &DashboardStage::setDataHost)
    .property("ord", &DashboardStage::ord, &DashboardStage::setOrd)
    .changes("toolTipChanged")
    .property("file", &DashboardStage::file, &DashboardStage::setFile)
    .property("toolTip", &DashboardStage::toolTip, [](Object&, const Value&) {})
    .changes("toolTipChanged")
    .transient()
    .property(
        "propertyBox",
        [](const DashboardStage& stage) { return const_cast<DashboardStage&>(stage).propertyBox(); },
        &DashboardStage::setPropertyBox)
    .transient()
    .property("dynamicProperties", &DashboardStage::dynamicProperties, &DashboardStage::setDynamicProperties)
    .transient()
    .property("dashboardStoredProperties", &DashboardStage::dashboardStoredProperties,
              &DashboardStage::setDashboardStoredProperties)
    .transient()
    .property("dashboardSystemProperties", &DashboardStage::dashboardSystemProperties,
              &DashboardStage::setDashboardSystemProperties)
    .transient()
    .feature(MxContextMenu::Widget)
    .property("allowContextMenuInViewer", &DashboardStage::allowContextMenuInViewer,
              &DashboardStage::setAllowContextMenuInViewer)
    .property("scrollbarsCustomized", &DashboardStage::scrollbarsCustomized,
              &DashboardStage::setScrollbarsCustomized)
    .property("scrollColorFilter", &DashboardStage::scrollColorFilter, &DashboardStage::setScrollColorFilter)
    .changes("scrollColorFilterChanged")
    .inheritedStyle("scrollColorFilter", StyleType::Object)
    .method("invalidateFile", &DashboardStage::invalidateFile)
    .method("reloadDashboard", &DashboardStage::reloadDashboard)
    .method("clearStage", &DashboardStage::clearStage)
    .method("showLoadingIndicator", &DashboardStage::showLoadingIndicator)
    .method("hideLoadingIndicator", &DashboardStage::hideLoadingIndicator)
    .method("navTo", &DashboardStage::navTo)
    .method("navBack", &DashboardStage::navBack)
    .method("navForward", &DashboardStage::navForward)
    .method("updateLabelFromOrd", &DashboardStage::updateLabelFromOrd)
    .method("getURLLink", &DashboardStage::getURLLink)
    .event("SarvikStageContainer_contentLoadComplete");

SarvikStageContainer::SarvikStageContainer()
    : properties_(make<DocumentProperties>(*this, [this] { scrollColorFilterChanged(); })) {
  equipForDashboards(*this);
  setIcon(SarvikSettings::icon());
  stageRestoreAll();
  // This cannot start a load yet, as sweep_ does not exist before completed().
  setHost(UserManager::instance().host());
  addEventListener("creationComplete"_n, {this, &SarvikStageContainer::completed});
  addEventListener("deserializationComplete"_n, {this, &SarvikStageContainer::objectCreated});
  // Listeners of lower priority then find parameters and facts already in the document.
  constexpr int beforeAllOthers = 1000;
  addEventListener("KVML_DESERIALIZATION_END"_n, {this, &SarvikStageContainer::readingEnded}, false,
                   beforeAllOthers);
}

void SarvikStageContainer::completed() {
  removeEventListener("creationComplete"_n, {this, &SarvikStageContainer::completed});
  // The sweep also marks the stage as complete: commitProperties() loads nothing before it exists.
  // The call below lets an address that was set earlier take effect.
  sweep_ = make<RemovalSweep>(*this);
  invalidateProperties();
}

void SarvikStageContainer::stageRestoreAll() {
  context_->registerFor(runtime());
}

void SarvikStageContainer::stageClearAll() {
  SarvikStageCommonContext::clearFor(runtime());
}

// --- what is to be shown ---

void SarvikStageContainer::setHost(const QString& host) {
  const QString old = this->host();
  if (same(trimmedHost(host), old)) return;
  context_->setHost(trimmedHost(host));
  history_ = {};  // its ords mean nothing on another host
  // An answer from the old host would be wrong, so a running fetch starts again. A dashboard that
  // is already shown stays.
  if (loader_->isFetching()) reloadDashboard();
  // The empty path renews host and user facts and leaves those about the file untouched.
  if (!mxml().isEmpty()) refreshSystemProperties({});
  invalidateProperties();
  announce("host"_n, old, this->host());
}

void SarvikStageContainer::setDataHost(const QString& host) {
  const QString old = dataHost();
  context_->setDataHost(host);
  invalidateProperties();
  if (old != dataHost()) announce("dataHost"_n, old, dataHost());
}

bool SarvikStageContainer::hasDocument() const {
  // A load that waits for commitProperties() counts, and so does one under way, because load()
  // sets loadedAddress_ before it fetches.
  return ordChanged_ || (renderError().isNull() && loadedAddress_ == ord());
}

// A dashboard that is opened by its file leaves the ord of the one before in place.
bool SarvikStageContainer::showsFile() const {
  // With the ord "station:|slot:/a" still in place and "b.kvml" loaded, the two addresses differ,
  // and the stage shows a file. A pending ord overrules that comparison.
  return ord().isEmpty() || fileChanged_ ||
         (!ordChanged_ && !loadedAddress_.isEmpty() && loadedAddress_ != ord());
}

void SarvikStageContainer::setOrd(const QString& ord) {
  const QString full = withStation(ord);
  const bool isSame = full == this->ord() || (!full.isEmpty() && full == context_->currentNavOrd());
  // The same ord is loaded again only if its dashboard is not there, for instance after an error
  // or when a file has been opened since. Setting an empty ord twice does nothing.
  if (!isSame || (!full.isEmpty() && !hasDocument())) changeOrd(full);
}

void SarvikStageContainer::changeOrd(const QString& ord) {
  loader_->cancelFetch();
  context_->setCurrentFullNavOrd(ord);
  ordChanged_ = true;
  // A pending file survives only an empty ord; otherwise commitProperties() would load the file
  // straight after the ord and replace it.
  fileChanged_ = fileChanged_ && ord.isEmpty();  // the later choice counts
  invalidateProperties();
  dispatch("toolTipChanged"_n);
}

void SarvikStageContainer::setFile(const QString& file) {
  const QString old = this->file();
  if (same(file, old)) return;
  // This names the file but loads nothing. Loading it takes invalidateFile().
  context_->setCurrentFilePath(file);
  if (!mxml().isEmpty()) refreshSystemProperties(file);
  announce("file"_n, old, file);
}

void SarvikStageContainer::invalidateFile() {
  loader_->cancelFetch();
  fileChanged_ = true;
  invalidateProperties();
}

void SarvikStageContainer::reloadDashboard() {
  if (showsFile()) return invalidateFile();
  // Goes past setOrd(), which would ignore an ord that is already shown.
  changeOrd(ord());
}

// --- loading ---

void SarvikStageContainer::commitProperties() {
  ISarvikStageContainer::commitProperties();
  // The flags stay raised on this return, so the request waits for the stage to be complete or for
  // a host to be set.
  if (!sweep_ || host().isEmpty()) return;
  // The flag is lowered before the load, so a request made during it is kept for the next round.
  if (std::exchange(ordChanged_, false)) load(ord());
  if (std::exchange(fileChanged_, false)) load(file());
}

void SarvikStageContainer::load(const QString& address) {
  if (address.isEmpty()) return setMxml({});
  showRenderError({});
  // Set before the answer comes, so that setting the same ord again during the fetch does not
  // start another.
  loadedAddress_ = address;
  loader_->fetch(host(), address,
                 [this, address](const DocumentLoader::Document& document) { arrived(address, document); });
}

void SarvikStageContainer::arrived(const QString& address, const DocumentLoader::Document& document) {
  // A path from the host comes first. Otherwise a path other than the address belongs to an
  // earlier dashboard and is replaced by the file that the address names, or by null for a view.
  if (!document.file.isEmpty())
    context_->setCurrentFilePath(document.file);
  else if (!file().isEmpty() && file() != address)  // else this dashboard would be saved over the one before
    context_->setCurrentFilePath(fileNamedBy(address));
  // Only a missing label is filled in; after navigation updateLabelFromOrd() has already set one.
  if (label().isEmpty() && !document.label.isEmpty()) setLabel(document.label);
  setMxml(document.markup);
  // Set once more because clearStage() empties it, in case reading the markup went through there.
  loadedAddress_ = address;
  // Markup that could not be read is not reported as loaded.
  if (!renderError().isNull()) return;
  dispatch("SarvikStageContainer_contentLoadComplete"_n);
}

QString SarvikStageContainer::fileToSave() const {
  // Null when neither the path nor the ord names a file, as for a view under "station:|slot:/".
  return file().isEmpty() ? fileNamedBy(ord()) : file();
}

void SarvikStageContainer::setMxml(const QString& markup) {
  ISarvikStageContainer::setMxml(markup);
  // Markup with content is filled in by readingEnded(), and an empty stage gets its parameters and
  // device facts here.
  if (markup.isEmpty()) fillInDocument();
}

// Before the widgets come, so that they find the dashboard's properties above them.
void SarvikStageContainer::objectCreated(KVMLDeserializationEvent& event) {
  // Called for its effect: the holder just read gets the stage as its owner, and its scroll bar
  // settings are applied.
  if (event.id() == DocumentProperties::holderId) properties_->existingHolder();
}

void SarvikStageContainer::readingEnded(KVMLRenderEvent& event) {
  // After a failed reading the document is left without parameters and facts.
  if (event.error().isNull()) fillInDocument();
}

void SarvikStageContainer::fillInDocument() {
  RelativizationHelper::updateDisplayNamesOnLoad(this);
  if (SarvikLocalSettings::instance().createAll()) createAllChildrenAsync(*this);
  if (const Ref<Record> parameters = pendingProperties()) properties_->applyParameters(*parameters);
  properties_->fillInDevice(DocumentProperties::Missing::Add);
  // A stage with neither file nor markup gets no facts about user and host.
  if (!host().isEmpty() && (!file().isEmpty() || !mxml().isEmpty())) refreshSystemProperties(file());
}

void SarvikStageContainer::refreshSystemProperties(const QString& file) {
  properties_->fillInUser(DocumentProperties::Missing::Add);
  properties_->fillInFile(file);
}

void SarvikStageContainer::clearStage() {
  // A protected stage keeps everything, a running fetch included.
  if (protectStage()) return;
  loader_->cancel();
  loadedAddress_.clear();
  // The holder is cleared while it is still in the document, and its table entry is erased only
  // after the base class has cleared the rest.
  properties_->clear();
  ISarvikStageContainer::clearStage();
  properties_->setHolder(nullptr);
  editors_ = make<RendererEditors>(*this);  // they have left with all other children
  // Drops the pending sweep and its references to containers of the old document. There is no
  // sweep before the stage is complete.
  if (sweep_) sweep_->forget();
}

void SarvikStageContainer::clearStageContainer() {
  if (!protectStage()) sarvik::clearStageContainer(*this);
}

void SarvikStageContainer::updateDisplay(QSizeF size) {
  ISarvikStageContainer::updateDisplay(size);
  loader_->centerIndicator(size);
  editors_->keepOnTop();
}

// --- the dashboard's properties ---

Ref<ObservableList> SarvikStageContainer::dynamicProperties() const {
  // Reading does not create a holder; without one the answer is null.
  const VirtualSarvikContainer* holder = properties_->existingHolder();
  return holder ? holder->dynamicProperties() : nullptr;
}

void SarvikStageContainer::setDynamicProperties(const Ref<ObservableList>& properties) {
  properties_->holder().setDynamicProperties(properties);
}

Ref<ObservableList> SarvikStageContainer::dashboardStoredProperties() const {
  // Here reading does create the holder when the document has none.
  return properties_->holder().dashboardProperties();
}

void SarvikStageContainer::setDashboardStoredProperties(const Ref<ObservableList>& properties) {
  properties_->holder().setDashboardProperties(properties);
}

Ref<ObservableList> SarvikStageContainer::dashboardSystemProperties() const {
  return properties_->holder().systemProperties();
}

void SarvikStageContainer::setDashboardSystemProperties(const Ref<ObservableList>& properties) {
  properties_->holder().setSystemProperties(properties);
}

bool SarvikStageContainer::allowContextMenuInViewer() const {
  const VirtualSarvikContainer* holder = properties_->existingHolder();
  // A document without a holder does not allow the menu.
  return holder && holder->allowContextMenuInViewer();
}

void SarvikStageContainer::setAllowContextMenuInViewer(bool allow) {
  properties_->holder().setAllowContextMenuInViewer(allow);
}

// Runs when another filter is followed and also when the matrix of the present one changes, so the
// style is handed out anew each time.
void SarvikStageContainer::scrollColorFilterChanged() {
  colorScrollBars(*this, scrollColorFilter());
  dispatch("scrollColorFilterChanged"_n);
}

// --- from dashboard to dashboard ---

void SarvikStageContainer::navTo(const QString& ord, const Ref<Record>& parameters) {
  const NavigationHistory::Entry shown{address(), pendingProperties()};
  // The ord alone does not decide: while a file is shown, going to the ord that is still in place
  // is a real move. Parameters also make it one, since they have to be applied to a newly read
  // document.
  const bool isShown = withStation(ord) == this->ord() && (ord.isEmpty() || !showsFile());
  if (isShown && !parameters) return setOrd(ord);  // which repeats a load that failed
  // The way back leads here, also when this dashboard was not reached through the history.
  const auto* last = history_.present();
  // If A was opened by setOrd(), going to B stores A and B, and one step back finds A. Going on
  // from B to C then adds C alone, because B is already the present entry.
  if (!last || withStation(last->ord) != shown.ord || last->parameters != shown.parameters)
    history_.add(shown);
  history_.add({ord, parameters});
  open({ord, parameters});
}

void SarvikStageContainer::goThroughHistory(int steps) {
  // Adds no entry, so the way forward stays open after a step back. Beyond either end nothing is
  // opened.
  if (const auto entry = history_.go(steps)) open(*entry);
}

void SarvikStageContainer::open(const NavigationHistory::Entry& entry) {
  // Not setOrd(), as the same ord with other parameters must be loaded again. The parameters may
  // follow, because the load itself waits for commitProperties().
  changeOrd(withStation(entry.ord));
  setPendingProperties(entry.parameters);
  updateLabelFromOrd();
}

void SarvikStageContainer::updateLabelFromOrd() {
  if (ord().isEmpty()) return;
  // Replaces any label, unlike arrived(), and uses "Document" when the address yields no name.
  const QString name = NavigationManagerAdapter::getViewNameForOpenDashboard(address());
  setLabel(name.isEmpty() ? QStringLiteral("Document") : name);
}

QString SarvikStageContainer::toolTip() const {
  if (ord().isEmpty()) return {};
  QString path = StringUtil::replaceFirst(ord(), u"station:|", {});
  // "station:|slot:/Floor$201" loses both prefixes, becomes "Floor%201" and is shown as "Floor 1".
  // If the text cannot be decoded, the ord is shown as it is.
  path = StringUtil::replaceFirst(path, u"slot:/", {}).replace(u'$', u'%');
  const QString readable = unescapeComponent(path);
  return readable.isNull() ? ord() : readable;
}

QString SarvikStageContainer::getURLLink() const {
  return SarvikAPI::getInstance(host())->getViewerUrl(fileToSave(), ord());
}

}  // namespace sarvik
