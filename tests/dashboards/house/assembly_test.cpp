/*
 * Checks that no hook is left empty, and that a script's printf formats its text and hands it to
 * the given print function.
 */
#include "core/hook.h"
#include "dashboards/dashboard_test.h"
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

}  // namespace
}  // namespace sarvik
