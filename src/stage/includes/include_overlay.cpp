#include "stage/includes/include_overlay.h"

#include "dashboard/walks/parent_search.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "runtime/settings/settings.h"
#include "stage/includes/kvml_include.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

KV_REGISTER(KVMLIncludeOverlay, Canvas, "com.tolvane.sarvik.components")
    .property("editButton", &KVMLIncludeOverlay::editButton)
    .property("refreshButton", &KVMLIncludeOverlay::refreshButton)
    .property("browseButton", &KVMLIncludeOverlay::browseButton);

static void editDocumentOf(KVMLInclude& include) {
  if (include.ord().startsWith(u"http")) {
    Alert::show(
        {.text = QStringLiteral("Sorry, It's impossible now to edit external document. We're working on it."),
         .title = SarvikSettings::sarvikName});
    return;
  }
  NavigationManagerAdapter& navigation = NavigationManagerAdapter::instance();
  const QString ord = include.absoluteNodeOrd();
  const QString name = NavigationManagerAdapter::getViewName(ord);
  const Ref<Container> opened =
      navigation.loadResource(ord, name.isEmpty() ? QStringLiteral("Document") : name);
  if (opened && navigation.sarvikDocumentNavigator())
    navigation.sarvikDocumentNavigator()->setSelectedChild(opened);
}

KVMLIncludeOverlay::KVMLIncludeOverlay() {
  setWidth(400);
  setHeight(300);
  setStyle("backgroundColor"_n, 0xFFFFFFu);
  setStyle("backgroundAlpha"_n, 0.1);
  HBox& row = *add(make<HBox>());
  row.setStyle("horizontalCenter"_n, 0);
  row.setStyle("verticalCenter"_n, 0);
  row.setStyle("backgroundAlpha"_n, 0);
  editButton_ = addButton(row, "Edit", editDocumentOf);
  refreshButton_ = addButton(row, "Refresh", [](KVMLInclude& include) { include.setForceReload(true); });
  browseButton_ = addButton(row, "Browse", [](KVMLInclude& include) { include.openKVMLFile(); });
}

Button* KVMLIncludeOverlay::addButton(Container& row, const QString& label, void (*act)(KVMLInclude&)) {
  Button* button = row.add(make<Button>());
  button->setLabel(label);
  button->addEventListener("click"_n, Listener(this, [this, act](Event&) {
                             if (const Ref<KVMLInclude> include = findParentOrOwnerOfType<KVMLInclude>(this))
                               act(*include);
                           }));
  return button;
}

}  // namespace sarvik
