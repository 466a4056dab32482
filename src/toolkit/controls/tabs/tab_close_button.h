#pragma once

#include "core/clock.h"
#include "toolkit/controls/buttons/close_button.h"
#include "toolkit/controls/tabs/positioned_tab.h"

namespace sarvik {

// The one close button of a tab bar, on the tab under the pointer. After a finger has left the tab it stays
// until something else is touched, so that the next tap can reach it.
class TabCloseButton : public CloseButton {
  KV_OBJECT(TabCloseButton)

 public:
  TabCloseButton();
  PositionedTab* tab() const { return tab_; }
  void showOn(PositionedTab* tab);  // none: nowhere
  void place();                     // where its tab is now

 private:
  void pointerMoved(Event& event);
  void fingerLeft();

  WeakRef<PositionedTab> tab_;
  PendingCall arming_;
};

}  // namespace sarvik
