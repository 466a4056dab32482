#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// The mark beside the label of a choice, in its state.
class ChoiceIcon : public Skin {
  KV_OBJECT(ChoiceIcon)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  virtual void drawGround(const QRectF& area) = 0;
  virtual void drawMark(QPointF center, uint32_t color) = 0;
};

}  // namespace sarvik
