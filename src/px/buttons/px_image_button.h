#pragma once

#include "px/buttons/px_button.h"
#include "px/widgets/picture_stack.h"

namespace sarvik {

// A button with a picture for each phase, in place of its text and image. A phase without one keeps the
// picture that was shown before.
class PxImageButton : public PxButton {
  KV_OBJECT(PxImageButton)
  KV_MEMBER_THEN(QString, normal, setNormal, picturesChanged)
  KV_MEMBER_THEN(QString, mouseOver, setMouseOver, picturesChanged)
  KV_MEMBER_THEN(QString, pressed, setPressed, picturesChanged)
  KV_MEMBER_THEN(QString, disabled, setDisabled, picturesChanged)

 public:
  PxImageButton();
  void registerSetters() override;

  void setEnabled(bool enabled) override;

 protected:
  void updateButtonView() override;
  void changeVisibleState(bool shown) override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  enum Picture : int { Normal, MouseOver, Pressed, Disabled, None };

  void picturesChanged();
  void showOwnContent();

  Ref<PictureStack> pictures_ = make<PictureStack>(PictureStack::Keep::Middle);
  Picture shown_ = None;
  bool picturesChanged_ = false;
};

}  // namespace sarvik
