#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// The members, properties and styles, that documents keep of an object, in their order. None for an object
// whose class has no description: copies share it, and walks do not look into it. The list stays where it is,
// and is the same one for all objects that are described alike.
const std::vector<Name>* storedMembers(const Object& object);

// The registry of component descriptions puts itself here.
using StoredMembers = std::function<const std::vector<Name>*(const Object& object)>;
StoredMembers setStoredMembers(StoredMembers provider);  // answers the one before

}  // namespace sarvik
