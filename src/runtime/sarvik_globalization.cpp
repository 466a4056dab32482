/*
 * Formats dates with the patterns of the default locale. Patterns are read from ICU once, at first
 * use, and kept, so a later change of locale does not show in them. All formatting runs through
 * one shared formatter that stays on GMT, with the zone's offset added to the time beforehand.
 * Month patterns are made from date patterns by cutting fields out.
 */
#include "runtime/sarvik_globalization.h"

#include <unicode/smpdtfmt.h>

#include "core/calendar.h"

namespace sarvik::SarvikGlobalization {

namespace {

using Style = icu::DateFormat::EStyle;

// Newer locale data writes narrow and fixed blanks, which neither fonts nor separators here know.
QString plain(const icu::UnicodeString& text) {
  QString plain(reinterpret_cast<const QChar*>(text.getBuffer()), text.length());
  return plain.replace(QChar(0x202F), u' ').replace(QChar(0x00A0), u' ');
}

QString localePattern(Style dateStyle, Style timeStyle) {
  const std::unique_ptr<icu::DateFormat> format(
      icu::DateFormat::createDateTimeInstance(dateStyle, timeStyle));
  icu::UnicodeString pattern;
  // Only a SimpleDateFormat can tell its pattern; with any other result, or none, the pattern
  // stays empty.
  if (auto* simple = dynamic_cast<icu::SimpleDateFormat*>(format.get())) simple->toPattern(pattern);
  return plain(pattern);
}

QString format(Date date, bool utc, const QString& pattern) {
  // Made once and kept for the life of the program. Each call changes its pattern, so calls must
  // not overlap.
  static auto& formatter = *[] {
    UErrorCode status = U_ZERO_ERROR;
    auto* formatter = new icu::SimpleDateFormat(status);
    formatter->adoptTimeZone(icu::TimeZone::getGMT()->clone());
    return formatter;
  }();
  formatter.applyPattern(icu::UnicodeString(pattern.utf16(), int(pattern.size())));
  icu::UnicodeString text;
  // The formatter knows only GMT, so local time is reached by shifting the moment itself.
  return plain(formatter.format(date.time + (utc ? 0 : zoneOffset(date)), text));
}

const QString& shortDate() {
  static const QString pattern = localePattern(Style::kShort, Style::kNone);
  return pattern;
}

const QString& mediumTime() {
  static const QString pattern = localePattern(Style::kNone, Style::kMedium);
  return pattern;
}

// Tells what carries meaning in a pattern from the separators between, which stripField() may
// drop.
bool isFieldOrQuote(QChar c) {
  return QStringView(u"GyMdEQwWDFahHKkmSszZ'").contains(c);
}

}  // namespace

QString formatShortDate(Date date, bool utc, const QString& pattern) {
  return format(date, utc, pattern.isEmpty() ? shortDate() : pattern);
}

QString formatMediumMonth(Date date, bool utc, const QString& pattern) {
  static const QString month =
      stripField(stripField(localePattern(Style::kMedium, Style::kNone), STRIP_DAY), STRIP_WEEKDAY);
  return format(date, utc, pattern.isEmpty() ? month : pattern);
}

QString formatMediumTime(Date date, bool utc, const QString& pattern) {
  static const QString shortTime = localePattern(Style::kNone, Style::kShort);
  return format(date, utc, pattern.isEmpty() ? mediumTime() : shortTime);
}

QString formatDateTime(Date date, bool utc) {
  static const QString pattern = localePattern(Style::kMedium, Style::kMedium);
  return format(date, utc, pattern);
}

QString formatDateTimeShort(Date date, bool utc) {
  static const QString pattern = localePattern(Style::kShort, Style::kMedium);
  return format(date, utc, pattern);
}

QString getOSShortDateFormat() {
  return shortDate();
}

QString getOSMediumTimeFormat() {
  return mediumTime();
}

// Removes the first run of the field's letters and the separators after it: without "d", "MMM d,
// y" becomes "MMM y". A pattern without the field only loses its trailing separators.
QString stripField(const QString& pattern, const QString& field) {
  if (pattern.isEmpty() || field.isEmpty()) return pattern;
  const auto isField = [&field](QChar c) { return field.contains(c); };
  const auto begin = std::find_if(pattern.begin(), pattern.end(), isField);
  const auto end = std::find_if_not(begin, pattern.end(), isField);
  const auto next = std::find_if(end, pattern.end(), isFieldOrQuote);

  QString head(pattern.begin(), begin - pattern.begin());
  // The field was the last one, so the separators before it go too: "M/d" without "d" becomes "M",
  // not "M/".
  if (next == pattern.end()) {
    while (!head.isEmpty() && !isFieldOrQuote(head.back())) head.chop(1);
    return head;
  }
  // What follows may be just quoted text that belonged to the removed field; it is kept only if it
  // has a letter of some field.
  const bool hasFields =
      std::any_of(next, pattern.end(), [](QChar c) { return c != u'\'' && isFieldOrQuote(c); });
  return hasFields ? head + QString(next, pattern.end() - next) : head;
}

}  // namespace sarvik::SarvikGlobalization
