/*
 * Checks that the viewer comes to rest while its panel covers the dashboard, and that it catches
 * up when the dashboard is shown again. The tests log in, open dashboards by event and toggle the
 * panel, then watch the sleep state, the poll ticks, the connection notice or the progress of
 * behaviour chains. Toggling depends on the state before, so the order of the calls matters.
 */
#include "core/rest.h"

#include <QRegularExpression>

#include "behaviours/actions/delay_action.h"
#include "behaviours/chains/behavior.h"
#include "live/values/poll_scheduler.h"
#include "viewer/viewer_test.h"

namespace sarvik {
namespace {

class ViewerRest : public ViewerTest {
 protected:
  void logInAsStation() {
    // Set before start(), which creates the viewer; the destructor of ViewerTest puts the usual
    // value back for the next test.
    OrvaltViewerMobile::defaultApi = "razorud";  // which has alarms
    start();
    logInAs(server.address());
  }
  void openOrd(const QString& ord) {
    // Goes round the list by sending the event that reports a chosen ord, so a dashboard opens
    // whatever the list shows.
    navigation().dispatchEvent(
        *make<ViewerNavigationEvent>(ViewerNavigationEvent::ORD_CHANGED, ord, server.address()));
    wait(3000);
  }
  bool fallsAsleep() { return waitUntil(Rest::isAsleep, 15'000); }
};

TEST_F(ViewerRest, NoSampleWakesTheScreensThatCoverIt) {
  logInAsStation();
  // Takes only files directly in kvml: "file:!kvml/air-handler.kvml" matches, a path with a
  // further slash does not.
  const QRegularExpression ords(R"(file:!kvml/[\w-]+\.kvml)");
  QStringList seen;
  for (const auto& ord : ords.globalMatch(QString::fromUtf8(server.file("kvml/demo.nav")))) {
    openOrd(seen.emplace_back(ord.captured()));
    viewer->navigation().changePanelState();
    // Sizes 1, 3, 5 and so on cover the dashboard with the login, the others with the list.
    if (seen.size() % 2) navigation().showLogin();  // under which the stage stays visible
    EXPECT_TRUE(fallsAsleep()) << seen.last().toStdString();
    navigation().showSelectView();
  }
  // Guards against a pattern that finds nothing, with which the loop would pass without a check.
  EXPECT_GT(seen.size(), 20);
}

TEST_F(ViewerRest, ADashboardCatchesUpAtOnceWhenItIsShownAgain) {
  logInAsStation();
  openOrd("file:!kvml/lobby.kvml");
  int ticks = 0;
  SarvikPollScheduler::instance().addEventListener("polled"_n,
                                                   Listener(viewer.get(), [&](Event&) { ++ticks; }));
  viewer->navigation().changePanelState();
  wait(600'000);
  EXPECT_EQ(ticks, 0);
  viewer->navigation().changePanelState();
  wait(20);
  EXPECT_EQ(ticks, 1);
  wait(5000);
  // Ten covered minutes bring one poll at once and then the usual interval, not one poll for each
  // that was missed.
  EXPECT_EQ(ticks, 2);

  for (const auto& [trouble, time] :
       {std::pair(host::Trouble::Kind::Status, 1000), {host::Trouble::Kind::Silent, 6000}}) {
    // Each round starts with the dashboard in view, so this toggle covers it and the next one
    // uncovers it.
    viewer->navigation().changePanelState();
    wait(600'000);
    server.setTrouble({.kind = trouble});
    viewer->navigation().changePanelState();
    wait(time);
    EXPECT_TRUE(shown("Connection lost")) << "what is shown is ten minutes old";
    server.clearTrouble();
    EXPECT_TRUE(waitUntil([] { return !shown("Connection lost"); }, 120'000));
  }
}

TEST_F(ViewerRest, TheNoticeOfALostConnectionEndsWithTheLogin) {
  logInAsStation();
  openOrd("file:!kvml/chillers.kvml");
  server.setTrouble({.kind = host::Trouble::Kind::Status});
  ASSERT_TRUE(waitUntil([] { return shown("Connection lost"); }, 60'000));
  viewer->navigation().changePanelState();
  tapText("Logout");
  // The trouble is still set, so a minute gives any late failure time to bring the notice back.
  wait(60'000);
  EXPECT_FALSE(shown("Connection lost"));
}

TEST_F(ViewerRest, AChainThatWasBegunEndsButOneThatComesRoundAgainWaits) {
  const Ref<SarvikBehavior> links[] = {make<SarvikBehavior>(), make<SarvikBehavior>()};
  start();
  for (const auto& link : links) link->setAction(make<DelayAction>());
  links[1]->setStartType(SarvikBehavior::START_AFTER_PREVIOUS.toString());
  links[1]->linkBehind(links[0]);
  for (const bool isFirst : {true, false}) {
    links[0]->callBack();
    wait(2000);
    // Covered, the first round runs to its end within two seconds; the second stays in progress
    // until the panel is put away below.
    EXPECT_EQ(links[0]->isInProgress(), !isFirst);
  }
  const auto late = make<SarvikBehavior>();  // of a dashboard that the covered one has gone on to
  late->callBack();
  wait(2000);
  EXPECT_TRUE(late->isInProgress());
  viewer->navigation().setPanelState(false);
  wait(2000);
  EXPECT_FALSE(links[0]->isInProgress() || late->isInProgress());
}

}  // namespace
}  // namespace sarvik
