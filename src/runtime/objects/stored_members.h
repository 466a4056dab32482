#pragma once

#include "core/class_info.h"

namespace sarvik {

// Whether documents can hold objects of the class, member by member. Rows, arrays, XML and all that has no
// element are not described: copies share them, and walks do not look into their members.
bool isDescribed(const ClassInfo& type);

// A property or a style that documents keep.
struct StoredMember {
  Name name;
  const Property* property = nullptr;
  const StyleInfo* style = nullptr;
  bool bindingOnly = false;  // a binding on it is kept, its value is not
};

// What documents keep of this object: "name" for a visual one, its own properties, those of its bases, then
// its styles. None when its class is not described. Both lists stay where they are, and are the same ones for
// all objects that are described alike.
const std::vector<StoredMember>* serializableMembers(const Object& object);
// Of these, the properties whose values are kept: what copies carry.
const std::vector<Name>* storedMembers(const Object& object);

// What documents say of the property, as far as its value is kept.
Value storedValue(const Object& object, const Property& property);

// All that documents may keep of any object of the class.
const std::vector<StoredMember>* serializableMembers(const ClassInfo& type);

// The styles of the class and its bases that no property hides, the nearest class first.
std::vector<const StyleInfo*> declaredStyles(const ClassInfo& type);

}  // namespace sarvik
