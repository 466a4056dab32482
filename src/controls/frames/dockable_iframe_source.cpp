#include "controls/frames/dockable_iframe.h"
#include "core/error.h"
#include "dashboard/relativization/relativizable_url.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/texts/string_util.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

static constexpr QLatin1String documentView("|kvml:"), webView("|sarvikView:");

static bool isPageAddress(const QString& text) {
  return text.isEmpty() || text.startsWith(u"http") || text.startsWith(u"file://");
}

static bool isRelativePage(const QString& text) {
  return OrdUtils::isStringUnrelativizableOrd(text) &&
         OrdUtils::isTextRelative(QString(text).replace(webView, documentView));
}

// Empty where the host has no page for the ord.
static QString webAddressOf(QString ord, const QString& host) {
  ord.replace(documentView, webView);
  if (!ord.startsWith(u"station:|")) ord.prepend(u"station:|");
  if (host.isEmpty()) return ord;
  const QString address = SarvikAPI::getInstance(host)->getResourceUrl(ord);
  return address.endsWith(u"/ext/orvalt/null") ? QString() : address;
}

// An ord that cannot be read stays as it is.
static QString converted(const QString& ord, const std::function<QString(const QString&)>& convert) {
  return OrdUtils::convertedOrKept(ord, [&](QString text) {
    return convert(text.replace(webView, documentView)).replace(documentView, webView);
  });
}

SarvikRuntimeContext* DockableIFrame::ctx() {
  return SarvikRuntimeContextManager::getContextForObject(this);
}

void DockableIFrame::setSource(const QString& address) {
  const Ref<Object> self(this);
  chooseLogin(address);
  const QString stored = storedForm(address);
  loadSource(stored, resolved(stored));
}

// A relative ord stays one: it names another page wherever the document is opened.
QString DockableIFrame::storedForm(QString address) {
  const QString& userHost = UserManager::instance().host();
  const QString server = (ctx() ? ctx()->host() : userHost).section(u"://"_qs, -1);
  for (const QString& prefix : {u"http://%1/ord?"_qs.arg(server), u"https://%1/ord?"_qs.arg(server)})
    address = StringUtil::replaceFirst(address, prefix, {});
  if (isPageAddress(address) || isRelativePage(address)) return address;
  const QString page = webAddressOf(address, userHost);
  return page.isEmpty() ? address : page;
}

QString DockableIFrame::resolved(const QString& stored) {
  if (isPageAddress(stored)) return RelativizableUrlUtils::untokenizeUrl(stored, *this);
  const SarvikRuntimeContext* context = ctx();
  if (!context) return {};
  if (!isRelativePage(stored)) return webAddressOf(stored, context->host());
  const QString place = context->currentNavOrd();
  if (place.isEmpty()) return {};
  const auto absolute = [&](const QString& ord) { return OrdUtils::getAbsoluteOrdFor(ord, place); };
  return webAddressOf(converted(stored, absolute), context->host());
}

void DockableIFrame::relativize(bool hostItemsOnly) {
  const SarvikRuntimeContext* context = ctx();
  if (!context || source().isEmpty()) return;
  QString ord = RelativizableUrlUtils::relativizeUrl(source(), context->host(), {});
  if (!hostItemsOnly && !isPageAddress(ord))
    ord = converted(ord, [&](const QString& whole) {
      return OrdUtils::getRelativeOrdFor(whole, context->currentNavOrd());
    });
  renameSource(ord);
}

bool DockableIFrame::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QString replaced = OrdUtils::replaceNodeOrd(source(), find, replacement, operations);
  if (replaced == source()) return false;
  setSource(replaced);
  return true;
}

std::vector<Ref<RelativizableDataItem>> DockableIFrame::getRelativizableDataItems() {
  const std::optional<RelativizableUrl> parts = RelativizableUrl::parse(source());
  if (!parts) return {};
  auto item = make<RelativizableDataItem>();
  if (isPageAddress(source())) item->setHost(URLUtil::getServerName(parts->urlBody));
  if (parts->isOrdUrl() || !isPageAddress(source())) {
    item->setNavOrd(parts->isOrdUrl() ? parts->queryString : source());
    item->setUrlField("source"_n);
    item->setFullUrl(parts->isOrdUrl());
    item->setInstance(this);
  }
  return {item};
}

}  // namespace sarvik
