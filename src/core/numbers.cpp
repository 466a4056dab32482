/*
 * Converts doubles to text and back, and to 32-bit integers, as ECMAScript does, and dates to
 * text. The double-conversion library does the decimal work through written() and read(); other
 * radixes are worked out here digit by digit. The functions keep no state between calls, and text
 * that is no number gives NaN, not an exception.
 */
#include "core/numbers.h"

#include <double-conversion/double-conversion.h>

#include <QDateTime>
#include <cmath>
#include <limits>

#include "core/value.h"

namespace sarvik {

namespace {

using double_conversion::DoubleToStringConverter;
using double_conversion::StringBuilder;
using double_conversion::StringToDoubleConverter;

constexpr double notANumber = std::numeric_limits<double>::quiet_NaN();

template <class Write>
QString written(Write write) {
  // The longest text comes from toFixed(): a sign, 21 digits, the point and 100 decimals make 123
  // characters.
  char buffer[512];
  StringBuilder builder(buffer, sizeof buffer);
  write(DoubleToStringConverter::EcmaScriptConverter(), &builder);
  // position() must be asked before Finalize(), which closes the builder.
  const int length = builder.position();
  return QString::fromLatin1(builder.Finalize(), length);
}

bool isBlank(QChar c) {
  // QChar::isSpace() leaves out U+FEFF, which ECMAScript counts as white space.
  return c.isSpace() || c == QChar(0xFEFF);
}

QStringView trimmedLeft(QStringView text) {
  while (!text.isEmpty() && isBlank(text.front())) text = text.sliced(1);
  return text;
}

double read(QStringView text, int flags, double whenEmpty) {
  const StringToDoubleConverter converter(flags, whenEmpty, notANumber, "Infinity", nullptr);
  int used = 0;
  return converter.StringToDouble(reinterpret_cast<const uc16*>(text.utf16()), int(text.size()), &used);
}

int digitOf(QChar c) {
  const char16_t unit = c.unicode();
  if (unit >= '0' && unit <= '9') return unit - '0';
  if (unit >= 'a' && unit <= 'z') return unit - 'a' + 10;
  if (unit >= 'A' && unit <= 'Z') return unit - 'A' + 10;
  return 99;
}

}  // namespace

QString numberToText(double number) {
  // The bound comes first because int() of a much larger number is undefined; NaN fails it too.
  // Minus zero passes and gives "0".
  if (std::abs(number) < 1e9 && int(number) == number) return QString::number(int(number));
  return written([number](auto& converter, auto* builder) { converter.ToShortest(number, builder); });
}

QString numberToText(double number, int radix) {
  if (radix == 10 || !std::isfinite(number)) return numberToText(number);
  static constexpr char digits[] = "0123456789abcdefghijklmnopqrstuvwxyz";
  double whole = std::floor(std::abs(number));
  double fraction = std::abs(number) - whole;
  QString text;
  // The lowest digit comes first, so each goes in front: 255 in radix 16 gives 15 twice, hence
  // "ff". Zero still gets its one digit.
  do {
    text.prepend(QLatin1Char(digits[int(std::fmod(whole, radix))]));
    whole = std::floor(whole / radix);
  } while (whole > 0);
  if (fraction > 0) text += QLatin1Char('.');
  // Some fractions run on for long, so 52 digits are the most. 0.5 in radix 2 becomes 1.0 and ends
  // after "0.1".
  for (int i = 0; fraction > 0 && i < 52; ++i) {
    fraction *= radix;
    text += QLatin1Char(digits[int(fraction)]);
    fraction -= std::floor(fraction);
  }
  return number < 0 ? QLatin1Char('-') + text : text;
}

QString toFixed(double number, int decimals) {
  if (!std::isfinite(number) || std::abs(number) >= 1e21) return numberToText(number);
  return written([=](auto& converter, auto* builder) {
    converter.ToFixed(number, std::clamp(decimals, 0, 100), builder);
  });
}

QString toPrecision(double number, int digits) {
  if (!std::isfinite(number)) return numberToText(number);
  return written([=](auto& converter, auto* builder) {
    converter.ToPrecision(number, std::clamp(digits, 1, 100), builder);
  });
}

double textToNumber(QStringView text) {
  text = trimmedLeft(text);
  while (!text.isEmpty() && isBlank(text.back())) text.chop(1);
  if (text.isEmpty()) return 0;
  if (text.size() > 2 && text[0] == u'0' && (text[1] == u'x' || text[1] == u'X')) {
    // parseInt() stops at the first bad digit and would read "0x1G" as 1, so all digits are
    // checked beforehand.
    for (QChar c : text.sliced(2))
      if (digitOf(c) >= 16) return notANumber;
    return parseInt(text, 16);
  }
  return read(text, StringToDoubleConverter::NO_FLAGS, 0);
}

double parseFloat(QStringView text) {
  text = trimmedLeft(text);
  return text.isEmpty() ? notANumber : read(text, StringToDoubleConverter::ALLOW_TRAILING_JUNK, notANumber);
}

double parseInt(QStringView text, int radix) {
  text = trimmedLeft(text);
  // The sign stands before the prefix: "-0x1F" loses first the minus, then "0x", and reads as -31.
  // In radix 10 the prefix stays, and "0x1F" gives 0.
  const bool negative = text.startsWith(u'-');
  if (negative || text.startsWith(u'+')) text = text.sliced(1);
  const bool prefixed = text.startsWith(u"0x", Qt::CaseInsensitive);
  if (prefixed && (radix == 0 || radix == 16)) {
    text = text.sliced(2);
    radix = 16;
  }
  if (radix == 0) radix = 10;
  if (radix < 2 || radix > 36) return notANumber;
  double number = 0;
  qsizetype count = 0;
  for (; count < text.size() && digitOf(text[count]) < radix; ++count)
    number = number * radix + digitOf(text[count]);
  if (count == 0) return notANumber;
  return negative ? -number : number;
}

uint32_t toUInt32(double number) {
  if (!std::isfinite(number)) return 0;
  // In this range the cast to int64_t is defined, and the narrowing takes the value modulo 2^32:
  // -1 gives 4294967295. Larger numbers are reduced first.
  if (std::abs(number) < 9e18) return static_cast<uint32_t>(static_cast<int64_t>(number));
  const double rest = std::fmod(std::trunc(number), 4294967296.0);
  return static_cast<uint32_t>(static_cast<int64_t>(rest));
}

int32_t toInt32(double number) {
  return static_cast<int32_t>(toUInt32(number));
}

QString dateToText(Date date) {
  if (std::isnan(date.time)) return QStringLiteral("Invalid Date");
  const QDateTime local = QDateTime::fromMSecsSinceEpoch(qint64(date.time));
  const int minutes = local.offsetFromUtc() / 60;
  // The sign is taken apart from the hours, so that -30 minutes gives "GMT-0030"; hours of 0 would
  // lose it.
  const QString zone = QStringLiteral("GMT%1%2%3")
                           .arg(QLatin1Char(minutes < 0 ? '-' : '+'))
                           .arg(std::abs(minutes) / 60, 2, 10, QLatin1Char('0'))
                           .arg(std::abs(minutes) % 60, 2, 10, QLatin1Char('0'));
  const QLocale english = QLocale::c();
  return english.toString(local, QStringLiteral("ddd MMM d HH:mm:ss ")) + zone +
         english.toString(local, QStringLiteral(" yyyy"));
}

}  // namespace sarvik
