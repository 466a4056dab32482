#include "inspector/facade/property_inspector_manager.h"
#include "inspector/facade/property_inspector_non_visible.h"

namespace sarvik {

// Where a room is tested alone, properties are read and written as in the viewer.
static const auto none = currentPropertyInspector.install(headlessInspector);

}  // namespace sarvik
