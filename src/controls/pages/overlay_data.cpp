/*
 * Measures how far pop-ups reach into a frame, keeps the largest reach for each edge and half, and
 * turns the result into a place for the page. setTarget() comes first, because addOverlay()
 * divides by the target's size.
 */
#include "controls/pages/overlay_data.h"

#include "controls/pages/web_page.h"

namespace sarvik {

static constexpr double leastReach = 0.005;

static QRectF cornersOnStage(const Node& node) {
  const QSizeF size = node.ownSize();
  return {node.localToGlobal({}), node.localToGlobal({size.width(), size.height()})};
}

void OverlayData::setTarget(const Node& frame) {
  target_ = cornersOnStage(frame);
}

// In a target 1000 wide and 500 high, a pop-up from (800, 0) to (1200, 100) reaches 0.2 from the
// right and 0.2 from the top, so rt and tr become 0.2.
void OverlayData::addOverlay(const Node& popUp) {
  const QRectF area = cornersOnStage(popUp);
  const double fromRight = (target_.right() - area.left()) / target_.width();
  const double fromBottom = (target_.bottom() - area.top()) / target_.height();
  const double fromLeft = (area.right() - target_.left()) / target_.width();
  const double fromTop = (area.bottom() - target_.top()) / target_.height();
  for (double reach : {fromRight, fromBottom, fromLeft, fromTop})
    if (reach < leastReach) return;
  const bool isLeft = fromLeft < fromRight, isTop = fromTop < fromBottom;
  double& across = isLeft ? (isTop ? lt : lb) : (isTop ? rt : rb);
  double& down = isTop ? (isLeft ? tl : tr) : (isLeft ? bl : br);
  across = std::fmax(across, isLeft ? fromLeft : fromRight);
  down = std::fmax(down, isTop ? fromTop : fromBottom);
}

bool OverlayData::equals(const OverlayData& other) const {
  return std::ranges::equal(shares(), other.shares(),
                            [](double a, double b) { return std::abs(a - b) < leastReach; });
}

void OverlayData::arrangePosition(WebPage& page, const Node& frame) const {
  constexpr double mostCut = 0.3;
  const double left = std::max(lt, lb), across = left + std::max(rt, rb);
  const double top = std::max(tl, tr), down = top + std::max(bl, br);
  // An overlapped page keeps its former place and size.
  page.setOverlapped(across > mostCut && down > mostCut);
  if (page.overlapped()) return;
  // Equal cuts go to the height: with 0.2 from the top, a frame 500 high puts the page at y 100
  // with 80 per cent of the height.
  const bool cutsWidth = across < down;
  page.setX(cutsWidth ? frame.ownSize().width() * left : 0);
  page.setPercentWidth(cutsWidth ? (1 - across) * 100 : 100);
  page.setY(cutsWidth ? 0 : frame.ownSize().height() * top);
  page.setPercentHeight(cutsWidth ? 100 : (1 - down) * 100);
}

}  // namespace sarvik
