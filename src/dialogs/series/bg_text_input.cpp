/*
 * Draws a text input in light type on a black ground, and paints that ground itself after the base
 * class has updated its display.
 */
#include "dialogs/series/bg_text_input.h"

#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(BGTextInput, BTextInput, "com.tolvane.sarvik.components");

BGTextInput::BGTextInput() {
  setStyleName("navigationInput");
  setStyle("color"_n, Design::onNight);
  setStyle("backgroundColor"_n, 0x000000);
}

void BGTextInput::updateDisplay(QSizeF size) {
  drawing().clear();
  BTextInput::updateDisplay(size);
  drawing().fillRect({QPointF(), size}, 0x000000);
}

}  // namespace sarvik
