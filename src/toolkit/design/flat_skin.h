#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// The ground of a button as one plain area, by the styles of a frame (see drawFrame). The colour of the
// button's text tints it under the pointer.
class FlatSkin : public Skin {
  KV_OBJECT(FlatSkin)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
