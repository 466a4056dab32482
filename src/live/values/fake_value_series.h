#pragma once

#include "live/values/value_series.h"

namespace sarvik {

// Stands where a series will be: the history of a related point, moved up or down a little.
class FakeSarvikValueSeries : public SarvikValueSeries {
  KV_OBJECT(FakeSarvikValueSeries)
  KV_MEMBER(QString, realNavOrd, setRealNavOrd)

 public:
  void setDataDefinition(const Ref<SarvikDataDefinition>& definition) override;
  void poll() override {}
  void getTrendReturn(const Ref<ObservableList>& samples) override;
};

}  // namespace sarvik
