#pragma once

#include "toolkit/controls/buttons/choice_icon.h"

namespace sarvik {

class RadioButtonIcon : public ChoiceIcon {
  KV_OBJECT(RadioButtonIcon)

 protected:
  void drawGround(const QRectF& area) override;
  void drawMark(QPointF center, uint32_t color) override;
};

}  // namespace sarvik
