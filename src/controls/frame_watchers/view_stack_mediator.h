#pragma once

#include "controls/frame_watchers/invalidatable_base.h"
#include "controls/frame_watchers/mediator_contracts.h"
#include "toolkit/controls/containers/view_stack.h"

namespace sarvik {

// Lets the page be shown only while every stack around the frame shows the branch that holds it. Accordions
// do not count.
class ViewStackSelectedChildChangeDetectorIFrameVisualPropertyMediator
    : public InvalidatableBase,
      public IIFrameVisiblePropertyMediator {
 public:
  explicit ViewStackSelectedChildChangeDetectorIFrameVisualPropertyMediator(Component& frame);

  bool shouldBeVisible() const override { return isShown_; }
  void clear() override;

 protected:
  void commitProperties() override;

 private:
  void watch(std::vector<WeakRef<ViewStack>> stacks);
  void stackChanged(Event& event);

  WeakRef<Component> frame_;
  std::vector<WeakRef<ViewStack>> stacks_;
  bool isShown_ = true;
};

}  // namespace sarvik
