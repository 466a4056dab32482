/*
 * Builds the viewer's window and keeps its parts in step. createChildren() wires the stage, the
 * side panel, the launch screen and the bottom menu, and layoutComplete() installs the document
 * navigator before the start is decided. setHost() leads later to initializeManagers(), which must
 * have run before a dashboard can open. Changes of the panel and of the login component end in
 * applyStageVisibility(), which looks at the state of both; keyPressed() moves between menu, panel
 * and login screen by the same states.
 */
#include "viewer/shell/orvalt_viewer_mobile.h"

#include "core/class_builder.h"
#include "core/rest.h"
#include "environment/navigation/document_navigator_viewer.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "platform/heap.h"
#include "platform/page_bridge.h"
#include "platform/system.h"
#include "runtime/application_mode.h"
#include "runtime/settings/settings.h"
#include "toolkit/input/input_events.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"
#include "viewer/controls/labeled_field.h"
#include "viewer/feedback/feedback_form.h"
#include "viewer/hosts/api_initializer_manager.h"
#include "viewer/looks/asset_manager.h"
#include "viewer/shell/diagnostic_row.h"
#include "viewer/shell/launch_screen.h"

namespace sarvik {

KV_REGISTER(OrvaltViewerMobile, Application, "")
    .abstract()  // for documents, which could make a second login screen of their own
    .property("host", &OrvaltViewerMobile::host)
    .property("sarvikArguments",
              [](const OrvaltViewerMobile& viewer) { return Ref(&viewer.sarvikArguments()); })
    .property("svnRevision", [](const OrvaltViewerMobile&) { return OrvaltViewerMobile::svnRevision; })
    .property("sarvikType", [](const OrvaltViewerMobile&) { return SarvikSettings::sarvikType; })
    .property("itemSize",
              [](const OrvaltViewerMobile&) {
                // Only these two density classes have sizes of their own: 320 gives 88 and 160
                // gives 38, while any other, such as 240, gets 54.
                const int density = System::instance().densityClass();
                return density == 320 ? 88 : density == 160 ? 38 : 54;
              })
    .style("backgroundColor", StyleType::Color, 0);

OrvaltViewerMobile::OrvaltViewerMobile() {
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  arguments_->addEventListener("propertyChange"_n, Listener(this, [this](Event&) {
                                 ApplicationMode::startedWithDashboard = arguments_->argumentsSet();
                               }));
  // A launch address outranks the remembered dashboard: with arguments set, restoreLast_ becomes
  // false and decideStart() goes to the login screen.
  store_->addEventListener("lastDashboardInitialized"_n,
                           Listener(this, [this](Event&) { restoreLast_ = !arguments_->argumentsSet(); }));
  addEventListener("creationComplete"_n, {this, &OrvaltViewerMobile::layoutComplete});
  // applyStageVisibility() may have handed the stage container to setResting(), and that must not
  // outlast the window's time on the stage.
  addEventListener("removedFromStage"_n, Listener(this, [](Event&) { setResting(nullptr); }));
}

OrvaltViewerMobile::~OrvaltViewerMobile() {
  if (arguments_->argumentsSet()) ApplicationMode::startedWithDashboard = false;
}

// --- before the first layout ---

void OrvaltViewerMobile::createChildren() {
  Application::createChildren();
  loginComponent_->setPersistenceManager(*store_);
  if (store_->isDamaged()) callLater([this] { reportDamagedStore(); });
  initialiseViewer();
  buildWindow();
  listenToLogins();
  // Any press shows that somebody is there: without start_ the timer in startAgainBehind() neither
  // answers the alert nor repeats the start.
  for (const Name press : {"mouseDown"_n, "keyDown"_n})
    Stage::instance().addEventListener(press, Listener(this, [this](Event&) { start_ = nullptr; }), true);
  releaseMemoryNowAndThen();
}

// defaultApi is read once, while the children are created; a program that wants another type has
// to set it before that.
void OrvaltViewerMobile::initialiseViewer() {
  ApiInitializerManager::defaultApiType = defaultApi;
  AssetManager::instance().chooseFor(defaultApi);
}

void OrvaltViewerMobile::buildWindow() {
  add(psc_);
  psc_->setPercentWidth(100);
  psc_->setPercentHeight(100);
  psc_->setStyleName("carbonCanvas");
  psc_->addEventListener("SarvikStageContainer_contentLoadComplete"_n,
                         {this, &OrvaltViewerMobile::dashboardLoaded});

  add(navigation_);
  navigation_->setClosedWidth(40);
  navigation_->setPanelContent(loginComponent_);
  navigation_->addEventListener("stateChanged"_n, {this, &OrvaltViewerMobile::panelChanged});
  loginComponent_->addEventListener("stateChanged"_n, {this, &OrvaltViewerMobile::applyStageVisibility});

  launchScreen_ = add(make<LaunchScreen>());
  launchScreen_->addEventListener("cancel"_n, {loginComponent_.get(), &NavigationComponent::cancelLogin});

  add(mobileMenu_);
  mobileMenu_->setStyle("bottom"_n, 0);
  mobileMenu_->addEventListener("sendFeedback"_n, {this, &OrvaltViewerMobile::sendFeedback});
  addEventListener("clickMenuButton"_n, {mobileMenu_.get(), &MobileMenu::changePanelState});

  add(makeDiagnosticRow());
}

// --- afterwards ---

void OrvaltViewerMobile::layoutComplete() {
  const auto navigator = make<SarvikDocumentNavigatorViewer>();
  navigator->setSarvikStageContainer(psc_);
  NavigationManagerAdapter::instance().setSarvikDocumentNavigator(navigator);
  // launch() and logIn() set startDecided_ themselves, so a start they have chosen before the
  // first layout is not overruled by decideStart().
  if (!std::exchange(startDecided_, true)) decideStart();
}

void OrvaltViewerMobile::releaseMemoryNowAndThen() {
  constexpr double interval = 5 * 60'000;
  // Each callback arms the next timer after its release, so the first release comes one interval
  // after the start and not at the call.
  Rest::after(interval, this, [this] {
    releaseFreeMemory();
    releaseMemoryNowAndThen();
  });
}

void OrvaltViewerMobile::setHost(const QString& host) {
  assign(host_, host, "host"_n);
  callLater([this] { initializeManagers(); });
}

void OrvaltViewerMobile::initializeManagers() {
  // Without a stage nothing is marked as done, so a later setHost() tries again.
  if (managersInitialized_ || !stage()) return;
  stage()->addEventListener("keyDown"_n, {this, &OrvaltViewerMobile::keyPressed});
  if (PageBridge::instance().available() && !arguments_->argumentsSet()) arguments_->load();
  // Set before the call below, which returns at once without it. A login that succeeded earlier
  // gets its dashboard only now.
  managersInitialized_ = true;
  initDashbloard();
}

void OrvaltViewerMobile::panelChanged() {
  if (navigation_->expanded()) launchScreen_->hide();
  loginComponent_->setActive(navigation_->expanded());
  applyStageVisibility();
}

void OrvaltViewerMobile::applyStageVisibility() {
  // An open panel hides the stage unless the login screen is showing; in both cases the stage
  // rests.
  setShown(*psc_, loginComponent_->isLoginState() || !navigation_->expanded());
  setResting(navigation_->expanded() && stage() ? psc_.get() : nullptr);
  // A screen slides in over its own colour, not over the black that the stage leaves.
  navigation_->setStyle("backgroundColor"_n,
                        loginComponent_->isLoginState() ? Design::night : Design::ground);
  navigation_->setStyle("backgroundAlpha"_n, navigation_->expanded() ? 1 : 0);
}

void OrvaltViewerMobile::keyPressed(KeyboardEvent& event) {
  if (event.isDefaultPrevented() || PopUps::topmostModal()) return;
  const int key = event.keyCode();
  if (key == KeyCode::Menu || (key == 'M' && event.input.modifiers.control))
    return mobileMenu_->changePanelState();
  // After a tap beside the fields nothing has the keys.
  if (key == KeyCode::Enter && navigation_->expanded() && loginComponent_->isLoginState())
    return loginComponent_->loginScreen()->enter();
  // With menu and panel closed, the first press opens the panel, the next goes from the selection
  // to the login screen, and one more is left unhandled for others.
  if (key != KeyCode::Back && key != KeyCode::Escape) return;
  if (mobileMenu_->expanded())
    mobileMenu_->changePanelState();
  else if (!navigation_->expanded())
    navigation_->changePanelState();
  else if (loginComponent_->isViewSelectState())
    loginComponent_->showLogin();
  else
    return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

void OrvaltViewerMobile::sendFeedback() {
  const Ref<SarvikFeedbackForm> form = SarvikFeedbackForm::showFeedBack(false);
  form->fillWindow();
}

}  // namespace sarvik
