/*
 * Takes a login from the given credentials to an outcome event: a probe settles the host's name, a
 * driver checks the password, and then the user's record is awaited. While this goes on attempt_
 * exists, and the waiting calls are bound to it. commitLogin, fail and cancelLogin call endAttempt
 * before they dispatch, so their listeners find no login in progress. login_ keeps host and user
 * after that, but not the password.
 */
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "environment/users/user_manager_event.h"
#include "live/contracts/base_address.h"
#include "viewer/hosts/api_initializer_manager.h"
#include "viewer/navigation/navigation_component.h"
#include "viewer/navigation/navigation_login_screen.h"

namespace sarvik {

namespace {

// Null when the host has simply said no.
QString messageOfFailure(const QString& reason, const HttpResponse* request) {
  if (request && request->end == HttpResponse::End::Refused)
    return "The connection to the server is not trusted.\n" + request->errorText;
  // The server did answer here, so neither of the network texts below would be true.
  if (request && (request->status == 401 || request->status == 403)) return {};
  if (request)
    return request->errorNumber == HttpResponse::ioError ? NavigationComponent::noResponse
                                                         : "Network problem";
  // Without a response there is only the driver's reason, which gives way to a general text when
  // lastApiNotTested is set.
  return ApiInitializerManager::lastApiNotTested ? "Network or server problem" : reason;
}

}  // namespace

bool NavigationComponent::hasAuthData(const QString& host, const QString& user) const {
  if (!store_) return false;
  // An empty user stands for the first one saved for the host. The test is for null, so a stored
  // password that is empty but not null counts as saved.
  return !store_->getPass(host, user.isEmpty() ? store_->usersOf(host).value(0) : user).isNull();
}

// --- the start ---

void NavigationComponent::externalLogin(Credentials given) {
  if (store_) {
    // The user is settled first, because password and extra parameter are looked up by it. With no
    // saved user, value(0) gives an empty name, which leads to the login screen below.
    if (given.user.isEmpty()) given.user = store_->usersOf(given.host).value(0);
    if (given.password.isEmpty()) given.password = store_->getPass(given.host, given.user);
    if (given.extraParam.isEmpty()) given.extraParam = store_->getExtraParams(given.host, given.user);
  }
  setHost(given.host);
  if (given.user.isEmpty()) return showLogin();
  setUsername(given.user);
  login(given);
}

// The probe comes first: it may tell that the password has to go by HTTPS.
void NavigationComponent::login(const Credentials& credentials) {
  // Has to come before the copy, since it clears login_.password. A login that fails in the checks
  // below leaves loggedIn_ as it was.
  endAttempt();
  login_ = credentials;
  login_.host = ApiInitializerManager::validateHost(login_.host);
  if (withoutScheme(login_.host).isEmpty()) return fail("Enter the name or address of a server.");
  // The host is shown, stored and reported as it stands.
  if (withoutScheme(login_.host).section(u'/', 0, 0).contains(u'@'))
    return fail("Enter the server without a user name or password.");
  attempt_ = make<Object>();
  if (std::exchange(loggedIn_, false)) dispatch("loggedOut"_n);
  updateScreens();
  ApiInitializerManager::whenProbed(login_.host, attempt_, [this](QString host) {
    login_.host = ApiInitializerManager::securedHost(host);
    // Compares with the name that was probed. If the secured name differs and a password is saved
    // under the old one, driverSucceeded saves the login under the new name even with the save
    // option off.
    movesSavedLogin_ = login_.host != host && hasAuthData(host, login_.user);
    if (login_.host != host) setHost(login_.host);
    startDriver();
  });
}

void NavigationComponent::startDriver() {
  constexpr double timeForLogin = 30'000;
  limitAttempt(timeForLogin);
  useSchemeOf(login_.host);
  dispatchEvent(*make<LoginEvent>(LoginEvent::LOGIN_START, login_.host, login_.user, login_.extraParam));
  const QString type = ApiInitializerManager::getApiTypeByHost(login_.host);
  if (type != ApiInitializerManager::RAZORUD) return driver_->login(login_, type);
  stationLogin_->authenticateWithNegativeCallback(
      hostBaseAddress(login_.host) + "/login", login_.user, login_.password, false,
      [this] { driverSucceeded(); }, [this](const HttpResponse* request) { driverFailed({}, request); });
}

// One timer serves both waits: 30 seconds for the driver, then 20 for the user's record. The
// second span includes the pause of 1 second, so the record itself has 19.
void NavigationComponent::limitAttempt(double milliseconds) {
  timeLimit_.cancel();
  timeLimit_ = after(milliseconds, attempt_, [this] { userMissing(); });
}

// --- the outcome ---

void NavigationComponent::driverSucceeded() {
  UserManager& users = UserManager::instance();
  users.setHost(withoutScheme(login_.host));
  users.setLoadCurrentUserNavigation(true);
  NavigationManagerAdapter::instance().setHost(users.host());
  // Stored only now that the driver has accepted the login. The password is still in login_,
  // because endAttempt has not run yet.
  if (store_) {
    store_->setLastDashboardHost(login_.host);
    store_->setLastDashboardUser(login_.user);
    if (movesSavedLogin_ || (loginScreen_ && loginScreen_->saveAuthData()))
      store_->saveAuthData(login_.host, login_.user, login_.password, login_.extraParam);
  }
  constexpr double timeForUser = 20'000, pauseBefore = 1000;
  limitAttempt(timeForUser);
  after(pauseBefore, attempt_, [this, &users] {
    // Both listeners are in place before start(), so an outcome reported at once is heard too.
    users.addEventListener(UserManagerEvent::USER_UPDATED, {this, &NavigationComponent::commitLogin});
    users.addEventListener(UserManagerEvent::USER_FAILED, {this, &NavigationComponent::userMissing});
    users.start();
  });
}

void NavigationComponent::commitLogin() {
  endAttempt();
  loggedIn_ = true;
  updateScreens();
  setUsername(login_.user);  // takes a password that was not saved out of its field
  dispatchEvent(*make<LoginEvent>(LoginEvent::LOGIN_SUCCESS, login_.host, login_.user));
  showSelectView();
}

void NavigationComponent::driverFailed(const QString& reason, const HttpResponse* request) {
  fail(messageOfFailure(reason, request));
}

// A station that was restarted no longer knows the login that is remembered here.
void NavigationComponent::userMissing() {
  // Runs for USER_FAILED and for either time limit. All of them are reported with the noResponse
  // text.
  Authentication::forget(hostBaseAddress(login_.host));
  fail(noResponse);
}

void NavigationComponent::fail(const QString& message) {
  endAttempt();
  if (active() && isLoginState()) loginScreen_->setFocus();
  dispatchEvent(*make<LoginEvent>(LoginEvent::LOGIN_FAIL, login_.host, login_.user, message));
}

void NavigationComponent::cancelLogin() {
  // Without this, a cancel that comes after the outcome would add a second event to a login that
  // has already ended.
  if (!loginInProgress()) return;
  endAttempt();
  if (active() && isLoginState()) loginScreen_->setFocus();
  dispatchEvent(*make<LoginEvent>(LoginEvent::LOGIN_CANCEL, login_.host, login_.user));
}

// May run with no attempt under way, as it does at the start of login() and in logout(). The
// listeners are removed so that a later change of the user's record does not run commitLogin
// again.
void NavigationComponent::endAttempt() {
  driver_->cancel();
  stationLogin_->cancel();
  timeLimit_.cancel();
  attempt_ = nullptr;
  login_.password.clear();
  UserManager& users = UserManager::instance();
  users.cancel();
  users.removeEventListener(UserManagerEvent::USER_UPDATED, {this, &NavigationComponent::commitLogin});
  users.removeEventListener(UserManagerEvent::USER_FAILED, {this, &NavigationComponent::userMissing});
  updateScreens();
  invalidateProperties();  // a host may wait for its check
}

void NavigationComponent::logout() {
  // Cleared before endAttempt, whose updateScreens call then already sees the user as logged out.
  loggedIn_ = false;
  endAttempt();
  setHasOpenedDashboard(false);
  // An empty "nav" document takes the place of the list that belonged to the user.
  listNavigationXml(*make<Xml>("nav"));
  dispatch("loggedOut"_n);
  showLogin();
}

}  // namespace sarvik
