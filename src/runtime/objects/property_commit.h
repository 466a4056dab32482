#pragma once

#include "core/hook.h"
#include "core/object.h"

namespace sarvik {

// The property processor, for the rooms below it; installHeadlessInspector() puts it here.

// Writes a property the way a user's edit does: its binding ends, and the special cases apply. A value that
// the target refuses is reported.
inline Hook<void(Object& target, Name property, const Value& value)> commitProperty("commitProperty");
// The other way: what an editor of the property would show.
inline Hook<Value(Object& target, Name property)> readProperty("readProperty");

}  // namespace sarvik
