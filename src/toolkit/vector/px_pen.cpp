/*
 * Registers the pen's properties, of which the four that describe the line report changes as
 * "valueCommit"; the parent is silent and transient, and is held only weakly.
 */
#include "toolkit/vector/px_pen.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PxPen, EventDispatcher, "com.tolvane.px.components.utils")
    .element("pxComponentsUtils", "PxPen")
    .member("weight")
    .changes("valueCommit")
    .member("caps")
    .changes("valueCommit")
    .member("joints")
    .changes("valueCommit")
    .member("type")
    .changes("valueCommit")
    .property("parent", &PxPen::parent, &PxPen::setParent)
    .silent()
    .transient()
    .event("valueCommit");

}  // namespace sarvik
