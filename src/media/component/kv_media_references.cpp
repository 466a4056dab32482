/*
 * Rewrites the addresses that a media component holds: its own, and those in the records of its
 * hosted widget. ordRecords selects these records, and the other methods treat them after the
 * component's own address, so that relativizing, restoring, replacing and listing cover the same
 * set.
 */
#include "dashboard/relativization/relativizable_url.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "media/component/kv_media.h"
#include "media/hosting/widget_host.h"
#include "runtime/texts/string_util.h"

namespace sarvik {

// Those that hold an address.
PropertyRecords KvMedia::ordRecords() const {
  PropertyRecords records = host_ ? host_->records() : PropertyRecords();
  // This works on a copy, so the host keeps its records. Records of another editor type go, and so
  // do those whose value counts as false.
  std::erase_if(records, [](const auto& record) {
    return !record->hasType(u"URLOrdBrowserEditor") || !record->value().toBoolean();
  });
  return records;
}

void KvMedia::relativize(bool hostItemsOnly) {
  const Ref<SarvikRuntimeContext> context = ctx();
  if (!context) return;
  ImageAddress::relativize(hostItemsOnly);
  // With an empty base, only the host is left to relativize against.
  const QString base = hostItemsOnly ? QString() : context->currentNavOrd();
  for (const Ref<KvMediaAppProperty>& record : ordRecords())
    record->setValue(RelativizableUrlUtils::relativizeUrl(record->value().toText(), context->host(), base));
}

void KvMedia::unrelativize() {
  if (!url().isEmpty()) setUrl(RelativizableUrlUtils::untokenizeUrl(url(), *this));
  for (const Ref<KvMediaAppProperty>& record : ordRecords())
    record->setValue(RelativizableUrlUtils::untokenizeUrl(record->value().toText(), *this));
}

bool KvMedia::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const bool isStrict = operations & FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH;
  // An empty address of its own ends the search here, before any record is looked at.
  if (url().isEmpty() || !(isStrict || operations & FIND_REPLACE_OPERATION_NODE_ORD)) return false;
  const auto replaceIn = [&](Object& owner, Name field) {
    const QString text = owner.get(field).toText();
    if (isStrict && !OrdUtils::isRelativeTo(text, find)) return false;
    const QString replaced = StringUtil::replace(text, find, replacement);
    // Counts as a change only if the text differs and the owner accepts it.
    return replaced != text && owner.set(field, replaced);
  };
  bool isChanged = replaceIn(*this, addressField());
  // The |= evaluates its right side even when isChanged is already true, so a hit in one record
  // does not spare the rest.
  for (const Ref<KvMediaAppProperty>& record : ordRecords()) isChanged |= replaceIn(*record, "value"_n);
  return isChanged;
}

std::vector<Ref<RelativizableDataItem>> KvMedia::getRelativizableDataItems() {
  std::vector items{referenceItem(*this, addressField())};
  for (const Ref<KvMediaAppProperty>& record : ordRecords())
    items.push_back(referenceItem(*record, "value"_n));
  return items;
}

}  // namespace sarvik
