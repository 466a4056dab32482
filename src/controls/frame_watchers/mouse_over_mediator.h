#pragma once

#include "controls/frame_watchers/invalidatable_base.h"
#include "controls/frame_watchers/mediator_contracts.h"
#include "toolkit/component.h"

namespace sarvik {

class PointerEvent;

// Wants the page in front while the pointer is over the frame or the page.
class MouseOverIFrameZIndexPropertyMediator : public InvalidatableBase, public IIFrameZIndexPropertyMediator {
 public:
  explicit MouseOverIFrameZIndexPropertyMediator(Component& frame);

  bool shouldMoveToBackground() const override { return !isOver_; }
  void clear() override;

 protected:
  void commitProperties() override;

 private:
  using Mediator = MouseOverIFrameZIndexPropertyMediator;

  void setOver(bool isOver);
  void pointerCame() { setOver(true); }
  void pointerLeft(Event& event);
  void pointerMoved(PointerEvent& event);

  WeakRef<Component> frame_;
  bool isOver_ = false;
};

}  // namespace sarvik
