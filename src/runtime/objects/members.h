#pragma once

#include "core/object.h"

namespace sarvik {

// Members of objects whose classes are not known here.
Ref<Object> memberOf(const Object* object, Name name);  // none without the object, or when it holds no other
Value fieldOf(const Object* object, Name name);         // undefined without the object
QString textOf(const Object* object, Name name);        // "" when there is nothing

}  // namespace sarvik
