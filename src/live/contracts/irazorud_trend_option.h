#pragma once

#include <QString>

namespace sarvik {

// How a history is asked for without a series.
class IRazorudTrendOption {
 public:
  virtual ~IRazorudTrendOption() = default;
  virtual QString rollup() const = 0;
  virtual QString dataInterval() const = 0;
  virtual QString dateRange() const = 0;
};

}  // namespace sarvik
