#pragma once

#include "charts/widgets/cartesian_widget.h"

namespace sarvik {

// Under a theme with "isKvSkinedStyle" its lines cast a shadow.
class KvLineChart : public ZoomingWidget<LineChart> {
  KV_OBJECT(KvLineChart)

 public:
  KvLineChart();
  Ref<Component> createDragImage() override;

 private:
  void chooseShadow();
};

class KvAreaChart : public ZoomingWidget<AreaChart> {
  KV_OBJECT(KvAreaChart)

 public:
  Ref<Component> createDragImage() override;
};

}  // namespace sarvik
