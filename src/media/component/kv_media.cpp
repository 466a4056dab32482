/*
 * Takes the medium from an address to a picture or a hosted widget. A new address waits in
 * deferredUrl_ until the medium is on the stage; applyUrl then resolves and stores it, and load()
 * decides between picture and widget. The key in shownFile_ says what is shown, so an equal key
 * stops a load and a forced one must clear it first. Widgets are handed to host_, which outlives
 * them so that their records can pass to the next load. After clearAll nothing is loaded any more.
 */
#include "media/component/kv_media.h"

#include <QRegularExpression>

#include "canvas/wrapper/component_container.h"
#include "core/class_info.h"
#include "core/stored_as.h"
#include "core/stored_unless.h"
#include "dashboard/metadata/property_features.h"
#include "dashboard/relativization/relativizable_url.h"
#include "dashboard/walks/parent_search.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/contracts/api.h"
#include "live/ords/ord.h"
#include "media/catalogue/component_manager.h"
#include "media/component/media_placeholder.h"
#include "media/component/reload_action_dlg.h"
#include "media/component/widget_holder.h"
#include "media/hosting/widget_host.h"
#include "runtime/application_mode.h"
#include "runtime/settings/settings.h"
#include "toolkit/images/image_source.h"

namespace sarvik {

// While scaling is disabled `scaleContent` reads false, so documents store the value from before.
// Both lists of records share one setter, and the nested one is transient, so that records are not
// stored twice.
KV_REGISTER(KvMedia, TransparentPngLoader, "com.tolvane.sarvik.components")
    .member("contentLoaded")
    .readOnly()
    .member("customEvents")
    .with(storedUnless<KvMedia>(&KvMedia::nestedApplication))
    .property("url", &KvMedia::url, &KvMedia::setUrl)
    .changes("urlChange")
    .with(PropertyType{"URLOrdBrowserEditor"})
    .property("source", &KvMedia::source, &KvMedia::setSource)
    .transient()
    .property("scaleContent", &KvMedia::scaleContent, &KvMedia::setScaleContent)
    .with(StoredAs{
        [](const Object& media) { return static_cast<const KvMedia&>(media).storedScaleContent(); }})
    .property("contentScale9", &KvMedia::contentScale9, &KvMedia::setContentScale9)
    .property("propertiesAndValues", &KvMedia::propertiesAndValues, &KvMedia::setPropertiesAndValues)
    .property("nestedAppPropertiesAndValues", &KvMedia::nestedAppPropertiesAndValues,
              &KvMedia::setPropertiesAndValues)
    .transient()
    .writeOnly("forceReload", &KvMedia::forceReload)
    .property("disableScaling", &KvMedia::disableScaling, &KvMedia::setDisableScaling)
    .transient()
    .property("ctx", [](const KvMedia& media) { return const_cast<KvMedia&>(media).ctx(); })
    .property("visibleInEditModeOnly", &KvMedia::visibleInEditModeOnly)
    .property("isScale9Available", &KvMedia::isScale9Available)
    .property("originalBitmapData", &KvMedia::originalBitmapData)
    .property("resizeEnabled", &KvMedia::resizeEnabled)
    .property("nestedApplication", &KvMedia::nestedApplication)
    .property("nestedAppProperties", &KvMedia::nestedAppProperties)
    .property("editableProperties", &KvMedia::editableProperties)
    .method("doAutoSize", &KvMedia::doAutoSize)
    .method("getDuctMode", &KvMedia::getDuctMode)
    .method("updateScale9", &KvMedia::updateScale9)
    .method("buildEditableProperties", &KvMedia::buildEditableProperties)
    .method("getNestedAppProperty", &KvMedia::getNestedAppProperty)
    .method("hasNestedAppProperty", &KvMedia::hasNestedAppProperty)
    .method("createItemRendererInstance", &KvMedia::createItemRendererInstance)
    .method("releaseItemRendererInstance", &KvMedia::releaseItemRendererInstance)
    .method("setItemRendererData", &KvMedia::setItemRendererData)
    .method("refreshItemRenderers", &KvMedia::refreshItemRenderers)
    .method("getRendererForData", &KvMedia::getRendererForData)
    .method("haveFeedback", &KvMedia::haveFeedback)
    .method("feedbackAfterFieldsSelecting", &KvMedia::feedbackAfterFieldsSelecting)
    .method("getAlldynamicProperties", &KvMedia::getAlldynamicProperties)
    .style("horizontalAlign", StyleType::Text, "center")
    .style("verticalAlign", StyleType::Text, "middle")
    .event("urlChange")
    .implements<IRelativizable>()
    .implements<IAutoSize>()
    .implements<INeedClear>()
    .implements<IResizableDuct>();

// The variable exists only to run the registration at program start. The name must equal
// defaultIcon, which the constructor and loadPicture use as a source.
static const bool hasMediaIcon = addBuiltInImage("mediaIcon", R"(
<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 48 48">
  <rect x="5" y="9" width="38" height="30" rx="3" fill="none" stroke="#8494A0" stroke-width="2"/>
  <path d="M10 34l9-10 5 5 6-8 8 13z" fill="#8494A0"/>
</svg>)");

KvMedia::KvMedia() {
  setPercentWidth(100);
  setPercentHeight(100);
  if (isEditMode() && !isViewerMode()) setSource(defaultIcon);
  // Reaching the stage brings on a commit, which applies an address that was set earlier.
  addEventListener("addedToStage"_n, {this, &KvMedia::invalidateProperties});
  addEventListener("complete"_n, {this, &KvMedia::contentArrived});
  addEventListener("ioError"_n, {this, &KvMedia::showPlaceholder});
  addEventListener("change"_n, {this, &KvMedia::stopInnerChange});
}

KvMedia::~KvMedia() = default;

void KvMedia::commitProperties() {
  // Null, not empty, means that no address is waiting. It is applied before the base class
  // commits, so that the commit already finds the new source.
  if (stage() && !deferredUrl_.isNull()) applyUrl(deferredUrl_);
  TransparentPngLoader::commitProperties();
  if (host_) host_->commit();
}

void KvMedia::stopInnerChange(Event& event) {
  // Changes that come from inside the content stop here, so neither later listeners nor the
  // parents take them for changes of the medium.
  if (event.target() != this) event.stopImmediatePropagation();
}

// --- the address ---

void KvMedia::setUrl(const QString& url) {
  // An empty address needs no host and is applied at once, which also discards one still waiting.
  // Of several others set before the stage is reached, the last one counts.
  if (url.isEmpty() || stage()) return applyUrl(url);
  deferredUrl_ = url;
  invalidateProperties();
}

// The address is taken by value because commitProperties passes deferredUrl_ itself, which is
// reset below. The reference to itself keeps the medium alive while labels, loading and listeners
// run.
void KvMedia::applyUrl(QString url) {
  const Ref<Object> self(this);
  if (!url.isEmpty() && ctx()) url = SarvikAPI::getInstance(ctx()->host())->getResourceOrd(url, {});
  url = withoutStation(url);
  // Reset even when the address turns out unchanged, or url() would go on returning the waiting
  // one.
  deferredUrl_ = QString();
  if (same(url, url_)) return;
  // Has to run while url_ still holds the old address, since it compares the two. load() in turn
  // needs the new one in place.
  followWithLabel(url);
  const QString old = std::exchange(url_, url);
  load();
  announce("url"_n, old, url_);
}

// A wrapper that is named after the file loses that name with the file.
void KvMedia::followWithLabel(const QString& url) {
  // Captures the file name without folder and extension: "file:!images/pump.png" gives "pump". If
  // "fan.png" follows, a wrapper labelled "pump" becomes "Media"; one with a label of its own
  // keeps it. The same name in another folder changes nothing.
  static const QRegularExpression fileName(QStringLiteral(R"([:/]([\w|-]+).\w+$)"));
  if (url_.isEmpty() || url.isEmpty()) return;
  const QString before = fileName.match(url_).captured(1), now = fileName.match(url).captured(1);
  if (before.isEmpty() || now.isEmpty() || before == now) return;
  auto* wrapper = findParentOfType<SarvikComponentContainer>(this);
  if (wrapper && wrapper->label() == before) wrapper->setLabel(QStringLiteral("Media"));
}

// --- loading ---

// Another spelling of the same file, as relativizing makes it, changes nothing.
void KvMedia::load() {
  const bool isWidget = isWidgetFile(url_);
  // A widget needs only its name and an empty address only the icon, so just a real picture has to
  // wait for the context that resolves it.
  if (isClean_ || (!url_.isEmpty() && !isWidget && !ctx())) return;
  // The key of a widget is its name alone, so HighTechGauge.wmod in another folder counts as the
  // same widget and is left running.
  const QString file =
      isWidget ? widgetNameOf(url_) + ".wmod" : RelativizableUrlUtils::untokenizeUrl(url_, *this);
  // An empty key never stops here, so clearing the address does bring back the icon.
  if (!file.isEmpty() && file == shownFile_) return;
  shownFile_ = file;
  setContentLoaded(false);
  hidePlaceholder();
  dropWidget();
  if (host_) host_->dropAttachedRecords();
  if (isWidget) return loadWidget();
  loadPicture();
}

void KvMedia::loadPicture() {
  if (url_.isEmpty()) return setSource(defaultIcon);
  // On localhost a cached document is decoded directly. Null means that there is none, and the
  // picture is then loaded by its address.
  if (SarvikSettings::apiHost == u"localhost") {
    const QString cached = SarvikAPI::getInstance(SarvikSettings::apiHost)->getCachedDocumentFromOrd(url_);
    if (!cached.isNull()) return setSource(ImageData::decode(cached.toUtf8()));
  }
  setSource(shownFile_);
}

void KvMedia::loadWidget() {
  constexpr int mostFrames = 3;
  const Ref<Object> widget = translateToSymbol(url_);
  // Without a widget the old content is unloaded before the placeholder appears; url_ and the
  // records stay.
  if (!widget) {
    unload();
    return showPlaceholder();
  }
  const auto holder = make<WidgetHolder>(widget);
  // Must come before the search, which gives up when the holder is not the current source.
  setSource(holder);
  lookForDeclaration(holder, mostFrames);
}

// A widget may declare itself only in its first frames on the display.
void KvMedia::lookForDeclaration(const WeakRef<WidgetHolder>& holder, int framesLeft) {
  // Ends the wait if the widget was replaced or released in the meantime.
  if (!holder || source().object() != holder.get()) return;
  // With 3 frames the declaration is looked for at once and on the next two calls; the third later
  // call hosts the widget even without one.
  if (framesLeft == 0 || !holder->widget()->get("__kvProperties"_n).isNone())
    return host().host(holder->widget());
  callLater([=, this] { lookForDeclaration(holder, framesLeft - 1); });
}

void KvMedia::contentArrived() {
  hidePlaceholder();
  // A widget counts as loaded whatever its size, but a picture of 0 by 0 does not.
  setContentLoaded(source().as<WidgetHolder>() || contentWidth() > 0 || contentHeight() > 0);
}

void KvMedia::dropWidget() {
  // Only the widget goes, not the host with its records. The mode watchers and the disabled
  // scaling go too, so that they do not carry over to the next content.
  if (host_) host_->dropWidget();
  modeWatchers_.clear();
  setDisableScaling(false);
}

void KvMedia::forceReload(const Value&) {
  if (url_.isEmpty() || isClean_) return;
  if (!nestedApplication()) {
    setContentLoaded(false);
    // load() would stop at the unchanged key, so a picture goes through reload() instead.
    return reload();
  }
  // The answer is the number of a ReloadAction, 0 to 2, so the order of that enum must match the
  // choices of the dialog.
  make<ReloadActionDlg>()->ask(this,
                               [this](const QString& choice) { reloadWidget(ReloadAction(choice.toInt())); });
}

void KvMedia::reloadWidget(ReloadAction action) {
  // Checked again because the widget may have gone while the question was open.
  if (!nestedApplication()) return;
  if (action == ReloadAction::UpdateProperties)
    return PropertyInspectorAdapter::instance().checkUpdateSelectedComponent(this);
  if (action == ReloadAction::Reset)
    host_->dropAllRecords();
  else
    host_->keepRecords(WidgetHost::Reload::Quiet);
  // Without this load() would take the widget for already shown and return.
  shownFile_.clear();
  load();
}

bool KvMedia::clearAll() {
  const Ref<Object> self(this);
  // Set first, so that nothing called during the clearing can start a load.
  isClean_ = true;
  dropWidget();
  if (host_) host_->dropAllRecords();
  hidePlaceholder();
  unload();
  return true;
}

}  // namespace sarvik
