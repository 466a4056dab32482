#pragma once

#include "core/value.h"

namespace sarvik {

class Series;

// The data tip of a point: the names of its series and axis, and where it lies. Names and values are literal.
QString formatPointDataTip(const Series* series, const Value& x, const Value& y);

}  // namespace sarvik
