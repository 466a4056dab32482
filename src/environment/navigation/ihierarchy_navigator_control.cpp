#include "environment/navigation/ihierarchy_navigator_control.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(IHierarchyNavigatorControl, Object, "")
    .abstract()
    .property("absoluteLayoutContainer", &IHierarchyNavigatorControl::absoluteLayoutContainer,
              &IHierarchyNavigatorControl::setAbsoluteLayoutContainer)
    .property("thereIsSelection", &IHierarchyNavigatorControl::thereIsSelection,
              &IHierarchyNavigatorControl::setThereIsSelection)
    .event("HierarchyNavigatorControlEvent.SELECT_ITEM");
KV_REGISTER(HierarchyNavigatorControlEvent, Event, "");

}  // namespace sarvik
