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

// The alarms that stood when the host was started, newest first.
class Alarms {
 public:
  Alarms(const QString& file, qint64 now);

  // The filter's elements are "textSearch", "alarmClass", "timestampRange" and "ackState"; empty ones take
  // all.
  std::vector<const Alarm*> find(const Element& filter, qint64 now) const;
  bool update(const QString& id, bool acknowledge, const QString& notes);
  std::vector<std::pair<QString, int>> classes() const;  // and how many of each are not acknowledged

 private:
  std::vector<Alarm> alarms_;
};

}  // namespace sarvik::host
