#pragma once

#include "dashboard/contracts/icontainer.h"
#include "registry/component_service.h"
#include "toolkit/container.h"

// Copies what the user has set up from one placed widget to another, as if it were typed into the inspector.
// What cannot be copied is left out quietly.
namespace sarvik::ComponentContainerPropertyHelper {

void copyConstraints(const IStyleClient* from, IStyleClient* to);  // also that there is none

// Never place, size and label; nothing between objects of different classes.
void copyTargetProperty(Object& from, Object& to, const metadata::Property& property);
void copyTargetProperties(Object* from, Object* to);                         // with the series of a chart
void copyComponentProperties(ISarvikContainer& from, ISarvikContainer& to);  // transform, container, widget
void copyPropertiesList(Object* from, Object* to, const std::vector<Name>& names);  // simple values only
void copyComponentDynamicProperties(ISarvikContainer* from, ISarvikContainer* to);  // after its own

// When a container from the palette is replaced, the children that the user has put into it move on. `place`
// turns what the palette makes into what would stand on the canvas.
using Placing = std::function<Ref<Component>(Container& control)>;
void checkCopyChildren(const Node* context, Node& old, Node& successor, const Placing& place = {});

}  // namespace sarvik::ComponentContainerPropertyHelper
