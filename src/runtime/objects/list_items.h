#pragma once

#include "core/observable_list.h"

namespace sarvik {

// Plain and observable lists alike; 0 and undefined for objects that are no lists.
int itemCount(const Object* list);
Value itemAt(const Object* list, int index);  // undefined outside
std::vector<Value> itemsOf(const Object* list);

inline bool isList(const Object* object) {
  return dynamic_cast<const List*>(object) || dynamic_cast<const ObservableList*>(object);
}

}  // namespace sarvik
