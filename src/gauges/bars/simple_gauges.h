#pragma once

#include "dashboard/documents/live_source.h"
#include "toolkit/gauges/bars/bar_gauge.h"
#include "toolkit/gauges/circular/numeric_circular_gauge.h"

namespace sarvik {

// The kit's own light gauges of one number.

class SimpleCircularGauge : public NumericCircularGauge {
  KV_OBJECT(SimpleCircularGauge)
 public:
  SimpleCircularGauge();

 protected:
  bool awaitsReading() const override { return awaitsLiveValue(*this); }
};

class SimpleSemiCircularGauge : public NumericCircularGauge {
  KV_OBJECT(SimpleSemiCircularGauge)
 public:
  SimpleSemiCircularGauge();

 protected:
  bool awaitsReading() const override { return awaitsLiveValue(*this); }
};

class SimpleBarGauge : public BarGauge {
  KV_OBJECT(SimpleBarGauge)
 protected:
  explicit SimpleBarGauge(Qt::Orientation orientation);
  bool awaitsReading() const override { return awaitsLiveValue(*this); }
};

class SimpleHorizontalGauge : public SimpleBarGauge {
  KV_OBJECT(SimpleHorizontalGauge)
 public:
  SimpleHorizontalGauge() : SimpleBarGauge(Qt::Horizontal) {}
};

class SimpleVerticalGauge : public SimpleBarGauge {
  KV_OBJECT(SimpleVerticalGauge)
 public:
  SimpleVerticalGauge() : SimpleBarGauge(Qt::Vertical) {}
};

}  // namespace sarvik
