#pragma once

#include "docking/geometry/base_hint.h"
#include "toolkit/controls/containers/divided_box.h"

namespace sarvik {

class DividerEvent;

// Shows a frame around a divider while it is dragged, unless the children follow at once. A box holds one as
// a member.
class DockabeDividedBoxDragHintMediator {
 public:
  explicit DockabeDividedBoxDragHintMediator(DividedBox& box);
  DockabeDividedBoxDragHintMediator(const DockabeDividedBoxDragHintMediator&) = delete;

 private:
  void follow(const DividerEvent& event);

  DividedBox& box_;
  DividerHint* hint_ = nullptr;
};

}  // namespace sarvik
