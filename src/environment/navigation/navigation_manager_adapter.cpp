/*
 * Passes navigation requests on to the installed manager and repeats its changes to the listeners
 * of one lasting adapter. Because follow() moves the listener over, those who listen here keep
 * hearing changes when the manager is replaced. Editing calls go to editor_, which is the manager
 * itself if that can edit. The static functions read and rewrite ord texts, or hand a new stage to
 * the editor. ApplicationMode::name is a shared copy of the manager's mode, kept up to date here.
 */
#include "environment/navigation/navigation_manager_adapter.h"

#include <QRegularExpression>

#include "core/class_info.h"
#include "core/listening.h"
#include "environment/navigation/navigation_file.h"
#include "environment/navigation/template_model.h"
#include "runtime/application_mode.h"

namespace sarvik {

KV_REGISTER(NavigationManagerAdapter, Object, "")
    .abstract()
    .property("host", &NavigationManagerAdapter::host, &NavigationManagerAdapter::setHost)
    .changes("host_changed")
    .property("navigationXml", &NavigationManagerAdapter::navigationXml,
              &NavigationManagerAdapter::setNavigationXml)
    .changes("navigationXml_changed")
    .property("sarvikDocumentNavigator", &NavigationManagerAdapter::sarvikDocumentNavigator,
              &NavigationManagerAdapter::setSarvikDocumentNavigator)
    .changes("sarvikDocumentNavigator_changed")
    .property("applicationMode", &NavigationManagerAdapter::applicationMode,
              &NavigationManagerAdapter::setApplicationMode)
    .changes("applicationMode_changed")
    .property("editMode", &NavigationManagerAdapter::editMode)
    .changes("editMode_changed")
    .property("designEnabled", &NavigationManagerAdapter::designEnabled)
    .changes("designEnabled_changed");

NavigationManagerAdapter& NavigationManagerAdapter::instance() {
  static auto& adapter = *make<NavigationManagerAdapter>().leak();
  return adapter;
}

// The hook must be set before the first instance(), and what it calls must not use instance(): the
// static there is still being initialised.
NavigationManagerAdapter::NavigationManagerAdapter() {
  follow(makeNavigationManager());
}

void NavigationManagerAdapter::follow(const Ref<INavigationManager>& manager) {
  // manager_ must still be the former manager here, since the listener is taken from it; on the
  // first call it is none.
  moveListeners(manager_, manager, {{"propertyChange"_n, {this, &NavigationManagerAdapter::managerChanged}}});
  manager_ = manager;
  auto* editor = dynamic_cast<INavigationManagerEditable*>(manager.get());
  // A plain INavigationManagerEditable fills the place when the manager cannot edit, so editor_ is
  // not null and its callers need no check.
  editor_ = editor ? Ref<INavigationManagerEditable>(editor) : make<INavigationManagerEditable>();
  // No change event tells the mode that a manager already has when it is installed, so it is read
  // here. The manager must not be null.
  ApplicationMode::name = manager->applicationMode();
}

void NavigationManagerAdapter::managerChanged(PropertyChangeEvent& event) {
  // Set before the event goes out, so that listeners already find the new mode.
  if (event.property() == "applicationMode"_n) ApplicationMode::name = applicationMode();
  // "host" gives "host_changed", the form that the registration above names in changes().
  const Name type = event.property().text() + "_changed";
  dispatchEvent(*make<PropertyChangeEvent>(type, this, event.property(), event.oldValue(), event.newValue()));
}

// --- names and forms of ords ---

QString NavigationManagerAdapter::getViewName(const QString& ord) {
  // The first form that matches wins: "slot:/A|kvml:Main" gives "Main", "file:/boards/Pump.kvml"
  // gives "Pump", and "slot:/A/Hall" falls to the last form and gives "Hall". An ord without any
  // separator gives "".
  static const QRegularExpression forms[] = {
      QRegularExpression("(?:kvml|view):(.*)$", QRegularExpression::DotMatchesEverythingOption),
      QRegularExpression("/([^/]+)\\.kvml$"), QRegularExpression("[/|:]([^/|:]*)$")};
  for (const QRegularExpression& form : forms)
    if (const auto match = form.match(ord); match.hasMatch()) return match.captured(1);
  return "";
}

QString NavigationManagerAdapter::getViewNameForOpenDashboard(const QString& ord) {
  // Held until the name is read, because the node found is a bare pointer into this tree.
  const Ref<Xml> tree = instance().editor_->currentTreeXML();
  // A part of a node's ord is enough, so the first node that contains it wins. Without a tree,
  // node or name, the name is taken from the ord itself.
  const Xml* node = findNavigationNode(tree, [&](const QString& nodeOrd) { return nodeOrd.contains(ord); });
  const QString name = node ? node->attribute("name") : QString();
  return name.isEmpty() ? getViewName(ord) : name;
}

QString NavigationManagerAdapter::fixOldFormat(const QString& ord) {
  // Names of letters, digits, "_", blanks and "-" match, letters outside ASCII too; an ord with
  // another name stays as it is.
  static const QRegularExpression old("\\|view:([\\w -]+)\\.kvml",
                                      QRegularExpression::UseUnicodePropertiesOption);
  const auto match = old.match(ord);
  if (!match.hasMatch()) return ord;
  // What stands before and after the match is kept: "slot:/A|view:Main.kvml" becomes
  // "slot:/A|kvml:Main".
  return ord.first(match.capturedStart()) + "|kvml:" + match.captured(1) + ord.sliced(match.capturedEnd());
}

// --- new dashboards ---

Ref<ISarvikStageContainer> NavigationManagerAdapter::loadLocalDashboard(const QString& markup,
                                                                        const QString& name) {
  const auto stage = makeStage();
  instance().editor_->loadResourceUIC(*stage, name);
  stage->setMxml(markup);
  return stage;
}

void NavigationManagerAdapter::createNewDashboard(bool withDefaultLayout, const TemplateModel* model) {
  static const QString defaultLayout = R"(<dockable:DockablePanel xmlns:dockable="net.pranto.mx.dockable.*"
    xmlns:gauges="com.tolvane.sarvik.components.gauges.*"
    xmlns:absoluteLayout="com.tolvane.sarvik.components.absoluteLayout.*"
    xmlns:components="com.tolvane.sarvik.components.*" title="Main" backgroundAlpha="0" width="100%" height="100%"
    name="DockablePanel8115" frameless="true" isMainPanel="true">
  <dockable:DockableTabNavigator width="100%" height="100%" selectedIndex="0">
    <gauges:SarvikComponentContainer width="100%" label="Main" height="100%" y="1" backgroundColor="0"
        componentName="Main" instantDockin="true">
      <absoluteLayout:KvAbsoluteLayoutContainer height="100%" width="100%">
        <absoluteLayout:KvAbsoluteLayoutPanel horizontalScrollPolicy="off" verticalScrollPolicy="off"/>
      </absoluteLayout:KvAbsoluteLayoutContainer>
    </gauges:SarvikComponentContainer>
  </dockable:DockableTabNavigator>
  <components:VirtualSarvikContainer id="dashboardPropertyBox"/>
</dockable:DockablePanel>)";
  const auto stage = makeStage();
  // Called for its effect: the property box is made at first use, so the stage has one before any
  // markup arrives.
  stage->propertyBox();
  instance().editor_->loadResourceUIC(*stage, "New View");
  // A model goes before the default layout; with neither, the markup is empty.
  stage->setMxml(model ? model->kvml() : withDefaultLayout ? defaultLayout : QString());
}

}  // namespace sarvik
