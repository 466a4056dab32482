/*
 * Draws a patch of the chosen colour over a button and drops down a panel of swatches to choose
 * another. A click on the button opens or closes it; each opening makes a new panel from the
 * current properties. The panel's "change" leads to chosen(), which stores the colour, reports it
 * and closes. Escape, Tab and disabling end in close() too, which does nothing when no panel is
 * open.
 */
#include "toolkit/choices/color_picker.h"

#include "core/class_info.h"
#include "core/observable_list.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

KV_REGISTER(ColorPicker, Component, "")
    .element("mx", "ColorPicker")
    .method("open", &ColorPicker::open)
    .method("close", &ColorPicker::close)
    .style("borderColor", StyleType::Color)
    .style("cornerRadius", StyleType::Number)
    .event("change")
    .event("open")
    .event("close");

ColorPicker::ColorPicker() : button_(make<Button>()), swatch_(make<Shape>()) {
  button_->setStyleName(this);
  button_->addEventListener("click"_n, Listener(this, [this](Event&) {
                              if (dropDown())
                                close();
                              else
                                open();
                            }));
  addChrome(button_);
  // The patch lies over the button and would otherwise catch clicks meant for it.
  swatch_->setMouseEnabled(false);
  addChrome(swatch_);
  addEventListener("keyDown"_n, Listener(this, [this](Event& event) {
                     auto* key = dynamic_cast<KeyboardEvent*>(&event);
                     if (!key || !dropDown()) return;
                     // A dialog around it stays open.
                     if (key->keyCode() == KeyCode::Escape) key->preventDefault();
                     if (key->keyCode() == KeyCode::Escape || key->keyCode() == KeyCode::Tab) close();
                   }));
}

void ColorPicker::setEnabled(bool enabled) {
  Component::setEnabled(enabled);
  button_->setEnabled(enabled);
  if (!enabled) close();
}

void ColorPicker::open() {
  if (dropDown() || !stage() || !enabled()) return;
  auto panel = make<SwatchPanel>();
  panel->setSelectedColor(selectedColor_);
  panel->setShowTextField(showTextField_);
  constexpr size_t mostColors = 270;
  std::vector<uint32_t> colors;
  for (const Value& item : toObservableList(dataProvider_)->toArray())
    if (colors.size() < mostColors)
      colors.push_back(toColorNumber(item.isObject() ? item.object()->get(colorField_) : item));
  // Without colours of its own, the picker leaves the panel with those it starts with.
  if (!colors.empty()) panel->setColors(std::move(colors));
  panel->addEventListener("change"_n, {this, &ColorPicker::chosen});
  dropDown_.show(panel);
  dispatch("open"_n);
}

void ColorPicker::chosen() {
  // A listener of "change" may let go of the picker, which must live until close() is done.
  const Ref<ColorPicker> kept = this;
  // Picking the colour that is already set sends no "change", but still closes the panel.
  if (dropDown() && dropDown()->selectedColor() != selectedColor_) {
    setSelectedColor(dropDown()->selectedColor());
    dispatch("change"_n);
  }
  close();
}

void ColorPicker::close() {
  if (!dropDown()) return;
  const Ref<ColorPicker> kept = this;
  dropDown_.hide();
  dispatch("close"_n);
}

void ColorPicker::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  button_->setActualSize(size.width(), size.height());
  // At the measured 22 by 22, 22 / 6 rounds to 4, which leaves a patch of 14 by 14.
  const double inset = std::round(std::min(size.width(), size.height()) / 6);
  Drawing& drawing = swatch_->drawing();
  drawing.clear();
  drawing.beginFill(selectedColor_, enabled() ? 1 : 0.4);
  drawing.roundRect(QRectF(QPointF(), size).adjusted(inset, inset, -inset, -inset), 2);
  drawing.endFill();
}

}  // namespace sarvik
