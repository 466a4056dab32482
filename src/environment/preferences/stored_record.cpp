/*
 * Copies registered properties into a record and back.
 */
#include "environment/preferences/stored_record.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(StoredRecord, Object, "").abstract();

Ref<Record> StoredRecord::toRecord() const {
  auto record = make<Record>();
  for (const Property* property : classInfo().properties()) record->set(property->name, get(property->name));
  return record;
}

// Values go through set, so a grid `step` of 80 is clamped to 50. Derived constructors call this,
// when their own members exist.
void StoredRecord::take(const Value& stored) {
  const auto* record = stored.as<Record>();
  if (!record) return;
  for (const auto& [name, value] : record->members())
    if (hasMember(name)) set(name, value);
}

}  // namespace sarvik
