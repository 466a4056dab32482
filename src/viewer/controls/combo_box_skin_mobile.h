#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// The face of a drop-down combo on a dark ground; with "editable" in its name, the arrow button beside the
// combo's text field.
class ComboBoxSkinMobile : public Skin {
  KV_OBJECT(ComboBoxSkinMobile)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
