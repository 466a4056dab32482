#pragma once

#include "charts/widgets/cartesian_widget.h"

namespace sarvik {

// Its style "direction" goes to its grid lines once, in the first commit pass.
class KvBarChart : public SortingWidget<BarChart> {
  KV_OBJECT(KvBarChart)

 public:
  KvBarChart();
  Ref<Component> createDragImage() override;

 protected:
  void commitProperties() override;

 private:
  bool hasDirectedGrid_ = false;
};

}  // namespace sarvik
