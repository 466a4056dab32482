/*
 * Reads a date from words separated by spaces, in nearly free order. The parser recognises each
 * word by its shape and puts it into a field that is still empty; a word that finds no place makes
 * the whole text not-a-number. At the end year, month and day must all be there, and the fields
 * are read as local time or, if a zone was named, as UTC shifted by its offset.
 */
#include "runtime/dates/date_parse.h"

#include <QLocale>

#include "core/calendar.h"

namespace sarvik {

namespace {

constexpr Date none{std::numeric_limits<double>::quiet_NaN()};

// A number of no more than so many digits and nothing else, or -1.
int number(QStringView text, int longest) {
  // The limit on length also keeps the sum below within an int.
  if (text.isEmpty() || text.size() > longest) return -1;
  int value = 0;
  for (QChar c : text) {
    if (c < u'0' || c > u'9') return -1;
    value = value * 10 + c.digitValue();
  }
  return value;
}

int year(QStringView text) {
  return text.size() == 4 ? number(text, 4) : -1;
}

// The place of a name among the full names, or of its beginning of three letters and more; 0 without one.
int placeOf(QStringView name, const QStringList& names) {
  // Three letters are enough to tell the English names apart; with fewer, "Ma" could be March or
  // May.
  if (name.size() < 3) return 0;
  for (int i = 0; i < names.size(); ++i)
    if (QStringView(names[i]).startsWith(name, Qt::CaseInsensitive)) return i + 1;
  return 0;
}

int month(QStringView name) {
  static const QStringList names = [] {
    QStringList names;
    // The C locale gives English names whatever language the device uses.
    for (int i = 1; i <= 12; ++i) names += QLocale::c().monthName(i);
    return names;
  }();
  return placeOf(name, names);
}

bool isWeekday(QStringView name) {
  static const QStringList names = [] {
    QStringList names;
    for (int i = 1; i <= 7; ++i) names += QLocale::c().dayName(i);
    return names;
  }();
  return placeOf(name, names) > 0;
}

// Takes the words of a text one by one; each must find its place.
class Parser {
 public:
  bool take(QStringView word) {
    // The order of the tests matters: the marks of a time, zone or date are looked for first, and
    // what is left is a name or a bare number.
    if (word.contains(u':')) return takeTime(word.split(u':'));
    if (word.startsWith(u"GMT") || word.startsWith(u"UTC")) return takeZone(word.sliced(3));
    if (word.contains(u'/')) return takeDate(word.split(u'/'));
    if (const int named = month(word)) return set(fields_.month, named);
    // One or two digits are a day, four a year. A weekday is accepted but not compared with the
    // date.
    return set(fields_.day, number(word, 2)) || set(fields_.year, year(word)) || isWeekday(word);
  }
  Date date() const {
    if (fields_.year < 0 || fields_.month < 0 || fields_.day < 0) return none;
    // The offset is taken off the UTC reading: 10:00 at GMT-0500 has an offset of -300 minutes and
    // becomes 15:00 UTC.
    return hasZone_ ? Date{dateOf(fields_, Zone::Utc).time - offset_} : dateOf(fields_);
  }

 private:
  static bool set(int& field, int value) {
    // Refuses a field that is already filled as well as the -1 of a failed reading, which lets
    // callers chain attempts and turns a second day or month into an error.
    if (field >= 0 || value < 0) return false;
    field = value;
    return true;
  }
  bool takeTime(const QList<QStringView>& parts) {
    if (parts.size() != 3) return false;
    fields_.hour = number(parts[0], 2);
    fields_.minute = number(parts[1], 2);
    fields_.second = number(parts[2], 2);
    return fields_.hour >= 0 && fields_.minute >= 0 && fields_.second >= 0;
  }
  bool takeZone(QStringView offset) {
    hasZone_ = true;
    if (offset.isEmpty()) return true;
    // Takes a sign and exactly four digits. "-0500" gives 500, split below into 5 hours and 0
    // minutes.
    const int value = offset.size() == 5 ? number(offset.sliced(1), 4) : -1;
    offset_ = (value / 100 * 60 + value % 100) * 60'000.0 * (offset[0] == u'-' ? -1 : 1);
    return value >= 0 && (offset[0] == u'-' || offset[0] == u'+');
  }
  bool takeDate(const QList<QStringView>& parts) {
    if (parts.size() != 3) return false;
    // Four digits in front mean year/month/day. Otherwise the month comes first, by number or
    // name, so 3/4/2012 is the 4th of March.
    if (set(fields_.year, year(parts[0])))
      return set(fields_.month, number(parts[1], 2)) && set(fields_.day, number(parts[2], 2));
    const int named = month(parts[0]);
    return set(fields_.month, named ? named : number(parts[0], 2)) && set(fields_.day, number(parts[1], 2)) &&
           set(fields_.year, year(parts[2]));
  }

  Calendar fields_{-1, -1, -1};
  bool hasZone_ = false;
  double offset_ = 0;
};

}  // namespace

Date parseDate(const QString& text) {
  Parser parser;
  for (QStringView word : QStringView(text).split(u' ', Qt::SkipEmptyParts))
    if (!parser.take(word)) return none;
  return parser.date();
}

}  // namespace sarvik
