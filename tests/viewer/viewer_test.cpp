/*
 * Takes the plain Viewer through one session with a sample host: a refused login, a good one, a
 * live value and a restart of the host. Every step waits for the result to appear, since answers
 * arrive by polling.
 */
#include "viewer/viewer.h"

#include "connectors/messages.h"
#include "host/test_host.h"
#include "live/contracts/api.h"
#include "live/values/poll_scheduler.h"
#include "toolkit/application.h"
#include "toolkit/controls/text/label.h"
#include "viewer/assembly.h"

namespace sarvik {
namespace {

// What the dashboard says of one of its values.
QString shown(const Viewer& viewer, const QString& id) {
  // An id that is not there yet gives an empty text, so the waits below simply go on until the
  // dashboard has loaded.
  const Object* value = viewer.stage().get(id).object();
  return value ? value->get("formatedValue"_n).toText() : QString();
}

TEST(Viewer, ShowsTheDashboardsOfAUserAndFollowsTheHostAlsoAfterItsRestart) {
  assembleProgram();
  SarvikPollScheduler::instance().setPollInterval(500);
  host::TestHost server;
  const auto viewer = make<Viewer>();
  Application::instance().add(viewer);

  viewer->login().fill(server.address(), "operator", "wrong");
  viewer->login().logIn();
  ASSERT_TRUE(waitUntil([&] {
    // isReady() is awaited too, because the form is filled in again right afterwards.
    return viewer->login().message().contains("login", Qt::CaseInsensitive) && viewer->login().isReady();
  }));
  EXPECT_FALSE(viewer->dashboards().visible());

  viewer->login().fill(server.address(), "operator", "harbour");
  viewer->login().logIn();
  ASSERT_TRUE(waitUntil([&] { return viewer->dashboards().visible(); }));
  viewer->open("file:!kvml/air-handler.kvml");
  ASSERT_TRUE(waitUntil([&] { return shown(*viewer, "fanSpeed").endsWith("%"); }));

  server.setValue("/AHU1/SupplySetpoint", "18");
  EXPECT_TRUE(waitUntil([&] { return shown(*viewer, "supplySetpoint").startsWith("18"); }));

  server.stop();
  // Changed while the host is down, so 19 can appear only if the viewer finds its way back without
  // a new login.
  server.setValue("/AHU1/SupplySetpoint", "19");
  server.start();
  EXPECT_TRUE(waitUntil([&] { return shown(*viewer, "supplySetpoint").startsWith("19"); }));

  SarvikAPI::unregisterAPIInstance(server.address());
  Application::close();
}

}  // namespace
}  // namespace sarvik
