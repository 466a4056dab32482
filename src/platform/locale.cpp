/*
 * Writes dates, times and numbers: ICU supplies the patterns and formats the dates, QLocale knows
 * the weekdays and letter case, and numbers are built as text here. One current locale name, read
 * from the device at first use, governs what is not given a locale of its own. Patterns and
 * formatters are cached by locale name, so setLocale() has nothing to clear. These caches have no
 * lock, so the calls belong on one thread.
 */
#include "platform/locale.h"

#include <unicode/dtptngen.h>
#include <unicode/simpletz.h>
#include <unicode/smpdtfmt.h>

#include <QLocale>
#include <clocale>
#include <map>

#include "core/numbers.h"

namespace sarvik {

namespace {

constexpr QLatin1String noLocale("en_US_POSIX");  // of a device without one

QString deviceLocale() {
  // A null argument asks for the locale without changing it. The encoding is cut off:
  // "de_DE.UTF-8" gives "de_DE".
  const QString name = QString::fromLatin1(std::setlocale(LC_TIME, nullptr)).section('.', 0, 0);
  return name == "C" || name == "POSIX" ? QString(noLocale) : name;
}

QString& currentLocale() {
  static QString name = deviceLocale();
  return name;
}

icu::UnicodeString toUnicode(const QString& text) {
  return {reinterpret_cast<const char16_t*>(text.utf16()), int32_t(text.size())};
}

// Locale data writes narrow and fixed blanks, which neither stored patterns nor all fonts know.
QString fromUnicode(const icu::UnicodeString& text) {
  return QString::fromUtf16(text.getBuffer(), text.length())
      .replace(QChar(0x202F), ' ')
      .replace(QChar(0xA0), ' ');
}

// One formatter a locale; what differs from its last use is set anew.
class Formatter {
 public:
  explicit Formatter(const QString& locale)
      : format_(icu::UnicodeString(), icu::Locale(locale.toLatin1()), status_) {}

  QString write(Date date, const QString& pattern, double offset) {
    if (pattern != pattern_) format_.applyPattern(toUnicode(pattern_ = pattern));
    // The formatter takes ownership of the zone, which is a fixed offset in milliseconds: 3600000
    // is one hour ahead of GMT. Summer time has to be in the offset already.
    if (offset != offset_) format_.adoptTimeZone(new icu::SimpleTimeZone(int32_t(offset_ = offset), "GMT"));
    icu::UnicodeString text;
    return fromUnicode(format_.format(date.time, text));
  }

