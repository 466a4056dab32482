/*
 * Checks how the navigation file of a user becomes the list of dashboards, and how search,
 * breadcrumbs and keys move through it. Each test puts its own file on the host before logging in,
 * then taps and types as a user would and compares the rows, the trail or the dashboard that
 * opens.
 */
#include "environment/navigation/navigation_manager_adapter.h"
#include "viewer/selection/navigation_breadcrumbs.h"
#include "viewer/viewer_test.h"

namespace sarvik {
namespace {

TEST_F(ViewerTest, ListsDashboardsAndFoldersOfACopyOfTheNavigationFile) {
  server.setFile("usr/manager/default.nav", R"(<nav><node name="Site" ord="slot:/">
      <node name="Empty" ord=""/>
      <node name="Old view" ord="slot:/A|view:Plant 1.kvml"/>
      <node name="Web page" ord="http://a/b|kvml:c"/>
      <node name="Picture" ord="file:^a.png"/>
      <node name="Station file" ord="file:^a.kvml"/>
      <node name="Only links" ord=""><node name="x" ord="slot:/x"/></node>
      <node name="Both" ord="file:!a.kvml">
        <node name="Dashboard 1" ord="file:!kvml/meters.kvml"/><node name="Point" ord="slot:/x"/>
        <node name="my dashboards"><node name="Deep" ord="file:!d.txt"/></node>
        <node name="Overview" ord="file:!o.kvml"/>
      </node></node><node name="Sibling" ord="file:!s.kvml"/></nav>)");
  start();
  logInAs(server.address(), "manager");
  press(KeyCode::Escape);
  wait(100);
  const QStringList top = {"Default Dashboard", "Old view", "Station file", "Both"};
  // "Default Dashboard" is not in the file but comes first. Of the children of Site, the empty
  // node, the web page, the picture and the folder with only a slot link drop out, and so does
  // Sibling, which lies beside Site.
  EXPECT_EQ(listed(), top);
  // Matches the three entries of Both: Dashboard 1, my dashboards and Overview; Point is not among
  // them.
  EXPECT_TRUE(shown("3"));
  // The list leaves nodes out, but the manager's own tree must keep them whole, down to the ord of
  // a folder.
  EXPECT_TRUE(NavigationManagerAdapter::instance().navigationXml()->toMarkup().contains("file:!a.kvml"));

  tapText("Both");
  type("DASH");
  // The search ignores case and also finds text inside a name.
  EXPECT_EQ(listed(), QStringList({"Dashboard 1", "my dashboards"}));
  tapText("my dashboards");
  // "Deep" does not contain the search text, which still applies one level down.
  EXPECT_EQ(listed(), QStringList()) << "the search stays";
  EXPECT_EQ(navigation().selectScreen()->breadcrumbs().numChildren(), 3);
  navigation().selectScreen()->searchInput().setText("");
  tapText("Top");
  EXPECT_EQ(listed(), top);
  EXPECT_EQ(navigation().selectScreen()->breadcrumbs().numChildren(), 1);

  // Narrows the list to Both, and the line break opens it; after the search is cleared, Down and
  // Enter choose its first entry, Dashboard 1, which leads to meters.
  type("bot\n");
  wait(100);
  navigation().selectScreen()->searchInput().setText("");
  press(KeyCode::Down);
  press(KeyCode::Enter);
  wait(1000);
  EXPECT_TRUE(showsDashboard("meters"));
  press(KeyCode::Escape);
  wait(100);
  EXPECT_EQ(listed().size(), 3) << "the same level";
  press(KeyCode::Escape);
  wait(100);
  tapText("List");
  tapText("Viewer");
  EXPECT_TRUE(showsDashboard("meters"));
}

TEST_F(ViewerTest, ALongTrailShowsItsEndAndHasButtonsThatLeadBackToItsStart) {
  const QString folder = "Folder with a long name %1";
  QString tree = "<node name='Deep' ord='file:!kvml/room.kvml'/>";
  // Built from the inside out, so folder 4 holds the dashboard and folder 1 ends up outermost.
  for (int depth = 4; depth > 0; --depth) tree = "<node name='" + folder.arg(depth) + "'>" + tree + "</node>";
  server.setFile("usr/operator/default.nav", ("<nav><node>" + tree + "</node></nav>").toUtf8());
  resize({400, 800});
  start();
  logInAs(server.address());
  for (int depth = 1; depth <= 4; ++depth) tapText(folder.arg(depth));
  const NavigationBreadcrumbs& bar = navigation().selectScreen()->breadcrumbs();
  // The clip is in the bar's own coordinates and must be mapped to the stage before it is compared
  // with centerOf(). Child 0 is Top and child 4 the deepest folder.
  const QRectF room = bar.toStage().mapRect(*bar.childrenClip());
  EXPECT_TRUE(room.contains(centerOf(*bar.getChildAt(4))));
  EXPECT_FALSE(room.contains(centerOf(*bar.getChildAt(0))));
  for (int presses = 0; presses < 5; ++presses) {
    // Ten to the right of the clip lies the button; five presses are enough to bring Top back into
    // view.
    tap(QPointF(room.right() + 10, room.center().y()));
    wait(400);
  }
  tapText("Top");
  EXPECT_EQ(listed(), QStringList(folder.arg(1)));
}

TEST_F(ViewerTest, AChosenDashboardTakesNoParametersOfTheOneBefore) {
  server.setFile("usr/operator/default.nav",
                 "<nav><node><node name='A room' ord='file:!kvml/room.kvml'/></node></nav>");
  start();
  logInAs(server.address());
  tapText("A room");
  viewer->psc().navTo("file:!kvml/room.kvml", Record::of({{"title", "Kitchen"}}));
  wait(1000);
  ASSERT_TRUE(shown("Kitchen"));
  press(KeyCode::Escape);
  wait(1000);
  tapText("A room");
  wait(1000);
  // The ord is the same as in navTo(), so a title left over from that call would show here as
  // Kitchen.
  EXPECT_TRUE(shown("Room 0701"));
  EXPECT_FALSE(shown("Kitchen"));
}

TEST_F(ViewerTest, ALongListHasRowsOnlyForWhatIsInView) {
  QByteArray file = "<nav><node>";
  for (int i = 0; i < 5000; ++i)
    file += "<node name='Room " + QByteArray::number(i) + "' ord='file:!kvml/meters.kvml'/>";
  server.setFile("usr/operator/default.nav", file + "</node></nav>");
  start();
  logInAs(server.address());
  // There are 5000 entries, so rows must be made for the visible stretch and not for the whole
  // list.
  EXPECT_LT(navigation().selectScreen()->viewList().numChildren(), 20);
  drag({640, 700}, {640, 300});
  wait(2000);
  EXPECT_FALSE(shown("Room 0"));
  press(KeyCode::End);
  EXPECT_TRUE(shown("Room 4999"));
  // Leaves eleven names, Room 123 and Room 1230 to 1239, so the wanted row is near enough to be
  // tapped.
  type("m 123");
  wait(100);
  tapText("Room 1234");
  EXPECT_EQ(navigation().selectScreen()->selectedView()->attribute("name"), "Room 1234");
}

}  // namespace

}  // namespace sarvik
