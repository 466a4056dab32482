/*
 * Registers with the class system the interfaces and events that the editor's headers declare, so
 * that they can be handled through their class information.
 */
#include "core/class_info.h"
#include "dashboard/editing/editor_events.h"
#include "dashboard/editing/igroup_container.h"
#include "dashboard/editing/ilockable_parameters_component.h"
#include "dashboard/editing/imouse_event_handler.h"
#include "dashboard/editing/ioutline_view.h"
#include "dashboard/editing/ipoint_shape.h"
#include "dashboard/editing/istate_icons_client.h"
#include "dashboard/editing/isymbol.h"
#include "dashboard/editing/snapping_point.h"

namespace sarvik {

KV_INTERFACE(IGroupContainer, "");
KV_INTERFACE(ILockableParametersComponent, "");
KV_INTERFACE(IMouseEventHandler, "");
KV_INTERFACE(IPointShape, "");
KV_INTERFACE(ISnapping, "");
KV_INTERFACE(IStateIconsClient, "");
KV_INTERFACE(ISymbol, "");

KV_REGISTER(ISarvikOutlineView, Object, "");
// The handle and the index are plain private fields with getters rather than KV_MEMBER ones, so
// they are named here by hand, with no setter given.
KV_REGISTER(OutlineViewEvent, Event, "")
    .property("handle", &OutlineViewEvent::handle)
    .property("index", &OutlineViewEvent::index);
KV_REGISTER(EditorEvent, Event, "");
KV_REGISTER(EditorAPIEvent, Event, "");
KV_REGISTER(SnappingEvent, Event, "");
KV_REGISTER(PositionChangeEvent, Event, "");
KV_REGISTER(SizeChangeEvent, Event, "");
KV_REGISTER(ParentChangeEvent, Event, "");

}  // namespace sarvik
