#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// How to walk over all that can be reached from an object of a document: children, what its stored members
// hold and are bound to, the items of lists. Each object is met once, however often it can be reached.
struct ObjectWalk {
  // By which way an object was met: a member of the holder, or a child or item of it.
  struct Way {
    Object* holder = nullptr;  // none for the first object
    Name member;
    int index = -1;
  };
  std::function<bool(Object& object, const Way& way)>
      enter;                                  // whether to go on behind it; always when missing
  std::function<void(Object& object)> leave;  // after all that was met behind it
  // Members then lead to no component outside the first one. Without effect when that is no component.
  bool insideOnly = false;
  bool renderers = false;  // also those that a container made itself
};

void walkObjects(Object* first, const ObjectWalk& walk);

}  // namespace sarvik
