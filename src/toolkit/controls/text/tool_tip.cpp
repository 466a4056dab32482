/*
 * Shows a text in a shadowed frame that is as wide as the text needs, up to maxTextWidth, and
 * wraps beyond that. The setters only fill the field and make the layout stale. measure sizes the
 * field itself, and updateDisplay draws the frame and moves the field to its paddings.
 */
#include "toolkit/controls/text/tool_tip.h"

#include "core/class_info.h"
#include "toolkit/controls/border.h"

namespace sarvik {

KV_REGISTER(ToolTip, Component, "")
    .property("text", &ToolTip::text, &ToolTip::setText)
    .style("backgroundColor", StyleType::Color, 0xFFFFE6)
    .style("backgroundAlpha", StyleType::Number, 1)
    .style("borderStyle", StyleType::Text, "solid")
    .style("borderThickness", StyleType::Number, 1)
    .style("cornerRadius", StyleType::Number, 3)
    .style("maxTextWidth", StyleType::Number, 300)
    .style("paddingLeft", StyleType::Number, 5)
    .style("paddingRight", StyleType::Number, 5)
    .style("paddingTop", StyleType::Number, 3)
    .style("paddingBottom", StyleType::Number, 3);

ToolTip::ToolTip() : textField_(make<TextField>()) {
  // The tip must not catch the pointer, or it would get between the pointer and what lies under
  // it.
  setMouseEnabled(false);
  setMouseChildren(false);
  textField_->setMultiline(true);
  addChrome(textField_);
}

void ToolTip::setText(const QString& text) {
  textField_->setText(text);
  invalidateSize();
  invalidateDisplay();
}

void ToolTip::setHtmlText(const QString& markup) {
  textField_->setHtmlText(markup);
  invalidateSize();
  invalidateDisplay();
}

void ToolTip::styleChanged(Name name) {
  Component::styleChanged(name);
  textField_->setFormat(TextFormat::of(*this));
}

void ToolTip::measure() {
  Component::measure();
  const double most = number("maxTextWidth"_n);
  // Wrapping is switched off first, because the width of the unbroken text decides. With a limit
  // of 300 a text of 420 wraps at 300, and one of 120.4 gets 121.
  textField_->setWordWrap(false);
  if (textField_->textWidth() > most) {
    textField_->setWordWrap(true);
    textField_->setWidth(most + 2 * TextField::margin);
  } else {
    textField_->setWidth(std::ceil(textField_->textWidth()) + 2 * TextField::margin);
  }
  // The height depends on where the lines break, so the width has to be set before.
  textField_->setHeight(textField_->textHeight() + 2 * TextField::margin);
  setMeasured(textField_->width() + number("paddingLeft"_n) + number("paddingRight"_n),
              textField_->height() + number("paddingTop"_n) + number("paddingBottom"_n));
}

void ToolTip::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const QRectF area(QPointF(), size);
  drawing().clear();
  // Drawn before the frame, so that the frame covers it.
  drawing().shadow(area, number("cornerRadius"_n));
  drawFrame(drawing(), area, *this);
  textField_->setX(number("paddingLeft"_n));
  textField_->setY(number("paddingTop"_n));
}

}  // namespace sarvik
