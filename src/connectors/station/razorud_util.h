#pragma once

#include "core/object.h"

// Names and times of stations, and how charts show them.
namespace sarvik::RazorudUtil {

Date convertRazorudDateTime(const QString& text);  // "2012-03-04T10:00:00+01:00"; an Error for anything else
Date convertRollupDateTime(const QString& text);   // "04-Mar-12 10:00:00 AM", in local time
QString escapeRazorud(const QString& name);        // "Supply$20Temp"; sarvikUnescape() is the way back

// Of a point of a line. A mirrored component that it stands for shows its value in its own way.
QString formatLineSeriesDataTip(Object& chartItem);

// Labels for an axis of dates; "" for other values.
QString dateToStringLabelFunction(const Value& value);
QString dateToMilitaryStringLabelFunction(const Value& value);  // "4 Mar 2012 22:05"

}  // namespace sarvik::RazorudUtil
