/*
 * Measures walls of 2,000 and 8,000 live widgets: the first picture, a tick that changes all
 * values, and a change of a single one. The wall is a rig that simulates the clock, so waiting for
 * polls costs no measured time of its own. The first picture has to come first, because it sets
 * the markup that the other measurements look into. Each change is checked in the label texts, so
 * an update that was skipped cannot pass as a fast one.
 */
#include "dashboard/section.h"
#include "live/values/value.h"
#include "measure.h"
#include "rig/building_rig.h"
#include "rig/documents.h"

namespace sarvik {
namespace {

// The host runs in another thread of this process: its time does not count, its memory does.
class Wall : public BuildingRig {
 public:
  explicit Wall(int count) : BuildingRig(wallScreen(count)), count_(count) {}

  // The markup is built before the clock starts. Time then moves frame by frame until the last
  // widget is ready, and the second picture after the wait is not counted.
  double showFirstPicture() {
    const QString markup = wallOfValues(count_);
    const double start = measure::threadTime();
    stage().setMxml(markup);
    while (!isShown()) clock.advance(Frames::interval);
    picture();
    const double time = measure::threadTime() - start;
    wait(1000);
    picture();
    return time;
  }

  // From the moment when the request has left. All texts change.
  double showTick() {
    const QStringList before = texts();
    ++ticks_;
    // The tick raises each value by one, so the widget with index 7 gets 118.3 at the first tick
    // and 119.3 at the second.
    for (int index = 0; index < count_; ++index)
      host.setValue(wallPoint(index), QString::number(110.3 + index % 50 + ticks_));
    // The values must be on the host before this, or the poll would bring the old ones.
    awaitTick();
    const double start = measure::threadTime();
    http.await();
    picture();
    const double time = measure::threadTime() - start;
    const QStringList now = texts();
    int changed = 0;
    for (int index = 0; index < count_; ++index) changed += before[index] != now[index];
    if (changed < count_) throw Error(QStringLiteral("A tick changed only %1 values").arg(changed));
    return time;
  }

  double showOneChange() {
    constexpr int changes = 200;
    const double start = measure::threadTime();
    // Every seventh widget is changed, up to number 1393, so the wall needs at least 1,394 of
    // them. Widget 7 is the second to change and must read 1 at the end.
    for (int index = 0; index < changes; ++index) {
      find<SarvikValue>(QStringLiteral("v%1Map.sarvikValue").arg(index * 7))
          .setFormatedValue(QString::number(index));
      picture();
    }
    const double time = (measure::threadTime() - start) / changes;
    if (read("v7.text").toText() != "1") throw Error(QStringLiteral("A label did not follow its value"));
    return time;
  }

 private:
  // Widgets are taken to be made in order, so the last one stands for all. Until it exists the
  // cast gives null.
  bool isShown() const {
    const auto* last = stage().get(QStringLiteral("v%1").arg(count_ - 1)).as<Component>();
    return last && last->initialized();
  }

  // Steps of 5 catch the start of the poll closely, and the first widget stands for the others.
  void awaitTick() {
    while (!find<SarvikValue>("v0Map.sarvikValue").pollInProgress()) clock.advance(5);
    clock.advance(250);  // questions are gathered for a moment
  }

  QStringList texts() const {
    QStringList all;
    for (int index = 0; index < count_; ++index) all += read(QStringLiteral("v%1.text").arg(index)).toText();
    return all;
  }

  int count_;
  int ticks_ = 0;
};

// The best of five ticks, each of which checks all labels.
double bestTick(Wall& wall) {
  double best = wall.showTick();
  for (int round = 0; round < 4; ++round) best = std::min(best, wall.showTick());
  return best;
}

const Section placedWidgets("placed widgets", [] {
  Wall wall(2000);
  measure::print("2,000 placed live widgets: from markup to first picture", wall.showFirstPicture(), "ms",
                 "200");
  measure::print("a tick changes them all: from reply to picture", bestTick(wall), "ms", "25");
  // Comes after the ticks, since it writes into the values directly instead of through the host.
  measure::print("one of them changes", wall.showOneChange(), "ms", "0.3");
  measure::print("peak memory with them, the sample host's included", measure::peakMemory(), "MB", "110");
});

const Section manyPlacedWidgets("placed widgets, 8,000", [] {
  Wall wall(8000);
  measure::print("8,000 placed live widgets: from markup to first picture", wall.showFirstPicture(), "ms",
                 "900");
  measure::print("a tick changes them all: from reply to picture", bestTick(wall), "ms", "112");
  measure::print("peak memory with them, the sample host's included", measure::peakMemory(), "MB", "495");
});

}  // namespace
}  // namespace sarvik
