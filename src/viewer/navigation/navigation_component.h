#pragma once

#include "connectors/station/kv_authentification.h"
#include "core/clock.h"
#include "runtime/settings/persistence_manager.h"
#include "toolkit/container.h"
#include "viewer/hosts/navigation_events.h"
#include "viewer/hosts/orvalt_login.h"
#include "viewer/navigation/navigation_login_screen.h"
#include "viewer/selection/dashboard_list.h"
#include "viewer/selection/navigation_select_view_screen.h"

namespace sarvik {

// The content of the side panel. It runs the login and the choice of a dashboard, and is in one of three
// states: "" (no screen), "login" and "selectView".
//
// A login ends with one of "loginSuccess", "loginFail" and "loginCancel". Before its driver starts,
// "loginStart" has the application register the host's connector. "ordChanged" names a chosen dashboard,
// "ordChangeCancel" tells that the user leaves without one.
class NavigationComponent : public Container {
  KV_OBJECT(NavigationComponent)
  KV_MEMBER_THEN(bool, active, setActive, followPanel, false)  // the side panel is open
  KV_MEMBER_THEN(bool, hasOpenedDashboard, setHasOpenedDashboard, updateScreens, false)
  KV_MEMBER_THEN(QString, extraParamLabel, setExtraParamLabel, updateScreens, "")
  KV_MEMBER_THEN(double, minContentSize, setMinContentSize, updateScreens, 30)

 public:
  NavigationComponent();

  void setPersistenceManager(PersistenceManager& store);  // and reads it
  // For the login screen.
  const QString& host() const { return host_; }
  void setHost(const QString& host);
  const QString& username() const { return username_; }
  void setUsername(const QString& username);

  // In the device's pixels. The screens do not need it: the window's density scales their texts.
  double contentFontSize() const;

  // --- states ---
  void showLogin() { showScreen("login"); }
  void showSelectView() { showScreen("selectView"); }
  void showInitial();
  void showLast();
  void focusScreen();  // unless something on it has the keys
  bool isLoginState() const { return currentState() == u"login"; }
  bool isViewSelectState() const { return currentState() == u"selectView"; }
  bool loadLastDashboard() const { return store_ && store_->lastDashboardState().isEmpty(); }

  // None before they were first shown.
  NavigationLoginScreen* loginScreen() const { return loginScreen_; }
  NavigationSelectViewScreen* selectScreen() const { return selectScreen_; }

  // --- logging in ---
  static inline const QString noResponse = QStringLiteral("Server doesn't respond.");  // a failure's text
  // What is not given comes from the host's saved login; without a user the login screen is shown.
  void externalLogin(Credentials credentials);
  void cancelLogin();
  void logout();  // tells the server nothing
  bool hasAuthData(const QString& host, const QString& user = {}) const;
  bool loginInProgress() const { return attempt_; }  // until the user's record is there
  bool loggedIn() const { return loggedIn_; }
  const QString& loginHost() const { return login_.host; }  // of the latest login

 protected:
  void createChildren() override;
  void commitProperties() override;

 private:
  Ref<Node> makeLoginScreen();
  Ref<Node> makeSelectScreen();
  void updateScreens();
  void showScreen(const QString& state);
  void followPanel();
  void hostSet(LoginEvent& event);
  void checkHost(const QString& host);

  void navigationXmlChanged();
  void listNavigationXml(const Xml& file);
  void showLevel();
  void nodeChosen(ViewerNavigationEvent& event);

  void login(const Credentials& credentials);
  void startDriver();
  void limitAttempt(double milliseconds);
  void driverSucceeded();
  void driverFailed(const QString& reason, const HttpResponse* request);
  void commitLogin();
  void userMissing();
  void fail(const QString& message);
  void endAttempt();

  Ref<PersistenceManager> store_;
  Ref<NavigationLoginScreen> loginScreen_;
  Ref<NavigationSelectViewScreen> selectScreen_;
  QString lastState_;
  QString host_, username_;
  bool hostChanged_ = false, usernameChanged_ = false;
  QString hostToCheck_;
  DashboardList dashboards_;

  const Ref<OrvaltLogin> driver_ = make<OrvaltLogin>();
  const Ref<KvAuthentification> stationLogin_ = make<KvAuthentification>();
  Credentials login_;
  bool movesSavedLogin_ = false;  // to the host's secure name
  Ref<Object> attempt_;           // hears what belongs to the login under way
  PendingCall timeLimit_;
  bool loggedIn_ = false;
};

}  // namespace sarvik
