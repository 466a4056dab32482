/*
 * Runs the table queries for stations against a test host that acts as one: lists of nodes, grids,
 * histories, drill-downs and the query of a repeater. A test shows a query, changes its settings
 * through set and compares columns, rows and often the number of requests. Many settings are
 * changed in quick succession, to check that they are joined or that the latest wins. Some
 * documents are saved and shown again first, so that the query must also survive storing.
 */
#include "dashboards/hosts_are_stations.h"
#include "dashboards/queries/query_test.h"
#include "live/ords/runtime_context.h"
#include "sheets/station/razorud_table_query.h"

namespace sarvik {
namespace {

struct StationQueries : HostsAreStations, TableQueryTest {
  // A fixed time, so that the results do not depend on the day of the run.
  StationQueries() { host.setTime(1'767'000'000'000); }
  // The kind goes into the tag name: "Numeric" gives SarvikNumericDataDefinition, and an empty
  // kind gives SarvikDataDefinition.
  static QString pointAt(const QString& node, const QString& data, const QString& kind = "") {
    return QStringLiteral(
               R"(<datatypes:Sarvik%3DataDefinition navOrd="slot:%1" data="slot:%2" name="Point"/>)")
        .arg(node, data, kind);
  }
  const QString chillers = "Chiller 1,Chiller 2,Chiller 3,Cooling tower";
};

TEST_F(StationQueries, NodesAreListedLevelByLevelOrByAQuery) {
  showQuery(R"(<datatypes:RazorudTableQuery ordString="station:|slot:/Chillers"/>)");
  EXPECT_EQ(columns(), "row,ord,dis");
  EXPECT_EQ(cells("dis"), chillers);
  EXPECT_TRUE(sheet().readOnly());
  show(save());
  set("drillDownLevel", 0);
  // Level 0 is the node itself. Without a level the query lists its children, as above.
  EXPECT_EQ(cells("dis"), "Chiller plant");
  set("drillDownLevel", 3);
  EXPECT_EQ(rowCount(), 0) << "an empty level";
  // An empty level is a finished answer, so the query must not go on waiting for nodes.
  EXPECT_FALSE(read(queryPath + ".isPolling").toBoolean());

  host.resetCounts();
  set("ordString", "slot:/", 0);
  set("drillDownLevel", 2, 4000);
  EXPECT_TRUE(cells("dis").startsWith(chillers + ",Floor 01,"));
  EXPECT_EQ(rowCount(), 34);
  // 34 rows from five calls: nodes are fetched by parent, not one by one.
  EXPECT_EQ(host.methods("getChildNodes"), 5);

  set("ordString", "slot:/Meters/Water", 0);
  set("bqlString", "select name, unit, name from points", 5000);
  // The name is selected twice, so both columns get a number, while the single unit keeps its
  // name.
  EXPECT_EQ(columns(), "row,name_1,unit,name_2");
  EXPECT_EQ(cells("unit"), "m³");
}

TEST_F(StationQueries, ARelativeNodeFollowsTheDashboard) {
  showQuery(R"(<datatypes:RazorudTableQuery/>)");
  auto& query = find<RazorudTableQuery>(queryPath);
  query.TableQueryBase::ctx()->setCurrentFullNavOrd("station:|slot:/Floors");
  set("ordString", "slot:/Floors/Floor02");
  query.relativize(false);
  // Relative to /Floors, the node loses that part of its path. The replacement below works on the
  // short form, and the rows prove that it is still resolved against the dashboard's node.
  EXPECT_EQ(query.ordString(), "slot:Floor02");
  EXPECT_TRUE(query.findAndReplace("Floor02", "Floor03", FIND_REPLACE_OPERATION_NODE_ORD));
  wait(2000);
  EXPECT_TRUE(cells("dis").startsWith("Room 03"));
  query.unrelativize();
  EXPECT_EQ(query.ordString(), "slot:/Floors/Floor03");
}

TEST_F(StationQueries, TroubleKeepsTheRowsAndTheLatestSettingsWin) {
  showQuery(R"(<datatypes:RazorudTableQuery ordString="slot:/Chillers" interval="10"/>)");
  for (const Trouble::Kind kind : {Trouble::Kind::Cut, Trouble::Kind::Status, Trouble::Kind::Content}) {
    host.setTrouble({.kind = kind, .address = "/sarvik"});
    // One second more than the interval, so at least one poll meets each kind of trouble.
    wait(11'000);
    EXPECT_EQ(cells("dis"), chillers);
  }
  host.clearTrouble();
  set("interval", 0, 30'000);
  host.resetCounts();
  host.setTrouble({.kind = Trouble::Kind::Silent, .address = "/sarvik", .times = 1});
  set("update", true, 1000);
  // The request before them gets no answer, so all three nodes are set while it is still open.
  for (const char* ord : {"slot:/Floors", "slot:/AHU1", "slot:/Meters"}) set("ordString", ord, 100);
  EXPECT_TRUE(read(queryPath + ".isPolling").toBoolean());
  wait(70'000);
  EXPECT_TRUE(cells("dis").startsWith("Main Supply,"));
  // The silent request and one for the last node. The two nodes in between are never asked for.
  EXPECT_EQ(host.methods("getChildNodes"), 2);
}

TEST_F(StationQueries, AHaystackGridBecomesASheet) {
  showQuery(R"(<datatypes:RazorudHaystackTableQuery queryString="read?filter=chiller"/>)");
  EXPECT_EQ(columns(), "row,id,dis,parentRef,point,curVal");
  EXPECT_EQ(cells("dis"), "Chiller 1,Chiller 2,Chiller 3");
  // The number of the row can be read from each row though it is not among the columns.
  EXPECT_EQ(cells("indexNumber"), "0,1,2");
  EXPECT_EQ(sheet().getColumn("parentRef")->dis(), "Part of");
  host.setTrouble({.kind = Trouble::Kind::Cut});
  set("queryString", "read?filter=a é&b");
  // The space and the é are encoded, but "&" stays, as it separates parameters.
  EXPECT_EQ(host.log().back().query, "filter=a%20%C3%A9&b");
  EXPECT_EQ(rowCount(), 3);
  host.setTrouble({.kind = Trouble::Kind::Content, .content = "no grid"});
  set("update", true);
  // A cut connection kept the rows; an answer that is no grid empties the sheet.
  EXPECT_EQ(columns(), "row");
}

TEST_F(StationQueries, HistoriesLieSideBySide) {
  auto item = [](const QString& attributes, const QString& point) {
    return "<datatypes:RazorudHistoryItem " + attributes + "><datatypes:datadef>" +
           pointAt("/AHU1", "/AHU1/" + point, "Numeric") +
           "</datatypes:datadef></datatypes:RazorudHistoryItem>";
  };
  showQuery(
      R"(<datatypes:RazorudHistoryTableQuery dateRange="2025/12/1" dataInterval="oneHour">
      <datatypes:dataItems><datatypes:SarvikParentedCollection>)" +
      item(R"(name="1st-air")", "OutdoorTemp") + item(R"(name="fan" rollup="max")", "FanSpeed") +
      "</datatypes:SarvikParentedCollection></datatypes:dataItems></datatypes:RazorudHistoryTableQuery>");
  show(save());
  wait(5000);
  // Here the leading digit is itself replaced, so "1st-air" becomes _st_air.
  EXPECT_EQ(columns(), "row,ts,_st_air,fan");
  ASSERT_EQ(rowCount(), 24);
  EXPECT_TRUE(cells("ts").startsWith("2025-12-01T00:00"));
  // The whole day lies in the past, so nothing new can come and polling ends.
  EXPECT_FALSE(read(queryPath + ".isPolling").toBoolean());

  set("update", true, 0);
  set("dateRange", "2025/12/2-2025/12/3", 5000);
  // The range changed while an update was under way, and the new one must win: two days of 24
  // hours.
  EXPECT_EQ(rowCount(), 48);
  host.setTrouble({.kind = Trouble::Kind::Status});
  set("update", true, 5000);
  EXPECT_EQ(rowCount(), 48) << "a failure is no empty history";

  set("sortOnData", true, 0);
  set("sortType", 1, 0);
  // Takes away "fan", the second item. Its column must go within 100 ms, and the rest is sorted
  // downwards.
  find<ObservableList>(queryPath + ".dataItems").removeItemAt(1);
  wait(100);
  EXPECT_EQ(columns(), "row,ts,_st_air");
  // Compared as numbers, since as texts "9" would come after "10".
  EXPECT_TRUE(std::ranges::is_sorted(cells("_st_air").split(u','), std::greater(),
                                     [](const QString& text) { return text.toDouble(); }));
}

TEST_F(StationQueries, ADrillDownFindsThePointAtEveryChild) {
  showQuery(
      R"(<datatypes:RazorudDynamicTableQuery dateRange="2025/12/1" dataInterval="oneHour" overridenParentNode="slot:/Chillers">
      <datatypes:parentDataDefinition>)" +
      pointAt("/Meters", "/SarvikTree/data/Running") +
      "</datatypes:parentDataDefinition></datatypes:RazorudDynamicTableQuery>");
  wait(5000);
  // The parent set on the query counts, not the /Meters of the definition. Of the four nodes below
  // /Chillers, three give a column.
  EXPECT_EQ(columns(), "row,ts,Chiller1_Point,Chiller2_Point,Chiller3_Point") << "also without a unit";
  EXPECT_EQ(rowCount(), 24);
  // The items made for the children are a result, not a setting, so they must not be stored.
  EXPECT_FALSE(save().contains("RazorudHistoryItem"));

  set("drillDownLevel", 3, 3000);
  EXPECT_EQ(read(queryPath + ".state").toText(), "Data loaded") << "an empty level needs no time-out";
  EXPECT_EQ(columns(), "row,ts");

  find<Object>(queryPath + ".parentDataDefinition").set("data", "slot:/SarvikTree/data/Power");
  set("drillDownLevel", 1, 150);
  set("overridenParentNode", "slot:/Meters", 8000);
  // Row, time and nine meters. The load for the chillers was 150 ms old when the parent changed,
  // and its columns must not be mixed in.
  EXPECT_EQ(sheet().columnNames().size(), 11u) << "the load of the node before does not count";
  EXPECT_EQ(read(queryPath + ".parentDataDefinition.unit").toText(), "kW");

  host.setTrouble({.kind = host::Trouble::Kind::Status});
  set("overridenParentNode", "slot:/Meters", 8000);
  EXPECT_EQ(read(queryPath + ".state").toText(), "Loading Failed");
  host.clearTrouble();
  wait(70'000);
  EXPECT_EQ(read(queryPath + ".state").toText(), "Data loaded") << "it asks again by itself";
  EXPECT_EQ(sheet().columnNames().size(), 11u);
}

TEST_F(StationQueries, ADrillDownGoesThroughNodesThatLackThePoint) {
  showQuery(
      R"(<datatypes:RazorudDynamicTableQuery dateRange="2025/12/1" dataInterval="oneHour" drillDownLevel="2">
      <datatypes:parentDataDefinition>)" +
      pointAt("/", "/SarvikTree/data/Power") +
      "</datatypes:parentDataDefinition></datatypes:RazorudDynamicTableQuery>");
  wait(15'000);
  EXPECT_EQ(read(queryPath + ".parentDataDefinition.unit").toText(), "kW");
  EXPECT_TRUE(columns().startsWith("row,ts,Chiller1_Point,Chiller2_Point,")) << columns().toStdString();
  // Row and time make two columns, and with the three and the nine there are 14 in all.
  EXPECT_EQ(sheet().columnNames().size(), 2u + 3 + 9) << "the chillers and the electricity meters";
  ASSERT_EQ(rowCount(), 24);
  // A value at one of the deeper nodes proves that its column was filled, not just named.
  EXPECT_GT(sheet().rows()->getItemAt(12).object()->get("Tenant108_Point"_n).toNumber(), 0);

  const QString names = columns();
  set("update", true, 15'000);
  // The second load must arrive at the same names in the same order.
  EXPECT_EQ(columns(), names) << "also when the connector knows what each point is called";
}

TEST_F(StationQueries, ARepeaterGetsChildrenOrTheRowsOfAQuery) {
  show(document(R"(<mx:Canvas><absoluteLayout:KvScalableAbsoluteLayoutPanel id="group"><absoluteLayout:query>
      <datatypes:RazorudRepeaterQuery>
        <datatypes:node><datatypes:SarvikTreeNode navOrd="station:|slot:/Chillers" tags="chiller"/></datatypes:node>
      </datatypes:RazorudRepeaterQuery></absoluteLayout:query></absoluteLayout:KvScalableAbsoluteLayoutPanel></mx:Canvas>)"));
  show(save());
  // The query sits in the panel here, not in a table, so set is pointed at it.
  queryPath = "group.query";
  auto data = [this](Name field) { return cells(find<ObservableList>("group.data"), field); };
  wait(1000);
  // The tag leaves out the cooling tower, which has no "chiller".
  EXPECT_EQ(data("dis"), "Chiller 1,Chiller 2,Chiller 3");
  set("bqlString", "select name from points", 50);
  set("queryString", "slot:/Chillers/CoolingTower", 5000);
  // The node was changed 50 ms after the query text, and the rows are the points of the new node.
  EXPECT_EQ(data("name"), "Basin temperature,Fan");
  EXPECT_EQ(data("indexNumber"), "0,1");
  host.resetCounts();
  wait(60'000);
  // Exactly one request in a minute: the query does poll, but no more often than that.
  EXPECT_EQ(host.methods("getTable"), 1);
}

}  // namespace
}  // namespace sarvik
