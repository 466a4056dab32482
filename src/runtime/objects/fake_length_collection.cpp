/*
 * Makes a new record on each call, whatever the index, so nothing written to one shows in the
 * next.
 */
#include "runtime/objects/fake_length_collection.h"

#include "core/class_info.h"
#include "core/record.h"

namespace sarvik {

KV_REGISTER(FakeLengthCollection, ObservableList, "utils")
    .property("length", &FakeLengthCollection::length, &FakeLengthCollection::setLength);

Value FakeLengthCollection::getItemAt(int) const {
  return make<Record>();
}

}  // namespace sarvik
