#pragma once

#include "toolkit/controls/containers/box.h"
#include "toolkit/images/image.h"
#include "viewer/controls/smooth_button.h"

namespace sarvik {

// The bar at the head of a screen: the logo between two buttons, which send "clickLeftButton" and
// "clickRightButton". For devices without a menu key a third one sends "clickMenuButton", which bubbles.
class NavigationTopPanel : public HBox {
  KV_OBJECT(NavigationTopPanel)
  KV_MEMBER_THEN(QString, leftButtonLabel, setLeftButtonLabel, invalidateProperties)
  KV_MEMBER_THEN(QString, rightButtonLabel, setRightButtonLabel, invalidateProperties)
  KV_MEMBER_THEN(bool, showLeftButton, setShowLeftButton, invalidateProperties, true)
  KV_MEMBER_THEN(bool, showRightButton, setShowRightButton, invalidateProperties, true)
  // Of the two buttons, which never get too small for a finger.
  KV_MEMBER_THEN(double, contentSize, setContentSize, invalidateProperties, 32)
  KV_MEMBER_THEN(int, contentFontSize, setContentFontSize, invalidateProperties, 14)
  KV_MEMBER_THEN(Value, kvLogoSourceSmall, setKvLogoSourceSmall, invalidateProperties)

 public:
  NavigationTopPanel();

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  Ref<SmoothButton> leftButton_;
  Ref<Image> logo_;
  Ref<SmoothButton> rightButton_;
};

}  // namespace sarvik
