#pragma once

#include "core/value.h"

namespace sarvik {

// %[#0- +][width][.precision] and one of d i o u x X f F c s %. A missing value is 0, NaN or "undefined".
QString sprintf(const QString& format, const Arguments& values);

}  // namespace sarvik
