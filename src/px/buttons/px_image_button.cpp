/*
 * Shows one of four pictures on a button, according to its phase and whether it is enabled. New
 * picture names are gathered until the commit, which loads all four; a "complete" from the
 * pictures invalidates the phase, so that the next commit chooses again among those that are
 * there. Text and image give way as soon as one name is set.
 */
#include "px/buttons/px_image_button.h"

#include "core/class_info.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"

namespace sarvik {

KV_REGISTER(PxImageButton, PxButton, "com.tolvane.px.components")
    .element("px", "PxImageButton")
    .feature(PxElement{"ImageButton"})
    .feature(PxLabel::textBinder());

PxImageButton::PxImageButton() {
  addChrome(pictures_);
  pictures_->addEventListener("complete"_n, {this, &PxImageButton::invalidatePhase});
}

void PxImageButton::registerSetters() {
  SetterRegistrator(*this).registerSetter<SimplePropertySetter>(
      {"normal", "mouseOver", "pressed", "disabled"});
}

void PxImageButton::setEnabled(bool enabled) {
  PxButton::setEnabled(enabled);
  invalidatePhase();
}

void PxImageButton::picturesChanged() {
  picturesChanged_ = true;
  invalidateProperties();
}

void PxImageButton::commitProperties() {
  PxButton::commitProperties();
  showOwnContent();
  // The view of this commit was chosen before this point, with the old pictures; "complete" brings
  // the next choice.
  if (!std::exchange(picturesChanged_, false)) return;
  pictures_->load(Normal, normal_);
  pictures_->load(MouseOver, mouseOver_);
  pictures_->load(Pressed, pressed_);
  pictures_->load(Disabled, disabled_);
}

// Only background and border blink.
void PxImageButton::changeVisibleState(bool shown) {
  PxButton::changeVisibleState(shown);
  showOwnContent();
}

void PxImageButton::showOwnContent() {
  // The names decide, not the loaded pictures, so the text does not appear while a picture is on
  // its way.
  const bool shown = normal_.isEmpty() && mouseOver_.isEmpty() && pressed_.isEmpty() && disabled_.isEmpty();
  textField().setVisible(shown);
  if (imageComponent()) imageComponent()->setVisible(shown);
}

void PxImageButton::updateButtonView() {
  PxButton::updateButtonView();
  const Picture wanted = !enabled()                       ? Disabled
                         : phase() == PxButtonPhase::DOWN ? Pressed
                         : phase() == PxButtonPhase::OVER ? MouseOver
                                                          : Normal;
  // With only a normal picture, a press goes on showing that one. The disabled picture is the
  // exception: it must not outlast its state, so it is forgotten before the choice.
  if (enabled() && shown_ == Disabled) shown_ = None;
  if (pictures_->hasPicture(wanted)) shown_ = wanted;
  pictures_->show(shown_);
}

void PxImageButton::updateDisplay(QSizeF size) {
  PxButton::updateDisplay(size);
  // The pictures get the whole size and not the client rectangle, so the offset of a pressed
  // button does not move them.
  pictures_->setActualSize(size.width(), size.height());
}

}  // namespace sarvik
