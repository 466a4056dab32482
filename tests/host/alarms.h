#pragma once

#include "host/markup.h"
#include "host/times.h"

namespace sarvik::host {

struct Alarm {
  QString id;
  qint64 time;
  QString alarmClass;
  QString source;  // name of what raised it
  QString priority;
  QString description;
  QString notes;
  bool isAcknowledged;

  QByteArray markup() const;
};

// The alarms that stand, newest first: those that the host was started with, and some that come and go.
class Alarms {
 public:
  Alarms(const QString& file, qint64 now);

  void raise(Alarm alarm);
  void clear(const QString& id);
  void advanceTo(qint64 now);  // raises and clears those that recur

  // The filter's elements are "textSearch", "alarmClass", "timestampRange" and "ackState"; empty ones take
  // all.
  std::vector<const Alarm*> find(const Element& filter, qint64 now) const;
  bool update(const QString& id, bool acknowledge, const QString& notes);
  std::vector<std::pair<QString, int>> classes() const;  // and how many of each are not acknowledged

 private:
  struct Recurring {
    Alarm alarm;
    qint64 period;  // it first comes that long after the start
    qint64 duration;
    qint64 turn = 0;  // the latest in which it was raised
  };

  qint64 start_;
  std::vector<Alarm> alarms_;
  std::vector<Recurring> recurring_;
};

}  // namespace sarvik::host
