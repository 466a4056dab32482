#include "px/labels/px_label.h"

namespace sarvik {

void PxLabel::blinkChanged() {
  blinkChanged_ = true;
  invalidateProperties();
}

// The count of ticks is never reset: only a label that blinks for the first time is sure to begin hidden.
void PxLabel::commitBlinking() {
  if (backgroundBlinks_ != backgroundBlinkEnabled_) {
    changeVisibleState(true);
    backgroundBlinks_ = backgroundBlinkEnabled_;
  }
  if (!blink_) return stopBlinking();
  if (!blinkTimer_) {
    constexpr double period = 1000;
    blinkTimer_ = make<Timer>(period);
    blinkTimer_->addEventListener("timer"_n, {this, &PxLabel::blinkTick});
    addEventListener("addedToStage"_n, {this, &PxLabel::blinkChanged});
    addEventListener("removedFromStage"_n, {this, &PxLabel::stopBlinking});
  }
  if (blinkTimer_->running()) return;
  blinkTimer_->start();
  blinkTick();
}

void PxLabel::stopBlinking() {
  if (!blinkTimer_) return;
  blinkTimer_->stop();
  changeVisibleState(true);
}

void PxLabel::blinkTick() {
  changeVisibleState(blinkTimer_->currentCount() % 2 == 1);
}

// Value maps hand the same skins over again and again: none may leave hidden.
void PxLabel::handOverBlinking(Component* old, Component* skin) {
  if (blinkVisibleState_ || !backgroundBlinks_) return;
  if (old) old->setVisible(true);
  if (skin) skin->setVisible(false);
}

void PxLabel::setBackground(const Ref<Component>& skin) {
  handOverBlinking(background(), skin);
  PxWidget::setBackground(skin);
}

void PxLabel::setBorder(const Ref<Component>& skin) {
  handOverBlinking(border(), skin);
  PxWidget::setBorder(skin);
}

void PxLabel::changeVisibleState(bool shown) {
  blinkVisibleState_ = shown;
  textField_->setVisible(shown);
  if (picture_) picture_->setVisible(shown);
  for (Component* skin : {background(), border()})
    if (skin && backgroundBlinks_) skin->setVisible(shown);
  invalidateDisplay();
}

}  // namespace sarvik
