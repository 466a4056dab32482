#include "toolkit/geometry.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Point, Object, "").element("mx", "Point");

KV_REGISTER(Rectangle, Object, "").element("mx", "Rectangle");

}  // namespace sarvik
