#pragma once

#include "connectors/session_renewal.h"

// What it takes to log in to a station again when it has forgotten a session. It is kept in memory only, by
// host and port, until the user logs out or the station refuses it.
namespace sarvik::StationSessions {

struct Credentials {
  QString loginPage;
  QString user;
  QString password;
  bool md5 = false;
};

void keep(const Credentials& credentials);
void drop(const QString& address);
void renew(const QString& address, SessionRenewal::Renewed then);

}  // namespace sarvik::StationSessions
