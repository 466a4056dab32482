#pragma once

#include "host/building.h"
#include "host/times.h"

namespace sarvik::host {

// How long a span each row of a history stands for.
struct Interval {
  qint64 milliseconds = 0;  // 0: the samples as they were taken
  int months = 0;

  // "hour", a number of seconds, "fifteenMinutes" and the like; anything else means the samples themselves.
  static Interval read(const QString& text);
};

struct Sample {
  qint64 time;
  double value;
};

// The point keeps a sample every five minutes for a year. They are computed when they are asked for; the
// rollup ("avg", "min", "max", "sum") makes one of those of each span.
std::vector<Sample> history(const Building& building, const Node& point, TimeRange range, Interval interval,
                            const QString& rollup, qint64 now);

}  // namespace sarvik::host
