/*
 * Runs queries that ask a station for the children of a node and checks the series and providers
 * they put into a chart. With queryType 1 a child gets a series of its own with its history; with
 * queryType 2 the children share one series and become its categories. showQuery() starts with
 * three chillers, change() alters a member of the query, and the inherited string methods read the
 * result. Answers arrive over time, hence the long waits. Much of it is about keeping the same
 * series objects while the children change or the document is saved and opened again.
 */
#include "charts/queries/query.h"
#include "dashboards/charts/binder_test.h"
#include "dashboards/hosts_are_stations.h"
#include "live/ords/runtime_context.h"
#include "runtime/objects/property_commit.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/painting/paints.h"
#include "toolkit/pop_ups.h"

namespace sarvik {
namespace {

// The power of each chiller, asked of a station.
struct NodeQuery : HostsAreStations, BinderTest {
  // The query is placed in the wrapper before the chart and refers back to it by {box}.
  // HostsAreStations is the first base, so it is constructed before the dashboard.
  void showQuery(const QString& widget, const QString& attributes, const QString& point = "Power") {
    showChart(widget, QString(R"(<components:sarvikQueries><mx:ArrayCollection>
        <datatypes:SarvikQuery id="query" queryId="q" dateRange="yesterday" sarvikComponentContainer="{box}" %1>
          <datatypes:parentDataDefinition>
            <datatypes:SarvikNumericDataDefinition navOrd="slot:/Chillers" data="slot:/SarvikTree/data/%2"/>
          </datatypes:parentDataDefinition>
        </datatypes:SarvikQuery></mx:ArrayCollection></components:sarvikQueries>)")
                          .arg(attributes, point));
    wait(15'000);
  }
  void change(Name member, const Value& value) {
    // Set by name, the way a script would do it; the wait covers the new request and its answer.
    find<Object>("query").set(member, value);
    wait(5000);
  }
  int providerCount() const { return itemCount(box().sarvikDataProviders()); }
};

TEST_F(NodeQuery, StacksAHistoryOfEachChildAndFindsThemAgainInTheSavedDocument) {
  // The colour script makes the index visible: the third series gets 16 + 2 = 18.
  showQuery("KvColumnChart", R"(queryType="1" autostack="true" interval="sixHours"
      fillScript="target.color = 16 + index")");
  // The query has added providers 0 to 2, so this one is number 3, which the lookup below relies
  // on.
  bind<SarvikValueSeries>("/AHU1/SupplyTemp");
  commitProperty(series(0), "displayName"_n, "First");
  findSeries(chart().series(), read("box.sarvikDataProviders.3").object())->set("seriesType"_n, "lineSeries");
  reopen();
  wait(15'000);
  // The stack holds just the query's series; the bound one, turned into a line, stays outside.
  EXPECT_EQ(seriesClasses(), "KvColumnSet[KvColumnSeries KvColumnSeries KvColumnSeries] KvLineSeries");
  EXPECT_EQ(
      seriesNames(),
      "First,Chiller2-Electrical power (kW),Chiller3-Electrical power (kW),AHU1-Supply air temperature (°C)");
  // Yesterday in steps of six hours makes 4 samples, and in steps of twelve 2. The end is left
  // open because the bound series has its own interval.
  EXPECT_TRUE(itemCounts().startsWith("4,4,4,")) << qPrintable(itemCounts());
  EXPECT_EQ(series(2).mainColor(), 18u);

  change("interval"_n, "twelveHours");
  EXPECT_TRUE(itemCounts().startsWith("2,2,2,")) << qPrintable(itemCounts());
  // Without stacking the set is dissolved and its members move up into the chart, before the line.
  change("autostack"_n, false);
  EXPECT_EQ(seriesClasses(), "KvColumnSeries KvColumnSeries KvColumnSeries KvLineSeries");
}

TEST_F(NodeQuery, KeepsSeriesAsPlaceholdersForChildrenToCome) {
  showQuery("KvLineChart", R"(queryType="1" interval="oneHour" totalSeriesCount="5" displayName="%nodeName%"
      strokeScript="target.color = 32 + index")");
  // Five series for three children leave two hidden ones in reserve.
  EXPECT_EQ(seriesNames(), "Chiller1,Chiller2,Chiller3,(hidden),(hidden)");
  EXPECT_EQ(series(1).mainColor(), 33u);
  change("totalSeriesCount"_n, 4);
  // A weak reference keeps nothing alive: had the series been replaced, it would be null and not
  // match the one found later.
  const WeakRef<Series> first = &series(0);
  change("overridenParentNode"_n, "slot:/AHU1");
  EXPECT_EQ(seriesNames(), "(hidden),(hidden),(hidden),(hidden)");
  change("overridenParentNode"_n, "slot:/Meters");
  wait(30'000);
  // More children than the total of 4 still get a provider each, and series are added for them.
  EXPECT_EQ(providerCount(), 9);
  EXPECT_EQ(first.get(), &series(0));
  EXPECT_TRUE(seriesNames().startsWith("Main Supply,Tenant101,")) << qPrintable(seriesNames());
  // Hourly samples of a day; the bound leaves room for a few that are missing.
  EXPECT_GT(series(8).itemCount(), 20);
}

TEST_F(NodeQuery, GoesOnWhenAHistoryNeverComes) {
  showQuery("KvLineChart", R"(queryType="1" interval="oneHour")");
  // The text matches the request for "Main Supply", the first child, so its history fails while
  // the others could be answered.
  host.setTrouble({.kind = host::Trouble::Kind::Status, .containing = "Supply</nodeId>"});
  change("overridenParentNode"_n, "slot:/Meters");
  // The third series is still empty here and has samples after the longer wait, so a failed
  // history delays those after it but does not stop them.
  EXPECT_EQ(series(2).itemCount(), 0);
  wait(30'000);
  EXPECT_EQ(series(0).itemCount(), 0);
  EXPECT_GT(series(2).itemCount(), 20);
}

TEST_F(NodeQuery, KeepsTheSeriesOfLiveValuesWhileItsChildrenComeAndGo) {
  showQuery("KvColumnChart", R"(queryType="2")");
  EXPECT_EQ(categories(), "Chiller1,Chiller2,Chiller3");
  const WeakRef<Series> only = &series(0);
  change("overridenParentNode"_n, "slot:/AHU1");
  // With no matching children the one series is hidden, not removed, and serves again below.
  EXPECT_EQ(seriesNames(), "(hidden)");
  EXPECT_EQ(categories(), "");
  // The tag leaves out the main supply: 8 of the 9 meters remain, which makes 7 commas between the
  // categories.
  change("overridenParentTags"_n, "tenant");
  commitProperty(find<Object>("query"), "overridenParentNode"_n, "slot:/Meters");
  wait(5000);
  EXPECT_EQ(only.get(), &series(0));
  EXPECT_EQ(seriesNames(), "Electrical power (kW)");
  EXPECT_EQ(itemCounts(), "8");
  EXPECT_EQ(categories().count(u','), 7);
  reopen();
  wait(5000);
  EXPECT_EQ(itemCounts(), "8");
  // After reopening, the items must carry live values again and not merely exist.
  EXPECT_GT(firstValueOf(series(0))->value().toDouble(), 5);
}

TEST_F(NodeQuery, FollowsItsDashboardOnceItIsRelative) {
  showQuery("KvColumnChart", R"(queryType="2")");
  auto& query = find<SarvikQuery>("query");
  // The query resolves its node against this ord, so the dashboard is placed on the node that the
  // query names.
  query.ctx()->setCurrentFullNavOrd("station:|slot:/Chillers|kvml:Plan");
  query.relativize(false);
  wait(5000);
  EXPECT_FALSE(query.overridenParentNode().contains("Chillers")) << qPrintable(query.overridenParentNode());
  EXPECT_EQ(categories(), "Chiller1,Chiller2,Chiller3");
  // The dashboard moves while the query is relative, so turning it back into a fixed path must
  // give the new node.
  query.ctx()->setCurrentFullNavOrd("station:|slot:/Meters|kvml:Plan");
  query.unrelativize();
  wait(5000);
  EXPECT_TRUE(query.overridenParentNode().endsWith("slot:/Meters"))
      << qPrintable(query.overridenParentNode());
  EXPECT_TRUE(categories().contains("Tenant101") && !categories().contains("Chiller"))
      << qPrintable(categories());
}

TEST_F(NodeQuery, FeedsOtherWidgetsAndLeavesWithOrWithoutItsValues) {
  // The last field is the number of providers left: Yes removes the query's three values with it,
  // No keeps them.
  const struct {
    const char* widget;
    const char* type;
    Alert::Answer answer;
    int remaining;
  } cases[] = {{"KvPieChart", "2", Alert::Answer::Yes, 0},
               {"KvValueList", "2", Alert::Answer::Yes, 0},
               {"KvHistoryTable", "1", Alert::Answer::No, 3},
               {"KvAreaChart", "1", Alert::Answer::Yes, 0}};
  for (const auto& [widget, type, answer, remaining] : cases) {
    SCOPED_TRACE(widget);
    showQuery(widget, QString(R"(queryType="%1")").arg(type));
    // Neither of these two changes may add or lose a provider.
    change("forceSynchronize"_n, true);
    change("drillDownLevel"_n, 1);
    EXPECT_EQ(providerCount(), 3);
    // Setting this member opens a question; the query goes once it is answered.
    change("deleteQuery"_n, true);
    dynamic_cast<Alert&>(*PopUps::topmostModal()).answer(answer);
    wait(2000);
    EXPECT_EQ(providerCount(), remaining);
    // The query leaves with either answer, which decides about its values alone.
    EXPECT_EQ(itemCount(box().sarvikQueries()), 0);
    EXPECT_EQ(clear(), QStringList());
  }
}

TEST_F(NodeQuery, FillsTheSampleDashboards) {
  open("file:!kvml/tenant-power.kvml");
  wait(5000);
  // The path leads to the third member of the first set in the chart.
  EXPECT_EQ(find<Series>("stacked.series.0.series.2").itemCount(), 14);
  EXPECT_EQ(read("stacked.series.0.series.2.displayName").toText(), "Chiller 3");
  EXPECT_EQ(itemCount(read("stacked.series").object()), 1);
  EXPECT_EQ(find<Series>("ranked.series.0").itemCount(), 8);
  EXPECT_EQ(clear(), QStringList());

  open("file:!kvml/energy.kvml");
  wait(10'000);
  EXPECT_EQ(find<Series>("year.series.0").itemCount(), 12);
  EXPECT_TRUE(read("power.text").toText().endsWith("kW"));
  // A drag across part of the chart zooms in, so fewer of the 12 samples remain.
  drag({400, 300}, {600, 302});
  wait(3000);
  EXPECT_LT(find<Series>("year.series.0").itemCount(), 6) << "its subtitle says that it zooms";
}

}  // namespace
}  // namespace sarvik
