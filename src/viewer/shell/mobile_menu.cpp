#include "viewer/shell/mobile_menu.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(MobileMenu, HBox, "")
    .style("backgroundColor", StyleType::Color, Design::night)
    .style("horizontalAlign", StyleType::Text, "center")
    .style("verticalAlign", StyleType::Text, "middle")
    .style("horizontalGap", StyleType::Number, Design::gap)
    .event("sendFeedback");

MobileMenu::MobileMenu() {
  setPercentWidth(100);
  setClipContent(false);
  feedbackButton_ = add(Design::button("Send Feedback", "blueButton", {this, &MobileMenu::sendFeedback}));
  add(Design::button("Cancel", "nightButton", {this, &MobileMenu::changePanelState}))->setMinWidth(100);
  setVisible(false);
  setHeight(0);
}

void MobileMenu::setPanelState(bool open) {
  setVisible(open);
  setHeight(open ? openedHeight() : closedHeight());
  if (open)
    feedbackButton_->setFocus();
  else if (contains(Stage::instance().focus()))
    Stage::instance().setFocus(nullptr);
}

void MobileMenu::sendFeedback() {
  dispatch("sendFeedback"_n);
  changePanelState();
}

}  // namespace sarvik
