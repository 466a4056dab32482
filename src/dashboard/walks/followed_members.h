#pragma once

#include "core/class_info.h"

namespace sarvik {

// The stored members through which walks go on from an object. Reading is left to those that may hold an
// object; the others may still be bound to one.
struct FollowedMember {
  Name name;
  const Property* property;
  bool holdsObjects;
};
const std::vector<FollowedMember>& followedMembers(const Object& object);

}  // namespace sarvik
