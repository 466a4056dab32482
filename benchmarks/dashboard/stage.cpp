/*
 * Two sections put whole documents on the stage. One loads a wall of 2,000 widgets and follows it
 * frame by frame until loading and spreading are over, keeping the longest frame. The other opens
 * dashboards in rotation and compares the number of live objects after one with the number after
 * 200.
 */
#include "dashboard/section.h"
#include "measure.h"
#include "rig/building_rig.h"
#include "rig/documents.h"
#include "toolkit/passes.h"

namespace sarvik {
namespace {

const Section slicedReading("slices", [] {
  BuildingRig rig(wallScreen(2000));
  // A small wall is shown and cleared first, so what only the first document costs stays out of
  // the figures.
  rig.show(wallOfValues(20));
  rig.picture();
  rig.clear();
  rig.picture();
  const QString markup = wallOfValues(2000);
  const double start = measure::processorTime();
  // Handing over the markup is the first candidate for the longest frame, as it blocks just as a
  // frame does.
  double longest = measure::best(
      1, [&] { rig.stage().setMxml(markup); }, measure::processorTime);
  int frames = 0;
  for (; rig.stage().loadingIndicator() || Passes::instance().isSpreading(); ++frames) {
    const auto frame = [&] {
      rig.frame();
      rig.picture();
    };
    const double took = measure::best(1, frame, measure::processorTime);
    longest = std::max(longest, took);
  }
  measure::print("2,000 widgets read in slices: the longest frame", longest, "ms", "50");
  measure::print("  frames", frames, "");
  measure::print("  all of them", measure::processorTime() - start, "ms");
});

const Section dashboardsInTurn("turns", [] {
  BuildingRig rig;
  rig.host.setFile("kvml/wall.kvml", wallOfValues(50).toUtf8());
  rig.host.setFile(
      "kvml/outer.kvml",
      document(R"(<mx:Canvas><components:KVMLInclude ord="file:!kvml/wall.kvml"/></mx:Canvas>)").toUtf8());
  const QString ords[] = {"file:!kvml/outer.kvml", "file:!kvml/glance.kvml", "file:!kvml/wall.kvml"};
  const auto objectsAfter = [&](int dashboards) {
    // The rotation starts anew at each call: one dashboard means the outer one alone, while 200
    // open the first two 67 times each and the wall 66 times.
    for (int i = 0; i < dashboards; ++i) rig.open(ords[i % 3]);
    rig.clear();
    rig.wait(70'000);
    return double(Object::liveCount());
  };
  // The baseline needs a statement of its own, because it must be counted before the 200 are
  // opened.
  const double few = objectsAfter(1);
  measure::print("objects after 200 dashboards more than after one", objectsAfter(200) - few, "", "0");
});

}  // namespace
}  // namespace sarvik
