/*
 * Adds two looks for a selected button: PxToggleButton has a darker ground, and PxCheckBox draws a
 * box with a tick in place of the shades and outline of PxButton. Phases, clicks and selection
 * come from the base classes; the check box also makes room for its box on the left of the text.
 */
#include "px/buttons/px_toggle_button.h"

#include "core/class_info.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(PxToggleButton, PxButton, "com.tolvane.px.components")
    .element("px", "PxToggleButton")
    .feature(PxElement{"ToggleButton"})
    .feature(PxLabel::textBinder());
KV_REGISTER(PxCheckBox, PxToggleButton, "com.tolvane.px.components")
    .element("px", "PxCheckBox")
    .feature(PxElement{"CheckBox"})
    .feature(PxLabel::textBinder());

// The indent is the side of the box and 3 more.
constexpr double checkMarkSide = 14, checkTextIndent = 17;

void PxToggleButton::registerSetters() {
  SetterRegistrator(*this).registerSetter<BooleanPropertySetter>({"selected"});
}

void PxToggleButton::updateButtonView() {
  PxButton::updateButtonView();
  const Value ground = selected() ? Value(PxBackgroundSkin::of("#999999")) : Value(defaultBackground());
  setDefaultStyle("pxBackgroundSkin"_n, buttonStyle() == PxButtonStyle::BS_NONE ? Value() : ground);
}

PxCheckBox::PxCheckBox() {
  // Null asks for defaultBackground again. That is virtual and by now answers for PxCheckBox,
  // which it could not do while PxButton was being constructed.
  PxToggleButton::setBackground(nullptr);
  setBorderEnabled(false);
  setHalign(PxHAlign::HALIGN_LEFT);
}

QRectF PxCheckBox::calculateClientRect(const QRectF& rect) const {
  return PxToggleButton::calculateClientRect(rect).adjusted(checkTextIndent, 0, 0, 0);
}

void PxCheckBox::measure() {
  PxToggleButton::measure();
  raiseMeasured(checkTextIndent, checkMarkSide);
}

void PxCheckBox::drawState(Drawing& drawing, const QRectF& face) const {
  // Rounding keeps the box on whole pixels: a face that begins at 1 with a height of 19 has its
  // centre at 10.5, and 3.5 becomes 4.
  const QRectF box(face.x(), std::round(face.center().y() - checkMarkSide / 2), checkMarkSide, checkMarkSide);
  const double alpha = enabled() ? 1 : 0.4;
  drawing.lineStyle(1, selected() ? Design::accent : Design::outline, alpha);
  drawing.beginFill(selected() ? Design::accent : Design::surface, alpha);
  drawing.roundRect(box.adjusted(0.5, 0.5, -0.5, -0.5), 2);
  drawing.endFill();
  if (selected()) {
    const QPointF corner = box.topLeft();
    drawing.lineStyle(2, Design::surface);
    drawing.polyline({corner + QPointF(3.5, 7.5), corner + QPointF(6, 10), corner + QPointF(10.5, 4.5)});
  }
  drawing.noLine();
}

}  // namespace sarvik
