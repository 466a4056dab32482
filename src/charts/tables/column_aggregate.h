#pragma once

#include "core/value.h"

namespace sarvik {

// One value for all cells of a column, by the key "first", "sum", "average", "min" or "max"; "" without cells
// or for another key. Sum and average pass over what is no number, the extremes count it as 0.
Value aggregateOf(const std::vector<Value>& cells, const QString& key);

double numberOrZero(const Value& cell);  // "on" is 1

}  // namespace sarvik
