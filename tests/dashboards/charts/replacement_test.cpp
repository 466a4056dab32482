/*
 * Swaps a chart for one of another kind through the property inspector, and opens the parts of a
 * column by a double tap. The constructor shows a column chart in a tab and binds the power of two
 * tenants to its wrapper. wrapper() and chart() look up the current objects at each call, since a
 * replacement puts another chart into the wrapper and a drill-down adds a tab. shown() sums up the
 * outcome as class name and number of items.
 */
#include "canvas/editing/chart_replacement.h"
#include "canvas/wrapper/component_container.h"
#include "dashboards/charts/chart_widget_test.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/contracts/api.h"
#include "live/ords/runtime_context.h"
#include "live/values/value.h"

namespace sarvik {
namespace {

// A column chart in a tab, with the power of two tenants.
struct ChartInATab : ChartWidgetTest {
  // The two values are part of the document, so tests can reach them by id, and are bound once the
  // wrapper exists.
  ChartInATab() {
    QString values;
    for (const QString tenant : {"Tenant101", "Tenant102"})
      values += QString(R"(<datatypes:SarvikValue id="%1">%2</datatypes:SarvikValue>)")
                    .arg(tenant, point("/Meters/" + tenant, "Power"));
    show(document(R"(<dockable:DockablePanel width="100%" height="100%">)" + values +
                  R"(<dockable:DockableTabNavigator id="tabs" width="100%" height="100%">
        <components:SarvikComponentContainer label="Power"><components:KvColumnChart width="100%" height="100%"/>
        </components:SarvikComponentContainer></dockable:DockableTabNavigator></dockable:DockablePanel>)"));
    for (const char* tenant : {"Tenant101", "Tenant102"})
      wrapper().addSarvikValueBinding(read(tenant).object());
    wait(3000);
  }
  SarvikComponentContainer& wrapper() {
    auto& tabs = find<Container>("tabs");
    // The last tab, so after a drill-down this is the one just opened and no longer the original.
    return dynamic_cast<SarvikComponentContainer&>(*tabs.getChildAt(tabs.numChildren() - 1));
  }
  ChartBase& chart() { return dynamic_cast<ChartBase&>(*wrapper().chart()); }
  QString shown() {
    // The new chart needs time to bind its values and lay out its items.
    wait(3000);
    int items = 0;
    // Summed over all series, because kinds differ in how they spread the values: "KvPieChart 2"
    // says that both tenants are there.
    for (const Ref<Series>& series : chart().allSeries()) items += series->itemCount();
    return QString("%1 %2").arg(chart().classInfo().shortName()).arg(items);
  }
};

TEST_F(ChartInATab, IsReplacedByAnotherKindThatKeepsItsValues) {
  PropertyDescriptors lines;
  createAdditionalDescriptorsForReplacement(chart(), "Chart", lines);
  // Replacing takes a single line in the inspector, which offers the kinds as its enumeration.
  ASSERT_EQ(lines.size(), 1u);
  const std::pair<const char*, const char*> steps[] = {
      {"Chart - Pie", "KvPieChart 2"},      {"Chart - Bar", "KvBarChart 2"},
      {"Chart - Radar", "KvRadarChart 2"},  {"3D Chart - Column", "KvColumnChart3D 2"},
      {"3D Chart - Pie", "KvPieChart3D 2"}, {"Chart - Column", "KvColumnChart 2"}};
  auto& processor = PropertyInspectorAdapter::instance();
  // Each step starts from the chart left by the one before, so values have to survive a chain of
  // changes, at the end back to columns.
  for (const auto& [name, result] : steps) {
    EXPECT_TRUE(lines[0]->enumeration().contains(name)) << name;
    processor.validateAndCommitProperty(&chart(), "replaceChart", name);
    EXPECT_EQ(shown(), result);
    // Asks the new chart: the line must show the kind just chosen.
    EXPECT_EQ(processor.processBeforeEdit(&chart(), "replaceChart").toText(), name);
    // The replacement happens inside the tab and opens no other.
    EXPECT_EQ(find<Container>("tabs").numChildren(), 1);
  }
}

TEST_F(ChartInATab, OpensThePartsOfAColumnOnADoubleTap) {
  // Keeps the reply for later, so the test can answer with parts of its own.
  struct Host : ISarvikAPI {
    void getDrillDownData(ListReply reply, SarvikValue&) override { answer = std::move(reply); }
    ListReply answer;
  };
  const auto meters = make<Host>();
  SarvikAPI::registerAPIInstance("meters", meters);
  SarvikDataDefinition& point = *find<SarvikValue>("Tenant101").dataDefinition();
  point.ctx()->setDataHost("meters");
  // Leads the drill-down request for this tenant to the stub registered above.
  point.setHost("meters");
  point.ctx()->setDataHost({});
  // Holds the series while its first item is measured; that item is the column of Tenant101.
  const Ref<Series> columns = chart().allSeries().at(0);
  const QPointF first = columns->localToGlobal(columns->itemAt(0)->bounds().center());
  // Two taps at one place in quick succession make the double tap.
  tap(first);
  tap(first);
  ASSERT_TRUE(meters->answer);
  // One part is returned, so the new tab shows a chart of the same kind with one item.
  meters->answer(make<ObservableList>(std::vector<Value>{find<SarvikValue>("Tenant102").clone()}));
  EXPECT_EQ(shown(), "KvColumnChart 1");
  EXPECT_TRUE(wrapper().label().endsWith(" Break-apart"));
  SarvikAPI::unregisterAPIInstance("meters");
}

}  // namespace
}  // namespace sarvik
