/*
 * Draws a three-quarter ring when the display is updated, then turns it by rotating the shape,
 * with no new drawing for a step.
 */
#include "toolkit/tree/loading_icon.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(LoadingIcon, Component, "");

constexpr double loadingIconSide = 16, loadingIconStep = 12;  // pixels, degrees

// 30 steps of 12 degrees make a full turn.
LoadingIcon::LoadingIcon()
    : steps_(*this, [this] { ring_->setRotation(ring_->rotation() + loadingIconStep); }) {
  setMouseEnabled(false);
  addChrome(ring_);
}

void LoadingIcon::measure() {
  setMeasured(loadingIconSide, loadingIconSide);
}

void LoadingIcon::updateDisplay(QSizeF size) {
  constexpr double thickness = 2, radius = loadingIconSide / 2 - thickness, sweep = 270;
  QPainterPath arc({radius, 0});
  // Centred on the shape's origin, so that rotation turns it in place. The radius of 6 and half
  // the line's thickness reach 7 pixels out, within the 8 that the icon has.
  arc.arcTo(-radius, -radius, 2 * radius, 2 * radius, 0, sweep);
  ring_->drawing().clear();
  ring_->drawing().lineStyle(thickness, color("color"_n), 0.6);
  ring_->drawing().path(arc);
  ring_->drawing().noLine();
  ring_->setX(size.width() / 2);
  ring_->setY(size.height() / 2);
  steps_.start();
}

}  // namespace sarvik
