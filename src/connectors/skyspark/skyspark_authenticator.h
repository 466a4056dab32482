#pragma once

#include "platform/http.h"

namespace sarvik {

// Logs a user in to a project by digests of salt and nonce; the password never travels. What remains of it is
// the server's cookie. Sends "login" when the exchange is over, whether it succeeded or could not even begin.
class SkysparkAuthenticator : public Object {
  KV_OBJECT(SkysparkAuthenticator)
  KV_MEMBER(QString, projectUrl, setProjectUrl, "")  // "http://server:8080/api/project"

 public:
  void login(const QString& projectUrl, const QString& user, const QString& password);  // ends one that runs

 private:
  void prove(const QString& address, const QString& user, const QString& password, const QString& challenge);

  Ref<HttpCall> call_;
};

}  // namespace sarvik
