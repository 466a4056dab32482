#pragma once

#include "controls/frame_watchers/mediator_contracts.h"
#include "toolkit/component.h"

namespace sarvik {

// Hides the page while a maximized panel covers the frame.
class DockablePanelStateChangeDetectorIFrameVisualPropertyMediator : public Object,
                                                                     public IIFrameVisiblePropertyMediator {
 public:
  explicit DockablePanelStateChangeDetectorIFrameVisualPropertyMediator(Component& frame);

  bool shouldBeVisible() const override;
  void clear() override;

 private:
  void panelChanged() { dispatch("shouldBeVisibleChanged"_n); }

  WeakRef<Component> frame_;
};

}  // namespace sarvik
