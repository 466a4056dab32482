/*
 * Measures 50 circular gauges: showing them, moving all their needles, and leaving them at rest.
 * The needles glide over simulated frames, so a move is timed over 30 of them and divided. The
 * last part paints nothing itself but counts the frames that come while no value changes.
 */
#include "dashboard/section.h"
#include "dashboard/started.h"
#include "measure.h"
#include "rig/documents.h"
#include "rig/rig.h"

namespace sarvik {
namespace {

constexpr int dialCount = 50;

QString dialsMarkup() {
  QString markup = R"(<mx:Canvas width="100%" height="100%" backgroundColor="0xF4F6F8">)";
  // Ten dials to a row, 160 apart, fill the 1600 by 800 of the rig, and the two kinds take turns.
  for (int i = 0; i < dialCount; ++i)
    markup += QStringLiteral(
                  R"(<components:%1 id="d%2" x="%3" y="%4" width="150" height="150" value="%2" units="kW"/>)")
                  .arg(i % 2 ? "KvBlackCircularGauge" : "KvWhiteCircularGauge")
                  .arg(i)
                  .arg(i % 10 * 160)
                  .arg(i / 10 * 160);
  return document(markup + "</mx:Canvas>");
}

const Section gauges("gauges", [] {
  Rig rig({1600, 800});
  finishStart(rig);
  const QString markup = dialsMarkup();
  const auto showAll = [&] {
    rig.show(markup);
    rig.picture();
  };
  measure::print("50 dials of 150 pixels: markup to first picture",
                 measure::best(1, showAll, measure::processorTime), "ms", "60");
  measure::print("the same, shown again", measure::best(3, showAll, measure::processorTime), "ms", "60");

  constexpr int framesOfMove = 30;
  int round = 0;
  QImage halfway;
  const auto moveAll = [&] {
    ++round;
    for (int i = 0; i < dialCount; ++i)
      rig.find(QStringLiteral("d%1").arg(i)).set("value"_n, (i + round * 43) % 100);
    for (int frame = 0; frame < framesOfMove; ++frame) {
      rig.clock.advance(Frames::interval);
      const QImage& picture = rig.picture();
      // Two neighbouring frames in the middle of the move, 15 and 16, are compared by the first
      // dial. If they are equal, the needle jumped or stood still, and the time would be that of
      // an easier task.
      if (frame != framesOfMove / 2 && frame != framesOfMove / 2 + 1) continue;
      const QImage dial = picture.copy(0, 0, 150, 150);
      if (std::exchange(halfway, dial) == dial) throw Error("The needles do not glide.");
    }
  };
  measure::print("all their needles move: a frame",
                 measure::best(7, moveAll, measure::processorTime) / framesOfMove, "ms", "4");

  rig.wait(1000);
  const uint64_t frames = Frames::instance().count();
  rig.wait(60'000);
  measure::print("frames in a minute once they rest", double(Frames::instance().count() - frames), "", "0");
});

}  // namespace
}  // namespace sarvik
