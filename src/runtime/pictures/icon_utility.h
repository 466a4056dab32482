#pragma once

#include <limits>

#include "core/value.h"

namespace sarvik::IconUtility {

// What an `icon` takes to show a picture in a given size; by default in the picture's own. Each place that
// shows it makes its own node, and all share the pixels. Classes and factories serve as they are, and the
// address of the product's own icon, on whatever host, is never loaded.
Value getClass(const Value& source, double width = std::numeric_limits<double>::quiet_NaN(),
               double height = std::numeric_limits<double>::quiet_NaN());

}  // namespace sarvik::IconUtility
