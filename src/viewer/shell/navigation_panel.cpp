/*
 * Opens a content panel over the parent's full width, with a button for it while closed.
 * enterState() sets the width and the holder's visibility, and reveal_ moves the holder in from
 * the left through showContent(). The button's way slides; setPanelState() and closing act at
 * once. "stateChanged" follows when expanded() has its new value.
 */
#include "viewer/shell/navigation_panel.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(NavigationPanel, Container, "")
    .property("expanded", &NavigationPanel::expanded)
    .changes("stateChanged");

NavigationPanel::NavigationPanel() {
  setWidth(0);
  setPercentHeight(100);
  setMinWidth(0);
  setMinHeight(0);
  // The closed panel is 0 wide, and clipping would cut off its button.
  setClipContent(false);
  holder_ = add(make<Container>());
  holder_->setPercentWidth(100);
  holder_->setPercentHeight(100);
  holder_->setClipContent(false);
  holder_->setVisible(false);

  switchButton_ = add(Design::button("", "leftButton", {this, &NavigationPanel::changePanelState}));
  switchButton_->setName("switchButton");
  switchButton_->setMinWidth(0);
}

void NavigationPanel::setPanelContent(Component* content) {
  holder_->removeAllChildren();
  if (content) holder_->addChild(content);
}

void NavigationPanel::setPanelState(bool open) {
  enterState(open);
  reveal_.jumpTo(open);
  dispatch("stateChanged"_n);
}

void NavigationPanel::changePanelState() {
  if (expanded_) return setPanelState(false);  // its screen goes with the state: nothing is left to slide out
  // The holder has to be visible before it starts to slide.
  enterState(true);
  reveal_.slideTo(true);
  dispatch("stateChanged"_n);
}

void NavigationPanel::enterState(bool open) {
  expanded_ = open;
  if (open)
    setPercentWidth(100);
  else
    setWidth(0);
  holder_->setVisible(open);
  invalidateProperties();
}

// The content keeps its full width on the way, so that nothing in it is laid out again.
void NavigationPanel::showContent(double share) {
  const double fullWidth = parent() ? parent()->width() : 0;
  // Runs from a full width to the left up to 0: with a parent 400 wide, a share of 0.25 gives
  // -300.
  holder_->setX(std::round((share - 1) * fullWidth));
  // Once open, the holder goes back to a relative width, so that it follows later changes of size.
  if (share == 1)
    holder_->setPercentWidth(100);
  else
    holder_->setWidth(fullWidth);
}

void NavigationPanel::commitProperties() {
  Container::commitProperties();
  switchButton_->setWidth(closedWidth());
  switchButton_->setVisible(hasButton() && !expanded_);
}

}  // namespace sarvik
