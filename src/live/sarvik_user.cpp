/*
 * Carries a user's account, settings and permissions between the server's XML and the registered
 * properties. Reading and writing walk the same list of fields, which is cut from the
 * registration, so a property registered in the right place needs no code of its own in either.
 * Roots, files and default dashboards have other shapes or rules and are handled by hand after the
 * loop. Saving and removing pass the whole user to the API of a host, and permissions are looked
 * up as properties by name.
 */
#include "live/sarvik_user.h"

#include <cmath>

#include "core/class_info.h"
#include "core/list.h"
#include "core/record.h"
#include "live/element_texts.h"
#include "live/sarvik_api.h"

namespace sarvik {

// The order matters: what stands up to "singleTabMode" is read and written as a plain field, and
// what follows is not. "superUser" has to come before "editTemplatePermission", whose default
// depends on it.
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

// Built once, on first use, from the registered properties. It counts on properties() giving them
// in the order of registration.
const std::vector<Name>& SarvikUser::fieldsList() {
  static const std::vector<Name> fields = [] {
    std::vector<Name> names;
    for (const Property* property : staticClass().properties()) {
      names.push_back(property->name);
      // The last plain field is included before the loop ends. A property registered after it,
      // such as "host", stays out of the XML unless toXML adds it itself.
      if (property->name == "singleTabMode"_n) break;
    }
    return names;
  }();
  return fields;
}

void SarvikUser::fromXML(const Xml& element) {
  // Any other element leaves the user as it was.
  if (element.name() != QLatin1String("user")) return;
  for (Name field : fieldsList()) {
    const QString type = staticClass().property(field)->type();
    // A field without an element keeps its present value, so reading into a used object merges
    // rather than resets.
    if (!element.first(field.text())) {
      // Where the server does not mention this permission, a super user gets it. An element that
      // is there decides by its text, also for a super user.
      if (field == "editTemplatePermission"_n && superUser()) setEditTemplatePermission(true);
      continue;
    }
    const QString text = childText(element, field.text());
    // Only the exact text "true" makes a boolean true. An int is rounded to the nearest, halves
    // upwards: "2.5" gives 3 and "-2.5" gives -2.
    if (type == QLatin1String("Boolean"))
      set(field, text == QLatin1String("true"));
    else if (type == QLatin1String("int"))
      set(field, std::floor(Value(text).toNumber() + 0.5));
    else
      set(field, text);
  }

  const Xml* roots = element.first("userRoots");
  // A missing or empty element leaves the present roots alone; otherwise the list is replaced as a
  // whole.
  if (roots && roots->first()) {
    auto list = make<ObservableList>();
    // The name of the child element is not looked at, only its text, which toXML writes back as
    // "nodeId".
    for (const Xml* root : roots->elements()) list->addItem(Record::of({{"ord"_n, textOf(*root)}}));
    setUserRoots(list);
  }
  auto files = make<ObservableList>();
  // Unlike the fields above, the files are replaced on each read. The split keeps empty parts:
  // "a,,b" gives three items, and an empty text gives one empty item, not an empty list.
  for (const QString& file : childText(element, "pwmFiles").split(u',')) files->addItem(file);
  setPwmFiles(files);
  setDefaultDashboard(childText(element, "defaultDashboard"));
  setDefaultMobileDashboard(childText(element, "defaultMobileDashboard"));
  // The word "null" stands for no file here and must not be taken for a file name. This has to
  // follow the loop, which sets the field.
  if (navFile() == QLatin1String("null")) setNavFile("");
}

// The lists of roots and files are used without a test, so neither may be null when this is
// called.
QString SarvikUser::toXML() const {
  const auto user = make<Xml>("user");
  for (Name field : fieldsList())
    if (const Value value = get(field); !value.isNone()) user->addText(field.text(), value.toText());
  if (userRoots()->length() > 0) {
    Xml* roots = user->add("userRoots");
    for (const Value& root : userRoots()->toArray())
      roots->addText("nodeId", root.object()->get("ord"_n).toText());
  }
  // fromXML splits this text at commas, so the list's text has to be joined by them to be read
  // back.
  if (pwmFiles()->length() > 0) user->addText("pwmFiles", pwmFiles()->toText());
  user->addText("defaultDashboard", defaultDashboard());
  user->addText("defaultMobileDashboard", defaultMobileDashboard());
  return user->toMarkup();
}

void SarvikUser::putUser(const QString& host) {
  // The host that is passed wins over the user's own. With neither, nothing is sent and the caller
  // is not told.
  const QString& target = host.isEmpty() ? this->host() : host;
  if (!target.isEmpty()) SarvikAPI::getInstance(target, true)->putUser(*this);
}

void SarvikUser::removeUser(const QString& host) {
  const QString& target = host.isEmpty() ? this->host() : host;
  if (!target.isEmpty()) SarvikAPI::getInstance(target, true)->removeUser(*this);
}

// A super user passes for any name, even one that is no property.
bool SarvikUser::permissionAllowed(const QString& fieldName) const {
  if (superUser()) return true;
  const Value value = get(fieldName);
  // The type is tested first, so a text "1" or "true" grants nothing; true and the number 1 do,
  // while 2 does not.
  return (value.isBoolean() || value.isNumber()) && value.toNumber() == 1;
}

}  // namespace sarvik
