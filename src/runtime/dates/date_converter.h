#pragma once

#include "core/value.h"

namespace sarvik::SarvikDateConverter {

// As stations write it, in local time: "2012-03-04T10:00:00+01:00". They take UTC with either sign, but not
// each of them everywhere.
QString toRazorudTime(Date date, QChar signOfUtc = u'-');

// A year, month, day or span of days as the station's time range: two date-times with the device's zone,
// joined by ";". Any other text comes back as it is.
QString toRazorudTimeRange(const QString& expression);

}  // namespace sarvik::SarvikDateConverter
