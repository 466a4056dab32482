/*
 * Opens and closes a row of buttons by changing the menu's height. Both ways of switching first
 * call enterState(), which settles state, mouse and focus at once, and then let reveal_ drive the
 * height through showPart(). While the menu slides, expanded() therefore already tells where it is
 * going.
 */
#include "viewer/shell/mobile_menu.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(MobileMenu, HBox, "")
    .property("expanded", &MobileMenu::expanded)
    .property("contentFontSize", &MobileMenu::contentFontSize)
    .style("backgroundColor", StyleType::Color, 0x1C3A55)  // stands out from a login screen as well
    .style("horizontalAlign", StyleType::Text, "center")
    .event("sendFeedback");

MobileMenu::MobileMenu() {
  setPercentWidth(100);
  setClipContent(false);
  row_ = add(make<HBox>());
  row_->setClipContent(false);
  row_->setStyle("verticalAlign"_n, "middle");
  row_->setStyle("horizontalGap"_n, Design::gap);
  feedbackButton_ =
      row_->add(Design::button("Send Feedback", "blueButton", {this, &MobileMenu::sendFeedback}));
  row_->add(Design::button("Cancel", "nightButton", {this, &MobileMenu::changePanelState}))->setMinWidth(100);
  setVisible(false);
  setHeight(0);
}

double MobileMenu::contentFontSize() const {
  // Higher rows get larger text: a height of 60 adds 12 to the style's size, while 30 or less adds
  // nothing.
  return number("fontSize"_n) + (contentItemHeight() > 30 ? contentItemHeight() / 5 : 0);
}

void MobileMenu::commitProperties() {
  HBox::commitProperties();
  row_->setHeight(contentItemHeight());
}

void MobileMenu::setPanelState(bool open) {
  enterState(open);
  reveal_.jumpTo(open);
}

void MobileMenu::changePanelState() {
  enterState(!expanded_);
  reveal_.slideTo(expanded_);
}

void MobileMenu::showPart(double share) {
  // On closing, expanded_ is already false, so the share keeps the menu visible until it has slid
  // out.
  setVisible(expanded_ || share > 0);
  setHeight(std::round(std::lerp(closedHeight(), openedHeight(), share)));
}

void MobileMenu::enterState(bool open) {
  expanded_ = open;
  setMouseChildren(open);  // a second tap on its way out would open it again
  if (open) setVisible(true);
  // On closing, the focus is given up only if it is inside the menu; a field elsewhere keeps it.
  if (open)
    feedbackButton_->setFocus();
  else if (contains(Stage::instance().focus()))
    Stage::instance().setFocus(nullptr);
}

void MobileMenu::sendFeedback() {
  // Listeners must leave the menu open, because the next call toggles it.
  dispatch("sendFeedback"_n);
  changePanelState();
}

}  // namespace sarvik
