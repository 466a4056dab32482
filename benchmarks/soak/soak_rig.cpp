#include "soak/soak_rig.h"

#include <unistd.h>

#include <QLoggingCategory>
#include <bit>
#include <fstream>

#include "live/values/poll_scheduler.h"
#include "measure.h"
#include "toolkit/application.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

constexpr double minute = 60'000;
const QString dataScript = QStringLiteral("/modules/orvalt/web/data.php");

double residentMemory() {
  double size = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> size >> resident;
  return resident * sysconf(_SC_PAGESIZE);
}

// Calls are numbered in a row, so a new one tells how many there have been.
int pendingCalls() {
  PendingCall latest = after(0, nullptr, [] {});
  const auto end = std::bit_cast<uint64_t>(latest);
  latest.cancel();
  int count = 0;
  for (uint64_t id = 1; id < end; ++id) count += PendingCall(id).isPending();
  return count;
}

// Of the objects that outlive every dashboard. Listeners cannot be counted; more of one type show as memory.
int heardEventTypes(Object& dashboardStage) {
  const Object* sources[] = {&Stage::instance(), &Application::instance(), &dashboardStage,
                             &SarvikPollScheduler::instance()};
  int count = 0;
  for (const Object* source : sources)
    for (const char* type : {"pollTrigger", "frame", "resize", "propertyChange", "mouseDown", "mouseMove",
                             "mouseUp", "click", "keyDown", "keyUp"})
      count += source->hasEventListener(QString::fromLatin1(type));
  return count;
}

}  // namespace

SoakRig::SoakRig(host::TestHost& host) : host_(host), nextOutage_(monotonicTime() + hour / 2) {
  QLoggingCategory::setFilterRules("default.debug=false");  // traces are still kept, as in the viewer
  logIn(host.address(), "operator", "harbour");
}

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
  host_.setTime(qint64(wallTime()));
  for (int step = 0; step < steps; ++step) {
    clock.advance(SarvikPollScheduler::instance().pollInterval() / steps);
    http.await();
  }
  picture();
  ++ticks_;
}

void SoakRig::sitOutOutage() {
  nextOutage_ += hour;
  host_.stop();
  run(2 * minute);
  host_.start();
  host_.resetCounts();
  run(2 * minute);
  ++outages_;
  recoveries_ += host_.requests(dataScript) > 0;
}

SoakRig::Memory SoakRig::memory() const {
  host_.resetCounts();  // drops its log of requests
  return {measure::heldMemory(), residentMemory()};
}

void SoakRig::printGrowth(const QString& name, Memory from) const {
  const Memory to = memory();
  measure::print(qPrintable(name + ": memory in use"), to.inUse / 1e6, "MB");
  measure::print(qPrintable(name + ": its growth"), (to.inUse - from.inUse) / 1e3, "kB");
  measure::print(qPrintable(name + ": that is"), (to.inUse / from.inUse - 1) * 100, "%", "2");
  measure::print(qPrintable(name + ": growth of resident memory"), (to.resident / from.resident - 1) * 100,
                 "%", "2");
}

SoakRig::Held SoakRig::held() {
  clear();
  wait(2 * minute);
  host_.resetCounts();
  const uint64_t frames = Frames::instance().count();
  wait(10 * minute);
  return {.requests = double(host_.requests(dataScript)),
          .frames = double(Frames::instance().count() - frames),
          .timers = double(pendingCalls()),
          .listeners = double(heardEventTypes(stage())),
          .objects = double(Object::liveCount())};
}

void SoakRig::noteWhatIsHeld() {
  before_ = held();
}

void SoakRig::printWhatIsLeftOver(const QString& name) {
  const Held now = held();
  const std::pair<const char*, double> lines[] = {
      {"requests left over, in ten minutes", now.requests - before_.requests},
      {"frames left over, in ten minutes", now.frames - before_.frames},
      {"timers left over", now.timers - before_.timers},
      {"types of event that are still listened to", now.listeners - before_.listeners},
      {"objects left over", now.objects - before_.objects},
      {"errors", errors.size()}};
  for (const auto& [what, count] : lines) measure::print(qPrintable(name + ": " + what), count, "", "0");
  measure::print(qPrintable(name + ": outages after which the host was asked again"), recoveries_, "",
                 qPrintable(QString::number(outages_)));
}

}  // namespace sarvik
