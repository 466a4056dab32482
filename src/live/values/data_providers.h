#pragma once

#include "core/object.h"

namespace sarvik {

// Whether a list of data providers has one of a kind: "historic" are series, "realTime" are values and
// collections.
bool checkDataProviderExist(const Object* providers, const QString& kind);

}  // namespace sarvik
