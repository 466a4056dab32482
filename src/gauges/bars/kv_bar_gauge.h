#pragma once

#include "dashboard/documents/live_source.h"
#include "toolkit/gauges/bars/bar_gauge.h"

namespace sarvik {

// Plain black, so that it shows in the skin colour.
class KvBlackRectangleSkin : public Skin {
  KV_OBJECT(KvBlackRectangleSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

// The bar gauge of dashboards, whose label shows the live value as it is formatted.
class KvBarGauge : public BarGauge {
  KV_OBJECT(KvBarGauge)
  // The housing of the style "backgroundSkin" in place of the plain rectangle.
  KV_MEMBER_THEN(bool, useDefaultBorder, setUseDefaultBorder, invalidateProperties, false)

 public:
  Value getStyle(Name name) const override;

 protected:
  explicit KvBarGauge(Qt::Orientation orientation);
  void styleChanged(Name name) override;
  bool awaitsReading() const override { return awaitsLiveValue(*this); }
};

class KvBlackVerticalGauge : public KvBarGauge {
  KV_OBJECT(KvBlackVerticalGauge)
 public:
  KvBlackVerticalGauge() : KvBarGauge(Qt::Vertical) {}
};

class KvBlackHorizontalGauge : public KvBarGauge {
  KV_OBJECT(KvBlackHorizontalGauge)
 public:
  KvBlackHorizontalGauge() : KvBarGauge(Qt::Horizontal) {}
};

}  // namespace sarvik
