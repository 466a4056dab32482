#pragma once

#include "gauges/parts/gauge_label_renderer.h"

namespace sarvik {

class Gauge;

// The value of a bar gauge. It keeps its font and is scaled as a picture to fit its panel.
class RectGaugeLabelRenderer : public GaugeLabelRenderer {
  KV_OBJECT(RectGaugeLabelRenderer)
  KV_MEMBER_THEN(bool, horizontal, setHorizontal, invalidateDisplay, true)

 protected:
  void updateDisplay(QSizeF size) override;
};

// Puts a new one on the value label of a bar gauge.
void useFittingLabel(Gauge& gauge);

}  // namespace sarvik
