#include "core/hook.h"
#include "dashboards/dashboard_test.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/navigation/navigation_manager_not_visual.h"
#include "environment/notifications/screen_notices.h"
#include "inspector/facade/property_inspector_manager.h"
#include "script/script.h"

namespace sarvik {
namespace {

using Assembly = DashboardTest;

TEST_F(Assembly, LeavesNoHookEmpty) {
  EXPECT_EQ(HookBase::empty(), QStringList());

  QString printed;
  Script("printf('%d rows', 3)").run(*make<Record>(), {.print = [&](const QString& text) {
    printed = text;
  }});
  EXPECT_EQ(printed, "3 rows");
}

// Unlike a hook, each of these has a stand-in that would not tell that it was forgotten.
TEST_F(Assembly, InstallsTheServices) {
  EXPECT_TRUE(dynamic_cast<ScreenNotices*>(&Notices::instance()));
  EXPECT_TRUE(dynamic_cast<NavigationManagerNotVisual*>(NavigationManagerAdapter::navigationManager()));
  EXPECT_TRUE(PropertyInspectorManager::propertyInspector());
}

}  // namespace
}  // namespace sarvik
