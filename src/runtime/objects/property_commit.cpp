/*
 * Holds one replaceable function for writing a property and one for reading it; while either is
 * unset, the call goes straight to the target's set() or get().
 */
#include "runtime/objects/property_commit.h"

namespace sarvik {

namespace {
PropertyCommit& installedCommit() {
  // Static within the function, so it exists even when it is first used during another file's
  // static initialisation.
  static PropertyCommit commit;
  return commit;
}
PropertyReading& installedReading() {
  static PropertyReading reading;
  return reading;
}
}  // namespace

void setPropertyCommit(PropertyCommit commit) {
  installedCommit() = std::move(commit);
}

void commitProperty(Object& target, Name property, const Value& value) {
  if (installedCommit())
    installedCommit()(target, property, value);
  else
    target.set(property, value);
}

void setPropertyReading(PropertyReading reading) {
  installedReading() = std::move(reading);
}

Value readProperty(Object& target, Name property) {
  return installedReading() ? installedReading()(target, property) : target.get(property);
}

}  // namespace sarvik
