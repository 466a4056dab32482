/*
 * Shows the ord browser on the sample host, chooses files, folders and nodes by touch, and
 * compares the ords handed to its callback. The options have to be set before `start` shows the
 * browser, and the same browser can be started again with others. The last test leaves the browser
 * aside and drags a node over the stage to watch the drop hint.
 */
#include "dialogs/ords/ord_browser.h"
#include "dashboards/dialogs/dialog_test.h"
#include "dashboards/hosts_are_stations.h"
#include "docking/geometry/hint_manager.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/input/data_drag.h"

namespace sarvik {

namespace {

struct OrdChooser : DialogTest {
  OrdChooser() {
    browser->host = host.address();
    browser->documentRoots = QStringList{"file:!"};
    // Called once for each chosen ord. The list is not cleared between starts, so a test that
    // shows the browser twice finds both results in it.
    browser->callBack = [this](const QString& ord, const QString&) { chosen += ord; };
  }
  void start() {
    browser->show();
    wait(500);
  }
  void pickFile(const QString& name) {
    pick(browser->fileTree(), name);
    wait(500);
  }

  Ref<OrdBrowser> browser = make<OrdBrowser>();
  QStringList chosen;
};
struct StationChooser : HostsAreStations, OrdChooser {};

TEST_F(OrdChooser, TakesSeveralFilesButNoFolder) {
  resize({360, 640});
  browser->allowMultipleSelection = true;
  browser->fileFilter = "svg";
  start();
  pickFile("data");
  EXPECT_FALSE(labelsOf(browser->fileTree()).contains(".csv"));
  // A folder is chosen at this point, which is not enough to confirm while only files are wanted.
  EXPECT_FALSE(browser->btnOK().enabled());
  // Picking the folder comes first because it brings its files into the list. Both files stay
  // chosen, and the folder itself is not in the result.
  for (const char* name : {"pictures", "fan-on.svg", "fan-off.svg"}) pickFile(name);
  EXPECT_TRUE(isOnScreen(*browser));
  EXPECT_LE(browser->controlBar()->measuredWidth(), browser->controlBar()->width());
  touchOn(browser->btnOK());
  EXPECT_EQ(chosen, QStringList({"file:!/pictures/fan-on.svg", "file:!/pictures/fan-off.svg"}));
  EXPECT_FALSE(shown<OrdBrowser>());
}

TEST_F(OrdChooser, SaysThatAFolderIsLoadingUntilItIsListed) {
  start();
  FileBox& files = browser->fileTree();
  // The row is found by its label's position in the joined list and opened directly. One frame
  // later a placeholder row stands in for the files, until the host has answered.
  files.toggleByUser(files.itemAt(int(labelsOf(files).split(u'|').indexOf("data"))));
  frame();
  EXPECT_TRUE(labelsOf(files).contains("|data|loading...|"));
  wait(500);
  EXPECT_TRUE(labelsOf(files).contains("|data|floor-07.csv|"));
}

TEST_F(OrdChooser, AppendsTheTypeOfASavedFileOnce) {
  browser->saveType = ".KVML";
  // "new" gains the type as written, .KVML, while "old.kvml" already ends in it when case is
  // ignored and stays as it is.
  for (const char* name : {"new", "old.kvml"}) {
    start();
    pickFile("data");
    EXPECT_FALSE(browser->btnOK().enabled());
    touchOn(browser->path());
    type(name);
    touchOn(browser->btnOK());
  }
  EXPECT_EQ(chosen, QStringList({"file:!/data/new.KVML", "file:!/data/old.kvml"}));
}

TEST_F(StationChooser, BuildsItsTabsForEachCallerAndFindsTheDefault) {
  // The web address is cut down to its file ord and found in the tree, so OK can confirm it
  // without a pick.
  browser->setDefaultOrd("http://host/ord?station:|file:!data/jobs.csv");
  start();
  EXPECT_EQ(browser->tabs().numChildren(), 1);
  touchOn(browser->btnOK());

  // With roots for ords as well, the second start has to build two tabs instead of adding to the
  // old one.
  browser->ordRoots = QStringList{"station:|slot:/"};
  browser->setDefaultOrd("station:|slot:/Floors/Floor07");
  browser->selectFolder = browser->allowMultipleSelection = true;
  start();
  EXPECT_EQ(browser->tabs().numChildren(), 2);
  touchOn(browser->btnOK());
  EXPECT_EQ(chosen, QStringList({"file:!data/jobs.csv", "slot:/Floors/Floor07"}));
}

TEST_F(StationChooser, ConfirmsWhatIsChosenInTheTabThatIsShown) {
  browser->ordRoots = QStringList{"station:|slot:/"};
  browser->setDefaultOrd("slot:/Floors");
  browser->selectFolder = true;
  start();
  browser->tabs().setSelectedIndex(1);
  wait(500);
  // A choice in the other tab must not count once the first tab is shown again, so the default
  // folder is what OK returns.
  pickFile("data");
  browser->tabs().setSelectedIndex(0);
  wait(500);
  touchOn(browser->btnOK());
  EXPECT_EQ(chosen, QStringList("slot:/Floors"));
}

using DropHint = DialogTest;

TEST_F(DropHint, FramesTheGroupThatANodeIsDraggedOver) {
  const auto source = make<DragSource>();
  source->addData(make<List>(std::vector<Value>{make<SarvikTreeNode>()}), "treeItems"_n);
  const auto moveTo = [](QPointF place) {
    Display::instance().pointer({.position = place, .buttonDown = true});
  };
  // The press comes first, as a drag is carried by moves with the button held down.
  Display::instance().pointer(
      {.action = PointerInput::Action::Press, .position = {5, 5}, .buttonDown = true});
  DataDrag::doDrag(stage(), source, *make<PointerEvent>());
  moveTo(centerOf(find("fan")));
  const BaseHint* hint = HintManager::instance().hint();
  ASSERT_TRUE(hint && hint->visible());
  EXPECT_LT(QLineF(centerOf(*hint), centerOf(find("fan"))).length(), 2);
  moveTo({5, 5});
  // The same hint object is still there after the pointer leaves the group, only hidden; the
  // release is what removes it.
  EXPECT_FALSE(hint->visible());
  Display::instance().pointer({.action = PointerInput::Action::Release, .position = {5, 5}});
  EXPECT_FALSE(shown<BaseHint>());
}

}  // namespace

}  // namespace sarvik
