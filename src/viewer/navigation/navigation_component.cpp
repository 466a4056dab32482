/*
 * Leads the user from the login to the choice of a dashboard, over the launch picture. The states
 * make their screens when they are needed, so host, user name and labels are kept here and handed
 * on by updateScreens() and commitProperties() once a screen exists. Events of the driver end or
 * fail a login, and events of the screens call the methods here or are passed on to the owner. The
 * list of dashboards comes from NavigationManagerAdapter and is held in dashboards_, which the
 * selection screen shows level by level.
 */
#include "viewer/navigation/navigation_component.h"

#include "core/class_builder.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "platform/system.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"
#include "viewer/hosts/api_initializer_manager.h"
#include "viewer/looks/asset_manager.h"
#include "viewer/looks/splash_screen_image.h"
#include "viewer/navigation/navigation_login_screen.h"
#include "viewer/selection/navigation_select_view_screen.h"

namespace sarvik {

KV_REGISTER(NavigationComponent, Container, "")
    .abstract()  // for documents
    .member("extraParamLabel")
    .changes("extraParamLabelChanged")
    .readOnly()
    .member("minContentSize")
    .changes("minContentSizeChanged")
    .property("contentFontSize", &NavigationComponent::contentFontSize)
    .inheritedStyle("backgroundImageTile", StyleType::Object);

NavigationComponent::NavigationComponent() {
  setPercentWidth(100);
  setPercentHeight(100);
  setMinWidth(0);
  setMinHeight(0);
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  // Added first, so that the screens lie above it.
  add(make<CobbrelSplashScreenImage>());
  // The states get functions that make the screens. Until one has run, its pointer here is null,
  // hence the checks in the methods below.
  state("login").add(this, [this] { return makeLoginScreen(); });
  state("selectView").add(this, [this] { return makeSelectScreen(); });

  driver_->addEventListener(LoginEvent::LOGIN_SUCCESS, {this, &NavigationComponent::driverSucceeded});
  driver_->addEventListener(LoginEvent::LOGIN_FAIL, Listener(this, [this](Event& event) {
                              const auto& failure = static_cast<LoginEvent&>(event);
                              // The pointer leads into the event and is good for the length of
                              // this call.
                              driverFailed(failure.params,
                                           failure.failedRequest ? &*failure.failedRequest : nullptr);
                            }));
}

void NavigationComponent::createChildren() {
  Container::createChildren();
  NavigationManagerAdapter::instance().addEventListener("navigationXml_changed"_n,
                                                        {this, &NavigationComponent::navigationXmlChanged});
}

void NavigationComponent::setPersistenceManager(PersistenceManager& store) {
  store_ = &store;
  store.init();
  // The store may come before or after the login screen. In the first case makeLoginScreen() hands
  // it over.
  if (loginScreen_) loginScreen_->setPersistenceManager(store_);
}

// --- the screens ---

double NavigationComponent::contentFontSize() const {
  // Class 320 gives 54 and class 160 gives 18; any other gives 24.
  const int density = System::instance().densityClass();
  return density == 320 ? 54 : density == 160 ? 18 : 24;
}

Ref<Node> NavigationComponent::makeLoginScreen() {
  const auto screen = make<NavigationLoginScreen>();
  // Set before the listeners are added, because their actions read the fields through this member.
  loginScreen_ = screen;
  screen->setPersistenceManager(store_);
  screen->setKvLogoSourceBig(AssetManager::instance().getResource(AssetManager::KV_NAV_LOGO_BIG));
  screen->setKvLogoSourceSmall(AssetManager::instance().getResource(AssetManager::KV_NAV_LOGO_SMALL));
  auto on = [&](Name event, std::function<void()> action) {
    screen->addEventListener(event, Listener(this, [action = std::move(action)](Event&) { action(); }));
  };
  on(LoginEvent::LOGIN_START, [this] {
    login({loginScreen_->host(), loginScreen_->username(), loginScreen_->password(),
           loginScreen_->extraParam()});
  });
  on(LoginEvent::LOGIN_CANCEL, [this] { cancelLogin(); });
  on(LoginEvent::LOGOUT_START, [this] { logout(); });
  on("showList"_n, [this] { showSelectView(); });
  // The host goes through setHost() and comes back to the field in its validated form. The user
  // name below is just stored, so the field is not written to while someone types.
  on("hostChanged"_n, [this] { setHost(loginScreen_->host()); });
  on("usernameChanged"_n, [this] { username_ = loginScreen_->username(); });
  screen->addEventListener(LoginEvent::LOGIN_HOST_SET, {this, &NavigationComponent::hostSet});
  // Catches up on what was set before the screen existed; the commit that is asked for next brings
  // the host and the user name.
  updateScreens();
  invalidateProperties();
  return screen;
}

Ref<Node> NavigationComponent::makeSelectScreen() {
  const auto screen = make<NavigationSelectViewScreen>();
  selectScreen_ = screen;
  screen->setKvLogoSourceSmall(AssetManager::instance().getResource(AssetManager::KV_NAV_LOGO_SMALL));
  screen->addEventListener(ViewerNavigationEvent::ORD_CHANGED, {this, &NavigationComponent::nodeChosen});
  // Going back from the list of dashboards means logging out.
  screen->addEventListener("back"_n, {this, &NavigationComponent::logout});
  screen->addEventListener(
      LoginEvent::LOGIN_CANCEL, Listener(this, [this](Event&) {
        dispatchEvent(*make<ViewerNavigationEvent>(ViewerNavigationEvent::ORD_CHANGE_CANCEL));
      }));
  updateScreens();
  showLevel();
  return screen;
}

void NavigationComponent::updateScreens() {
  if (selectScreen_) {
    selectScreen_->setHasOpenedDashboard(hasOpenedDashboard());
    selectScreen_->setMinContentSize(minContentSize());
  }
  if (!loginScreen_) return;
  loginScreen_->setMinContentSize(minContentSize());
  loginScreen_->setLoginInProgress(loginInProgress());
  loginScreen_->setLoggedIn(loggedIn_);
  loginScreen_->setExtraParamLabel(extraParamLabel());
  // The extra field is shown just when it has a label, which checkHost() decides.
  loginScreen_->setShowExtraParam(!extraParamLabel().isEmpty());
}

void NavigationComponent::setHost(const QString& host) {
  host_ = ApiInitializerManager::validateHost(host);
  hostChanged_ = true;
  invalidateProperties();
}

void NavigationComponent::setUsername(const QString& username) {
  username_ = username;
  // An empty name is stored but not sent to the login screen, so it does not clear the field.
  usernameChanged_ = !username.isEmpty();
  invalidateProperties();
}

void NavigationComponent::commitProperties() {
  Container::commitProperties();
  // The screen is tested before the flag is taken back. Without a screen the flag stays set, and
  // the host is delivered by a later commit.
  if (loginScreen_ && std::exchange(hostChanged_, false)) loginScreen_->setHost(host_);
  if (loginScreen_ && std::exchange(usernameChanged_, false)) loginScreen_->setUsername(username_);
  // During a login the host is left waiting in hostToCheck_ and is checked by a commit after it.
  // Taking it out empties the member, so one host is not checked twice.
  if (!loginInProgress() && !hostToCheck_.isEmpty()) checkHost(std::exchange(hostToCheck_, {}));
}

void NavigationComponent::hostSet(LoginEvent& event) {
  dispatchEvent(*event.clone());
  hostToCheck_ = ApiInitializerManager::validateHost(event.host);
  invalidateProperties();
}

void NavigationComponent::checkHost(const QString& host) {
  // The type may be known at once or still be PENDING. In the second case the label stays as it
  // is, and the probe's answer calls this method again with the host that it found.
  const QString type = ApiInitializerManager::testApiTypeByHost(
      host, this, [this](const QString& probed) { checkHost(probed); });
  if (type != ApiInitializerManager::PENDING)
    setExtraParamLabel(type == ApiInitializerManager::EEM ? "Data Server" : "");
}

// --- states ---

void NavigationComponent::showScreen(const QString& state) {
  // The state is remembered even while the component is not active, so that showLast() can return
  // to it; the store hears of it just while it is active.
  lastState_ = state;
  if (active() && store_) store_->setLastDashboardState(state);
  // The focus is given up before the change, or it would stay in a screen that leaves.
  if (state != currentState() && contains(Stage::instance().focus())) Stage::instance().setFocus(nullptr);
  setCurrentState(state);
  // Put off until the new screen is in place.
  callLater([this] { focusScreen(); });
}

void NavigationComponent::focusScreen() {
  // Leaves the focus alone while a modal pop-up is open or when a field in here already has it.
  if (!active() || PopUps::topmostModal() || contains(Stage::instance().focus())) return;
  if (isLoginState()) loginScreen_->setFocus();
  if (isViewSelectState()) selectScreen_->setFocus();
}

// Leaves the launch picture alone on view. lastState_ is not touched, so showLast() still knows
// where to go back to.
void NavigationComponent::showInitial() {
  if (store_) store_->setLastDashboardState("");
  if (contains(Stage::instance().focus())) Stage::instance().setFocus(nullptr);
  setCurrentState("");
}

void NavigationComponent::showLast() {
  // The remembered screen goes first; without one, being logged in decides between the list and
  // the login.
  showScreen(!lastState_.isEmpty() ? lastState_ : loggedIn_ ? "selectView" : "login");
}

void NavigationComponent::followPanel() {
  if (active()) return showLast();
  showInitial();
}

// --- the dashboards ---

void NavigationComponent::navigationXmlChanged() {
  // Without a file the former list stays.
  if (const Ref<Xml> file = NavigationManagerAdapter::instance().navigationXml()) listNavigationXml(*file);
}

void NavigationComponent::listNavigationXml(const Xml& file) {
  // The screen was given a pointer to the node list, so it is emptied before the nodes are
  // replaced.
  if (selectScreen_) selectScreen_->clear();
  dashboards_.setNavigationXml(file);
  showLevel();
}

void NavigationComponent::showLevel() {
  // Without a screen there is nothing to show yet; makeSelectScreen() calls this again when it
  // makes one.
  if (!selectScreen_) return;
  selectScreen_->setNodeList(&dashboards_.nodeList());
  if (dashboards_.currentNode()) selectScreen_->setCurrentNode(*dashboards_.currentNode());
}

void NavigationComponent::nodeChosen(ViewerNavigationEvent& event) {
  // An ord means that a dashboard was chosen, and a copy of the event goes to the owner. Without
  // one the choice is a node to look into, so its level is listed, unless it is the one already
  // shown.
  if (!event.ord.isEmpty()) {
    dispatchEvent(*event.clone());
  } else if (selectScreen_->selectedView() != dashboards_.currentNode()) {
    dashboards_.list(*selectScreen_->selectedView());
    showLevel();
    callLater([this] { focusScreen(); });
  }
}

}  // namespace sarvik
