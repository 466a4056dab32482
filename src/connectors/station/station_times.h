#pragma once

#include "connectors/history_rows.h"

namespace sarvik {

// Reads the times of a history. The server's time is what its clock showed there, whatever zone it stands in.
class StationTimes {
 public:
  SampleTime operator()(const QString& text);

 private:
  double offsetAt(double written);

  // Asking the device for its offset takes longer than all else, and most days have only one.
  double day_ = std::numeric_limits<double>::quiet_NaN();
  double offset_ = 0;  // not-a-number on a day that changes the clocks
};

}  // namespace sarvik
