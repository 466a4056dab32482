/*
 * Runs the viewer as a program and measures its start, its idleness and its long list. The start
 * and list sections drive it through a rig, while the idle section runs the real event loop
 * against a test host and counts how often the loop goes to sleep. Waits there take real time, and
 * many calls of the counting function serve only to let a phase pass before the next count.
 */
#include <QAbstractEventDispatcher>
#include <QDeadlineTimer>
#include <QEventLoop>
#include <QFile>
#include <QTimer>

#include "dashboard/section.h"
#include "host/test_host.h"
#include "live/values/poll_scheduler.h"
#include "measure.h"
#include "rig/rig.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/display.h"
#include "viewer/assembly.h"
#include "viewer/preparation.h"
#include "viewer/selection/navigation_select_view_screen.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {
namespace {

Ref<OrvaltViewerMobile> openViewer() {
  const auto viewer = make<OrvaltViewerMobile>();
  Application::open(viewer);
  return viewer;
}

// How often the program wakes up by itself in that much real time.
int wakeUpsDuring(int milliseconds) {
  // Both ends are cut off, so a call with 6,000 counts from 50 to 5,950 ms. Spans of 100 ms or
  // less count nothing.
  constexpr int margin = 50;  // this loop wakes up for its own start and end
  int sleeps = 0;
  const QDeadlineTimer start(margin), end(milliseconds - margin);
  QEventLoop loop;
  // The dispatcher signals just before it blocks, so each sleep inside the window stands for one
  // round of work. With the loop as context, the connection ends before the captured locals do.
  QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock, &loop,
                   [&] { sleeps += start.hasExpired() && !end.hasExpired(); });
  // A coarse timer may be off by five percent, 300 ms in 6 s, which is far more than the margin
  // allows.
  QTimer::singleShot(milliseconds, Qt::PreciseTimer, &loop, &QEventLoop::quit);
  loop.exec();
  return sleeps;
}

// Blocks in real time until the poll scheduler reports its next round, so that a count can begin
// at a known point between two polls.
void awaitTick() {
  QEventLoop loop;
  const auto receiver = make<Object>();
  SarvikPollScheduler::instance().addEventListener("polled"_n,
                                                   Listener(receiver, [&](Event&) { loop.quit(); }));
  loop.exec();
}

const Section viewerStart("viewer-start", [] {
  Rig rig;
  prepareForDashboards();
  openViewer();
  rig.wait(40);
  rig.picture();
  // No start is subtracted: this is the processor time of the whole process, which is why the
  // section needs a process to itself.
  measure::print("from the start of the process to the login screen, processor time",
                 measure::processorTime(), "ms", "250");
  rig.wait(200);
  measure::print("the same, until it is prepared for dashboards", measure::processorTime(), "ms");
  QFile maps("/proc/self/maps");
  if (!maps.open(QIODevice::ReadOnly)) throw Error("The loaded libraries cannot be listed.");
  // On Linux this file names each mapped library, so the search yields 1 if the library is loaded
  // and 0 if not.
  measure::print("libraries for video loaded by then", double(maps.readAll().contains("libQt6Multimedia")),
                 "", "0");
});

const Section viewerRest("viewer-rest", [] {
  const host::TestHost server;
  assembleProgram();
  OrvaltViewerMobile::defaultApi = "razorud";  // a station has alarms to poll too
  const auto viewer = openViewer();
  Display::instance().open("Sarvik Viewer", {1280, 800});
  wakeUpsDuring(15'000);  // the caret blinks for ten seconds from the first picture
  measure::print("wake-ups in 6 s on the login screen", wakeUpsDuring(6000), "", "0");
  viewer->logIn({server.address(), "operator", "harbour"});
  wakeUpsDuring(4000);
  measure::print("wake-ups in 12 s on the selection screen", wakeUpsDuring(12'000), "", "0");

  const auto open = [&](const QString& name) {
    // The launch is followed by six seconds of running events, so the dashboard can load before
    // the caller goes on.
    viewer->launch("orvalt://" + server.address() + "/?kvml=kvml/" + name);
    wakeUpsDuring(6000);
  };
  open("comfort.kvml");
  wakeUpsDuring(35'000);  // what is done once after a load, such as the sweep
  int wakeUps = 0;
  for (int tick = 0; tick < 4; ++tick) {
    awaitTick();
    wakeUpsDuring(1000);  // its answer is shown
    // Counting stops 4.75 s after the tick, so polls must lie further apart than that for the
    // window to stay between them.
    wakeUps += wakeUpsDuring(3800);
  }
  measure::print("wake-ups on a dashboard between its ticks, 4 times", wakeUps, "", "0");
  open("lobby.kvml");
  viewer->navigation().changePanelState();
  wakeUpsDuring(2000);
  measure::print("wake-ups in 12 s on the selection screen over the lobby", wakeUpsDuring(12'000), "", "0");
  Display::instance().close();
  Application::close();
});

const Section viewerList("viewer-list", [] {
  host::TestHost server;
  QByteArray file = "<nav><node>";
  // Fifty rooms share a floor: entry 4999 is called "Floor 99, room 4999".
  for (int i = 0; i < 5000; ++i)
    file += "<node name='Floor " + QByteArray::number(i / 50) + ", room " + QByteArray::number(i) +
            "' ord='file:!kvml/floor.kvml'/>";
  server.setFile("usr/operator/default.nav", file + "</node></nav>");
  Rig rig;
  const auto viewer = openViewer();
  viewer->logIn({server.address(), "operator", "harbour"});
  rig.wait(3000);
  NavigationSelectViewScreen& screen = *viewer->loginComponent().selectScreen();
  // Gives the average over 100 frames, not the best one, so a single slow frame shows in the
  // result. Applying the change is timed together with the picture.
  auto perFrame = [&](const std::function<void(int)>& change) {
    constexpr int frames = 100;
    const double start = measure::processorTime();
    for (int i = 0; i < frames; ++i) {
      change(i);
      rig.picture();
    }
    return (measure::processorTime() - start) / frames;
  };
  measure::print("a frame of scrolling 5,000 dashboards", perFrame([&](int) {
                   screen.viewList().scrollBy({0, 97});
                 }),
                 "ms", "8");
  measure::print("a frame of filtering them",
                 perFrame([&](int i) { screen.searchInput().setText("OM " + QString::number(i % 9 + 1)); }),
                 "ms", "8");
});

}  // namespace

}  // namespace sarvik
