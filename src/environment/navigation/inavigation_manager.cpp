#include "environment/navigation/inavigation_manager.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(INavigationManager, Object, "")
    .abstract()
    .property("applicationMode", &INavigationManager::applicationMode,
              &INavigationManager::setApplicationMode)
    .property("editMode", &INavigationManager::editMode, &INavigationManager::setEditMode)
    .property("designEnabled", &INavigationManager::designEnabled, &INavigationManager::setDesignEnabled);

}  // namespace sarvik
