#pragma once

#include "host/building.h"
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

// The alarms that stand, newest first: those that the host was started with, and those of the points that
// it watches, which come when a point has been out of order for a minute and go when it is in order again.
class Alarms {
 public:
  Alarms(const QString& file, const Building& building, qint64 now);

  void raise(Alarm alarm);
  void clear(const QString& id);
  void advanceTo(qint64 now);  // raises and clears those of the watched points

  // The filter's elements are "textSearch", "alarmClass", "timestampRange" and "ackState"; empty ones take
  // all.
  std::vector<const Alarm*> find(const Element& filter, qint64 now) const;
  bool update(const QString& id, bool acknowledge, const QString& notes);
  std::vector<std::pair<QString, int>> classes() const;  // and how many of each are not acknowledged

 private:
  struct Watch {
    Alarm alarm;
    const Node* point;
    bool isRaised = false;
  };

  void watch(Alarm alarm, const Node& folder, const QString& id);
  bool isOutOfOrder(const Node& point, qint64 time) const;

  const Building& building_;
  qint64 start_;
  std::vector<Alarm> alarms_;
  std::vector<Watch> watches_;
};

}  // namespace sarvik::host
