#include "live/sarvik_user.h"

#include <cmath>

#include "core/class_info.h"
#include "core/list.h"
#include "core/record.h"
#include "live/element_texts.h"
#include "live/sarvik_api.h"

namespace sarvik {

KV_REGISTER(SarvikUser, Object, "com.tolvane.sarvik.datatypes")
    .property("login", &SarvikUser::login, &SarvikUser::setLogin)
    .property("password", &SarvikUser::password, &SarvikUser::setPassword)
    .property("fullName", &SarvikUser::fullName, &SarvikUser::setFullName)
    .property("email", &SarvikUser::email, &SarvikUser::setEmail)
    .property("navFile", &SarvikUser::navFile, &SarvikUser::setNavFile)
    .property("savePath", &SarvikUser::savePath, &SarvikUser::setSavePath)
    .property("expiration", &SarvikUser::expiration, &SarvikUser::setExpiration)
    .property("language", &SarvikUser::language, &SarvikUser::setLanguage)
    .property("group", &SarvikUser::group, &SarvikUser::setGroup)
    .property("eulaAccepted", &SarvikUser::eulaAccepted, &SarvikUser::setEulaAccepted)
    .property("superUser", &SarvikUser::superUser, &SarvikUser::setSuperUser)
    .property("editNavigation", &SarvikUser::editNavigation, &SarvikUser::setEditNavigation)
    .property("designMode", &SarvikUser::designMode, &SarvikUser::setDesignMode)
    .property("editDashboard", &SarvikUser::editDashboard, &SarvikUser::setEditDashboard)
    .property("saveDashboard", &SarvikUser::saveDashboard, &SarvikUser::setSaveDashboard)
    .property("deleteDashboard", &SarvikUser::deleteDashboard, &SarvikUser::setDeleteDashboard)
    .property("uploadDocuments", &SarvikUser::uploadDocuments, &SarvikUser::setUploadDocuments)
    .property("playKiosk", &SarvikUser::playKiosk, &SarvikUser::setPlayKiosk)
    .property("showAlarm", &SarvikUser::showAlarm, &SarvikUser::setShowAlarm)
    .property("kioskDelay", &SarvikUser::kioskDelay, &SarvikUser::setKioskDelay)
    .property("webProfile", &SarvikUser::webProfile, &SarvikUser::setWebProfile)
    .property("checkForUpdates", &SarvikUser::checkForUpdates, &SarvikUser::setCheckForUpdates)
    .property("alarmFilter", &SarvikUser::alarmFilter, &SarvikUser::setAlarmFilter)
    .property("showAllPwm", &SarvikUser::showAllPwm, &SarvikUser::setShowAllPwm)
    .property("defaultPwmPath", &SarvikUser::defaultPwmPath, &SarvikUser::setDefaultPwmPath)
    .property("openDefaultDashboardInViewer", &SarvikUser::openDefaultDashboardInViewer,
              &SarvikUser::setOpenDefaultDashboardInViewer)
    .property("editTemplatePermission", &SarvikUser::editTemplatePermission,
              &SarvikUser::setEditTemplatePermission)
    .property("singleTabMode", &SarvikUser::singleTabMode, &SarvikUser::setSingleTabMode)
    .property("userRoots", &SarvikUser::userRoots, &SarvikUser::setUserRoots)
    .property("pwmFiles", &SarvikUser::pwmFiles, &SarvikUser::setPwmFiles)
    .property("defaultDashboard", &SarvikUser::defaultDashboard, &SarvikUser::setDefaultDashboard)
    .property("defaultMobileDashboard", &SarvikUser::defaultMobileDashboard,
              &SarvikUser::setDefaultMobileDashboard)
    .property("host", &SarvikUser::host, &SarvikUser::setHost)
    .property("webProfileList", &SarvikUser::webProfileList, &SarvikUser::setWebProfileList)
    .property("lockOut", &SarvikUser::lockOut, &SarvikUser::setLockOut)
    .event("userSaved");

const std::vector<Name>& SarvikUser::fieldsList() {
  static const std::vector<Name> fields{"login"_n,
                                        "password"_n,
                                        "fullName"_n,
                                        "email"_n,
                                        "navFile"_n,
                                        "savePath"_n,
                                        "expiration"_n,
                                        "language"_n,
                                        "group"_n,
                                        "eulaAccepted"_n,
                                        "superUser"_n,
                                        "editNavigation"_n,
                                        "designMode"_n,
                                        "editDashboard"_n,
                                        "saveDashboard"_n,
                                        "deleteDashboard"_n,
                                        "uploadDocuments"_n,
                                        "playKiosk"_n,
                                        "showAlarm"_n,
                                        "kioskDelay"_n,
                                        "webProfile"_n,
                                        "checkForUpdates"_n,
                                        "alarmFilter"_n,
                                        "showAllPwm"_n,
                                        "defaultPwmPath"_n,
                                        "openDefaultDashboardInViewer"_n,
                                        "editTemplatePermission"_n,
                                        "singleTabMode"_n};
  return fields;
}
