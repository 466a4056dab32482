/*
 * Runs the actions for saving, saving under another name, taking a picture and downloading a
 * table, started by a tap or a direct call, and compares what reaches the test host or the fake
 * files. The save tests share openWith, which stores a small dashboard on the host, opens it and
 * changes a label on the stage, so that the new text in a file proves that it was written. Where a
 * test sets a trouble on the host, it does so after opening, so that loading still works and the
 * save meets the trouble.
 */
#include "dashboards/exports/export_test.h"
#include "dashboards/hosts_are_stations.h"
#include "dialogs/exports/actions/export_actions.h"
#include "dialogs/exports/actions/save_dashboard_action.h"

namespace sarvik {
namespace {

using namespace markup;

class ExportActions : public ExportTest {
 protected:
  // The label changes on the stage alone, so the stored file says "Old" until the action writes
  // it. The new text has letters outside ASCII, so a wrong encoding on the way to the host or back
  // would show.
  void openWith(const QString& action) {
    host.setFile("kvml/mine.kvml",
                 storedDashboard(actionButton("save", action) +
                                 "<components:SarvikComponentContainer y='200'>"
                                 "<mx:Label id='note' text='Old'/>"
                                 "</components:SarvikComponentContainer>" +
                                 placedValue("supply", {0, 100, 100, 30}, "/AHU1/SupplyTemp"))
                     .toUtf8());
    open("file:!kvml/mine.kvml");
    find("note").set("text"_n, "Grüße");
  }
};

TEST_F(ExportActions, ADashboardSavedByFingerOpensTheSame) {
  host.setValue("/AHU1/SupplyTemp", "17.5");
  openWith("SaveDashboardAction");
  tap("save");
  wait(500);
  const QString saved = host.file("kvml/mine.kvml");
  // An address written into the file would tie the dashboard to the host of this run.
  EXPECT_FALSE(saved.contains(" host=\"" + host.address()));
  stage().reloadDashboard();
  wait(3000);
  EXPECT_EQ(read("note.text").toText(), "Grüße");
  EXPECT_TRUE(read("supply.text").toText().startsWith("17.5"));
  // Writing the reloaded dashboard gives the file's text again, so the round trip neither adds nor
  // loses anything.
  EXPECT_EQ(save().toStdString(), saved.toStdString());
  wait(10'000);  // for the toast to go
}

TEST_F(ExportActions, ASaveThatDoesNotHappenIsTold) {
  openWith("SaveDashboardAction id='action'");
  const QByteArray before = host.file("kvml/mine.kvml");
  host.setTrouble({.kind = host::Trouble::Kind::Status, .status = 500, .containing = "DockablePanel"});
  tap("save");
  EXPECT_EQ(dialogTitle(), "The dashboard was not saved");
  answer("OK");
  EXPECT_EQ(dialogTitle(), "");
  EXPECT_EQ(host.file("kvml/mine.kvml"), before);
  EXPECT_EQ(read("note.text").toText(), "Grüße");

  host.clearTrouble();
  // The stage now points to room.kvml while it still holds the content of mine.kvml. A save at
  // this moment would put the wrong dashboard into that file, so the action has to leave it as it
  // was.
  const QByteArray other = host.file("kvml/room.kvml");
  stage().setFile("file:!kvml/room.kvml");
  stage().invalidateFile();
  find<SaveDashboardAction>("action").execute(nullptr);
  wait(500);
  // This throws if there is no dialog with such a button, so it also checks that the refusal is
  // told.
  answer("OK");
  EXPECT_EQ(host.file("kvml/room.kvml"), other);
}

// Bases are constructed in the order written, so HostsAreStations is in place before the fixture
// is built.
class StationSaving : HostsAreStations, public ExportActions {};

TEST_F(StationSaving, APageInPlaceOfAnAnswerIsNoSuccess) {
  openWith("SaveDashboardAction");
  // No status is set here, unlike the 500 above, so the action has to look at the content of the
  // answer.
  host.setTrouble({.kind = host::Trouble::Kind::Content, .containing = "DockablePanel"});
  tap("save");
  wait(500);
  ASSERT_EQ(dialogTitle(), "The dashboard was not saved");
  answer("OK");
}

TEST_F(ExportActions, SaveAsFindsFolderAndName) {
  openWith("SaveDashboardAction id='action' type='Save Dashboard As'");
  auto& action = find<SaveDashboardAction>("action");
  // An empty path means the folder of the open file, a path to a file counts for its folder, and
  // "file:!" is the root. The ending is added only where it is lacking in either case of letters,
  // so "a" becomes a.kvml and B.KVML stays as typed.
  for (const auto& [path, name, file] : {std::tuple{"", "a", "kvml/a.kvml"},
                                         {"file:!kvml", "B.KVML", "kvml/B.KVML"},
                                         {"station:|file:!kvml/room.kvml", "c", "kvml/c.kvml"},
                                         {"file:!", "d", "d.kvml"}}) {
    action.setPath(path);
    action.setFilename(name);
    tap("save");
    EXPECT_TRUE(host.file(file).contains("Grüße")) << file;
  }
  // Without a name the action has to say so, and must not make a file that consists of the ending
  // alone.
  action.setFilename({});
  tap("save");
  answer("OK");
  EXPECT_TRUE(host.file(".kvml").isNull());
  wait(10'000);
}

TEST_F(ExportActions, APictureIsOfTheTargetAloneAndOnlyForAPointer) {
  show(storedDashboard(
      actionButton("part", "ExportImageAction id='action' target='{box}'") +
      actionButton("whole", "ExportImageAction", 100) +
      R"(<components:SarvikComponentContainer id="box" label="a/b" x="300" y="300" width="120.7" height="80.2">
      <mx:Canvas id="red" width="40" height="40" backgroundColor="0xFF0000"/></components:SarvikComponentContainer>
      <components:SarvikComponentContainer id="other" y="500"><mx:Canvas id="blue"/></components:SarvikComponentContainer>)"));
  auto& action = find<ExportImageAction>("action");
  // This event comes from no pointer. If it counted, a dashboard could write files just by being
  // opened.
  action.execute(make<Event>("creationComplete"_n));
  EXPECT_TRUE(files.saved.empty());
  tap("part");
  tap("whole");
  ASSERT_EQ(files.saved.size(), 2u);
  const QImage part = QImage::fromData(files.saved[0].bytes);
  // The box measures 120.7 by 80.2, and fractions of a pixel are cut off.
  EXPECT_EQ(part.size(), QSize(120, 80));
  EXPECT_EQ(part.pixel(int(find("red").x()) + 20, int(find("red").y()) + 20), 0xFFFF0000);
  // Nothing is painted near the lower right corner, so the picture is fully transparent there.
  EXPECT_EQ(part.pixel(115, 75), 0u);
  EXPECT_TRUE(files.saved[0].name.endsWith(".png") && !files.saved[0].name.contains('/'));
  for (const auto& file : files.saved) EXPECT_FALSE(file.name.startsWith('.')) << "a file without a name";
  EXPECT_EQ(QImage::fromData(files.saved[1].bytes).size(), QSize(1280, 800));
  EXPECT_TRUE(save().contains("target=\"{box}\""));

  action.setTarget(&find("red"));
  // A target inside the first container is replaced by its counterpart in the second: red is the
  // first child of box, so the copy gets blue, the first child of other.
  EXPECT_EQ(action.clone(&find("box"), &find("other"))->get("target"_n).object(), &find("blue"));
  // Here red lies outside the container that is copied from, so it has no counterpart and is kept.
  EXPECT_EQ(action.clone(&find("other"), &find("box"))->get("target"_n).object(), &find("red"));
}

TEST_F(ExportActions, APictureHasALegendFromItsStart) {
  QString entries;
  // Forty entries are far more than 80 pixels can show, which gives the legend something to
  // scroll.
  for (int i = 0; i < 40; ++i) entries += QString(R"(<mx:Object label="Meter %1"/>)").arg(i);
  show(storedDashboard(
      actionButton("export", "ExportImageAction target='{legend}'") +
      R"(<components:SarvikComponentContainer y="100" width="200" height="80"><components:KvLegend id="legend"
      width="200" height="80"><components:dataProvider><mx:Array>)" +
      entries +
      "</mx:Array></components:dataProvider></components:KvLegend></components:SarvikComponentContainer>"));
  tap("export");
  find<Container>("legend").setVerticalScrollPosition(70);
  wait(100);
  tap("export");
  ASSERT_EQ(files.saved.size(), 2u);
  // The second picture was taken with the legend scrolled by 70 and still equals the first, and
  // the position is as before afterwards.
  EXPECT_EQ(QImage::fromData(files.saved[0].bytes), QImage::fromData(files.saved[1].bytes));
  EXPECT_EQ(find<Container>("legend").verticalScrollPosition(), 70);
}

TEST_F(ExportActions, ASheetIsDownloadedAfterAsking) {
  // This has to match the sample's text with its line break and spaces, because replace changes
  // nothing when it finds nothing, and the buttons would be missing.
  const QString end =
      "</absoluteLayout:KvAbsoluteLayoutPanel>\n      </absoluteLayout:KvAbsoluteLayoutContainer>";
  show(QString(host.file("kvml/jobs.kvml"))
           .replace(end,
                    actionButton("first", "DownloadTableAction table='{jobs.value}'") +
                        actionButton("second", "DownloadTableAction table='{jobs.value}' sheetId='1'", 100) +
                        end));
  // Shown again from its own saved text, so the bindings to the table have to survive saving.
  show(save());
  tap("second");
  EXPECT_EQ(dialogTitle(), "");
  tap("first");
  EXPECT_EQ(dialogTitle(), "Download Tale");
  answer("Cancel");
  EXPECT_TRUE(files.saved.empty());
  tap("first");
  answer("OK");
  ASSERT_EQ(files.saved.size(), 1u);
  EXPECT_EQ(files.saved[0].name, "Sheet_0.csv");
  // Only the number of lines is compared, trimmed so that a line break at the end makes no
  // difference.
  EXPECT_EQ(files.saved[0].bytes.trimmed().count('\n'), host.file("data/jobs.csv").trimmed().count('\n'));
}

}  // namespace
}  // namespace sarvik
