#pragma once

#include "connectors/station/authentication.h"
#include "platform/http.h"

namespace sarvik {

// Logs in through a station's own login page, by the scheme that the page names: a token, or SCRAM-SHA-256.
// The session's cookie then goes along with every request to that station, and StationSessions renews it.
class KvAuthentification : public Authentication {
 public:
  using Refused = std::function<void(const HttpResponse* failure)>;  // none: the station said no

  // One of the two is called, once; at once for a login that the station has accepted by token before. An
  // attempt that still runs is given up.
  void authenticateWithNegativeCallback(const QString& address, const QString& user, const QString& password,
                                        bool md5, Accepted accepted, Refused refused);
  void cancel() { attempt_ = nullptr; }  // nobody is called

  static bool isLoggedToHost(const QString& host, const QString& user = {});

 private:
  void testAuthType();
  void authentificateCookie();
  void authentificateDigest();
  void end(bool isAccepted, const HttpResponse* failure);

  QString url_, username_, password_, token_;
  bool md5_ = false;
  Accepted accepted_;
  Refused refused_;
  Ref<Object> attempt_;  // hears the answers
};

}  // namespace sarvik
