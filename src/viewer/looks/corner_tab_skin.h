#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// A small tab in the upper left corner of its button: it hides little of a dashboard, while the whole button
// takes the finger.
class CornerTabSkin : public Skin {
  KV_OBJECT(CornerTabSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
