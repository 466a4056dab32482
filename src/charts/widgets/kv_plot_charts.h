#pragma once

#include "charts/widgets/cartesian_widget.h"

namespace sarvik {

class KvBubbleChart : public PlottingWidget<BubbleChart> {
  KV_OBJECT(KvBubbleChart)

 public:
  KvBubbleChart() { drillDownOnDoubleClick(*this, staticClass()); }
};

// For series of any kind.
class KvCartesianChart : public CartesianWidget<CartesianChart> {
  KV_OBJECT(KvCartesianChart)
};

}  // namespace sarvik
