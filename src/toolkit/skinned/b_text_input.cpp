/*
 * Adds a red border that can be switched on and off, shared selection colors and a fixed skinned
 * height to the text input.
 */
#include "toolkit/skinned/b_text_input.h"

#include "core/class_info.h"
#include "toolkit/skinned/skinned_text.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(BTextInput, TextInput, "").style("textColor", StyleType::Color);

void BTextInput::borderSwitched() {
  if (drawBorder_) {
    // Read before the styles are overwritten below, since switching the border off puts these
    // values back.
    savedBorderStyle_ = IStyleClient::text("borderStyle"_n);
    savedFocusThickness_ = number("focusThickness"_n);
    setStyle("borderStyle"_n, "none");
    setStyle("focusThickness"_n, 0);
  } else {
    if (!savedBorderStyle_.isEmpty()) setStyle("borderStyle"_n, savedBorderStyle_);
    if (savedFocusThickness_ != 0) setStyle("focusThickness"_n, savedFocusThickness_);
  }
  invalidateDisplay();
  // Off the stage the invalidation is enough; on it the change is carried out at once, before the
  // focus is drawn.
  if (!stage()) return;
  validateNow();
  drawFocus(true);
}

void BTextInput::updateColors() {
  TextInput::updateColors();
  applyGlobalSelectionColors(*this);
}

void BTextInput::measure() {
  TextInput::measure();
  constexpr double width = 160, minWidth = 40;
  if (flag("isKvSkinedStyle"_n)) setMeasured(width, skinnedHeight, minWidth, skinnedHeight);
}

void BTextInput::updateDisplay(QSizeF size) {
  TextInput::updateDisplay(size);
  if (drawBorder_) drawRedBorder(drawing(), size);
}

}  // namespace sarvik
