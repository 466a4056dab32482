#include "stage/includes/include_overlay.h"

#include "environment/navigation/navigation_manager_adapter.h"
#include "runtime/application_mode.h"
#include "runtime/settings/settings.h"
#include "stage/includes/kvml_include.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

KV_REGISTER(IncludeOverlay, Canvas, "com.tolvane.sarvik.components");
KV_REGISTER(KVMLIncludeOverlay, IncludeOverlay, "com.tolvane.sarvik.components")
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

IncludeOverlay::IncludeOverlay() {
  setWidth(400);
  setHeight(300);
  setStyle("backgroundColor"_n, 0xFFFFFFu);
  setStyle("backgroundAlpha"_n, 0.1);
  row_->setStyle("horizontalCenter"_n, 0);
  row_->setStyle("verticalCenter"_n, 0);
  row_->setStyle("backgroundAlpha"_n, 0);
  addChild(row_);
}

Subscription IncludeOverlay::showWhileEditing(Container& include) {
  return watch(&NavigationManagerAdapter::instance(), "applicationMode", [this, &include](const Value&) {
    setVisible(isEditMode());
    comeToTopOf(include);
  });
}

void IncludeOverlay::comeToTopOf(Container& include) {
  if (parent() != &include) include.addChild(this);
  include.setChildIndex(this, include.numChildren() - 1);
}

KVMLIncludeOverlay::KVMLIncludeOverlay() {
  editButton_ = addButton<KVMLInclude>("Edit", editDocumentOf);
  refreshButton_ =
      addButton<KVMLInclude>("Refresh", [](KVMLInclude& include) { include.setForceReload(true); });
  browseButton_ = addButton<KVMLInclude>("Browse", [](KVMLInclude& include) { include.openKVMLFile(); });
}

}  // namespace sarvik
