/*
 * Sends property changes through one replaceable function shared by the whole program. While none
 * is installed, the target is set directly.
 */
#include "runtime/property_commit.h"

namespace sarvik {

namespace {
PropertyCommit& installed() {
  static PropertyCommit commit;
  return commit;
}
}  // namespace

void setPropertyCommit(PropertyCommit commit) {
  installed() = std::move(commit);
}

void commitProperty(Object& target, Name property, const Value& value) {
  if (installed())
    installed()(target, property, value);
  else
    target.set(property, value);
}

}  // namespace sarvik
