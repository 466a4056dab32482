/*
 * Reads dates from text by trying one form after another, the strict ones before the loose ones.
 * Each parser here reports failure as a date whose time is NaN, on which string2Date goes on to
 * the next. parseW3CDTF takes its fields off the front of a view with the small take functions, so
 * their order is the order of the text. parseLooseDate instead searches the whole text for date,
 * time and zone separately.
 */
#include <QRegularExpression>

#include "core/calendar.h"
#include "core/clock.h"
#include "core/numbers.h"
#include "runtime/dates/date_parse.h"
#include "runtime/dates/java_date_util.h"
#include "runtime/texts/type_util.h"

namespace sarvik::SarvikTypeUtil {

namespace {

constexpr Date none{std::numeric_limits<double>::quiet_NaN()};

// As calendars of scripts have it.
int fullYear(int year) {
  // So 12 is 1912, not 2012.
  return year >= 0 && year < 100 ? 1900 + year : year;
}

int field(const QRegularExpressionMatch& match, int index) {
  return match.capturedView(index).toInt();
}

// In UTC less the offset, whose sign, hours and minutes begin at that place of the match.
Date inZone(const Calendar& fields, const QRegularExpressionMatch& match, int index) {
  const double minutes = field(match, index + 1) * 60 + field(match, index + 2);
  // 10:00 at "-0500" is 300 minutes behind UTC and becomes 15:00 UTC; at "+0100" it becomes 09:00.
  return {dateOf(fields, Zone::Utc).time - minutes * (match.capturedView(index) == u"-" ? -60'000 : 60'000)};
}

// ASCII digits only, where QChar::isDigit would accept those of other scripts too.
bool isDigit(QChar c) {
  return c >= u'0' && c <= u'9';
}

bool take(QStringView& text, QChar c) {
  // On a mismatch the text stays as it was, so callers can try another character or treat this one
  // as optional.
  if (!text.startsWith(c)) return false;
  text = text.sliced(1);
  return true;
}

// Takes no more than so many digits, and one at least.
bool takeNumber(QStringView& text, int& number, int longest = 2) {
  qsizetype length = 0;
  for (number = 0; length < std::min<qsizetype>(longest, text.size()) && isDigit(text[length]); ++length)
    number = number * 10 + text[length].digitValue();
  text = text.sliced(length);
  return length > 0;
}

// Year to minute, then seconds and their fraction if they are there.
bool takeW3CFields(QStringView& text, Calendar& fields) {
  // The chain stops at the first mismatch and leaves the view part way through, so a caller must
  // give up on false. Fewer digits will do: "2012-3-4T9:05" passes.
  const bool isDate = takeNumber(text, fields.year, 4) && take(text, u'-') &&
                      takeNumber(text, fields.month) && take(text, u'-') && takeNumber(text, fields.day) &&
                      take(text, u'T') && takeNumber(text, fields.hour) && take(text, u':') &&
                      takeNumber(text, fields.minute);
  if (!isDate) return false;
  fields.year = fullYear(fields.year);
  if (!take(text, u':')) return true;
  if (!takeNumber(text, fields.second)) return false;
  // The weights run 100, 10, 1 and then 0: ".5" is 500 milliseconds, and digits after the third
  // are consumed without effect.
  if (take(text, u'.'))
    for (int weight = 100; !text.isEmpty() && isDigit(text[0]); weight /= 10, text = text.sliced(1))
      fields.millisecond += weight * text[0].digitValue();
  return true;
}

// A date with slashes anywhere in the text, and whatever time and zone stand beside it.
Date parseLooseDate(const QString& text) {
  static const QRegularExpression yearFirst(QStringLiteral(R"((\d{4})/(\d\d?)/(\d\d?))"));
  static const QRegularExpression monthFirst(QStringLiteral(R"((\d\d?)/(\d\d?)/(\d{4}))"));
  static const QRegularExpression withSeconds(QStringLiteral(R"((\d\d?):(\d\d):(\d\d))"));
  static const QRegularExpression withoutSeconds(QStringLiteral(R"((\d\d?):(\d\d))"));
  static const QRegularExpression zone(QStringLiteral(R"(([+-])(\d\d)(\d\d))"));
  static const QRegularExpression zoneWithColon(QStringLiteral(R"(([+-])(\d\d):(\d\d))"));
  static const QRegularExpression utc(QStringLiteral("Z|UTC|GMT"));

  Calendar fields;
  // "3/4/2012" does not fit the first pattern and is read by the second as the 4th of March.
  if (const auto date = yearFirst.match(text); date.hasMatch())
    fields = {field(date, 1), field(date, 2), field(date, 3)};
  else if (const auto date = monthFirst.match(text); date.hasMatch())
    fields = {field(date, 3), field(date, 1), field(date, 2)};
  else
    return none;

  // The longer pattern goes first, because the shorter one would match the same time and lose its
  // seconds. Without a time the captures are empty and give midnight.
  auto time = withSeconds.match(text);
  if (!time.hasMatch()) time = withoutSeconds.match(text);
  fields.hour = field(time, 1);
  fields.minute = field(time, 2);
  fields.second = field(time, 3);
  // 12 AM becomes 0, 12 PM stays 12 and 1 PM becomes 13. Only capitals are found, which
  // string2Date provides.
  if (fields.hour == 12 && text.indexOf(u" AM") > 0) fields.hour = 0;
  if (fields.hour != 12 && text.indexOf(u" PM") > 0) fields.hour += 12;

  // A numeric offset goes before the letters, so "GMT+0100" is one hour ahead and not plain UTC.
  for (const auto& match : {zone.match(text), zoneWithColon.match(text)})
    if (match.hasMatch()) return inZone(fields, match, 1);
  return dateOf(fields, text.indexOf(utc) > 0 ? Zone::Utc : Zone::Local);
}

}  // namespace

Date string2Date(const QString& text, bool nowOnFailure) {
  static const QRegularExpression hyphens(QStringLiteral(R"(-(\d{1,2})-)"));
  const Date now = nowOnFailure ? Date{wallTime()} : none;
  if (text.isEmpty()) return now;
  for (const auto parse : {parseW3CDTF, parseDate})
    if (const Date date = parse(text); isNumber(date.time)) return date;
  // The second round lets small letters pass where a parser compares with capitals, such as the
  // "T" and "Z" in parseW3CDTF.
  const QString upper = text.toUpper();
  for (const auto parse : {parseW3CDTF, JavaDateUtil::parseRazorudDate, parseOtherDate})
    if (const Date date = parse(upper); isNumber(date.time)) return date;
  // Only a hyphen pair around one or two digits becomes slashes: "2012-03-04" turns into
  // "2012/03/04", while the sign of "-0500" remains for the zone.
  const Date date = parseLooseDate(QString(upper).replace(hyphens, QStringLiteral(R"(/\1/)")));
  return isNumber(date.time) ? date : now;
}

Date parseW3CDTF(const QString& text) {
  QStringView rest = text;
  Calendar fields;
  if (!takeW3CFields(rest, fields)) return none;
  rest = rest.trimmed();
  if (rest.isEmpty()) return dateOf(fields);
  const double time = dateOf(fields, Zone::Utc).time;
  if (rest == u"Z") return {time};

  // A zone ahead of UTC has to be subtracted, so "+" gives -1. Zero means that no sign was found.
  const double direction = take(rest, u'+') ? -1 : take(rest, u'-') ? 1 : 0;
  int hours = 0;
  int minutes = 0;
  // Three characters after the sign, as in "+100", are one digit of hours and two of minutes.
  if (direction == 0 || !takeNumber(rest, hours, rest.size() == 3 ? 1 : 2)) return none;
  take(rest, u':');
  // Exactly two digits of minutes must end the text, so "+01" alone is refused.
  if (rest.size() != 2 || !takeNumber(rest, minutes) || !rest.isEmpty()) return none;
  return {time + direction * (hours * 60 + minutes) * 60'000};
}

Date parseOtherDate(const QString& text) {
  if (text.count(u'/') != 1) return none;
  const qsizetype slash = text.indexOf(u'/');
  int month = toInt32(string2Number_0(text.first(slash)));
  int year = toInt32(string2Number_0(text.sliced(slash + 1)));
  // "2012/3" is first read as month 2012 of year 3 and then swapped.
  if (month > 12 && year <= 12) std::swap(month, year);
  // Text without a number also arrives here as 0.
  if (month == 0 || year == 0) return none;
  return dateOf({fullYear(year), month}, Zone::Utc);
}

}  // namespace sarvik::SarvikTypeUtil
