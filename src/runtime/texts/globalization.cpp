#include "runtime/texts/globalization.h"

#include "platform/locale.h"

namespace sarvik::SarvikGlobalization {

namespace {

QString format(Date date, bool utc, const QString& pattern) {
  return formatDate(date, pattern, utc ? Zone::Utc : Zone::Local);
}

bool isFieldOrQuote(QChar c) {
  return QStringView(u"GyMdEQwWDFahHKkmSszZ'").contains(c);
}

}  // namespace

QString formatShortDate(Date date, bool utc, const QString& pattern) {
  return format(date, utc, pattern.isEmpty() ? getOSShortDateFormat() : pattern);
}

QString formatMediumMonth(Date date, bool utc, const QString& pattern) {
  return format(date, utc, pattern.isEmpty() ? localePattern(DateStyle::Month, DateStyle::None) : pattern);
}

QString formatMediumTime(Date date, bool utc, const QString& pattern) {
  const DateStyle style = pattern.isEmpty() ? DateStyle::Medium : DateStyle::Short;
  return format(date, utc, localePattern(DateStyle::None, style));
}

QString formatDateTime(Date date, bool utc) {
  return format(date, utc, localePattern(DateStyle::Medium, DateStyle::Medium));
}

QString formatDateTimeShort(Date date, bool utc) {
  return format(date, utc, localePattern(DateStyle::Short, DateStyle::Medium));
}

QString getOSShortDateFormat() {
  return localePattern(DateStyle::Short, DateStyle::None);
}

QString getOSMediumTimeFormat() {
  return localePattern(DateStyle::None, DateStyle::Medium);
}

QString stripField(const QString& pattern, const QString& field) {
  if (pattern.isEmpty() || field.isEmpty()) return pattern;
  const auto isField = [&field](QChar c) { return field.contains(c); };
  const auto begin = std::find_if(pattern.begin(), pattern.end(), isField);
  const auto end = std::find_if_not(begin, pattern.end(), isField);
  const auto next = std::find_if(end, pattern.end(), isFieldOrQuote);

  QString head(pattern.begin(), begin - pattern.begin());
  if (next == pattern.end()) {
    while (!head.isEmpty() && !isFieldOrQuote(head.back())) head.chop(1);
    return head;
  }
  const bool hasFields =
      std::any_of(next, pattern.end(), [](QChar c) { return c != u'\'' && isFieldOrQuote(c); });
  return hasFields ? head + QString(next, pattern.end() - next) : head;
}

}  // namespace sarvik::SarvikGlobalization
