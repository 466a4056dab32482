/*
 * Lays out a bar of left button, logo, right button and menu button, in the order in which the
 * constructor adds them. Each click is turned into an event of the bar itself, so that listeners
 * need not reach the buttons. commitProperties carries labels, sizes and logo source to the
 * children; updateDisplay lets HBox place everything first and then moves the logo.
 */
#include "viewer/controls/navigation_top_panel.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"
#include "toolkit/images/image.h"
#include "toolkit/visibility.h"
#include "viewer/controls/labeled_field.h"
#include "viewer/controls/smooth_button.h"

namespace sarvik {

KV_REGISTER(NavigationTopPanel, HBox, "")
    .style("backgroundColor", StyleType::Color, Design::night)
    .style("verticalAlign", StyleType::Text, "middle")
    .style("horizontalGap", StyleType::Number, 0)
    .event("clickLeftButton")
    .event("clickRightButton")
    .event("clickMenuButton");

NavigationTopPanel::NavigationTopPanel() {
  setPercentWidth(100);
  setClipContent(false);
  Design::pad(*this, {6, 0, 2, 0});
  auto addButton = [this](const QString& styleName, Name event, bool bubbles = false) {
    SmoothButton* button = add(make<SmoothButton>("", styleName));
    // The event name and the bubbling are captured by value, as the listener outlives this call.
    button->addEventListener(
        "click"_n, Listener(this, [=, this](Event&) { dispatchEvent(*make<Event>(event, bubbles)); }));
    return button;
  };

  leftButton_ = addButton("leftArrowButton", "clickLeftButton"_n);
  logo_ = add(make<Image>());
  logo_->setPercentWidth(100);
  logo_->setHeight(32);
  logo_->setStyle("horizontalAlign"_n, "center");
  logo_->setStyle("verticalAlign"_n, "middle");
  rightButton_ = addButton("rightArrowButton", "clickRightButton"_n);
  rightButton_->setLabelPlacement("left");
  leftButton_->shadeLabel();
  rightButton_->shadeLabel();
  addButton("menuButton", "clickMenuButton"_n, true)->setName("menuButton");
}

void NavigationTopPanel::commitProperties() {
  HBox::commitProperties();
  const double buttonHeight = std::max(Design::fingerSize, contentSize());
  setHeight(buttonHeight + Design::gap);
  for (SmoothButton* button : {leftButton_.get(), rightButton_.get()}) {
    button->setMinHeight(buttonHeight);
    button->setStyle("fontSize"_n, contentFontSize());
  }
  leftButton_->setLabel(leftButtonLabel());
  leftButton_->setVisible(showLeftButton());
  rightButton_->setLabel(rightButtonLabel());
  setShown(*rightButton_, showRightButton());
  logo_->setSource(kvLogoSourceSmall());
}

// Where there is room the logo stands in the middle of the bar, whichever buttons are shown.
void NavigationTopPanel::updateDisplay(QSizeF size) {
  HBox::updateDisplay(size);
  // The wider of the two gaps is kept on both sides. In a bar of 320 with the logo from 50 to 280
  // the gaps are 50 and 40, so side is 50 and the logo gets 220.
  const double side = std::max(logo_->x(), size.width() - logo_->x() - logo_->width());
  // A logo that needs more than that stays where HBox put it, off centre but not made narrower.
  if (size.width() - 2 * side < logo_->measuredWidth()) return;
  logo_->setActualSize(size.width() - 2 * side, logo_->height());
  logo_->move(side, logo_->y());
}

}  // namespace sarvik
