#pragma once

#include "core/value.h"

// Dates and times in the style of the device's locale, in local time or in UTC. Patterns use the Unicode
// letters: y, M, d, H, h, m, s, a.
namespace sarvik::SarvikGlobalization {

QString formatShortDate(Date date, bool utc = false, const QString& pattern = {});
QString formatMediumMonth(Date date, bool utc = false, const QString& pattern = {});  // "Mar 2012"
// A pattern only asks for the short style: "3:45 PM".
QString formatMediumTime(Date date, bool utc = false, const QString& pattern = {});
QString formatDateTime(Date date, bool utc = false);       // both medium
QString formatDateTimeShort(Date date, bool utc = false);  // short date, medium time

QString getOSShortDateFormat();
QString getOSMediumTimeFormat();

inline const QString STRIP_YEAR = QStringLiteral("y");
inline const QString STRIP_MONTH = QStringLiteral("M");
inline const QString STRIP_DAY = QStringLiteral("d");
inline const QString STRIP_MINUTES = QStringLiteral("m");
inline const QString STRIP_SECONDS = QStringLiteral("s");
inline const QString STRIP_MILISECONDS = QStringLiteral("S");
inline const QString STRIP_WEEKDAY = QStringLiteral("E");

// The pattern without that field and the separator after it, or before it when it is the last: "M/d/yy"
// without the day is "M/yy".
QString stripField(const QString& pattern, const QString& field);

}  // namespace sarvik::SarvikGlobalization
