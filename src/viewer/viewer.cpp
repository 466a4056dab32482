/*
 * Puts a panel with the login form and the dashboard list beside the stage, and leads from one to
 * the other. A successful login gives the host to the user manager, the navigation manager and the
 * stage, then starts the user manager. When the navigation file arrives, it fills the list, the
 * form gives way, and the first dashboard opens if the stage has none. A choice in the list goes
 * through chosen() to open(), which hands the ord to the stage.
 */
#include "viewer/viewer.h"

#include "environment/navigation/document_navigator_viewer.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/navigation/navigation_manager_not_visual.h"
#include "environment/users/user_manager.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

namespace {

constexpr uint32_t panelColor = 0x26343D, panelText = 0xDCE5E9, stageColor = 0xF4F6F8;

void defineStyles() {
  StyleSheet& sheet = StyleSheet::instance();
  auto define = [&](const char* selector, std::initializer_list<std::pair<Name, Value>> styles) {
    for (const auto& [name, value] : styles) sheet.declaration(selector).setStyle(name, value);
  };
  define(".viewerPanel", {{"backgroundColor"_n, panelColor},
                          {"color"_n, panelText},
                          {"fontSize"_n, 14},
                          {"verticalGap"_n, 16},
                          {"paddingLeft"_n, 20},
                          {"paddingRight"_n, 20},
                          {"paddingTop"_n, 24},
                          {"paddingBottom"_n, 20}});
  define(".viewerTitle", {{"fontSize"_n, 20}, {"fontWeight"_n, "bold"}, {"color"_n, 0xFFFFFF}});
  define(".viewerForm", {{"verticalGap"_n, 8}});
}

// Dashboards in the order of the navigation file, folders opened.
void addDashboards(const Xml& node, ObservableList& list) {
  // A node is listed before its children. A folder without an ord gets no entry itself, but its
  // dashboards are still listed: folder F with A and B gives A, B.
  for (Xml* child : node.elements("node")) {
    const QString ord = child->attribute("ord");
    if (!ord.isEmpty())
      list.addItem(make<Record>(
          std::initializer_list<MemberMap::Entry>{{"label"_n, child->attribute("name")}, {"ord"_n, ord}}));
    addDashboards(*child, list);
  }
}

}  // namespace

Viewer::Viewer() {
  defineStyles();
  setPercentWidth(100);
  setPercentHeight(100);
  setStyle("horizontalGap"_n, 0);

  panel_ = add(make<VBox>());
  panel_->setStyleName("viewerPanel");
  panel_->setWidth(280);
  panel_->setPercentHeight(100);
  Label* title = panel_->add(make<Label>());
  title->setText("Sarvik Viewer");
  title->setStyleName("viewerTitle");
  login_ = panel_->add(make<LoginForm>());
  login_->addEventListener("loginSuccess"_n, {this, &Viewer::loggedIn});
  dashboards_ = panel_->add(make<TouchList>());
  dashboards_->setLabelField("label");
  dashboards_->setStyle("color"_n, panelColor);
  dashboards_->setPercentWidth(100);
  dashboards_->setPercentHeight(100);
  dashboards_->setVisible(false);
  dashboards_->addEventListener("itemChosen"_n, {this, &Viewer::chosen});

  stage_ = makeStage();
  stage_->setPercentWidth(100);
  stage_->setPercentHeight(100);
  stage_->setStyle("backgroundColor"_n, stageColor);
  addChild(stage_);

  const auto navigator = make<SarvikDocumentNavigatorViewer>();
  navigator->setSarvikStageContainer(stage_);
  NavigationManagerAdapter::instance().setSarvikDocumentNavigator(navigator);
  NavigationManagerAdapter::instance().addEventListener("navigationXml_changed"_n,
                                                        {this, &Viewer::navigationArrived});
}

void Viewer::loggedIn() {
  // The host goes to all three before start(), so that what start() sets off finds it in place.
  UserManager::instance().setHost(login_->host());
  NavigationManagerAdapter::instance().setHost(login_->host());
  stage_->setHost(login_->host());
  UserManager::instance().start();
}

void Viewer::navigationArrived() {
  const Ref<Xml> file = NavigationManagerAdapter::instance().navigationXml();
  // Without a file the login form stays as it is and the list stays hidden.
  if (!file) return;
  auto list = make<ObservableList>();
  addDashboards(*file, *list);
  dashboards_->setDataProvider(list);
  dashboards_->setVisible(true);
  login_->setVisible(false);
  // Invisible alone, the form would still take up room above the list.
  login_->setIncludeInLayout(false);
  // A navigation file that arrives again fills the list anew but leaves an opened dashboard alone.
  // An empty list opens nothing.
  if (stage_->ord().isEmpty() && list->length() > 0) {
    dashboards_->setSelectedItem(list->getItemAt(0));
    chosen();
  }
}

void Viewer::chosen() {
  // Without a selected item object() is null and the stage keeps its dashboard.
  if (Object* item = dashboards_->selectedItem().object()) open(item->get("ord"_n).toText());
}

void Viewer::open(const QString& ord) {
  stage_->setOrd(ord);
}

}  // namespace sarvik
