#pragma once

#include "core/value.h"

// The tolerant reader of the numbers and dates that servers, tables and documents deliver as text, and the
// plain formats in which they are shown. Nothing here throws.
namespace sarvik::SarvikTypeUtil {

// "true", "on" and "yes" are 1, "#ff" is 255, "1,234.5 kW" is 1234.5: the whole text or else the first number
// in it. Without one the first returns 0 and the second NaN; the second knows no words.
double string2Number_0(const QString& text, bool absolute = false);
double string2Number_NaN(const QString& text);
bool isNumber(double value);  // finite

// Any of the forms below, station timestamps and slash or hyphen dates with a time, " AM" or " PM" and a
// zone. A text that is none of them gives the present time, or no date.
Date string2Date(const QString& text, bool nowOnFailure = true);
Date parseW3CDTF(const QString& text);     // 2012-03-04T10:00:00.5+01:00; local without a zone
Date parseOtherDate(const QString& text);  // 3/2012, 2012/3: the first of that month, UTC

// Rounded half up on the magnitude; "" for what is no finite number. A negative value keeps its sign:
// "-0.00".
QString toFixed(double value, int decimals);
QString formatNumber(double value, int minimumDigits, int decimals, bool thousands);
// Scale "K", "M" or "B" divides and is written behind a blank; an unscaled number ends with the blank.
QString formatNumberWithScale(double value, int minimumDigits, int decimals, bool thousands,
                              const QString& scale);

// In local time. Letters by count: Y year, M month, D day, E weekday, A AM/PM, J H K L hour of 0-23, 1-24,
// 0-11, 1-12, N minutes, S seconds; MMM and EEE short names, one more letter full ones. "" for no date.
QString formatDate(Date date, const QString& pattern);

QString getExtensionName(const QString& path);  // "pdf" of "Report.PDF"

}  // namespace sarvik::SarvikTypeUtil
