#pragma once

#include "host/alarms.h"
#include "host/building.h"
#include "host/files.h"
#include "host/http_message.h"
#include "host/schedules.h"
#include "host/users.h"

namespace sarvik::host {

// What all protocols show and change.
struct Site {
  explicit Site(const QString& folder);

  qint64 now() const;
  std::optional<QByteArray> file(const QString& path) const;  // one picture stands for all icons it lacks
  QString loginOf(const Request& request) const;              // by its session cookie; null without one

  std::optional<qint64> fixedTime;  // instead of the clock's
  Building building;
  Users users;
  Files files;
  Alarms alarms;
  Schedules schedules;
  QMap<QString, int> methods;  // how often each was asked for
};

Response withSession(Response response, const QString& id);  // with the cookie of that session

// One way in which clients talk to the host.
class Protocol {
 public:
  explicit Protocol(Site& site) : site_(site) {}
  virtual ~Protocol() = default;
  virtual std::optional<Response> answer(const Request& request) = 0;  // none: not an address of this one

 protected:
  Site& site_;
};

}  // namespace sarvik::host
