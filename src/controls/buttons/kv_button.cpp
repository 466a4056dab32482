/*
 * Keeps two forms of one address: url_, which the document stores, and actualUrl_, which a click
 * opens. setUrl writes the first and lets resolve derive the second; navigate then passes the
 * result to the navigation manager. An ord can only be made absolute once the runtime context
 * knows the current place, so resolve may leave the work open and actualUrl takes it up again when
 * read. The relativization methods rewrite url_ from the same context.
 */
#include "controls/buttons/kv_button.h"

#include "core/class_info.h"
#include "core/error.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/metadata/property_features.h"
#include "dashboard/relativization/relativizable_url.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

KV_REGISTER(KvButton, KvButtonBase, "com.tolvane.sarvik.components")
    .element("components", "KvButton")
    .implements<IRelativizable>()
    .feature(DataBinder{.defaultStringProperty = "label",
                        .defaultNumericProperty = "label",
                        .defaultEnumProperty = "label",
                        .defaultBooleanProperty = "label",
                        .acceptedDataType = DataType::RealTime})
    .feature(InspectableClass{})
    .feature(MxLabel{"Button"})
    .property("url", &KvButton::url, &KvButton::setUrl)
    .changes("urlChange")
    .with(PropertyType{"URLOrdBrowserEditor"});

KvButton::KvButton() {
  addEventListener("click"_n, {this, &KvButton::navigate});
}

SarvikRuntimeContext* KvButton::ctx() {
  // The context is held weakly and looked up on demand. A lookup that finds nothing is repeated by
  // the next call, so callers must cope with null.
  if (!context_) context_ = SarvikRuntimeContextManager::getContextForObject(this);
  return context_;
}

void KvButton::setUrl(const QString& url) {
  // An empty address skips the prefix removal, so a null one stays null, which relativize tests
  // for.
  assign(url_, url.isEmpty() ? url : RelativizableUrlUtils::withoutOrdPrefix(url), "url"_n,
         [this] { resolve(); });
}

void KvButton::resolve() {
  awaitsPlace_ = false;
  if (url_.isEmpty()) {
    actualUrl_ = QStringLiteral("");
  } else if (url_.startsWith(u"http")) {
    // The test compares only the start, so https addresses are taken unchanged too.
    actualUrl_ = url_;
  } else if (!url_.contains(u':')) {
    actualUrl_ = QStringLiteral("http://") + url_;
  } else {
    const QString place = ctx() ? ctx()->currentNavOrd() : QString();
    // With no place yet, the ord is kept as written and the flag makes the next actualUrl call
    // resolve it again.
    awaitsPlace_ = place.isEmpty();
    actualUrl_ = awaitsPlace_ ? url_ : OrdUtils::convertedOrKept(url_, [&](const QString& ord) {
      return OrdUtils::getAbsoluteOrdFor(ord, place);
    });
  }
}

const QString& KvButton::actualUrl() {
  if (awaitsPlace_) resolve();
  return actualUrl_;
}

void KvButton::navigate() {
  NavigationManagerAdapter& navigation = NavigationManagerAdapter::instance();
  const QString target = actualUrl(), name = label();
  // A button without an address does nothing, and neither does one in design mode.
  if (target.isEmpty() || navigation.applicationMode() == NavigationManagerAdapter::SARVIK_DESIGN) return;
  const Ref<Container> document = navigation.loadResource(target, name);
  if (document && navigation.sarvikDocumentNavigator())
    navigation.sarvikDocumentNavigator()->setSelectedChild(document);
}

// --- relativization ---

void KvButton::relativize(bool hostItemsOnly) {
  if (url_.isNull() || !ctx()) return;
  const QString place = ctx()->currentNavOrd();
  setUrl(OrdUtils::convertedOrKept(url_, [&](const QString&) {
    if (!url_.startsWith(u"http")) return OrdUtils::getRelativeOrdFor(url_, place);
    // The flag matters only for web addresses: it withholds the place, so just the host can be
    // made relative. Ords take the branch above whatever the flag says.
    return RelativizableUrlUtils::relativizeUrl(url_, ctx()->host(), hostItemsOnly ? QString() : place);
  }));
}

void KvButton::unrelativize() {
  // Writes the field directly, since actualUrl_ already holds this very text and needs no new
  // resolving. While the place is still unknown, that text equals url_ and nothing changes.
  if (!url_.isEmpty()) url_ = actualUrl();
}

bool KvButton::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QString before = url_;
  setUrl(OrdUtils::replaceNodeOrd(url_, find, replacement, operations));
  // Compares the stored texts, because setUrl may strip a prefix from the replaced one.
  return url_ != before;
}

std::vector<Ref<RelativizableDataItem>> KvButton::getRelativizableDataItems() {
  const std::optional<RelativizableUrl> parts = RelativizableUrl::parse(url_);
  if (!parts) return {};
  auto item = make<RelativizableDataItem>();
  // Host and ord are filled in independently, so a web address that carries an ord gets both.
  if (url_.startsWith(u"http")) item->setHost(URLUtil::getServerName(parts->urlBody));
  if (parts->isOrdUrl()) {
    item->setNavOrd(parts->queryString);
    item->setUrlField("url"_n);
  }
  item->setInstance(this);
  item->setDataOrd(label());
  return {item};
}

}  // namespace sarvik
