#pragma once

#include "charts/series/kv_series.h"
#include "toolkit/charts/series/plot_series.h"

namespace sarvik {

// Is the `parent` of its radius axis.
class KvBubbleSeries : public KvSeries<BubbleSeries> {
  KV_OBJECT(KvBubbleSeries)

 public:
  void setRadiusAxis(Axis* axis) override;
};

}  // namespace sarvik
