#pragma once

#include "core/object.h"

// Members that are changed for a while only: while the pointer is over something or pressed on it, or while
// an alarm console is folded. Saving writes them as they were before.
namespace sarvik::PassingChanges {

// Before the change. `by` is whoever takes it back. Of several changes of a member the first one counts.
void note(Object& target, Name member, const Object& by);
void forget(const Object& target, const Object& by);
// Where `by` begins to take its change back. Returns what the document says of the member when an earlier
// change was taken back meanwhile, since what `by` found is gone then; else null.
const Value* takeBack(const Object& target, const Object& by);

// What a document says of the member, such as "50%"; null while nobody has changed it.
const Value* before(const Object& target, Name member);

}  // namespace sarvik::PassingChanges
