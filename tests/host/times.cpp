#include "host/times.h"

#include <QHash>
#include <QRegularExpression>
#include <chrono>

namespace sarvik::host {

namespace {

constexpr qint64 hour = 3'600'000;

// The midnight that begins the period of the date.
QDateTime startOf(const QString& unit, QDate date) {
  if (unit == "weeks") date = date.addDays(-(date.dayOfWeek() % 7));
  if (unit == "months") date = QDate(date.year(), date.month(), 1);
  if (unit == "years") date = QDate(date.year(), 1, 1);
  return date.startOfDay();
}

QDateTime moved(const QDateTime& time, const QString& unit, int count) {
  if (unit == "weeks") return time.addDays(7 * count);
  if (unit == "months") return time.addMonths(count);
  if (unit == "years") return time.addYears(count);
  return time.addDays(count);
}

}  // namespace

TimeRange TimeRange::read(const QString& text, qint64 now) {
  static const QHash<QString, QString> words = {
      {"today", "current1days"},      {"yesterday", "previous1days"},  {"thisWeek", "current1weeks"},
      {"lastWeek", "previous1weeks"}, {"thisMonth", "current1months"}, {"lastMonth", "previous1months"},
      {"thisYear", "current1years"},  {"lastYear", "previous1years"}};
  static const QRegularExpression pair("^(.+?)(?:\\.\\.|;)(.+)$");
  static const QRegularExpression relative("^(current|previous)(\\d+)([a-z]+)$");

  if (const auto ends = pair.match(text); ends.hasMatch()) {
    const auto from = QDateTime::fromString(ends.captured(1), Qt::ISODateWithMs);
    const auto to = QDateTime::fromString(ends.captured(2), Qt::ISODateWithMs);
    if (from.isValid() && to.isValid()) return {from.toMSecsSinceEpoch(), to.toMSecsSinceEpoch()};
  }
  const auto match = relative.match(words.value(text, text));
  if (!match.hasMatch()) return {now - 24 * hour, now};
  const int count = match.captured(2).toInt();
  const QString unit = match.captured(3);
  const bool current = match.captured(1) == "current";

  static const QHash<QString, qint64> lengths = {{"seconds", 1000}, {"minutes", 60'000}, {"hours", hour}};
  if (const qint64 length = lengths.value(unit)) {
    const qint64 end = current ? now : now - length;
    return {end - count * length, end};
  }
  const QDateTime period = startOf(unit, QDateTime::fromMSecsSinceEpoch(now).date());
  const QDateTime end = current ? moved(period, unit, 1) : period;
  return {moved(end, unit, -count).toMSecsSinceEpoch(), end.toMSecsSinceEpoch() - 1};
}

qint64 TimeWriter::local(qint64 time) {
  if (time / hour != hour_) {
    hour_ = time / hour;
    offset_ = QDateTime::fromMSecsSinceEpoch(time).offsetFromUtc();
  }
  return time + offset_ * 1000;
}

void TimeWriter::write(qint64 time, QByteArray& text) {
  using namespace std::chrono;
  const sys_time<milliseconds> moment{milliseconds(local(time))};
  const auto midnight = floor<days>(moment);
  const year_month_day date(midnight);
  const hh_mm_ss clock(moment - midnight);
  const int offset = std::abs(offset_) / 60;
  char form[] = "0000-00-00T00:00:00.000+00:00";
  auto put = [&form](int place, int width, int number) {
    for (int i = place + width - 1; i >= place; --i, number /= 10) form[i] = char('0' + number % 10);
  };
  put(0, 4, int(date.year()));
  put(5, 2, int(unsigned(date.month())));
  put(8, 2, int(unsigned(date.day())));
  put(11, 2, int(clock.hours().count()));
  put(14, 2, int(clock.minutes().count()));
  put(17, 2, int(clock.seconds().count()));
  put(20, 3, int(clock.subseconds().count()));
  put(24, 2, offset / 60);
  put(27, 2, offset % 60);
  if (offset_ < 0) form[23] = '-';
  text.append(form, sizeof form - 1);
}

}  // namespace sarvik::host
