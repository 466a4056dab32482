#pragma once

#include "core/observable_list.h"
#include "core/xml.h"

namespace sarvik {

// A user of a server and what he may do there. Sends "userSaved" when the server has taken a putUser().
class SarvikUser : public Object {
  KV_OBJECT(SarvikUser)

  KV_MEMBER(QString, login, setLogin, "")
  KV_MEMBER(QString, password, setPassword)  // null: unchanged, and not written
  KV_MEMBER(QString, fullName, setFullName, "")
  KV_MEMBER(QString, email, setEmail, "")
  KV_MEMBER(QString, navFile, setNavFile, "")
  KV_MEMBER(QString, savePath, setSavePath, "")
  KV_MEMBER(QString, expiration, setExpiration, "")
  KV_MEMBER(QString, language, setLanguage, "")
  KV_MEMBER(QString, group, setGroup, "")
  KV_MEMBER(bool, eulaAccepted, setEulaAccepted, false)
  KV_MEMBER(bool, superUser, setSuperUser, false)
  KV_MEMBER(bool, editNavigation, setEditNavigation, false)
  KV_MEMBER(bool, designMode, setDesignMode, false)
  KV_MEMBER(bool, editDashboard, setEditDashboard, false)
  KV_MEMBER(bool, saveDashboard, setSaveDashboard, false)
  KV_MEMBER(bool, deleteDashboard, setDeleteDashboard, false)
  KV_MEMBER(bool, uploadDocuments, setUploadDocuments, false)
  KV_MEMBER(QString, playKiosk, setPlayKiosk, "false")  // a text, "true" or "false"
  KV_MEMBER(bool, showAlarm, setShowAlarm, true)
  KV_MEMBER(int, kioskDelay, setKioskDelay, 60)
  KV_MEMBER(QString, webProfile, setWebProfile, "workbench:HandheldWbWebProfile")
  KV_MEMBER(bool, checkForUpdates, setCheckForUpdates, true)
  KV_MEMBER(QString, alarmFilter, setAlarmFilter, "")
  KV_MEMBER(bool, showAllPwm, setShowAllPwm, true)
  KV_MEMBER(QString, defaultPwmPath, setDefaultPwmPath, "")
  KV_MEMBER(bool, openDefaultDashboardInViewer, setOpenDefaultDashboardInViewer, false)
  KV_MEMBER(bool, editTemplatePermission, setEditTemplatePermission, false)
  KV_MEMBER(bool, singleTabMode, setSingleTabMode, false)

  KV_MEMBER(Ref<ObservableList>, userRoots, setUserRoots, make<ObservableList>())  // records with an `ord`
  KV_MEMBER(Ref<ObservableList>, pwmFiles, setPwmFiles, make<ObservableList>())    // texts
  KV_MEMBER(QString, defaultDashboard, setDefaultDashboard, "")
  KV_MEMBER(QString, defaultMobileDashboard, setDefaultMobileDashboard, "")
  KV_MEMBER(QString, host, setHost, "")
  KV_MEMBER(Ref<ObservableList>, webProfileList, setWebProfileList)  // records with `label` and `data`
  KV_MEMBER(QString, lockOut, setLockOut, "")

 public:
  SarvikUser() = default;
  explicit SarvikUser(const Xml& element) { fromXML(element); }

  static const std::vector<Name>& fieldsList();  // the fields from `login` to `singleTabMode`, as written

  void fromXML(const Xml& element);  // takes what a `user` element carries and keeps the rest
  QString toXML() const;

  // Through the connector of the given host, or of the record's own.
  void putUser(const QString& host = "");
  void removeUser(const QString& host = "");

  bool permissionAllowed(const QString& fieldName) const;  // always for a super user
};

}  // namespace sarvik
