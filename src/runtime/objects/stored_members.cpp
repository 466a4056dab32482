#include "runtime/objects/stored_members.h"

namespace sarvik {

static StoredMembers& installed() {
  static StoredMembers provider;
  return provider;
}

const std::vector<Name>* storedMembers(const Object& object) {
  return installed() ? installed()(object) : nullptr;
}

StoredMembers setStoredMembers(StoredMembers provider) {
  return std::exchange(installed(), std::move(provider));
}

}  // namespace sarvik
