#pragma once

#include <functional>
#include <vector>

#include "toolkit/charts/data/series_effects.h"

namespace sarvik {

class ChartElement;

// Plays the data effects of a series: the old items go by the one, then the new ones come by the other.
class SeriesMotion {
 public:
  using Places = std::vector<QRectF>;
  explicit SeriesMotion(ChartElement& series) : series_(series) {}

  void dataChanged() { hasNewData_ = true; }
  // Where the items are to be drawn now, given where they belong; while the old ones go, their places.
  // `origin` returns where an item rises from that was not there before.
  Places step(Places places, const std::function<QRectF(const QRectF&)>& origin);
  bool isRunning() const { return show_ || hide_; }

 private:
  void start(const Places& places);

  ChartElement& series_;
  Ref<SeriesEffect> show_, hide_;
  Places before_, drawn_, target_;
  double time_ = 0;
  bool hasNewData_ = true;
};

}  // namespace sarvik
