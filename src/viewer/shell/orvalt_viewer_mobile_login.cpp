/*
 * Takes a start, a launch address or a login to an open dashboard. decideStart(), launch() and
 * logIn() record what is wanted in host_ and arguments_, and loginToHost() then logs in with saved
 * data or shows the login screen; a session that already exists at the host is used again. The
 * login component's events lead through onLoginStart(), onAnyLogin() and onLoginSuccess() to
 * initDashbloard(), where the ways to open a dashboard meet. It does nothing until
 * managersInitialized_ and authentificated_ are both true.
 */
#include "connectors/connection_watch.h"
#include "connectors/script/mango_api.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "environment/users/user_manager_event.h"
#include "live/contracts/base_address.h"
#include "live/values/alarm_manager.h"
#include "live/values/poll_scheduler.h"
#include "platform/page_bridge.h"
#include "runtime/settings/icons.h"
#include "toolkit/controls/containers/alert.h"
#include "viewer/arguments/view_address.h"
#include "viewer/hosts/api_initializer_manager.h"
#include "viewer/shell/launch_screen.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {

namespace {

// Case and scheme do not count. An empty a matches nothing, not even an empty b, so a missing host
// never passes for a session or a wanted dashboard.
bool isSameHost(const QString& a, const QString& b) {
  auto normalised = [](const QString& host) {
    return withoutScheme(ApiInitializerManager::securedHost(ApiInitializerManager::validateHost(host)))
        .toLower();
  };
  return !a.isEmpty() && normalised(a) == normalised(b);
}

}  // namespace

void OrvaltViewerMobile::listenToLogins() {
  NavigationComponent& source = *loginComponent_;
  source.addEventListener(LoginEvent::LOGIN_START, {this, &OrvaltViewerMobile::onLoginStart});
  source.addEventListener(LoginEvent::LOGIN_SUCCESS, {this, &OrvaltViewerMobile::onAnyLogin});
  source.addEventListener(LoginEvent::LOGIN_FAIL, {this, &OrvaltViewerMobile::onLoginFail});
  source.addEventListener(LoginEvent::LOGIN_CANCEL, {this, &OrvaltViewerMobile::showLoginScreen});
  source.addEventListener(ViewerNavigationEvent::ORD_CHANGED, {this, &OrvaltViewerMobile::onOrdChanged});
  source.addEventListener(ViewerNavigationEvent::ORD_CHANGE_CANCEL,
                          {navigation_.get(), &NavigationPanel::changePanelState});
  source.addEventListener("loggedOut"_n, {this, &OrvaltViewerMobile::onLoggedOut});
  PageBridge::instance().addEventListener("left"_n, {this, &OrvaltViewerMobile::onLeft});
}

// --- ways to begin ---

void OrvaltViewerMobile::decideStart() {
  if (restoreLast_ && loginComponent_->loadLastDashboard()) {
    // Keeps onLoginStart() from looking up the user's default dashboard, which would take the
    // place of the restored one; onLoginSuccess() switches it on again.
    checkDefault_ = false;
    start_ = [this] { decideStart(); };
    return loadDashboard(store_->lastDashboardHost(), store_->lastDashboardOrd(),
                         store_->lastDashboardUser());
  }
  setHost(store_->lastDashboardHost());
  loginToHost(false, store_->lastDashboardUser());
}

void OrvaltViewerMobile::reportDamagedStore() {
  warn("Saved logins",
       "What was saved on this device cannot all be read. You may have to log in and save your password "
       "again.");
}

// Afterwards the screen below has the keys again.
Alert* OrvaltViewerMobile::warn(const QString& title, const QString& text) {
  return Alert::show({.text = text, .title = title, .icon = iconFactory(Picture::Warning, 32)},
                     whileAlive(this, [this](Alert::Answer) { loginComponent_->focusScreen(); }));
}

