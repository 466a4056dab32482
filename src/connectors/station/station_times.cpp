/*
 * Gives each time of a history twice: as the device's local time with the clock reading of the
 * text, and as the moment that the text names with its zone.
 */
#include "connectors/station/station_times.h"

#include <cmath>

#include "core/calendar.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

// Of a local time that is written as if it were UTC.
static double offsetOf(double written) {
  // On a device one hour ahead of UTC, a written 10:00 is 9:00 UTC, which makes the offset one
  // hour.
  return written - dateOf(calendarOf({written}, Zone::Utc)).time;
}

SampleTime StationTimes::operator()(const QString& text) {
  static const QString zones = QStringLiteral("+-Z");
  qsizetype end = text.indexOf(u'T') + 1;
  while (end < text.size() && !zones.contains(text[end])) ++end;
  const double written = SarvikTypeUtil::parseW3CDTF(text.left(end) + u'Z').time;
  return {{written - offsetAt(written)}, SarvikTypeUtil::parseW3CDTF(text)};
}

double StationTimes::offsetAt(double written) {
  const double day = std::floor(written / dayLength);
  if (day != day_) {
    const double first = offsetOf(day * dayLength);
    day_ = day;
    // Equal offsets at both ends stand for the whole day; otherwise each time is worked out by
    // itself.
    offset_ = offsetOf((day + 1) * dayLength) == first ? first : std::numeric_limits<double>::quiet_NaN();
  }
  return std::isnan(offset_) ? offsetOf(written) : offset_;
}

}  // namespace sarvik
