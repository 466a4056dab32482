/*
 * Times the page transitions of a view stack and checks what a hidden page costs. Two pages of 400
 * labels are turned back and forth under each effect name after the first in the list, with the
 * clock moved by hand one frame at a time. The sorted frame times of a turn give its median and
 * its longest frame. Finally the labels of the unselected page are moved, and the area painted as
 * a result is printed.
 */
#include "containers/kv_view_stack.h"
#include "dashboard/section.h"
#include "measure.h"
#include "rig/documents.h"
#include "rig/rig.h"
#include "toolkit/painting/painting.h"

namespace sarvik {
namespace {

constexpr int labelsOfAPage = 400;

QString stackMarkup() {
  QString markup =
      R"(<components:KvViewStack id="pages" width="100%" height="100%" effectEasing="Linear.easeIn">)";
  for (int page = 0; page < 2; ++page) {
    markup += QStringLiteral(R"(<mx:Canvas backgroundColor="%1">)").arg(page ? "0xDDE8EE" : "0xF4F6F8");
    // Twenty columns and twenty rows fill the 1280 by 800 rig: label 399 lies at 1216, 760 and
    // ends at 1276, 790.
    for (int i = 0; i < labelsOfAPage; ++i)
      markup += QStringLiteral(R"(<components:KvBoundLabel x="%1" y="%2" width="60" height="30" text="%3"/>)")
                    .arg(i % 20 * 64)
                    .arg(i / 20 * 40)
                    .arg(i / 10.0 + page);
    markup += "</mx:Canvas>";
  }
  return document(markup + "</components:KvViewStack>");
}

// The frames of one change of page, from the shortest to the longest.
std::vector<double> framesOfATurn(Rig& rig, KvViewStack& pages) {
  std::vector<double> times;
  // Flips between 0 and 1, so this works for a stack of exactly two pages.
  pages.setSelectedIndex(1 - pages.selectedIndex());
  do {
    const double start = measure::processorTime();
    rig.clock.advance(Frames::interval);
    rig.picture();
    // The effect is asked whether it plays only once three frames are recorded, so a turn yields
    // at least three times even if nothing is animated.
    times.push_back(measure::processorTime() - start);
  } while (times.size() < 3 || pages.transitionEffect()->isPlaying());
  std::ranges::sort(times);
  return times;
}

const Section stacks("stacks", [] {
  Rig rig({1280, 800});
  rig.show(stackMarkup());
  auto& pages = rig.find<KvViewStack>("pages");
  pages.createAllChildren();
  for (const QString& name : KvViewStackEffects::effectString().split(u',').mid(1)) {
    pages.setEffectName(name);
    double middle = 1e9, longest = 1e9;
    // Four turns go twice in each direction and end on the page they began with. The median and
    // the longest are minimised separately and may come from different turns.
    for (int turn = 0; turn < 4; ++turn) {
      const std::vector<double> times = framesOfATurn(rig, pages);
      middle = std::min(middle, times[times.size() / 2]);
      longest = std::min(longest, times.back());
    }
    measure::print(qPrintable(name + " at 1280 by 800: the median frame"), middle, "ms", "8");
    measure::print("  the longest, snapshots of 400 labels included", longest, "ms", "8");
  }

  QImage surface = rig.picture().copy();
  for (Node* label : pages.getChildAt(1 - pages.selectedIndex())->children().content)
    label->setX(label->x() + 1);
  Passes::instance().run();
  // An empty region has a bounding rectangle of 0 by 0 and prints 0. Otherwise the area between
  // separate painted spots counts as well.
  const QRect painted = Painting::instance().paint(surface).boundingRect();
  measure::print("400 labels moved on a page that is not shown: painted", painted.width() * painted.height(),
                 "px", "0");
});

}  // namespace
}  // namespace sarvik
