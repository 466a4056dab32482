/*
 * Gives the nine docking interfaces their class information, one KV_INTERFACE line apiece under a
 * shared package string. The headers only declare staticClass() for these types, so an interface
 * added there needs its own line here as well.
 */
#include "core/class_info.h"
#include "docking/contracts/iabsolute_canvas.h"
#include "docking/contracts/idock_into.h"
#include "docking/contracts/idockable_container.h"
#include "docking/contracts/idockable_divided_box.h"
#include "docking/contracts/idockable_tab_child.h"

namespace sarvik {

KV_INTERFACE(IDockLayer, "net.pranto.mx.dockable");
KV_INTERFACE(IAbsoluteCanvas, "net.pranto.mx.dockable");
KV_INTERFACE(IDockInto, "net.pranto.mx.dockable");
KV_INTERFACE(ISpecialDockObject, "net.pranto.mx.dockable");
KV_INTERFACE(IOutlineDockObject, "net.pranto.mx.dockable");
KV_INTERFACE(IDockableTabChild, "net.pranto.mx.dockable");
KV_INTERFACE(IDockableContainer, "net.pranto.mx.dockable");
KV_INTERFACE(IDockableDividedBox, "net.pranto.mx.dockable");
KV_INTERFACE(IDockableContainerProxy, "net.pranto.mx.dockable");

}  // namespace sarvik
