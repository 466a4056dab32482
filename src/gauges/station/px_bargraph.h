#pragma once

#include "gauges/station/local_gauges.h"
#include "gauges/station/px_gauge_widget.h"

namespace sarvik {

// A white line around the bar graph.
class PxBargraphBackgroundSkin : public Skin {
  KV_OBJECT(PxBargraphBackgroundSkin)

 protected:
  void measure() override { setMeasured(2, 2); }
  void updateDisplay(QSizeF size) override;
};

class PxBargraphForegroundSkin : public Skin {
  KV_OBJECT(PxBargraphForegroundSkin)
};

// Holds a gauge for each direction, and shows one of them.
class PxBargraph : public PxGaugeWidget {
  KV_OBJECT(PxBargraph)
  KV_MEMBER_THEN(QString, orientation, setOrientation, invalidateProperties, "vertical")  // any other lies
  KV_MEMBER_THEN(double, scale, setScale, invalidateProperties, 10)  // between ticks; 0: a round step

 public:
  PxBargraph();
  void registerSetters() override;

  station::KvLocalBlackHorizontalGauge* hGauge() const { return hGauge_; }
  station::KvLocalBlackVerticalGauge* vGauge() const { return vGauge_; }

 protected:
  void commitProperties() override;

 private:
  void addBar(station::KvLocalBarGauge& gauge);

  Ref<station::KvLocalBlackHorizontalGauge> hGauge_ = make<station::KvLocalBlackHorizontalGauge>();
  Ref<station::KvLocalBlackVerticalGauge> vGauge_ = make<station::KvLocalBlackVerticalGauge>();
};

}  // namespace sarvik
