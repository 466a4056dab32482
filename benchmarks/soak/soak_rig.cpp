/*
 * Drives the whole viewer through simulated days against the sample host and reports what grows or
 * stays behind. Time moves only as the rig's clock is advanced, in ticks of one polling interval
 * that each end with a picture. Once an hour run() breaks off for an outage, compares the requests
 * before and after it, and goes on. For leftovers, noteWhatIsHeld() has to be called before
 * printWhatIsLeftOver(), which subtracts its figures.
 */
#include "soak/soak_rig.h"

#include <unistd.h>

#include <fstream>

#include "core/census.h"
#include "dashboard/sample_ords.h"
#include "live/values/poll_scheduler.h"
#include "measure.h"

namespace sarvik {
namespace {

constexpr double minute = 60'000;

double residentMemory() {
  // The second figure of statm counts resident pages: 25,000 pages of 4096 bytes are 102.4 MB.
  double size = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> size >> resident;
  return resident * sysconf(_SC_PAGESIZE);
}

}  // namespace

SoakRig::SoakRig() : nextOutage_(monotonicTime() + hour / 2) {
  Application::close();
  viewer_ = make<OrvaltViewerMobile>();
  Application::open(viewer_);
  viewer_->logIn({host_.address(), "operator", "harbour"});
  if (!rig_.waitUntil([this] { return viewer_->loginComponent().loggedIn(); })) qFatal("The login failed.");
}

QStringList SoakRig::dashboards() {
  QByteArray navigation;
  rig_.http.send({.address = "http://" + host_.address() + "/kvml/demo.nav"}, nullptr,
                 [&](const HttpResponse& response) { navigation = response.body; }, {});
  rig_.waitUntil([&] { return !navigation.isEmpty(); });
  return sampleOrds(navigation);
}

void SoakRig::choose(const QString& ord) {
  viewer_->navigation().setPanelState(true);
  rig_.wait(400);
  rig_.picture();
  // Takes what follows the first exclamation mark: "file:!kvml/lobby.kvml" becomes
  // "kvml/lobby.kvml".
  viewer_->launch("orvalt://" + host_.address() + "/?kvml=" + ord.section(u'!', 1));
  rig_.wait(600);
  const SarvikStageContainer& stage = viewer_->psc();
  // A dashboard counts as open once the stage carries its ord, has children and no longer shows
  // that it is loading. It must also have no render error, and the side panel must have closed
  // again. A failure is noted and the run goes on.
  if (!rig_.waitUntil(
          [&] { return stage.ord() == ord && stage.numChildren() > 0 && !stage.loadingIndicator(); }) ||
      !stage.renderError().isNull() || viewer_->navigation().expanded())
    rig_.errors += ord + " does not open. " + stage.renderError();
}

// Runs whole ticks, so it may end a little late. An outage counts towards the time asked for, but
// is not cut short: a run of 15 seconds that meets one lasts over six minutes.
void SoakRig::run(double milliseconds) {
  const double end = monotonicTime() + milliseconds;
  while (monotonicTime() < end) {
    if (monotonicTime() >= nextOutage_) sitOutOutage();
    tick();
  }
}

// In longer steps than wait() takes, or most of the time would go into looking for answers.
void SoakRig::tick() {
  constexpr int steps = 5;
  // The host gets the time before the clock moves on, so that its points can follow. While it is
  // down, setTime() writes nothing.
  host_.setTime(qint64(wallTime()));
  for (int step = 0; step < steps; ++step) {
    rig_.clock.advance(SarvikPollScheduler::instance().pollInterval() / steps);
    rig_.http.await();
  }
  rig_.picture();
  ++ticks_;
}

void SoakRig::sitOutOutage() {
  // Moved on first, because the runs below come back through run() and would otherwise start the
  // same outage again.
  nextOutage_ += hour;
  const AwaitedHttp::Counts before = requestsOfAMinute();
  host_.stop();
  run(2 * minute);
  host_.start();
  const AwaitedHttp::Counts after = requestsOfAMinute();
  ++outages_;
  // Adds one if requests flow again, or none were sent before either, and no more of them fail
  // than before. With 12 sent before and none after, nothing is added.
  recoveries_ += (after.sent > 0 || before.sent == 0) && after.failed <= before.failed;
}

// Of the second from now: in the first a dashboard may still be loading, or the viewer logging in again.
AwaitedHttp::Counts SoakRig::requestsOfAMinute() {
  run(minute);
  rig_.http.counts = {};
  run(minute);
  return rig_.http.counts;
}

SoakRig::Memory SoakRig::memory() {
  return {measure::heldMemory(), residentMemory()};
}

// From 100 MB to 101 MB in use, this prints a growth of 1000 kB and 1 %.
void SoakRig::printGrowth(const QString& name, Memory from) {
  const Memory to = memory();
  measure::print(qPrintable(name + ": memory in use"), to.inUse / 1e6, "MB");
  measure::print(qPrintable(name + ": its growth"), (to.inUse - from.inUse) / 1e3, "kB");
  measure::print(qPrintable(name + ": that is"), (to.inUse / from.inUse - 1) * 100, "%", "2");
  measure::print(qPrintable(name + ": growth of resident memory"), (to.resident / from.resident - 1) * 100,
                 "%", "2");
}

// The two minutes let work that is still under way end before counting starts. It uses wait() and
// not run(), so no outage falls into the ten minutes; one that comes due meanwhile starts with the
// next run().
SoakRig::Held SoakRig::held() {
  viewer_->psc().clearStageContainer();
  rig_.wait(2 * minute);
  rig_.http.counts = {};
  const uint64_t frames = Frames::instance().count();
  rig_.wait(10 * minute);
  return {.requests = double(rig_.http.counts.sent),
          .frames = double(Frames::instance().count() - frames),
          .timers = double(census::pendingCalls()),
          .listeners = double(census::listeners()),
          .objects = double(Object::liveCount()),
          .classes = Object::liveReport()};
}

void SoakRig::noteWhatIsHeld() {
  before_ = held();
}

void SoakRig::printWhatIsLeftOver(const QString& name) {
  const Held now = held();
  // All are differences from the first reading except the errors, which count from the start of
  // the rig.
  const std::pair<const char*, double> lines[] = {
      {"requests left over, in ten minutes", now.requests - before_.requests},
      {"frames left over, in ten minutes", now.frames - before_.frames},
      {"timers left over", now.timers - before_.timers},
      {"listeners left over", now.listeners - before_.listeners},
      {"objects left over", now.objects - before_.objects},
      {"errors", rig_.errors.size()}};
  for (const auto& [what, count] : lines) measure::print(qPrintable(name + ": " + what), count, "", "0");
  const QStringList classesBefore = before_.classes.split(u'\n');
  for (const QString& line : now.classes.split(u'\n'))
    if (!classesBefore.contains(line)) qWarning("Not as at first: %s", qUtf8Printable(line));
  if (!rig_.errors.isEmpty()) qWarning("The first: %s", qUtf8Printable(rig_.errors.first()));
  // The goal is the number of outages, so the two figures agree if the dashboard recovered from
  // each.
  measure::print(qPrintable(name + ": outages after which the dashboard was live again"), recoveries_, "",
                 qPrintable(QString::number(outages_)));
}

}  // namespace sarvik
