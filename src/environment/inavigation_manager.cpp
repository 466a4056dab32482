#include "environment/inavigation_manager.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(INavigationManager, Object, "")
    .abstract()
    .property("host", &INavigationManager::host, &INavigationManager::setHost)
    .property("navigationXml", &INavigationManager::navigationXml, &INavigationManager::setNavigationXml)
    .property("lastNavOrd", &INavigationManager::lastNavOrd, &INavigationManager::setLastNavOrd)
    .property("sarvikDocumentNavigator", &INavigationManager::sarvikDocumentNavigator,
              &INavigationManager::setSarvikDocumentNavigator)
    .property("applicationMode", &INavigationManager::applicationMode,
              &INavigationManager::setApplicationMode)
    .property("editMode", &INavigationManager::editMode, &INavigationManager::setEditMode)
    .property("designEnabled", &INavigationManager::designEnabled, &INavigationManager::setDesignEnabled)
    .property("languagesLoaded", &INavigationManager::languagesLoaded,
              &INavigationManager::setLanguagesLoaded)
    .property("fontLoaded", &INavigationManager::fontLoaded, &INavigationManager::setFontLoaded);

}  // namespace sarvik
