#include "toolkit/controls/containers/canvas.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Canvas, Container, "").element("mx", "Canvas");

}  // namespace sarvik
