#pragma once

#include "toolkit/component.h"

namespace sarvik {

class WebPage;

// How far pop-ups reach into a web frame, as shares of its width or height. The first letter of a share names
// the edge from which it is measured, the second the half in which the pop-ups lie on the other axis.
class OverlayData {
 public:
  double lt = 0, lb = 0, rt = 0, rb = 0, tl = 0, tr = 0, bl = 0, br = 0;

  void setTarget(const Node& frame);
  void addOverlay(const Node& popUp);

  bool noOverlap() const { return shares() == Shares(); }
  bool equals(const OverlayData& other) const;  // but for half a per cent
  // Moves the page out of the way along one axis, or marks it overlapped where that would cost too much.
  void arrangePosition(WebPage& page, const Node& frame) const;

 private:
  using Shares = std::array<double, 8>;
  Shares shares() const { return {lt, lb, rt, rb, tl, tr, bl, br}; }

  QRectF target_;  // on the stage
};

}  // namespace sarvik
