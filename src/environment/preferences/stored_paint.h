#pragma once

#include "core/value.h"

namespace sarvik {

// A pen, stroke or fill as a record that can be kept: the name of its class, and what documents keep of it.
// None is an empty record.
Ref<Object> packPaint(const Object* paint);
Ref<Object> unpackPaint(const Value& stored);  // none for what is no paint

}  // namespace sarvik
