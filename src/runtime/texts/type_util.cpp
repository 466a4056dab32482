/*
 * Reads numbers from loosely written text and writes numbers and dates in fixed formats.
 * string2Number_0 knows a few words and leaves the rest to string2Number_NaN, which reads the
 * whole text before it settles for the first number inside. formatNumberWithScale rests on
 * formatNumber, and that on toFixed, where the rounding is done. formatDate cuts its pattern into
 * runs of one character and has dateField write each run.
 */
#include "runtime/texts/type_util.h"

#include <QLocale>
#include <QRegularExpression>

#include "core/calendar.h"
#include "core/numbers.h"

namespace sarvik::SarvikTypeUtil {

namespace {

constexpr double notANumber = std::numeric_limits<double>::quiet_NaN();

double firstNumberIn(QString text) {
  static const QRegularExpression number(QStringLiteral(R"(-?\d+(\.\d+)?)"));
  // Commas are dropped before the search, so they only ever group digits: "3,5 m" gives 35.
  const auto match = number.match(text.remove(u','));
  return match.hasMatch() ? textToNumber(match.capturedView()) : notANumber;
}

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
      // The weekday counts Sunday as 0, but QLocale numbers the days from Monday as 1 to Sunday as
      // 7.
      return count < 3 ? digits(date.weekday)
                       : QLocale::c().dayName(date.weekday == 0 ? 7 : date.weekday, names);
    case 'A':
      return QLatin1String(date.hour < 12 ? "AM" : "PM");
    // At midnight J, H, K and L give 0, 24, 0 and 12; at one in the afternoon 13, 13, 1 and 1.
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
      // Separators and unknown letters come out as they stand in the pattern, as many as there
      // were.
      return QString(count, letter);
  }
}

}  // namespace

double string2Number_0(const QString& text, bool absolute) {
  static const QStringList yes{QStringLiteral("true"), QStringLiteral("on"), QStringLiteral("yes")};
  if (yes.contains(text, Qt::CaseInsensitive)) return 1;
  const double number = string2Number_NaN(text);
  if (std::isnan(number)) return 0;
  return absolute ? std::abs(number) : number;
}

double string2Number_NaN(const QString& text) {
  if (text.isEmpty()) return notANumber;
  // "#ff" is read as "0xff". The check for empty text above must come first, since text[0] needs a
  // character.
  const double number =
      text[0] == u'#' ? textToNumber(QStringLiteral("0x") + text.sliced(1)) : textToNumber(text);
  return isNumber(number) ? number : firstNumberIn(text);
}

bool isNumber(double value) {
  return std::isfinite(value);
}

QString toFixed(double value, int decimals) {
  if (!isNumber(value)) return QStringLiteral("");
  constexpr int mostDecimals = 100;  // hosts and documents may ask for thousands of millions
  decimals = std::clamp(decimals, 0, mostDecimals);
  const double magnitude = std::abs(value);
  // The wanted decimals are moved in front of the point and rounded there: 1.25 with one decimal
  // becomes 12.5, then 13, and the point is put back as "1.3".
  const double scaled = std::round(magnitude * std::pow(10, decimals));
  QString digits;
  if (scaled < 1e21) {
    // Zeros on the left make sure of a digit before the point: 0.05 with two decimals is 5, then
    // "005", then "0.05".
    digits = numberToText(scaled).rightJustified(decimals + 1, u'0');
    if (decimals > 0) digits.insert(digits.size() - decimals, u'.');
  } else {
    digits = QString::number(magnitude, 'f', decimals);  // beyond that numbers are written with an exponent
  }
  return value < 0 ? u'-' + digits : digits;
}

QString formatNumber(double value, int minimumDigits, int decimals, bool thousands) {
  // Works on the magnitude so that zeros and commas do not count the sign: -1234.5 with six
  // digits, one decimal and thousands becomes "001234", "001,234" and at last "-001,234.5".
  const QString digits = toFixed(std::abs(value), decimals);
  const qsizetype point = digits.indexOf(u'.');
  // Without a point the position is -1, for which left() returns the whole text.
  QString whole = digits.left(point).rightJustified(minimumDigits, u'0');
  if (thousands)
    for (qsizetype at = whole.size() - 3; at > 0; at -= 3) whole.insert(at, u',');
  if (value < 0) whole.prepend(u'-');
  return point < 0 ? whole : whole + digits.sliced(point);
}

QString formatNumberWithScale(double value, int minimumDigits, int decimals, bool thousands,
                              const QString& scale) {
  // An unknown scale divides by 1 and is not written.
  const double divisor = scale == u"K" ? 1e3 : scale == u"M" ? 1e6 : scale == u"B" ? 1e9 : 1;
  const QString number = formatNumber(value / divisor, minimumDigits, decimals, thousands) + u' ';
  return divisor == 1 ? number : number + scale;
}

QString formatDate(Date date, const QString& pattern) {
  QString text = QStringLiteral("");
  if (std::isnan(date.time)) return text;
  const Calendar fields = calendarOf(date);
  // Each turn covers one run: "YYYY-MM" is taken as four "Y", one "-" and two "M".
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
