#pragma once

#include "core/object.h"

namespace sarvik {

struct DateRange {
  Date start;
  Date end;  // included
};

// The range expressions that documents and settings store: "today", "lastMonth", "current7days",
// "weekToDate", "2012/3", "2012/3/4-2012/3/10", "2012-03-04T00:00:00Z;2012-03-05T00:00:00Z". They are
// resolved against the clock each time, in local time; days and weeks are those of the calendar, however long
// they last.
class DateRangeUtil : public Object {
  KV_OBJECT(DateRangeUtil)
  KV_MEMBER(double, firstDayOfWeek, setFirstDayOfWeek, 0)  // 0 for Sunday

 public:
  static DateRangeUtil& instance();

  // What is no expression means today. A relative range without a known unit has no dates.
  DateRange getRange(const QString& expression) const;

  // Of the same kind and length. Keywords go no further than the present period; relative ranges stay as they
  // are.
  QString getNextRange(const QString& expression) const;
  QString getPrevRange(const QString& expression) const;

  QString getDisplayString(const QString& expression) const;
  QString convertToSkysparkDate(const QString& expression) const;
  static QString dates2skysparkRange(Date start, Date end);  // "2012-03-08..2012-03-14"

  // The servers' value for the label or key of an interval: "300" for "5 Minutes" and "fiveMinutes".
  static QString convertInterval(const QString& interval);

  static std::vector<int> yearArray();  // from 2005 to the present one
};

}  // namespace sarvik
