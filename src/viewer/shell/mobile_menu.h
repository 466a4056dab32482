#pragma once

#include "toolkit/controls/containers/box.h"

namespace sarvik {

// The menu at the lower edge. "Send Feedback" sends "sendFeedback"; both of its buttons close it.
class MobileMenu : public HBox {
  KV_OBJECT(MobileMenu)
  KV_MEMBER(double, openedHeight, setOpenedHeight, 60)
  KV_MEMBER(double, closedHeight, setClosedHeight, 0)

 public:
  MobileMenu();

  bool expanded() const { return visible(); }
  void setPanelState(bool open = false);
  void changePanelState() { setPanelState(!expanded()); }

 private:
  void sendFeedback();

  Ref<Component> feedbackButton_;
};

}  // namespace sarvik
