#pragma once

#include "core/object.h"

// Members that are changed for a while only: while the pointer is over something or pressed on it, or while
// an alarm console is folded or a chart zoomed. Saving writes them as they were before.
namespace sarvik::PassingChanges {

// Before the change. `by` is whoever takes it back. While several have changed a member, what stood there
// before the first of them counts.
void note(Object& target, Name member, Object& by);
void forget(const Object& by);  // it has taken all back

// Who has changed the member next after `by`, and still has to take that back; null for none.
Object* changedSince(const Object& target, Name member, const Object& by);

// What a document says of the member, such as "50%"; null while nobody has changed it.
const Value* before(const Object& target, Name member);

}  // namespace sarvik::PassingChanges
