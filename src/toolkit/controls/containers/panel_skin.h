#pragma once

#include "toolkit/controls/border.h"

namespace sarvik {

// A panel's shadow, frame, header, ground and footer. The frame may have another thickness on each side.
class PanelSkin : public Border {
  KV_OBJECT(PanelSkin)

 public:
  Edges metrics() const override;

 protected:
  void drawGround(const QRectF& area) override;
};

}  // namespace sarvik
