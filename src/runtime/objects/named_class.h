#pragma once

#include "core/class_info.h"

namespace sarvik {

// A class of a room above, known down here by the name that documents use. Its objects are recognised by it,
// and used through their members by name.
class NamedClass {
 public:
  explicit constexpr NamedClass(const char* name) : name_(name) {}

  // The object when it is of that class or one below it; none for everything else.
  Object* in(const Value& value) const;
  bool has(const Object* object) const;
  Ref<Object> create() const;  // an Error when the program has no such class

 private:
  const ClassInfo* info() const;

  const char* name_;
  mutable const ClassInfo* info_ = nullptr;
};

}  // namespace sarvik
