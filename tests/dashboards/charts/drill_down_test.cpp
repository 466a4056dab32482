/*
 * Checks that drilling down into a value asks its host for the parts and opens them in a new tab
 * beside the widget. A stub host keeps the reply function instead of calling it, so the test
 * decides when the answer comes and what is in it. The new tab holds a test widget whose binder
 * counts the values it is given.
 */
#include "charts/drill_down/drill_down.h"

#include "canvas/binders/logic_binder_base.h"
#include "canvas/wrapper/component_container.h"
#include "dashboard/metadata/class_features.h"
#include "dashboards/dashboard_test.h"
#include "live/contracts/api.h"
#include "live/values/value.h"

namespace sarvik {
namespace {

struct HostWithParts : ISarvikAPI {
  // Until a request arrives, answer stays empty, which is how the test sees that none was made.
  void getDrillDownData(ListReply reply, SarvikValue&) override { answer = std::move(reply); }
  ListReply answer;
};

class CountingBinder : public LogicBinderBase {
 public:
  using LogicBinderBase::LogicBinderBase;
  // The count is above zero after the increment, so the result is true.
  bool bindToData(SarvikValue&) override { return ++bound; }
  int bound = 0;
};

class PartsWidget : public Component {
  KV_OBJECT(PartsWidget)
};
// The feature ties the binder to the widget class, so a wrapper around a PartsWidget gets a
// CountingBinder.
KV_REGISTER(PartsWidget, Component, "test")
    .feature(DataBinder{.makeBinder = binderOf<CountingBinder>(), .defaultStringProperty = "toolTip"});

using DrillDown = DashboardTest;

TEST_F(DrillDown, OpensThePartsOfAValueInATabBesideItsWidget) {
  show(
      document(R"(<dockable:DockablePanel width="100%" height="100%"><dockable:DockableTabNavigator id="tabs">
      <components:SarvikComponentContainer><components:KvBoundLabel id="widget"/></components:SarvikComponentContainer>
      </dockable:DockableTabNavigator></dockable:DockablePanel>)"));
  const auto meters = make<HostWithParts>();
  SarvikAPI::registerAPIInstance("meters", meters);
  const auto value = make<SarvikValue>();
  value->setDataDefinition(make<SarvikDataDefinition>());
  // The same name as in the registration above, which leads the request to the stub.
  value->dataDefinition()->setHost("meters");
  auto& tabs = find<Container>("tabs");

  // A number is no SarvikValue, so no request may reach the host.
  chartDrillDown(find("widget"), 5, PartsWidget::staticClass(), false);
  EXPECT_FALSE(meters->answer) << "that is no value";
  chartDrillDown(find("widget"), value, PartsWidget::staticClass(), false);
  // An empty answer must leave the single tab as it is.
  meters->answer(make<ObservableList>());
  EXPECT_EQ(tabs.numChildren(), 1) << "it has no parts";

  // The kept reply is called again, now with one part, so one tab is added and its binder is given
  // one value.
  meters->answer(make<ObservableList>(std::vector<Value>{value->clone()}));
  ASSERT_EQ(tabs.numChildren(), 2);
  auto& opened = dynamic_cast<SarvikComponentContainer&>(*tabs.getChildAt(1));
  EXPECT_TRUE(dynamic_cast<PartsWidget*>(opened.chart()));
  EXPECT_TRUE(opened.label().endsWith(" Break-apart"));
  EXPECT_EQ(dynamic_cast<CountingBinder&>(*opened.binder()).bound, 1);
  // The registration is static and would otherwise outlast this test.
  SarvikAPI::unregisterAPIInstance("meters");
}

}  // namespace
}  // namespace sarvik
