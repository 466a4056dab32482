#pragma once

#include "live/sarvik_value.h"

namespace sarvik {

// The history of one point: samples for a range, an interval and a rollup, asked for again when the interval
// has passed. In live mode it grows by the values that are polled instead.
class SarvikValueSeries : public SarvikValue {
  KV_OBJECT(SarvikValueSeries)

 public:
  const QString& interval() const { return interval_; }  // a key of the interval table
  void setInterval(const QString& key);
  void getTrendReturn(const Ref<ObservableList>& samples);  // none: failed

 private:
  QString interval_ = "";
};

}  // namespace sarvik
