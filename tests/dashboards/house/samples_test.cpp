#include "core/xml.h"
#include "dashboard/documents/deferred_creation.h"
#include "dashboard/walks/tree_walk.h"
#include "dashboards/dashboard_test.h"
#include "kvml/markup/unknown_component_renderer.h"

namespace sarvik {
namespace {

using Samples = DashboardTest;

TEST_F(Samples, OfTheNavigationFileOpenWithAllTheirPages) {
  const Ref<Xml> navigation = Xml::parse(host.file("kvml/demo.nav"));
  int opened = 0;
  for (const Xml* node : navigation->descendants("node")) {
    const QString ord = node->attribute("ord");
    if (ord.isEmpty()) continue;
    SCOPED_TRACE(qPrintable(ord));
    EXPECT_NO_THROW(open(ord));
    createAllChildrenSync(stage());
    wait(500);
    EXPECT_GT(stage().numChildren(), 0);
    EXPECT_TRUE(traverseAllChildren<UnknownComponentRenderer>(&stage()).empty());
    EXPECT_EQ(clear(), QStringList());
    EXPECT_EQ(std::exchange(errors, {}), QStringList());
    ++opened;
  }
  EXPECT_GT(opened, 0);
}

}  // namespace
}  // namespace sarvik
