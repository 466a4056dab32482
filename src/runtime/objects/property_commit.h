#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// Writes a property the way a user's edit does. The property inspector puts its own way in place, which ends
// the property's binding and knows the special cases; without it the member is written.
using PropertyCommit = std::function<void(Object& target, Name property, const Value& value)>;
void setPropertyCommit(PropertyCommit commit);
void commitProperty(Object& target, Name property, const Value& value);

// The other way: what an editor of the property would show.
using PropertyReading = std::function<Value(Object& target, Name property)>;
void setPropertyReading(PropertyReading reading);
Value readProperty(Object& target, Name property);

}  // namespace sarvik
