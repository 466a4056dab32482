#pragma once

#include "toolkit/controls/containers/box.h"
#include "viewer/controls/reveal.h"

namespace sarvik {

// The menu at the lower edge. "Send Feedback" sends "sendFeedback"; both of its buttons close it.
// It slides after changePanelState(); setPanelState() acts at once.
class MobileMenu : public HBox {
  KV_OBJECT(MobileMenu)
  KV_MEMBER(double, openedHeight, setOpenedHeight, 60)
  KV_MEMBER(double, closedHeight, setClosedHeight, 0)
  KV_MEMBER_THEN(double, contentItemHeight, setContentItemHeight, invalidateProperties, 60)  // of its row

 public:
  MobileMenu();

  bool expanded() const { return expanded_; }
  double contentFontSize() const;
  void setPanelState(bool open = false);
  void changePanelState();

 protected:
  void commitProperties() override;

 private:
  void enterState(bool open);
  void showPart(double share);
  void sendFeedback();

  Ref<HBox> row_;
  Ref<Component> feedbackButton_;
  bool expanded_ = false;
  Reveal reveal_{*this, [this](double share) { showPart(share); }};
};

}  // namespace sarvik
