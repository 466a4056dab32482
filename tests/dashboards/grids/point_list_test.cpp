/*
 * Checks a list that shows bound point values, grouped by room, in three column modes. Most of the
 * values reach it through the wrapper: each binding names a room and a point, and the list
 * arranges them into rows and columns. The tests then change readings, move and rename groups,
 * remove values and save the document, and compare the visible text each time. Other tests fill
 * the list from queries, switch the sample's modes by its buttons, and check that the inspector
 * reads its data again.
 */
#include "canvas/wrapper/component_container.h"
#include "dashboards/hosts_are_stations.h"
#include "grid_test.h"
#include "inspector/facade/property_inspector_manager.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/value.h"
#include "tables/grids/kv_value_list.h"

namespace sarvik {
namespace {

class PointList : public GridTest {
 protected:
  // Room 0701 with two points, room 0702 with the second only.
  KvValueList& showTwoRooms() {
    showPlaced(R"(<components:KvValueList id="list" width="100%" height="100%"/>)");
    // Room0701 is bound first and third on purpose: its two values must still end up in one group,
    // ahead of Room0702.
    bind("Room0701", "Setpoint", "20");
    bind("Room0702", "Blinds", "50");
    bind("Room0701", "Blinds", "10");
    wait(3000);
    return find<KvValueList>("list");
  }
  // The node's ord decides the group and the data ord the point within it. The host gets its
  // reading before the binding is made.
  void bind(const QString& room, const QString& point, const QString& reading) {
    const QString node = "/Floors/Floor07/" + room;
    host.setValue(node + '/' + point, reading);
    const auto definition = make<SarvikNumericDataDefinition>();
    definition->setHost(host.address());
    definition->setNavOrd("slot:" + node);
    definition->setData("slot:" + node + '/' + point);
    const auto value = make<SarvikValue>();
    value->setDataDefinition(definition);
    EXPECT_TRUE(wrapper().addSarvikValueBinding(value));
  }
  SarvikComponentContainer& wrapper() const { return find<SarvikComponentContainer>("wrapper"); }
};

TEST_F(PointList, ShowsItsGroupsInThreeModesAlsoAfterSaving) {
  // The order counts. An unknown mode keeps the one before it, so its expected lines are those of
  // swapXY.
  const std::pair<const char*, QStringList> modes[] = {
      {"twoColumn",
       {"Name|Value", "Room0701|", "  Set point (°C)|20.0 °C", "  Blinds (%)|10 %", "Room0702|",
        "  Blinds (%)|50 %"}},
      {"swapXY", {"Name|Room0701|Room0702", "Set point (°C)|20.0 °C|", "Blinds (%)|10 %|50 %"}},
      {"no such mode", {"Name|Room0701|Room0702", "Set point (°C)|20.0 °C|", "Blinds (%)|10 %|50 %"}},
      {"multiColumn", {"Name|Set point (°C)|Blinds (%)", "Room0701|20.0 °C|10 %", "Room0702||50 %"}}};
  showTwoRooms();
  for (const char* round : {"bound", "saved and read again"}) {
    for (const auto& [mode, lines] : modes) {
      find<KvValueList>("list").setColumnMode(mode);
      EXPECT_EQ(linesOf(find<KvValueList>("list")), lines) << round << ", " << mode;
    }
    // Saving and showing replaces the widgets, which is why the loop finds the list again each
    // time and keeps no reference.
    show(save());
    wait(3000);
  }
}

// Sorted by Room0701, Blinds (10) comes before Set point (20), so index 1 selects Set point. At 15
// the order holds. At 25 Blinds moves below 20, and the selection has to go with Set point to
// index 0.
TEST_F(PointList, FollowsItsValuesAndKeepsSelectionAndSort) {
  KvValueList& list = showTwoRooms();
  list.setColumnMode("swapXY");
  frame();
  tap(centerOf(*list.header()->cell(1)));
  list.setSelectedIndex(1);
  host.setValue("/Floors/Floor07/Room0701/Blinds", "15");
  EXPECT_TRUE(waitUntil([&] { return linesOf(list)[1] == "Blinds (%)|15 %|50 %"; }));
  EXPECT_EQ(list.selectedIndex(), 1);
  host.setValue("/Floors/Floor07/Room0701/Blinds", "25");
  EXPECT_TRUE(waitUntil([&] { return linesOf(list)[2] == "Blinds (%)|25 %|50 %"; }));
  EXPECT_EQ(list.selectedIndex(), 0);
}

TEST_F(PointList, GroupsOfOneNameAndMovedOnesShowTheirOwnValues) {
  KvValueList& list = showTwoRooms();
  list.setColumnMode("swapXY");
  frame();
  list.columnList()[1]->setWidth(333);
  ObservableList& groups = *list.rawData();
  // Moves the first group to the end, so Room0702 now comes before Room0701.
  groups.addItem(groups.removeItemAt(0));
  list.invalidateData();
  EXPECT_EQ(linesOf(list)[2], "Blinds (%)|50 %|10 %");
  // The width set on Room0701's column at index 1 goes with the group to index 2.
  EXPECT_EQ(list.columnList()[2]->width(), 333);
  // Now both groups have the same name, and each column must still show the values of its own
  // group.
  groups.getItemAt(0).as<SarvikValueCollection>()->setGroupName("Room0701");
  list.invalidateData();
  EXPECT_EQ(linesOf(list),
            (QStringList{"Name|Room0701|Room0701", "Set point (°C)||20.0 °C", "Blinds (%)|50 %|10 %"}));
}

// Group 0, value 0 is the only set point, so its column goes with it. The next value at 0.0 is
// then the blinds of Room0701, the last one there, so the row goes too. Once all are removed only
// the name header is left.
TEST_F(PointList, AColumnAndAGroupGoWithTheirLastValue) {
  KvValueList& list = showTwoRooms();
  PropertyInspectorManager::instance().validateAndCommitProperty(&wrapper(), "deleteGridDataProvider_0_0",
                                                                 true);
  EXPECT_EQ(linesOf(list), (QStringList{"Name|Blinds (%)", "Room0701|10 %", "Room0702|50 %"}));
  wrapper().removeDataSeries(read("wrapper.sarvikDataProviders.0.0"));
  EXPECT_EQ(linesOf(list), (QStringList{"Name|Blinds (%)", "Room0702|50 %"}));
  wrapper().removeDataSeries("ALL");
  EXPECT_EQ(linesOf(list), QStringList{"Name"});
}

TEST_F(PointList, TheInspectorLooksAgainWhenTheHeadersChange) {
  PropertyInspectorManager& inspector = PropertyInspectorManager::instance();
  for (const QString widget : {"KvValueList", "KvHistoryTable2"}) {
    showPlaced("<components:" + widget + R"( id="list"/>)");
    const Value selection = make<List>(std::vector<Value>{&find("list")});
    inspector.setInitialData(selection);
    // Clears the data while the selection stays, so data found after the commit shows that the
    // inspector has read it again.
    inspector.setData(nullptr);
    inspector.validateAndCommitProperty(&find("list"), "showHeaders", false);
    EXPECT_FALSE(read("list.showHeaders").toBoolean());
    EXPECT_FALSE(inspector.data().isNone());
    // The inspector is shared, so it must let go of this widget before the next document replaces
    // it.
    inspector.setInitialData(nullptr);
    inspector.setData(nullptr);
  }
}

class QueriedPointList : HostsAreStations, public GridTest {};

TEST_F(QueriedPointList, HasARowForEachChildAndAColumnForEachQuery) {
  // The argument fills each %1, so one text serves for both queries. Its parent definition points
  // at the floor, whose children become the rows.
  const QString query = R"(
      <datatypes:SarvikQuery queryId="%1" queryType="2" sarvikComponentContainer="{wrapper}">
        <datatypes:parentDataDefinition>
          <datatypes:SarvikNumericDataDefinition name="%1" navOrd="slot:/Floors/Floor07"
              data="slot:/SarvikTree/data/%1"/>
        </datatypes:parentDataDefinition>
      </datatypes:SarvikQuery>)";
  host.setValue("/Floors/Floor07/Room0702/Setpoint", "19");
  host.setValue("/Floors/Floor07/Room0702/CO2", "600");
  showPlaced("<components:sarvikQueries><mx:ArrayCollection>" + query.arg("Setpoint") + query.arg("CO2") +
             R"(</mx:ArrayCollection></components:sarvikQueries>
                <components:KvValueList id="list" width="100%" height="100%"/>)");
  wait(5000);
  const QStringList lines = linesOf(find<KvValueList>("list"));
  // value() gives an empty string for a missing line, so a list that stayed empty fails the check
  // instead of running past the end.
  EXPECT_EQ(lines.value(0), "Name|Setpoint (°C)|CO2 (ppm)");
  EXPECT_EQ(lines.value(2), "Room0702|19.0 °C|600 ppm");
}

TEST_F(PointList, TheSampleIsSwitchedByItsButtons) {
  host.setValue("/Floors/Floor07/Room0701/Setpoint", "19");
  open("file:!kvml/points.kvml");
  const auto& list = find<KvValueList>("points");
  // Section 2 is the third cell, the second column after the name.
  EXPECT_EQ(linesOf(list)[1].section('|', 2, 2), "19.0 °C");
  tap("asList");
  EXPECT_EQ(linesOf(list)[3], "  Set point|19.0 °C");
  tap("byPoint");
  EXPECT_TRUE(linesOf(list)[2].startsWith("Set point (°C)|19.0 °C|"));
}

}  // namespace
}  // namespace sarvik
