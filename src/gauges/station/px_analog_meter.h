/*
 * A station widget around a single dial, which it creates with itself and gives out through
 * content() while keeping its own reference.
 */
#pragma once

#include "gauges/station/local_gauges.h"
#include "gauges/station/px_gauge_widget.h"

namespace sarvik {

class PxAnalogMeter : public PxGaugeWidget {
  KV_OBJECT(PxAnalogMeter)

 public:
  PxAnalogMeter();
  void registerSetters() override;

  station::KvBlackCircularGauge* content() const { return content_; }

 private:
  Ref<station::KvBlackCircularGauge> content_ = make<station::KvBlackCircularGauge>();
};

}  // namespace sarvik
