#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// Open towards the pages when it is selected, closed by a line otherwise.
class PositionedTabSkin : public Skin {
  KV_OBJECT(PositionedTabSkin)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
