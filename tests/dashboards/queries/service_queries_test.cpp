/*
 * Checks the queries that ask the data service and the analytics server, from their settings to
 * the columns and rows of the sheet. Each test shows one query after another or changes its
 * settings, and then compares the sheet.
 */
#include "dashboards/queries/query_test.h"

namespace sarvik {
namespace {

using ServiceQueries = TableQueryTest;

TEST_F(ServiceQueries, TheDataServiceListsNodesValuesAndHistories) {
  showQuery(R"(<Php:PhpHierarchyTableQuery path="slot:/Chillers/CoolingTower" mode="Metrics"/>)");
  EXPECT_EQ(columns(), "row,name,path,hasChildren,hasValue,unit,precision,hasHistory,icon,enum");
  // Two rows, the second without a precision.
  EXPECT_EQ(cells("precision"), "1,");
  set("mode", "Nodes");
  EXPECT_EQ(columns(), "row");
  set("path", "slot:/Meters", 20);
  set("path", "slot:/Chillers");
  // The second path follows 20 ms after the first, and its rows must be the ones that stay.
  EXPECT_EQ(rowCount(), 4);

  showQuery(R"(<Php:PhpValueTableQuery dataPath="station:|slot:/AHU1/SupplySetpoint" interval="5"/>)");
  EXPECT_EQ(columns(), "row,value,status,formatted,unit");
  host.setValue("/AHU1/SupplySetpoint", "18");
  host.setTrouble({.kind = Trouble::Kind::Cut});
  wait(5000);
  // The host already has 18, but the poll after 5 seconds was cut off, so the last good value
  // stays until the next one.
  EXPECT_EQ(cells("value").toDouble(), 16);
  host.clearTrouble();
  wait(5000);
  EXPECT_EQ(cells("value").toDouble(), 18);

  host.setTime(qint64(wallTime()));
  showQuery(
      R"(<Php:PhpDataValueHistoryTableQuery dataPath="slot:/AHU1/FanSpeed" timeRange="yesterday" dataInterval="oneHour"/>)");
  EXPECT_EQ(columns(), "row,ts,value");
  EXPECT_EQ(rowCount(), 24);
}

TEST_F(ServiceQueries, AnExpressionOfTheAnalyticsServerBecomesASheet) {
  showQuery(
      R"q(<datatypes:SkysparkTableQuery queryString="station:|expr:/readAll(chiller)" includeMetaDis="true"/>)q");
  EXPECT_EQ(columns(), "row,id,dis,parentRef,parentRefDis,point,curVal");
  EXPECT_EQ(cells("parentRefDis"), "Chiller plant,Chiller plant,Chiller plant");
  set("queryString", "id==AHU1.SupplySetpoint", 0);
  set("columnNameField", "dis");
  // The columns are now named by their display names, with "Part of" turned into Part_of.
  EXPECT_EQ(columns(), "row,id,dis,Part_of,Part_ofDis,point,Present_value");
  EXPECT_EQ(cells("Present_value"), "16");
  // One request for the first expression and one for both later settings, since they were changed
  // without a wait between them.
  EXPECT_EQ(host.methods("eval"), 2);
  host.setTrouble({.kind = Trouble::Kind::Status});
  set("update", true);
  // Unlike a cut poll of a value, a failed expression leaves no rows or columns of its own.
  EXPECT_EQ(columns(), "row");
}

}  // namespace
}  // namespace sarvik
