#pragma once

#include "gauges/needles/needle_renderer.h"

namespace sarvik {

class MultipleCircularGauge;

// A needle that takes its colours from its dial: the selection's while it is drawn as the selected one, else
// its own, else those of the dial's lists "fills" and "strokes" by its position.
class KvNeedleRenderer : public NeedleRenderer {
  KV_OBJECT(KvNeedleRenderer)

 public:
  Value getStyle(Name name) const override;
  MultipleCircularGauge* getGauge() const;

 protected:
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  Value predefinedStyle(Name own, Name selected, Name listed) const;  // undefined when nothing gives one

  bool searchSelectionStyles_ = false;
};

// The needle of the grey dial, with a round counterweight behind its pivot.
class ConnectionGaugeNeedleRenderer : public KvNeedleRenderer {
  KV_OBJECT(ConnectionGaugeNeedleRenderer)

 protected:
  void drawShape(Drawing& drawing, double radius) override;
};

}  // namespace sarvik
