#pragma once

#include "core/value.h"

namespace sarvik::SarvikDateConverter {

// A year, month, day or span of days as the station's time range: two date-times with the device's zone,
// joined by ";". Any other text comes back as it is.
QString toRazorudTimeRange(const QString& expression);

}  // namespace sarvik::SarvikDateConverter
