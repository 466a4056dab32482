#include "environment/users/user_manager.h"

#include "core/class_info.h"
#include "environment/agreement/eula_dialog.h"
#include "environment/galleries/colors_gallery_manager.h"
#include "environment/galleries/gradients_gallery_manager.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/updates/update_manager.h"
#include "live/contracts/api.h"
#include "live/values/alarm_manager.h"
#include "runtime/application_mode.h"
#include "runtime/objects/members.h"

namespace sarvik {

KV_REGISTER(UserManager, Object, "").event("sarvikUserUpdated").event("sarvikUserFailed");

UserManager& UserManager::instance() {
  static auto& manager = *make<UserManager>().leak();
  return manager;
}

void UserManager::start() {
  question_ = make<Object>();
  if (!host().isEmpty()) ask(1);
}

void UserManager::ask(int attempt) {
  constexpr int attempts = 3;
  constexpr double pause = 2000;
  auto answered = [this, attempt, askedHost = host()](const Ref<SarvikUser>& user) {
    if (askedHost != host()) return;  // somebody has logged in elsewhere since
    if (user) return arrived(*user);
    if (attempt == attempts)
      return void(dispatchEvent(*make<UserManagerEvent>(UserManagerEvent::USER_FAILED)));
    after(pause, question_, [this, attempt] { ask(attempt + 1); });
  };
  SarvikAPI::getInstance(host(), true)->getUser(whileAlive(question_.get(), answered));
}

void UserManager::arrived(SarvikUser& user) {
  setCurrentUser(&user);
  setInitialized(true);
  if (loadCurrentUserNavigation()) {
    NavigationManagerAdapter::instance().getNavFile(user.navFile());
    if (user.superUser() && user.checkForUpdates()) SarvikUpdateManager::checkUpdate();
  }
  if (user.showAlarm()) {
    SarvikAlarmManager::instance().setHost(host());
    SarvikAlarmManager::instance().start();
  }
  GradientsGalleryManager::instance().follow(host(), user.login());
  ColorsGalleryManager::instance().follow(host(), user.login());
  if (!user.eulaAccepted() && !isViewerMode()) EULADialog::open();
  dispatchEvent(*make<UserManagerEvent>(UserManagerEvent::USER_UPDATED, &user));
}

void UserManager::refreshUsersList() {
  SarvikAPI::getInstance(host(), true)
      ->listUsers(whileAlive(this,
                             [this](const Ref<ObservableList>& users) {
                               if (users) setUsers(users);
                             }),
                  "", currentUser());
}

// --- kinds of roots ---

namespace {

const QStringList files = {"file:", "module:", "sarvikHome:"};
const QStringList histories = {"history:"};
const QStringList dashboardTree = {"SarvikTree"};

// The ords that contain one of these texts, or none of them.
QStringList ordsOf(const ObservableList& roots, const QStringList& texts, bool contained) {
  QStringList ords;
  for (const Value& root : roots.toArray()) {
    const QString ord = textOf(root.object(), "ord"_n);
    const bool found = std::ranges::any_of(texts, [&](const QString& text) { return ord.contains(text); });
    if (!ord.isEmpty() && found == contained) ords += ord;
  }
  return ords;
}

}  // namespace

QStringList UserManager::getAllRoots(const ObservableList& roots) {
  return ordsOf(roots, {}, false);
}
QStringList UserManager::getFileRoots(const ObservableList& roots) {
  return ordsOf(roots, files, true);
}
QStringList UserManager::getAllOrdRoots(const ObservableList& roots) {
  return ordsOf(roots, files + histories, false);
}
QStringList UserManager::getAllOrdAndHistoryRoots(const ObservableList& roots) {
  return ordsOf(roots, files, false);
}
QStringList UserManager::getOrdRoots(const ObservableList& roots) {
  return ordsOf(roots, files + histories + dashboardTree, false);
}
QStringList UserManager::getSarvikRoots(const ObservableList& roots) {
  return ordsOf(roots, dashboardTree, true);
}
QStringList UserManager::getHistoryRoots(const ObservableList& roots) {
  return ordsOf(roots, histories, true);
}

}  // namespace sarvik
