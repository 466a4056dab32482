#pragma once

#include "core/object.h"

namespace sarvik {

// A category axis over "name" lists live values; others list something of their own.
bool isCategoryAxisIsValueAxis(const Object& categoryAxis);

// The first category axis of a chart that does not list live values; without one, the last that a renderer
// shows.
Ref<Object> findCategoryAxisNoneValue(const Object& chart);

}  // namespace sarvik
