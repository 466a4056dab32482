/*
 * Registers the canvas as a markup element that counts as an IDockLayer.
 */
#include "docking/boxes/dockable_canvas.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(DockableCanvas, Canvas, "net.pranto.mx.dockable")
    .element("dockable", "DockableCanvas")
    .implements<IDockLayer>();

}  // namespace sarvik
