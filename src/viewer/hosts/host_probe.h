#pragma once

#include "core/clock.h"
#include "core/xml.h"
#include "platform/http.h"

namespace sarvik {

// Asks a host for its marker file, without cookies, and notes whether it is sent on to HTTPS.
class HostProbe : public Object {
 public:
  struct Result {
    bool hasAnswered = false;  // with whatever
    Ref<Xml> marker;           // none without one
    QString securedHost;       // "https://plant:8443"; null when it was not sent there
  };
  using Done = std::function<void(const Result&)>;

  static void start(const QString& host, Done done);  // `done` is called once, within 4 seconds

 private:
  void ask(const QString& address);
  void answered(const HttpResponse& response);
  void noteSecureTarget(const QUrl& target);
  void end();

  QString host_;
  Done done_;
  Result result_;
  Ref<HttpCall> call_;
  PendingCall limit_;
  int redirects_ = 0;
};

}  // namespace sarvik
