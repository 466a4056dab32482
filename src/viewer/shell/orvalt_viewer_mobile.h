#pragma once

#include "runtime/settings/persistence_manager.h"
#include "stage/stage_container.h"
#include "toolkit/application.h"
#include "viewer/arguments/arguments.h"
#include "viewer/navigation/navigation_component.h"
#include "viewer/shell/launch_screen.h"
#include "viewer/shell/mobile_menu.h"
#include "viewer/shell/navigation_panel.h"

namespace sarvik {

class Alert;
class KeyboardEvent;

// The viewer's window: the stage of the dashboards under the side panel and the bottom menu. It turns a
// start, a launch address, a login and a choice into an open dashboard, and remembers that for the next
// start.
//
// It needs assembleProgram(), and begins to work when it is given to Application::open().
class OrvaltViewerMobile : public Application {
  KV_OBJECT(OrvaltViewerMobile)

 public:
  static inline QString defaultApi = QStringLiteral("cobbrel");  // the type of hosts that do not tell theirs
  static inline const QString version = QStringLiteral("1.0.14");
  static inline const QString svnRevision = QStringLiteral("13227");

  OrvaltViewerMobile();
  ~OrvaltViewerMobile() override;

  // Both take the place of what the program would do at its start, when they are called before that.
  void launch(const QString& address);         // "orvalt://..."; another text is refused with an alert
  void logIn(const Credentials& credentials);  // without a password the login screen asks for it
  // Calls either or both, and again as long as the host is away and nobody is there.
  void startWith(const std::function<void()>& start);

  const QString& host() const { return host_; }  // whose dashboards are shown, as the login named it
  SarvikInvokerArguments& sarvikArguments() const { return *arguments_; }
  PersistenceManager& persistenceManager() const { return *store_; }
  SarvikStageContainer& psc() const { return *psc_; }
  NavigationPanel& navigation() const { return *navigation_; }
  NavigationComponent& loginComponent() const { return *loginComponent_; }
  MobileMenu& mobileMenu() const { return *mobileMenu_; }

 protected:
  void createChildren() override;

 private:
  // --- start-up ---
  void initialiseViewer();
  void buildWindow();
  void listenToLogins();
  void layoutComplete();
  void setHost(const QString& host);
  void initializeManagers();
  void panelChanged();
  void applyStageVisibility();
  void keyPressed(KeyboardEvent& event);
  void sendFeedback();
  void releaseMemoryNowAndThen();

  // --- from a login to a dashboard ---
  void decideStart();
  void reportDamagedStore();
  Alert* warn(const QString& title, const QString& text);
  void startAgainBehind(Alert& alert);
  QString knownAs(const QString& host) const;
  void loadDashboard(const QString& host, const QString& ord, const QString& username = {});
  void loginToHost(bool automatic, const QString& username = {});
  void endWaitingForLogin();
  void showLoginScreen();
  void onLoginStart(LoginEvent& event);
  void onAnyLogin(LoginEvent& event);
  void onLoginSuccess(LoginEvent& event);
  void onLoginCancel();
  void onLoginFail(LoginEvent& event);
  void onLoggedOut();
  void onLeft();
  void checkDefaultDashboardHelper(LoginEvent& event);
  void checkDefaultDashboard();
  void onOrdChanged(ViewerNavigationEvent& event);
  void openDashboard(const QString& server, const QString& ord);
  void initDashbloard(const QString& ord = {});
  void dashboardLoaded();

  const Ref<SarvikInvokerArguments> arguments_ = make<SarvikInvokerArguments>();
  const Ref<PersistenceManager> store_ = make<PersistenceManager>();
  const Ref<SarvikStageContainer> psc_ = make<SarvikStageContainer>();
  const Ref<NavigationPanel> navigation_ = make<NavigationPanel>();
  const Ref<NavigationComponent> loginComponent_ = make<NavigationComponent>();
  const Ref<MobileMenu> mobileMenu_ = make<MobileMenu>();
  Ref<LaunchScreen> launchScreen_;

  QString host_;
  std::function<void()> start_;  // until a login succeeds or somebody is there
  bool startDecided_ = false;
  bool managersInitialized_ = false;
  bool restoreLast_ = false;      // the store holds a dashboard to begin with
  bool authentificated_ = false;  // nothing opens before
  bool checkDefault_ = true;      // the next login opens the user's default dashboard
};

}  // namespace sarvik
