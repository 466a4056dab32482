/*
 * Registers the interface's class information under its full name.
 */
#include "px/ipx_component.h"

#include "core/class_info.h"

namespace sarvik {

KV_INTERFACE(IPxComponent, "com.tolvane.px.components");

}  // namespace sarvik
