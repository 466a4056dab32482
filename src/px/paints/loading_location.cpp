/*
 * Turns a value into a loading location: text that counts as true becomes a new one's base path,
 * other values are cast.
 */
#include "px/paints/loading_location.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(LoadingLocation, Object, "");

Ref<LoadingLocation> LoadingLocation::of(const Value& value) {
  if (!value.isText() || !value.toBoolean()) return value.as<LoadingLocation>();
  const auto location = make<LoadingLocation>();
  location->setBasePath(value.toText());
  return location;
}

}  // namespace sarvik
