#pragma once

#include "charts/widgets/cartesian_widget.h"

namespace sarvik {

class KvColumnChart : public SortingWidget<ColumnChart> {
  KV_OBJECT(KvColumnChart)
  // Its date axis steps as its histories are sampled.
  KV_MEMBER_THEN(bool, autodetectDataInterval, setAutodetectDataInterval, invalidateDataInterval, true)

 public:
  KvColumnChart();

  bool historic() const;  // one of its series shows a history
  void invalidateDataInterval();
  Ref<Component> createDragImage() override;

 protected:
  void applySeriesSet(const std::vector<Ref<Series>>& series) override;
  void customizeSeries(Series& series, int index) override;
  void commitProperties() override;

 private:
  bool dataIntervalIsStale_ = false;
};

// A column chart on which the binder draws histories as lines.
class KvDynamicChart : public KvColumnChart {
  KV_OBJECT(KvDynamicChart)
};

}  // namespace sarvik
