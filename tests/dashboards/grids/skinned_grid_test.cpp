/*
 * Checks by pixel colour that the skinned style gives grids a plain header and a shaded selection.
 * One test sets the style in a document, the other in the global style sheet.
 */
#include "../dashboard_test.h"

namespace sarvik {
namespace {

using SkinnedGrid = DashboardTest;

TEST_F(SkinnedGrid, ADocumentChoosesThePlainHeaderAndTheShadedSelection) {
  show(document(R"(<mx:Canvas width="100%" height="100%">
    <datatypes:KvTableData id="table"><datatypes:KvTableSheet>
      <datatypes:columns2><mx:ArrayCollection>
        <datatypes:KvTableColumn name="a"/>
      </mx:ArrayCollection></datatypes:columns2>
      <datatypes:rows2><mx:ArrayCollection><mx:Object a="1"/></mx:ArrayCollection></datatypes:rows2>
    </datatypes:KvTableSheet></datatypes:KvTableData>
    <components:KvTableDataGrid id="grid" table="{table}" width="300" height="200" headerHeight="40"
        rowHeight="40" lockedColumnCount="1" isKvSkinedStyle="true" headerColor="0xFFE0A0">
      <components:selectionColors>
        <mx:Array><mx:Number>16711680</mx:Number><mx:Number>255</mx:Number></mx:Array>
      </components:selectionColors>
    </components:KvTableDataGrid>
  </mx:Canvas>)"));
  // The picture is taken of the saved and reread document, so the style and both selection colours
  // must survive storing.
  show(save());
  const auto at = [this](double x, double y) { return find("grid").localToGlobal({x, y}).toPoint(); };
  tap(at(80, 60));
  wait(1000);
  touch(TouchPoint::State::Pressed, at(80, 20));
  wait(500);
  EXPECT_EQ(picture().pixelColor(at(80, 20)), QColor(0xFFE0A0)) << "a pressed header is not marked";
  // The selection runs from red (16711680) at the top to blue (255) at the bottom. Below the
  // 40-pixel header the first row covers y 40 to 80, so 44 and 77 lie near its two ends.
  for (const double x : {80, 180}) {
    EXPECT_GT(picture().pixelColor(at(x, 44)).red(), 200);
    EXPECT_GT(picture().pixelColor(at(x, 77)).blue(), 200);
  }
  touch(TouchPoint::State::Released, at(80, 20));
}

TEST_F(SkinnedGrid, TheStyleSheetChoosesItForAllTables) {
  StyleDeclaration& all = StyleSheet::instance().global();
  all.setStyle("isKvSkinedStyle"_n, true);
  show(document(
      R"(<mx:Canvas><components:KvValueList id="list" width="300" height="200" headerColor="0xFFE0A0"/></mx:Canvas>)"));
  EXPECT_EQ(picture().pixelColor(find("list").localToGlobal({200, 8}).toPoint()), QColor(0xFFE0A0));
  // The style sheet is shared, so the style would otherwise reach the tests that follow.
  all.clearStyle("isKvSkinedStyle"_n);
}

}  // namespace
}  // namespace sarvik
