#pragma once

#include "kvml/kvml_runtime_manager.h"

namespace sarvik {

// The nearest one of a kind by findUpwards(), the object itself included unless it is to be skipped. It stays
// alive through the tree.
template <class T>
T* findParentOrOwnerOfType(Object* object, bool skipSelf = false) {
  T* found = nullptr;
  findUpwards(object, [&](Object& place) {
    if (!skipSelf || &place != object) found = dynamic_cast<T*>(&place);
    return found != nullptr;
  });
  return found;
}
template <class T>
T* findParentOfType(Object* object) {
  return findParentOrOwnerOfType<T>(object);
}

// Whether the component's widget stands as a tab of a dock.
bool isDockableEnvironment(Object* component);

}  // namespace sarvik
