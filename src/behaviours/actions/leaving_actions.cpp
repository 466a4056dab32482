/*
 * Carries out three actions that take the user away from the dashboard: removing its stage,
 * logging out of its host and reloading the web page. Each does its whole work in execute and
 * returns without effect where its surroundings do not fit.
 */
#include "behaviours/actions/leaving_actions.h"

#include "core/class_info.h"
#include "dashboard/walks/parent_search.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/navigation/navigation_manager_not_visual.h"
#include "live/contracts/api.h"
#include "live/ords/runtime_context_manager.h"
#include "platform/page_bridge.h"
#include "runtime/application_mode.h"

namespace sarvik {

KV_REGISTER(CloseDashboardAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "CloseDashboardAction")
    .feature(ActionName{"Close Dashboard"});

KV_REGISTER(LogoutAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "LogoutAction")
    .feature(ActionName{"Logout"});

KV_REGISTER(RefreshBrowserAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "RefreshBrowserAction")
    .feature(ActionName{"Refresh Browser"});

void CloseDashboardAction::execute(Event*, bool) {
  // Nothing is closed while designing, nor under a manager that is not visual.
  if (NavigationManagerAdapter::instance().designEnabled() ||
      dynamic_cast<NavigationManagerNotVisual*>(NavigationManagerAdapter::navigationManager()))
    return;
  // The reference keeps the stage alive while its parent lets go of it, since this action lies
  // inside it.
  const Ref<ISarvikStageContainer> stage = findParentOfType<ISarvikStageContainer>(this);
  if (auto* parent = stage ? dynamic_cast<Container*>(stage->parent()) : nullptr) parent->removeChild(stage);
}

void LogoutAction::execute(Event*, bool) {
  const SarvikRuntimeContext* context = SarvikRuntimeContextManager::getContextForObject(this);
  // Without a context there is no host to log out of.
  if (!context) return;
  const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(context->host());
  // Only in viewer mode is a stage looked for. If one is found, its ord and pending properties go
  // along with the logout; otherwise the connector logs out without them.
  const auto* stage = isViewerMode() ? findParentOfType<ISarvikStageContainer>(this) : nullptr;
  if (!stage) return connector->logout();
  connector->logout(stage->ord(), stage->pendingProperties());
}

void RefreshBrowserAction::execute(Event*, bool) {
  if (isViewerMode() && PageBridge::instance().available())
    PageBridge::instance().evaluate(QStringLiteral("location.reload(true)"));
}

}  // namespace sarvik
