#pragma once

#include "core/value.h"

namespace sarvik::JavaDateUtil {

// A station's short timestamp, "4-MAR-12 3:45 PM EST", in capitals as it stands. Not-a-number for anything
// else and for an unknown month or zone.
Date parseRazorudDate(const QString& text);

}  // namespace sarvik::JavaDateUtil
