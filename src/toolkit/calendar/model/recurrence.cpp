/*
 * Finds the times at which an item takes place within a period, using libical to walk its rule.
 * periods() reads the rule, moves the start close to the period where that changes nothing, sets
 * an end to the walk and then gives each start found the length of the first occurrence. An empty
 * or unreadable rule counts as a single occurrence.
 */
#include "toolkit/calendar/model/recurrence.h"

#include <libical/ical.h>

#include <memory>

namespace sarvik::Recurrence {

namespace {

// Two limits, on what is found and on what is walked through, so that a dense or far-reaching rule
// still comes to an end.
constexpr size_t mostPeriods = 1000;
constexpr int mostSteps = 50'000;

std::optional<icalrecurrencetype> parsed(const QString& text) {
  icalrecurrencetype rule = icalrecurrencetype_from_string(text.toLatin1().constData());
  const bool hasOtherCalendar = rule.rscale;
  icalmemory_free_buffer(rule.rscale);
  // libical orders frequencies from seconds to years, with "no recurrence" after them, so this
  // refuses failed readings as well as anything more frequent than daily. A rule with rscale is
  // never returned, so the freed pointer goes nowhere.
  if (hasOtherCalendar || rule.freq < ICAL_DAILY_RECURRENCE || rule.freq > ICAL_YEARLY_RECURRENCE) return {};
  return rule;
}

icaltimetype onTheClock(Date date) {
  const Calendar fields = calendarOf(date);
  icaltimetype time = icaltime_null_time();
  time.year = fields.year;
  time.month = fields.month;
  time.day = fields.day;
  time.hour = fields.hour;
  time.minute = fields.minute;
  time.second = fields.second;
  return time;
}

Date instantOf(const icaltimetype& time) {
  // A bare date as the end of a rule includes that whole day.
  if (time.is_date) return dateOf({time.year, time.month, time.day, 23, 59, 59});
  return dateOf({time.year, time.month, time.day, time.hour, time.minute, time.second},
                icaltime_is_utc(time) ? Zone::Utc : Zone::Local);
}

// A rule of days or weeks says the same from any start that lies whole rounds later; years need no walking.
Date latestStart(const icalrecurrencetype& rule, const Period& first, const Period& within) {
  // A count runs from the true first start, so moving the start would change which occurrence is
  // the last.
  if (rule.count != 0 || rule.freq > ICAL_WEEKLY_RECURRENCE) return first.start;
  const int round = std::max<int>(rule.interval, 1) * (rule.freq == ICAL_WEEKLY_RECURRENCE ? daysOfAWeek : 1);
  // Measured from the end of the first occurrence and one round short, so that one still running
  // is not skipped. Every second week, first ending on 1 January, with a period from 12 February:
  // 42 / 14 - 1 = 2 rounds, a start 28 days later.
  const qint64 rounds = dayOf(first.end).daysTo(dayOf(within.start)) / round - 1;
  const Date later = daysLater(first.start, std::max<qint64>(rounds, 0) * round);
  return minuteOf(later) == minuteOf(first.start) ? later : first.start;  // the clocks skip that time there
}

}  // namespace

bool isReadable(const QString& rule) {
  return rule.isEmpty() || parsed(rule);
}

std::vector<Period> periods(const Period& first, const QString& text, const Period& within) {
  if (!isInCalendar(first.start) || !isInCalendar(first.end) || first.start.time >= within.end.time)
    return {};
  std::optional<icalrecurrencetype> rule = text.isEmpty() ? std::nullopt : parsed(text);
  if (!rule) return first.overlaps(within) ? std::vector{first} : std::vector<Period>();

  // An end also stops the search for a day that never comes.
  const bool endsEarlier =
      !icaltime_is_null_time(rule->until) && instantOf(rule->until).time < within.end.time;
  // Written in local clock time, like the start that the iterator is given.
  rule->until = onTheClock(endsEarlier ? instantOf(rule->until) : within.end);
  const std::unique_ptr<icalrecur_iterator, decltype(&icalrecur_iterator_free)> starts(
      icalrecur_iterator_new(*rule, onTheClock(latestStart(*rule, first, within))), icalrecur_iterator_free);

  std::vector<Period> found;
  for (int step = 0; starts && step < mostSteps && found.size() < mostPeriods; ++step) {
    const icaltimetype next = icalrecur_iterator_next(starts.get());
    if (icaltime_is_null_time(next)) break;
    const Date start = instantOf(next);
    const qint64 days = dayOf(first.start).daysTo(dayOf(start));
    // Zero unless the rule sets its own time of day. If the first runs from 9:00 to 10:00 and this
    // one starts at 14:00, the end moves by five hours to 15:00.
    const double laterThatDay = start.time - daysLater(first.start, days).time;
    const Period period{start, {daysLater(first.end, days).time + laterThatDay}};
    // The walk may begin before the period, so early occurrences are passed over here.
    if (period.overlaps(within)) found.push_back(period);
  }
  return found;
}

}  // namespace sarvik::Recurrence
