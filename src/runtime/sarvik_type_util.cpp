/*
 * Converts between text and numbers or dates, forgivingly when reading. Numbers are read strictly
 * first and then searched for in the text; dates go through a chain of parsers, from strict to
 * loose, until one gives a finite time. NaN stands for failure throughout, and the callers on top
 * turn it into 0, the present time or empty text. Writing builds on toFixed() for numbers and on
 * runs of pattern letters for dates.
 */
#include "runtime/sarvik_type_util.h"

#include <QLocale>
#include <QRegularExpression>

#include "core/calendar.h"
#include "core/clock.h"
#include "core/numbers.h"
#include "runtime/date_parse.h"
#include "runtime/java_date_util.h"

namespace sarvik::SarvikTypeUtil {

namespace {

constexpr double notANumber = std::numeric_limits<double>::quiet_NaN();

// As calendars of scripts have it.
int fullYear(int year) {
  return year >= 0 && year < 100 ? 1900 + year : year;
}

// Milliseconds ahead of UTC, so callers subtract it: "-", "05", "30" gives -19,800,000. Empty
// parts count as 0.
double offset(QStringView sign, QStringView hours, QStringView minutes) {
  return (hours.toInt() * 60 + minutes.toInt()) * (sign == u"-" ? -60'000.0 : 60'000.0);
}

// A date with slashes anywhere in the text, and whatever time and zone stand beside it.
Date parseLooseDate(const QString& text) {
  static const QRegularExpression yearFirst(QStringLiteral(R"((\d{4})/(\d{1,2})/(\d{1,2}))"));
  static const QRegularExpression monthFirst(QStringLiteral(R"((\d{1,2})/(\d{1,2})/(\d{4}))"));
  static const QRegularExpression time(QStringLiteral(R"((\d{1,2}):(\d\d):(\d\d))"));
  static const QRegularExpression shortTime(QStringLiteral(R"((\d{1,2}):(\d\d))"));
  static const QRegularExpression zones[] = {QRegularExpression(QStringLiteral(R"((\+)(\d\d)(\d\d))")),
                                             QRegularExpression(QStringLiteral(R"((-)(\d\d)(\d\d))")),
                                             QRegularExpression(QStringLiteral(R"((\+)(\d\d):(\d\d))")),
                                             QRegularExpression(QStringLiteral(R"((-)(\d\d):(\d\d))"))};
  Calendar fields;
  // Four digits in front mean year, month, day; four at the end mean month, day, year. So
  // "2024/3/5" and "3/5/2024" are the same day.
  if (const auto date = yearFirst.match(text); date.hasMatch())
    fields = {date.captured(1).toInt(), date.captured(2).toInt(), date.captured(3).toInt()};
  else if (const auto date = monthFirst.match(text); date.hasMatch())
    fields = {date.captured(3).toInt(), date.captured(1).toInt(), date.captured(2).toInt()};
  else
    return {notANumber};

  // Without any time the captures are empty and all three fields become 0, which is midnight.
  auto clock = time.match(text);
  if (!clock.hasMatch()) clock = shortTime.match(text);
  fields.hour = clock.captured(1).toInt();
  fields.minute = clock.captured(2).toInt();
  fields.second = clock.captured(3).toInt();
  // 12 AM is hour 0 and 12 PM stays 12, while 3 PM becomes 15. The capitals suffice because
  // string2Date() passes text in upper case.
  if (fields.hour == 12 && text.indexOf(u" AM") > 0) fields.hour = 0;
  if (fields.hour != 12 && text.indexOf(u" PM") > 0) fields.hour += 12;

  if (text.indexOf(u'Z') > 0) return dateOf(fields, Zone::Utc);
  for (const QRegularExpression& form : zones)
    if (const auto zone = form.match(text); zone.hasMatch())
      return {dateOf(fields, Zone::Utc).time -
              offset(zone.capturedView(1), zone.capturedView(2), zone.capturedView(3))};
  return dateOf(fields);
}

double firstNumberIn(QString text) {
  static const QRegularExpression number(QStringLiteral(R"(-?\d+(\.\d+)?)"));
  // Commas go first, so that "1,234.5 kW" gives 1234.5 and not 1.
  const auto match = number.match(text.remove(u','));
  return match.hasMatch() ? textToNumber(match.capturedView()) : notANumber;
}

// Writes one run of a pattern letter, padded with zeros to the run's length. The four hour letters
// differ at midnight: J gives 0, H 24, K 0 and L 12. At 13 hours they give 13, 13, 1 and 1.
// Characters that are no pattern letters come back as they were.
QString dateField(QChar letter, int count, const Calendar& date) {
  const auto digits = [count](int number) { return QString::number(number).rightJustified(count, u'0'); };
  const auto names = count == 3 ? QLocale::ShortFormat : QLocale::LongFormat;
  switch (letter.unicode()) {
    case 'Y':
      return count < 3 ? QString::number(date.year % 100).rightJustified(2, u'0') : digits(date.year);
    case 'M':
      return count < 3 ? digits(date.month) : QLocale::c().monthName(date.month, names);
    case 'D':
      return digits(date.day);
    case 'E':
      // Weekdays count from 0 for Sunday here, but Qt has Sunday as 7.
      return count < 3 ? digits(date.weekday)
                       : QLocale::c().dayName(date.weekday == 0 ? 7 : date.weekday, names);
    case 'A':
      return QLatin1String(date.hour < 12 ? "AM" : "PM");
    case 'J':
      return digits(date.hour);
    case 'H':
      return digits(date.hour == 0 ? 24 : date.hour);
    case 'K':
      return digits(date.hour % 12);
    case 'L':
      return digits(date.hour % 12 == 0 ? 12 : date.hour % 12);
    case 'N':
      return digits(date.minute);
    case 'S':
      return digits(date.second);
    default:
      return QString(count, letter);
  }
}

}  // namespace

// Never gives NaN: the words for yes count as 1, and text without a number as 0.
double string2Number_0(const QString& text, bool absolute) {
  static const QStringList yes{QStringLiteral("true"), QStringLiteral("on"), QStringLiteral("yes")};
  if (yes.contains(text, Qt::CaseInsensitive)) return 1;
  const double number = string2Number_NaN(text);
  if (std::isnan(number)) return 0;
  return absolute ? std::abs(number) : number;
}

// Text that is not a number as a whole gives the first number inside it, so "12 kW" is 12. After
// "#" the digits are read as hexadecimal: "#1F" is taken as "0x1F".
double string2Number_NaN(const QString& text) {
  if (text.isEmpty()) return notANumber;
  const double number =
      text[0] == u'#' ? textToNumber(QStringLiteral("0x") + text.sliced(1)) : textToNumber(text);
  return isNumber(number) ? number : firstNumberIn(text);
}

bool isNumber(double value) {
  return std::isfinite(value);
}

Date string2Date(const QString& text, bool nowOnFailure) {
  static const QRegularExpression hyphens(QStringLiteral(R"(-(\d{1,2})-)"));
  const Date now{nowOnFailure ? wallTime() : notANumber};
  if (text.isEmpty()) return now;
  if (const Date date = parseDate(text); isNumber(date.time)) return date;
  // The parsers below look for a capital T, Z, AM or PM.
  const QString upper = text.toUpper();
  for (const auto parse : {parseW3CDTF, JavaDateUtil::parseRazorudDate, parseOtherDate})
    if (const Date date = parse(upper); isNumber(date.time)) return date;
  // "2024-03-05" becomes "2024/03/05", as the loose parser knows only slashes. It also keeps
  // "-2024" in "05-03-2024" from being taken for a zone.
  const Date date = parseLooseDate(QString(upper).replace(hyphens, QStringLiteral(R"(/\1/)")));
  return isNumber(date.time) ? date : now;
}

// The whole text must fit the form; seconds, fraction and zone may be absent.
Date parseW3CDTF(const QString& text) {
  static const QRegularExpression form(QRegularExpression::anchoredPattern(QStringLiteral(
      R"((\d{1,4})-(\d{1,2})-(\d{1,2})T(\d\d?):(\d\d?)(?::(\d\d?)(?:\.(\d*))?)?\s*(?:(Z)|([+-])(\d\d?):?(\d\d))?)")));
  const auto match = form.match(text);
  if (!match.hasMatch()) return {notANumber};
  const auto field = [&match](int i) { return match.capturedView(i).toInt(); };
  const Calendar fields{fullYear(field(1)),
                        field(2),
                        field(3),
                        field(4),
                        field(5),
                        field(6),
                        match.captured(7).leftJustified(3, u'0', true).toInt()};
  // Group 8 is the "Z" and groups 9 to 11 are a numeric offset, so a lower index means that no
  // zone was given. With "Z" the later groups are empty and the offset is 0; with "+02:00", 10:00
  // becomes 08:00 UTC.
  if (match.lastCapturedIndex() < 8) return dateOf(fields);
  return {dateOf(fields, Zone::Utc).time -
          offset(match.capturedView(9), match.capturedView(10), match.capturedView(11))};
}

// Month and year around a single slash, such as "3/2024". A part that is 0 or has no number makes
// it fail.
Date parseOtherDate(const QString& text) {
  if (text.count(u'/') != 1) return {notANumber};
  const qsizetype slash = text.indexOf(u'/');
  const int month = toInt32(string2Number_0(text.first(slash)));
  const int year = toInt32(string2Number_0(text.sliced(slash + 1)));
  if (month == 0 || year == 0) return {notANumber};
  return dateOf({fullYear(year), month}, Zone::Utc);
}

// Rounds to an integer of the smallest decimal and then sets the point by hand. For 0.05 with two
// decimals that is 5, padded to "005" so that a digit is left before the point, and "0.05" in the
// end.
QString toFixed(double value, int decimals) {
  if (!isNumber(value)) return QStringLiteral("");
  decimals = std::max(decimals, 0);
  const double magnitude = std::abs(value);
  const double scaled = std::round(magnitude * std::pow(10, decimals));
  QString digits;
  if (scaled < 1e21) {
    digits = numberToText(scaled).rightJustified(decimals + 1, u'0');
    if (decimals > 0) digits.insert(digits.size() - decimals, u'.');
  } else {
    digits = QString::number(magnitude, 'f', decimals);  // beyond that numbers are written with an exponent
  }
  return value < 0 ? u'-' + digits : digits;
}

// Pads and groups the digits before the sign is added, so that neither counts it. For -1234.5 with
// six digits, one decimal and thousands, "1234" becomes "001234", then "001,234", and the result
// is "-001,234.5".
QString formatNumber(double value, int minimumDigits, int decimals, bool thousands) {
  const QString digits = toFixed(std::abs(value), decimals);
  const qsizetype point = digits.indexOf(u'.');
  QString whole = digits.left(point).rightJustified(minimumDigits, u'0');
  // Goes from right to left, so that commas already set do not shift the places still to come.
  if (thousands)
    for (qsizetype at = whole.size() - 3; at > 0; at -= 3) whole.insert(at, u',');
  if (value < 0) whole.prepend(u'-');
  return point < 0 ? whole : whole + digits.sliced(point);
}

// 1500 with scale "K" and one decimal gives "1.5 K". An unknown scale divides by 1 and is not
// written, but the blank after the number stays.
QString formatNumberWithScale(double value, int minimumDigits, int decimals, bool thousands,
                              const QString& scale) {
  const double divisor = scale == u"K" ? 1e3 : scale == u"M" ? 1e6 : scale == u"B" ? 1e9 : 1;
  const QString number = formatNumber(value / divisor, minimumDigits, decimals, thousands) + u' ';
  return divisor == 1 ? number : number + scale;
}

QString formatDate(Date date, const QString& pattern) {
  QString text = QStringLiteral("");
  if (std::isnan(date.time)) return text;
  const Calendar fields = calendarOf(date);
  // Takes one run of equal characters at a time: "YYYY-MM-DD" falls into "YYYY", "-", "MM", "-"
  // and "DD". A run is never empty, so the loop always moves on.
  for (qsizetype at = 0, end = 0; at < pattern.size(); at = end) {
    while (end < pattern.size() && pattern[end] == pattern[at]) ++end;
    text += dateField(pattern[at], int(end - at), fields);
  }
  return text;
}

QString getExtensionName(const QString& path) {
  const qsizetype point = path.lastIndexOf(u'.');
  return point < 0 ? QStringLiteral("") : path.sliced(point + 1).toLower();
}

}  // namespace sarvik::SarvikTypeUtil
