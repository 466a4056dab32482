/*
 * Gives the phases of a button their look: a grey background skin, a shape above it that darkens
 * and outlines it, and the text on top. updateButtonView fixes the border and the offset of the
 * content in the commit; calculateClientRect then uses the offset for the layout, and
 * updateDisplay redraws the shape.
 */
#include "px/buttons/px_button.h"

#include "core/class_info.h"
#include "px/attributes/font_setter.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/brushes/px_border_skin.h"

namespace sarvik {

KV_REGISTER(PxButton, PxAbstractButton, "com.tolvane.px.components")
    .element("px", "PxButton")
    .feature(PxElement{"Button"})
    .feature(PxLabel::textBinder());

namespace {

struct BoldFontSetter : FontSetter {
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override {
    // A font of "12 Arial" is passed on as "bold 12 Arial"; the constructor's default style covers
    // a button without the attribute.
    FontSetter::setPxAttributeForDescriptor(descriptor, attribute, "bold " + text);
  }
};

}  // namespace

PxButton::PxButton() {
  setDefaultStyle("fontWeight"_n, "bold");
  PxAbstractButton::setBackground(PxButton::defaultBackground());
  addChrome(state_, Layer::Behind);
}

void PxButton::registerSetters() {
  SetterRegistrator(*this).registerSetter<BoldFontSetter>({"font"});
}

Ref<Component> PxButton::defaultBackground() const {
  const Ref<PxBackgroundSkin> skin = PxBackgroundSkin::of(QStringLiteral("#cccccc"));
  skin->lock();
  return skin;
}

void PxButton::setBackground(const Ref<Component>& skin) {
  PxAbstractButton::setBackground(skin ? skin : defaultBackground());
}

// Released under the pointer, the content stays where it is until the pointer leaves.
void PxButton::updateButtonView() {
  // Over keeps the last value: the phases up, over, down, over, up give 0, 0, 2, 2, 0.
  if (phase() != PxButtonPhase::OVER) lastOffset_ = phase() == PxButtonPhase::DOWN ? 2 : 0;
  const bool isBare = buttonStyle() == PxButtonStyle::BS_NONE;
  // "0 outset" has no blank after its type, so it is read as type none with width 0.
  setDefaultStyle("pxBorderSkin"_n,
                  isBare ? Value() : Value(PxBorderSkin::of(isFramed() ? "1 solid black" : "0 outset")));
}

// Measuring asks with an empty rectangle: a button keeps its size when it is pressed.
QRectF PxButton::calculateClientRect(const QRectF& rect) const {
  if (rect.isNull()) return rect;
  // An offset of 2 moves only the right and bottom edges, so the centre of the rectangle goes 1 to
  // the right and 1 down.
  return PxAbstractButton::calculateClientRect(rect).adjusted(0, 0, lastOffset_, lastOffset_);
}

void PxButton::updateDisplay(QSizeF size) {
  PxAbstractButton::updateDisplay(size);
  if (Component* skin = background()) skin->setVisible(backgroundEnabled() && !blinksAway());
  state_->drawing().clear();
  drawState(state_->drawing(), calculateBorderRect({QPointF(), size}));
}

// A quarter of black makes the default background that of a selected button.
void PxButton::drawState(Drawing& drawing, const QRectF& face) const {
  if (!backgroundEnabled() || blinksAway() || face.isEmpty()) return;
  // On #cccccc this gives 204 * 0.75 = 153, which is #999999.
  if (toggle() && selected()) drawing.fillRect(face, 0x000000, 0.25);
  if (phase() == PxButtonPhase::DOWN) drawing.fillRect(face, 0x000000, 0.1);
  if (!borderEnabled()) return;
  drawing.lineStyle(1, 0x000000, isFramed() ? 1 : 0.15);
  // The half steps put a line of width 1 on whole pixels inside the face: in a face from 1 to 99
  // it runs from 1.5 to 98.5 and covers just that span.
  drawing.rect(face.x() + 0.5, face.y() + 0.5, face.width() - 1, face.height() - 1);
  drawing.noLine();
}

}  // namespace sarvik
