#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// Draws the part of a scroll bar whose skin it is, in that part's state.
class ScrollBarSkin : public Skin {
  KV_OBJECT(ScrollBarSkin)

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  uint32_t partColor() const;
  void drawArrow(QSizeF size, bool isFirst);
};

}  // namespace sarvik
