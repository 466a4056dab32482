#pragma once

#include "toolkit/controls/buttons/button_skin.h"

namespace sarvik {

// A button's ground with an arrow at its right end.
class ComboBoxSkin : public ButtonSkin {
  KV_OBJECT(ComboBoxSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

// Of a combo box or menu button: the style arrowButtonWidth, else by its height.
double arrowWidthOf(const Component& control);

}  // namespace sarvik
