/*
 * Carries edits of a reference's host, node ord and data ord over to the object that holds it. The
 * setters give assign() a step that writes to the named member, or rebuilds the address if host or
 * node ord has none. The instance and member names must be known before a value is set that should
 * reach the object.
 */
#include "live/ords/relativizable_data_item.h"

#include "core/class_info.h"
#include "live/contracts/api.h"
#include "live/contracts/irelativizable.h"

namespace sarvik {

KV_INTERFACE(IRelativizable, "");

KV_REGISTER(RelativizableDataItem, Object, "")
    .property("host", &RelativizableDataItem::host, &RelativizableDataItem::setHost)
    .property("navOrd", &RelativizableDataItem::navOrd, &RelativizableDataItem::setNavOrd)
    .property("dataOrd", &RelativizableDataItem::dataOrd, &RelativizableDataItem::setDataOrd);

void RelativizableDataItem::writeBack(Name field, const QString& text) {
  if (!instance()) return;
  if (field)
    instance()->set(field, text);
  else
    updateUrl();
}

void RelativizableDataItem::setHost(const QString& host) {
  assign(host_, host, "host"_n, [this] { writeBack(hostField(), host_); });
}

void RelativizableDataItem::setNavOrd(const QString& ord) {
  assign(navOrd_, ord, "navOrd"_n, [this] { writeBack(navOrdField(), navOrd_); });
}

void RelativizableDataItem::setDataOrd(const QString& ord) {
  // The data ord is no part of the address, so nothing is rebuilt without a member for it.
  assign(dataOrd_, ord, "dataOrd"_n, [this] {
    if (instance() && dataField()) instance()->set(dataField(), dataOrd_);
  });
}

void RelativizableDataItem::updateUrl() {
  if (!instance() || !urlField()) return;
  // An empty host, a single space and the placeholder all count as no particular host. The address
  // is then the bare ord, unless fullUrl asks for the long form.
  const bool ownHost = host_.isEmpty() || host_ == u' ' || host_ == QLatin1String("[HOST]");
  QString url = navOrd_;
  if (!ownHost)
    url = SarvikAPI::getInstance(host_)->getResourceUrl(navOrd_);
  else if (fullUrl())
    url = QStringLiteral("http://[HOST]/ord?") + navOrd_;
  instance()->set(urlField(), url);
}

}  // namespace sarvik
