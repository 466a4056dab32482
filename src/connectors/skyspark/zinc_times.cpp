/*
 * Cuts dates and times out of texts by position, turns them into time stamps, and writes such
 * texts from a Date. SDateTime splits its text at the sign of the offset and lets SDate and STime
 * read the two parts.
 */
#include "connectors/skyspark/zinc_times.h"

#include "core/calendar.h"

namespace sarvik {

namespace {

constexpr qsizetype placeOfTime = 11;

int fieldAt(QStringView text, qsizetype place, qsizetype length = 2) {
  return text.mid(place, length).toInt();
}

QString dateAndTimeText(const Calendar& at) {
  return QString::asprintf("%d-%02d-%02dT%02d:%02d:%02d.%03d", at.year, at.month, at.day, at.hour, at.minute,
                           at.second, at.millisecond);
}

}  // namespace

int SDate::year() const {
  return fieldAt(raw, 0, 4);
}

int SDate::month() const {
  return fieldAt(raw, 5);
}

int SDate::day() const {
  return fieldAt(raw, 8);
}

Value SDate::value() const {
  return dateOf({year(), month(), day()});
}

int STime::hour() const {
  return fieldAt(raw, 0);
}

int STime::minute() const {
  return fieldAt(raw, 3);
}

int STime::second() const {
  return fieldAt(raw, 6);
}

int STime::ms() const {
  // Filling up on the right makes ".5" 500 ms; digits after the third are dropped, and no fraction
  // is 0.
  return raw.mid(9, 3).leftJustified(3, u'0').toInt();
}

qsizetype SDateTime::placeOfOffset() const {
  // Starts behind the date, whose dashes would match too. The sign that is absent gives -1, so the
  // larger place is the one found.
  const qsizetype sign = std::max(raw.indexOf(u'-', placeOfTime), raw.indexOf(u'+', placeOfTime));
  return sign > placeOfTime ? sign : -1;
}

double SDateTime::timeZone() const {
  const qsizetype sign = placeOfOffset();
  if (sign < 0) return 0;
  const double hours = fieldAt(raw, sign + 1) + fieldAt(raw, sign + 4) / 60.0;
  return raw[sign] == u'-' ? -hours : hours;
}

double SDateTime::timeStamp() const {
  const qsizetype sign = placeOfOffset();
  const SDate date(raw);
  // Without an offset the last character is cut off, so the text must then end in "Z".
  const STime time(raw.left(sign < 0 ? raw.size() - 1 : sign).mid(placeOfTime));
  const Calendar fields{date.year(),   date.month(),  date.day(), time.hour(),
                        time.minute(), time.second(), time.ms()};
  // The fields are read as if they were UTC and the offset is taken off: 09:51 at -04:00 becomes
  // 13:51. Rounding removes the error of minutes held as fractions of an hour.
  return dateOf(fields, Zone::Utc).time - std::round(timeZone() * 3'600'000);
}

QString SDateTime::encodeDate(Date date) {
  return dateAndTimeText(calendarOf(date, Zone::Utc)) + u'Z';
}

QString SDateTime::encodeDateWithTimeZone(Date date) {
  const int offset = int(zoneOffset(date) / 60'000);
  // Division and remainder keep the sign, so both are made positive: -210 minutes gives "-03:30".
  return dateAndTimeText(calendarOf(date)) + QString::asprintf("%c%02d:%02d", offset > 0 ? '+' : '-',
                                                               std::abs(offset) / 60, std::abs(offset) % 60);
}

}  // namespace sarvik
