/*
 * Gives an object with a picture address the operations of a document reference: making it
 * relative or absolute, replacing in it and listing it. The address is read and written by name
 * through the object's own property, so a change goes through its setter. The runtime context is
 * looked up on first need.
 */
#include "px/brushes/image_address.h"

#include "dashboard/documents/asset_utils.h"
#include "dashboard/relativization/relativizable_url.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

SarvikRuntimeContext* ImageAddress::ctx() {
  // The reference is weak, so a context that has gone is looked up again.
  if (!context_) context_ = SarvikRuntimeContextManager::getContextForObject(&holder());
  return context_;
}

void ImageAddress::relativize(bool hostItemsOnly) {
  if (address().isEmpty() || !ctx()) return;
  // With a null base, the address is made relative to the host alone.
  const QString base = hostItemsOnly ? QString() : ctx()->currentNavOrd();
  setAddress(RelativizableUrlUtils::relativizeUrl(address(), ctx()->host(), base));
}

void ImageAddress::unrelativize() {
  if (!address().isEmpty()) setAddress(convertAssetOrdToUrl(address(), holder()));
}

bool ImageAddress::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QString replaced = OrdUtils::replaceNodeOrd(address(), find, replacement, operations);
  // An unchanged address is not written, which spares the owner the work of its setter.
  if (replaced == address()) return false;
  setAddress(replaced);
  return true;
}

std::vector<Ref<RelativizableDataItem>> ImageAddress::getRelativizableDataItems() {
  if (address().isEmpty()) return {};
  return {referenceItem(holder(), addressField())};
}

Ref<RelativizableDataItem> ImageAddress::referenceItem(Object& owner, Name field) const {
  return referenceItem(owner, field, fromValue<QString>(owner.get(field)));
}

Ref<RelativizableDataItem> ImageAddress::referenceItem(Object& owner, Name field, const QString& text) const {
  auto item = make<RelativizableDataItem>();
  if (const auto url = RelativizableUrl::parse(text)) {
    // An address that names no host keeps its whole text as the ord, under the document's own
    // host. One that names a host gives that host, and its query string as the ord if it is an ord
    // URL; otherwise no field is set.
    const bool namesHost = text.contains(u"http://") || text.contains(u"https://");
    item->setHost(namesHost ? URLUtil::getServerName(url->urlBody) : ownHostText());
    if (!namesHost || url->isOrdUrl()) {
      item->setNavOrd(namesHost ? url->queryString : text);
      item->setUrlField(field);
    }
  }
  item->setInstance(&owner);  // last: from here on the item writes back
  return item;
}

}  // namespace sarvik