// After a power cut the host is often later than the viewer, and nobody stands before a wall screen.
void OrvaltViewerMobile::startAgainBehind(Alert& alert) {
  constexpr double pause = 20'000;
  after(pause, &alert, [this, alert = &alert] {
    // A press or a successful login has emptied start_, and an answered alert is no longer shown;
    // either ends the waiting. Otherwise a start that gets no response again comes back here
    // through onLoginFail() with a new alert.
    if (!start_ || !PopUps::isShown(alert)) return;
    alert->answer(Alert::Answer::Cancel);
    startWith(start_);
  });
}

void OrvaltViewerMobile::startWith(const std::function<void()>& start) {
  // The copy keeps the function alive while it runs: start may be a reference to start_ itself,
  // and decideStart() assigns to start_.
  const std::function<void()> kept = start_ = start;
  kept();
}

void OrvaltViewerMobile::launch(const QString& address) {
  if (!SarvikInvokerArguments::isLaunchAddress(address)) {
    // Later, so that a start goes on as if there had been none.
    return callLater([this] {
      warn("Cannot open the address",
           "The address does not name a dashboard.\nIt should look like this:\n"
           "orvalt://server/?kvml=folder/name.kvml");
    });
  }
  // Marks the start as decided, so layoutComplete() leaves it alone, and a failed login is not
  // taken for a failed restoration.
  startDecided_ = true;
  restoreLast_ = false;
  arguments_->decodeInvokerParam(address);
  // The ord is copied before loadDashboard() begins to change arguments_, where it comes from.
  loadDashboard(knownAs(arguments_->host()), QString(arguments_->ord()));
}

void OrvaltViewerMobile::logIn(const Credentials& credentials) {
  // After the start has been decided the same credentials are no longer ignored: naming just the
  // last host then leads to its login screen.
  const bool namesOnlyTheLastHost = credentials.user.isEmpty() && credentials.password.isEmpty() &&
                                    knownAs(credentials.host) == store_->lastDashboardHost();
  if (namesOnlyTheLastHost && !startDecided_) return;  // the start goes on where the last one ended
  startDecided_ = true;
  setHost(ApiInitializerManager::validateHost(credentials.host));
  // First the listeners and the logout of an earlier session, then the new login; the other way
  // round the logout would hit the login just begun.
  loginToHost(false, credentials.user);
  if (!credentials.password.isEmpty()) loginComponent_->externalLogin(credentials);
}

// An address names a host without its scheme: one that is known by HTTPS stays that.
QString OrvaltViewerMobile::knownAs(const QString& host) const {
  const QString normalised = ApiInitializerManager::validateHost(host);
  const QString secure = "https://" + withoutScheme(normalised);
  const bool isKnown =
      secure == host_ || secure == store_->lastDashboardHost() || store_->hostList().contains(secure);
  return isKnown ? secure : normalised;
}

void OrvaltViewerMobile::loadDashboard(const QString& host, const QString& ord, const QString& username) {
  setHost(host);
  arguments_->setHost(host);
  arguments_->setOrd(ord);
  // From here initDashbloard() takes its target from arguments_, also when it is called without an
  // ord after the login.
  arguments_->setArgumentsSet(true);
  NavigationComponent& login = *loginComponent_;
  const bool hasSession = login.loggedIn() && isSameHost(login.loginHost(), host);
  if (!hasSession) return loginToHost(true, username);
  if (login.isLoginState()) login.showSelectView();
  // Without a dashboard for the stage in the address, the panel opens for a choice.
  navigation_->setPanelState(arguments_->stageOrd().isEmpty());
  initDashbloard();
}

