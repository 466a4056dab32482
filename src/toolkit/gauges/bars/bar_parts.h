#pragma once

#include "toolkit/controls/skin.h"
#include "toolkit/gauges/value_renderer.h"

namespace sarvik {

// Fills its place from the start of the scale up to the value.
class BarRenderer : public ValueRenderer {
  KV_OBJECT(BarRenderer)

 public:
  bool containsPoint(QPointF local) const override;

 protected:
  double fractionAt(QPointF local) const override;
  void updateDisplay(QSizeF size) override;
};

// A rounded area in its style "fill": the channel of a bar, the ground of a label.
class PanelElement : public GaugeElement {
  KV_OBJECT(PanelElement)

 protected:
  void updateDisplay(QSizeF size) override;
};

// The housing of a black bar gauge, of one kind with the bezel of the black dials.
class BlackGaugeSkin : public Skin {
  KV_OBJECT(BlackGaugeSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
