/*
 * Joins the parts of the viewer at its start. Lower layers call through hooks, and here each hook
 * gets the function or factory that answers it, so that those layers need not include the ones
 * above them. The rest sets up the heap, the looks, the menus and the contexts, and decides which
 * objects are hidden from documents. It has to run before anything relies on a hook.
 */
#include "viewer/assembly.h"

#include "canvas/root/kv_absolute_layout_container_view.h"
#include "charts/legend/kv_legend.h"
#include "charts/zoom/cartesian_chart_zoomer.h"
#include "connectors/station/razorud_api.h"
#include "core/hidden_objects.h"
#include "dashboard/clipboard/clipboard.h"
#include "dialogs/device/device_files.h"
#include "dialogs/device/print_dialog.h"
#include "dialogs/menus/kv_context_menu_manager.h"
#include "dialogs/ords/graphic_chooser.h"
#include "editor/describer/describer.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/navigation/navigation_manager_not_visual.h"
#include "environment/notifications/screen_notices.h"
#include "environment/preferences/local_settings.h"
#include "inspector/facade/property_inspector_non_visible.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/contracts/api.h"
#include "platform/heap.h"
#include "registry/component_service.h"
#include "registry/product_namespaces.h"
#include "runtime/texts/sprintf.h"
#include "script/script.h"
#include "stage/graphics/px_include_component.h"
#include "stage/loading/product_documents.h"
#include "stage/stage_container.h"
#include "toolkit/application.h"
#include "toolkit/design/dialog.h"
#include "viewer/looks/looks.h"

namespace sarvik {

namespace {

// The viewer's own screens stand around the stage of the dashboards, with passwords on them, and its dialogs
// before it, with the names of the device's files.
bool isAroundDashboards(const Object& object) {
  // The nearest ancestor of these kinds decides. A dashboard's node meets its stage container
  // before the application around both, and so is not hidden; a dialog's content meets the dialog
  // first, and is. An object that is no node, or stands under none of these, is not hidden.
  for (const Node* node = dynamic_cast<const Node*>(&object); node; node = node->parent()) {
    if (dynamic_cast<const ISarvikStageContainer*>(node)) return false;
    if (dynamic_cast<const Application*>(node) || dynamic_cast<const Dialog*>(node)) return true;
  }
  return false;
}

void installHooks() {
  scriptFormat.install(sarvik::sprintf);
  makeDefaultConnector.install([](const QString& host) { return make<RazorudSarvikAPI>(host); });
  makeCanvas.install([] { return make<KvAbsoluteLayoutContainerView>(); });
  chooseGraphic.install(showGraphicChooser);
  makeStage.install([] { return make<SarvikStageContainer>(); });
  registerContexts.install([] {
    registerProductNamespaces();
    // Called for what its creation does; the result is not needed.
    ComponentService::instance();
  });
  makeChartLegend.install([] { return make<KvLegend>(); });
  enableChartZoom.install(CartesianChartZoomer::attachTo);
  // One object serves all callers, made at the first request. The return type must be written out:
  // without it the lambda would return a copy instead of a reference.
  currentNotices.install([]() -> Notices& {
    static ScreenNotices notices;
    return notices;
  });
  // Hooks such as this one hold a factory: nothing is made until somebody asks, and each request
  // makes a new object.
  makeNavigationManager.install([] { return make<NavigationManagerNotVisual>(); });
  deviceFiles.install(filesByDialogs);
  askWhereToPrint.install(PrintDialog::ask);
  installHeadlessInspector();
  describeSelection.install(Describer::describe);
  clipboardDocuments.install(std::make_unique<ProductDocuments>);
}

}  // namespace

void assembleProgram() {
  static bool isAssembled = false;
  // Marked as done before the work starts, so that a second call, even one from within the first,
  // returns at once.
  if (std::exchange(isAssembled, true)) return;

  prepareHeap();
  // The hooks come before the looks, menus and contexts, so that whatever those steps call through
  // a hook finds it filled.
  installHooks();
  // The rule is handed over as a function and asked per object, so it follows a node that moves to
  // another parent.
  isHiddenFromDocuments = isAroundDashboards;
  installLooks();
  installContextMenus();
  SarvikLocalSettings::instance().setAsyncDeserializationMinSize(200'000);
  NavigationManagerAdapter::instance().registerKVMLContexts();
}

}  // namespace sarvik