void OrvaltViewerMobile::loginToHost(bool automatic, const QString& username) {
  // Holds initDashbloard() back until endWaitingForLogin(), a choice in the panel or the default
  // dashboard sets it again.
  authentificated_ = false;
  loginComponent_->addEventListener(LoginEvent::LOGIN_SUCCESS, {this, &OrvaltViewerMobile::onLoginSuccess});
  loginComponent_->addEventListener(ViewerNavigationEvent::ORD_CHANGE_CANCEL,
                                    {this, &OrvaltViewerMobile::onLoginCancel});
  if (automatic && loginComponent_->hasAuthData(host_, username)) {
    navigation_->setPanelState();
    loginComponent_->showInitial();
    launchScreen_->show(host_);
    return loginComponent_->externalLogin({.host = host_, .user = username});
  }
  Stage::instance().setFocus(nullptr);  // it goes to the first field that stays empty
  loginComponent_->setHost(host_);
  loginComponent_->setUsername(username);
  loginComponent_->logout();  // the screen would offer nothing else to somebody who is logged in elsewhere
  showLoginScreen();
}

void OrvaltViewerMobile::showLoginScreen() {
  navigation_->setPanelState(true);
  loginComponent_->showLogin();
}

// --- the course of a login ---

void OrvaltViewerMobile::onLoginStart(LoginEvent& event) {
  setHost(event.host);
  ApiInitializerManager::prepareLogin(host_, *psc_);
  if (checkDefault_)
    loginComponent_->addEventListener(LoginEvent::LOGIN_SUCCESS,
                                      {this, &OrvaltViewerMobile::checkDefaultDashboardHelper});
}

void OrvaltViewerMobile::onAnyLogin(LoginEvent& event) {
  start_ = nullptr;
  launchScreen_->hide();
  const QString server = withoutScheme(event.host);
  if (dynamic_cast<MangoSarvikApi*>(SarvikAPI::getInstance(server).get()))
    SarvikPollScheduler::instance().setIntervalPath(server, "file:!core/interval.xml");
}

// Undoes loginToHost() after a success as after a cancel. Left in place, the listeners would treat
// the next login or cancel as the answer to this request.
void OrvaltViewerMobile::endWaitingForLogin() {
  authentificated_ = true;
  loginComponent_->removeEventListener(LoginEvent::LOGIN_SUCCESS,
                                       {this, &OrvaltViewerMobile::onLoginSuccess});
  loginComponent_->removeEventListener(ViewerNavigationEvent::ORD_CHANGE_CANCEL,
                                       {this, &OrvaltViewerMobile::onLoginCancel});
}

void OrvaltViewerMobile::onLoginSuccess(LoginEvent& event) {
  endWaitingForLogin();
  checkDefault_ = true;
  // A launch address for host A counts only when the login was at A. After a login at B the
  // arguments are dropped and the panel stays open for a choice.
  const bool hasDashboard = isSameHost(arguments_->host(), event.host) && !arguments_->stageOrd().isEmpty();
  if (!hasDashboard) {
    arguments_->setArgumentsSet(false);
    loginComponent_->showSelectView();
  }
  navigation_->setPanelState(!hasDashboard);
  setHost(event.host);
  initDashbloard();
}

void OrvaltViewerMobile::onLoginCancel() {
  endWaitingForLogin();
  arguments_->setArgumentsSet(false);
}

void OrvaltViewerMobile::onLoginFail(LoginEvent& event) {
  // Asked before showLoginScreen() opens the panel, after which the answer would always be false.
  const bool wasRestoring = restoreLast_ && !navigation_->expanded();
  showLoginScreen();
  if (wasRestoring) store_->setLastDashboardState("");  // the next start tries again
  Alert* alert = warn("Login error", event.params.isEmpty() ? "Invalid username or password" : event.params);
  if (start_ && event.params == NavigationComponent::noResponse) startAgainBehind(*alert);
}

// Nobody can get back to the dashboard without a login, so nothing needs to stay current.
void OrvaltViewerMobile::onLoggedOut() {
  psc_->clearStageContainer();
  SarvikAlarmManager::instance().stop();
  ConnectionWatch::resetAll();
}

