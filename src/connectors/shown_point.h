#pragma once

#include "live/values/value.h"

namespace sarvik {

// Whether the value lives, and has not gone on to another point than the one that an answer is about.
inline bool stillShows(const SarvikValue* value, const QString& dataOrd) {
  return value && (!value->dataDefinition() || value->dataDefinition()->absoluteDataOrd() == dataOrd);
}

}  // namespace sarvik
