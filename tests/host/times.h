#pragma once

#include <QByteArray>
#include <QDateTime>
#include <QString>

namespace sarvik::host {

// Both ends belong to it; milliseconds since 1970.
struct TimeRange {
  qint64 from;
  qint64 to;

  // Two times joined by ".." or ";", or words such as "today", "lastWeek" and "current3hours". Without any of
  // these it is the last day.
  static TimeRange read(const QString& text, qint64 now);
};

// Writes times as "2013-03-05T14:07:09.045+02:00", in local time. One writer serves many times in a row.
class TimeWriter {
 public:
  qint64 local(qint64 time);                  // the wall clock's milliseconds
  void write(qint64 time, QByteArray& text);  // at its end

 private:
  qint64 hour_ = -1;
  int offset_ = 0;  // of that hour from universal time, in seconds
};

}  // namespace sarvik::host
