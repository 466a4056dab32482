#pragma once

#include "core/object.h"
#include "platform/http.h"

namespace sarvik {

class ILoginConnector;

struct Credentials {
  QString host;
  QString user;
  QString password;
  QString extraParam;  // the data server
};

// Logs in to every type of host but stations: hands the credentials to the host's registered connector, and
// looks every 200 ms whether that has decided. One "loginSuccess" or "loginFail" (LoginEvent) follows.
class OrvaltLogin : public Object {
 public:
  void login(const Credentials& credentials, const QString& apiType);
  void cancel() { attempt_ = nullptr; }  // no event follows

 private:
  ILoginConnector* connector() const;
  void postToLoginPage();
  void openSession();
  void look();
  void end(Name outcome, const QString& reason = {}, const HttpResponse* request = nullptr);

  Credentials credentials_;
  Ref<Object> attempt_;  // hears the answers and the clock
};

}  // namespace sarvik