 private:
  UErrorCode status_ = U_ZERO_ERROR;
  icu::SimpleDateFormat format_;
  QString pattern_;
  // NAN differs from every number, so the first write() sets the zone in any case.
  double offset_ = NAN;
};

QString stylePattern(DateStyle date, DateStyle time, const icu::Locale& locale) {
  // In the order of DateStyle. Month has no entry: localePattern() sends a date of that style to
  // monthPattern() instead.
  constexpr icu::DateFormat::EStyle styles[] = {icu::DateFormat::kNone, icu::DateFormat::kShort,
                                                icu::DateFormat::kMedium};
  const std::unique_ptr<icu::DateFormat> format(
      icu::DateFormat::createDateTimeInstance(styles[size_t(date)], styles[size_t(time)], locale));
  icu::UnicodeString letters;
  if (const auto* simple = dynamic_cast<icu::SimpleDateFormat*>(format.get())) simple->toPattern(letters);
  return fromUnicode(letters);
}

// By name where the medium date names it. That date without its day would keep the words around it: "de mar.
// de 2012".
QString monthPattern(const icu::Locale& locale) {
  const QString medium = stylePattern(DateStyle::Medium, DateStyle::None, locale);
  UErrorCode status = U_ZERO_ERROR;
  const std::unique_ptr<icu::DateTimePatternGenerator> patterns(
      icu::DateTimePatternGenerator::createInstance(locale, status));
  // The generator orders the fields as the locale does. A medium date like "d MMM y" asks for a
  // named month, one like "dd.MM.y" for a number.
  return patterns ? fromUnicode(patterns->getBestPattern(medium.contains("MMM") ? u"yMMM" : u"yMM", status))
                  : medium;
}

}  // namespace

QString localeName() {
  return currentLocale();
}

void setLocale(const QString& name) {
  const QString wanted = name.isEmpty() ? deviceLocale() : name;
  // The new name is in place before the notice goes out, so listeners that read patterns again get
  // the new ones. Setting the same locale again sends nothing.
  if (std::exchange(currentLocale(), wanted) != wanted) localeNotices().dispatch("localeChanged"_n);
}

Object& localeNotices() {
  static const auto& notices = *new Ref<Object>(make<Object>());
  return *notices;
}

QString localePattern(DateStyle date, DateStyle time) {
  static auto& patterns = *new std::map<std::tuple<QString, DateStyle, DateStyle>, QString>;
  // A missing entry is created null, which means not yet worked out; the reference then fills it
  // in place.
  QString& pattern = patterns[{localeName(), date, time}];
  if (!pattern.isNull()) return pattern;
  const icu::Locale locale(localeName().toLatin1());
  pattern = date == DateStyle::Month ? monthPattern(locale) : stylePattern(date, time, locale);
  // "h:mm a" becomes "HH:mm". The blank before "a" is matched as a plain one, which relies on
  // fromUnicode() having replaced the narrow ones.
  if (localeName() == noLocale) pattern.replace("h:", "HH:").remove(" a");  // as such a device tells the time
  return pattern;
}

bool hasHalfDays() {
  return localePattern(DateStyle::None, DateStyle::Short).contains(u'a');
}

QString formatDate(Date date, const QString& pattern, Zone zone, const QString& locale) {
  if (!std::isfinite(date.time)) return {};
  static auto& formatters = *new std::map<QString, Formatter>;
  return formatters.try_emplace(locale, locale)
      .first->second.write(date, pattern, zone == Zone::Utc ? 0 : zoneOffset(date));
}

int firstWeekday() {
  // Qt counts from Monday as 1 to Sunday as 7, and the remainder turns 7 into 0.
  return QLocale(localeName()).firstDayOfWeek() % 7;
}

QString localeLowerCase(const QString& text) {
  return QLocale(localeName()).toLower(text);
}

QString formatNumber(double number, const NumberFormat& format) {
  if (!std::isfinite(number)) return {};
  const double size = std::abs(number);
  QString digits = QString::number(size, 'f', QLocale::FloatingPointShortest);
  if (format.decimals >= 0 && format.rounding == NumberFormat::Rounding::HalfUp) {
    digits = toFixed(size, format.decimals);
  } else if (format.decimals >= 0) {
    // Cutting works on the digits as text, so no binary fraction gets in: 0.29 to two places stays
    // "0.29", though 0.29 * 100 is a little below 29. Missing places are filled with zeros: 2.5 to
    // three gives "2.500".
    const QString decimals = digits.section('.', 1).left(format.decimals).leftJustified(format.decimals, '0');
    digits = digits.section('.', 0, 0) + (decimals.isEmpty() ? "" : '.' + decimals);
  }
  // Asked of the rounded digits, or -0.004 to two places would read "-0.00".
  const bool isNegative = number < 0 && textToNumber(digits) != 0;
  const qsizetype point = digits.indexOf('.');
  // From right to left, so that a comma does not shift the places still to come: "1234567.5"
  // becomes "1234,567.5", then "1,234,567.5".
  if (format.groups)
    for (qsizetype place = (point < 0 ? digits.size() : point) - 3; place > 0; place -= 3)
      digits.insert(place, ',');
  return isNegative ? '-' + digits : digits;
}

}  // namespace sarvik
