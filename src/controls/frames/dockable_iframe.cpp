#include "controls/frames/dockable_iframe.h"

#include "canvas/wrapper/component_container.h"
#include "controls/frame_watchers/dockable_panel_mediator.h"
#include "controls/frames/dockable_iframe_action_dlg.h"
#include "core/class_info.h"
#include "core/listening.h"
#include "core/stored_as.h"
#include "dashboard/metadata/class_features.h"
#include "docking/dragging/dock_manager.h"
#include "docking/panels/panel_events.h"
#include "docking/selection/selection_manager.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "environment/login/auto_login_manager.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

template <class Getter>
static StoredAs storedByPortlet(Getter getter) {
  return {[getter](const Object& portlet) {
    return Value((static_cast<const DockableIFrame&>(portlet).*getter)());
  }};
}

KV_REGISTER(DockableIFrame, IFrame, "com.tolvane.sarvik.components")
    .element("components", "DockableIFrame")
    .element("components", "IFrame")
    .implements<IRelativizable>()
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .feature(MxLabel{"Portlet"})
    .feature(NeverOnCanvas{})
    .feature(ShouldSerializeChildren{false})
    .property("autoLoginType", &BaseIFrame::autoLoginType, &BaseIFrame::setAutoLoginType)
    .changes("autoLoginTypeChange")
    .with(storedByPortlet(&DockableIFrame::storedAutoLoginType))
    .property("auth", &DockableIFrame::shownToken, &DockableIFrame::setAuth)
    .changes("authChange")
    .bindingOnly()
    .with(DocumentPassword::Holder{"source"})
    .property("username", &DockableIFrame::username, &DockableIFrame::setUsername)
    .property("password", &DockableIFrame::password, &DockableIFrame::setPassword)
    .with(storedByPortlet(&DockableIFrame::storedPassword))
    .with(DocumentPassword::Holder{"source"})
    .property("isNativeDomain", &DockableIFrame::isNativeDomain);

DockableIFrame::DockableIFrame() {
  addEventListener("addedToStage"_n, {this, &DockableIFrame::enteredStage});
  addEventListener("removedFromStage"_n, {this, &DockableIFrame::leftStage});
}

void DockableIFrame::enteredStage() {
  const Component* tabs = parent() ? parent()->parent() : nullptr;
  watchPanel(tabs ? dynamic_cast<ClosablePanel*>(tabs->parent()) : nullptr);
  place_ = watch(ctx(), "currentNavOrd", [this](const Value&) { loadSource(source(), resolved(source())); });
}

// --- credentials ---

void DockableIFrame::changeCredentials(void (DocumentCredentials::*set)(const QString&),
                                       const QString& value) {
  const Ref<Object> self(this);
  const DocumentCredentials old = credentials_;
  (credentials_.*set)(value);
  if (!credentials_.token().isEmpty() && credentials_.token() != old.token()) borrowsLogin_ = false;
  if (old.isForeign() != credentials_.isForeign()) loginChanged();
  BaseIFrame::setAuth(credentials_.token());
  if (old.username() != username()) announce("username"_n, old.username(), username());
  if (old.shownPassword() != password()) announce("password"_n, old.shownPassword(), password());
}

// Splitting the token that was made of the two fields would tear a name with a colon apart.
void DockableIFrame::setAuth(const QString& token) {
  if (token != auth()) changeCredentials(&DocumentCredentials::setToken, token);
}

void DockableIFrame::setAutoLoginType(const QString& type) {
  ownLoginType_ = type;
  BaseIFrame::setAutoLoginType(type);
}

bool DockableIFrame::isNativeDomain() const {
  return AutoLoginManager::instance().isNativeAppDomain(source());
}

void DockableIFrame::chooseLogin(const QString& address) {
  AutoLoginManager& logins = AutoLoginManager::instance();
  const bool isNative = logins.isNativeAppDomain(address);
  borrowsLogin_ =
      !isNative && !logins.getAuthForDomain(AutoLoginManager::getDomainFromUrl(address)).isEmpty();
  if (isNative) {
    setAuth({});
    ownLoginType_ = AT_NATIVE_RAZORUD_AX;
  }
  BaseIFrame::setAutoLoginType(borrowsLogin_ ? AT_RAZORUD_AX : ownLoginType_);
}

bool DockableIFrame::needsLogin() const {
  const bool isForAnother =
      !credentials_.token().isEmpty() && credentials_.tokenFor(actualSource()).isEmpty();
  const bool isLockedAway = credentials_.isForeign() || (isForAnother && !borrowsLogin_);
  return !(isLockedAway && autoLoginType() == AT_RAZORUD_AX) && IFrame::needsLogin();
}

QString DockableIFrame::loginToken() const {
  if (!borrowsLogin_ || autoLoginType() != AT_RAZORUD_AX) return IFrame::loginToken();
  return AutoLoginManager::instance().getAuthForDomain(AutoLoginManager::getDomainFromUrl(actualSource()));
}

// --- among docked panels ---

void DockableIFrame::addMediators() {
  IFrame::addMediators();
  addPropertyMediator(make<DockablePanelStateChangeDetectorIFrameVisualPropertyMediator>(*this));
  const Listener restack(this, &DockableIFrame::handleShouldMoveToBackgroundChange);
  SelectionManager::instance().addEventListener("selectionModeChange"_n, restack);
  NavigationManagerAdapter::instance().addEventListener("applicationMode_changed"_n, restack);
}

bool DockableIFrame::updatedShouldShowInBackground() const {
  const DockableSelection selection = DockManager::selection();
  const bool isFree = !selection.canvas || (selection.child && selection.child->contains(this));
  const bool isKiosk =
      NavigationManagerAdapter::instance().applicationMode() == NavigationManagerAdapter::SARVIK_KIOSK;
  return !isFree || isKiosk || IFrame::updatedShouldShowInBackground();
}

void DockableIFrame::watchPanel(ClosablePanel* panel) {
  moveListeners(panel_, panel, {{"titleChanging"_n, {this, &DockableIFrame::titleChanging}}});
  panel_ = panel;
}

void DockableIFrame::titleChanging(TitleChangingEvent& event) {
  const auto* tabs = dynamic_cast<DockableTabNavigator*>(parent() ? parent()->parent() : nullptr);
  const QString title = event.newTitle();
  if (!tabs || tabs->selectedChild() != parent()) return;
  if (!title.startsWith(u"http://") && !title.startsWith(u"file:///")) return;
  event.preventDefault();
  const auto question = make<DockableIFrameActionDlg>();
  question->setNewTitle(title);
  question->ask(this, [this, title](const QString& use) { useTitle(title, use); });
}

void DockableIFrame::useTitle(const QString& title, const QString& use) {
  if (use != u"panelTitle") setSource(title);
  const Ref<ClosablePanel> panel = panel_.get();
  if (use == u"source" || !panel) return;
  watchPanel(nullptr);
  panel->changeTitle(title, true);
  if (stage()) watchPanel(panel);
}

}  // namespace sarvik
