/*
 * Draws a small table as a heat map and checks the colour of single pixels. The constructor shows
 * a 300 by 300 map fed by six rows, with points 100 apart so that their spots can be told from
 * each other. The tests then change the map or its table and look at the picture again.
 */
#include "charts/heat_map/kv_heat_map.h"
#include "dashboards/dashboard_test.h"

namespace sarvik {
namespace {

struct HeatMap : DashboardTest {
  HeatMap() {
    // The rows cover the odd cases: an intensity with a percent sign, one above the maximum, a
    // zero, a text that is no number, and two rows at the same place.
    show(document(R"(<mx:Canvas backgroundColor="0xFFFFFF">
      <datatypes:KvTableData id="table"><datatypes:KvTableSheet>
        <datatypes:columns2><mx:ArrayCollection>
          <datatypes:KvTableColumn name="x"/><datatypes:KvTableColumn name="y"/><datatypes:KvTableColumn name="i"/>
        </mx:ArrayCollection></datatypes:columns2>
        <datatypes:rows2><mx:ArrayCollection>
          <mx:Object x="50" y="50" i="50 %"/><mx:Object x="150" y="50" i="150"/><mx:Object x="250" y="50" i="0"/>
          <mx:Object x="50" y="150" i="none"/><mx:Object x="150" y="150" i="80"/><mx:Object x="150" y="150" i="90"/>
        </mx:ArrayCollection></datatypes:rows2>
      </datatypes:KvTableSheet></datatypes:KvTableData>
      <components:KvHeatMap id="map" width="300" height="300" table="{table}" xField="x" yField="y" intensityField="i"/>
    </mx:Canvas>)"));
  }
  QString colorAt(int x, int y) {
    // Lets a change be drawn before the picture is taken.
    wait(100);
    return picture().pixelColor(x, y).name();
  }
};

TEST_F(HeatMap, ColoursEachRowByItsIntensity) {
  EXPECT_EQ(colorAt(50, 50), "#00ff00");
  EXPECT_EQ(colorAt(150, 50), "#ff0000") << "above the maximum";
  EXPECT_EQ(colorAt(250, 50), "#ffffff") << "too faint";
  EXPECT_EQ(colorAt(50, 150), "#ffffff") << "no number";
  // Two rows lie here, 80 and 90; their sum of 170 gets the same red as the single 150.
  EXPECT_EQ(colorAt(150, 150), "#ff0000") << "sums stop at full heat";
  // This is 35 below the centre of the first spot.
  EXPECT_EQ(colorAt(50, 85), "#ffffff") << "beyond the rim";

  // Even the row with intensity 0 now gets the hottest colour.
  find<KvHeatMap>("map").setMax(0);
  EXPECT_EQ(colorAt(250, 50), "#ff0000") << "without a range all is hot";
  find("map").setWidth(2881);
  EXPECT_EQ(colorAt(250, 50), "#ffffff");
}

TEST_F(HeatMap, FollowsItsTableAndSurvivesSaving) {
  // Rows count from 0, so this is the one with "none"; as a number it shows up at (50, 150).
  find<KvTableData>("table").sheet(0)->setCell(3, "i", 100);
  EXPECT_EQ(colorAt(50, 150), "#ff0000");
  // Both entries stand at 0.5, so full heat takes the colour of the second.
  find<KvHeatMap>("map").setKvGradientArray(
      make<List>(std::vector<Value>{make<GradientEntry>(0x112233, 0.5), make<GradientEntry>(0x445566, 0.5)}));
  show(save());
  EXPECT_EQ(colorAt(50, 150), "#445566");
  // The table has a single sheet, so this id matches none and the map stays blank.
  find<KvHeatMap>("map").setSheetid(4);
  EXPECT_EQ(colorAt(50, 150), "#ffffff");
}

}  // namespace
}  // namespace sarvik