// The session has ended at the host: the user refused the agreement, or a dashboard logged him out. Nothing
// may be left that would log in again.
void OrvaltViewerMobile::onLeft() {
  const QString server = withoutScheme(host_);
  const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(server);
  // The clean-up below runs in the pass where loginReady() no longer holds.
  if (const auto* login = dynamic_cast<ILoginConnector*>(connector.get()); login && login->loginReady())
    return connector->logout();  // which leads here again
  SarvikAPI::unregisterAPIInstance(server);
  Authentication::forget(hostBaseAddress(server));
  arguments_->setArgumentsSet(false);
  loginComponent_->logout();
  showLoginScreen();
}

// --- opening a dashboard ---

void OrvaltViewerMobile::checkDefaultDashboardHelper(LoginEvent& event) {
  loginComponent_->removeEventListener(LoginEvent::LOGIN_SUCCESS,
                                       {this, &OrvaltViewerMobile::checkDefaultDashboardHelper});
  UserManager& users = UserManager::instance();
  // The default dashboard belongs to the user's data, which may still be those of another user;
  // then the next USER_UPDATED brings the check.
  if (users.currentUser()->login() == event.username) return checkDefaultDashboard();
  users.addEventListener(UserManagerEvent::USER_UPDATED, {this, &OrvaltViewerMobile::checkDefaultDashboard});
}

void OrvaltViewerMobile::checkDefaultDashboard() {
  authentificated_ = true;
  UserManager& users = UserManager::instance();
  users.removeEventListener(UserManagerEvent::USER_UPDATED,
                            {this, &OrvaltViewerMobile::checkDefaultDashboard});
  const QString ord = users.currentUser()->defaultMobileDashboard();
  if (checkDefault_ && !ord.isEmpty()) openDashboard(users.host(), ord);
}

void OrvaltViewerMobile::onOrdChanged(ViewerNavigationEvent& event) {
  authentificated_ = true;
  openDashboard(event.host, event.ord);
}

void OrvaltViewerMobile::openDashboard(const QString& server, const QString& ord) {
  // server has no scheme, so host_ is compared without its own; knownAs() puts HTTPS back where it
  // is known.
  if (server != withoutScheme(host_)) setHost(knownAs(server));
  navigation_->setPanelState();
  initDashbloard(ord);
}

void OrvaltViewerMobile::initDashbloard(const QString& ord) {
  if (!managersInitialized_ || !authentificated_) return;
  restoreLast_ = false;
  psc_->clearStageContainer();
  // An ord that is passed in wins over the arguments; their stageOrd() fills in only when it is
  // empty.
  QString target = toStageOrd(ord);
  if (arguments_->argumentsSet()) {
    arguments_->setHost(host_);
    if (target.isEmpty()) target = arguments_->stageOrd();
  }
  // With nothing to open and nothing opened before, the store keeps the last dashboard it knew.
  if (target.isEmpty() && psc_->ord().isEmpty()) return;

  const QString server = withoutScheme(host_);
  psc_->setHost(server);
  psc_->setPendingProperties(nullptr);  // they were meant for the dashboard before
  // The stage was cleared above, so the same ord has to be loaded again.
  if (target == psc_->ord())
    psc_->reloadDashboard();
  else if (!target.isEmpty())
    psc_->setOrd(target);
  loginComponent_->setHasOpenedDashboard(!target.isEmpty());
  NavigationManagerAdapter::instance().setHost(server);
  UserManager::instance().setHost(server);
  store_->setLastDashboardHost(host_);
  // The ord serves as address and name until dashboardLoaded() can give the real ones.
  store_->setLastDashboardOrd(psc_->ord());
  store_->setLastDashboardName(psc_->ord());
}

// Dashboards open each other too. The next start could not hand one its parameters, and one may be gone.
void OrvaltViewerMobile::dashboardLoaded() {
  if (psc_->mxml().isEmpty() || psc_->pendingProperties()) return;
  store_->setLastDashboardOrd(psc_->address());
  store_->setLastDashboardName(psc_->label());
}

}  // namespace sarvik
