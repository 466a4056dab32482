#pragma once

#include "platform/http.h"

namespace sarvik {

// One SCRAM-SHA-256 exchange (RFC 5802, RFC 7677) with a station's login page, without channel binding. It
// ends when nobody holds it any more.
class ScramSha256Client : public Object {
 public:
  // `proven`: the server has shown that it knows the password. `failure`: the request that failed, if one
  // did.
  using Result = std::function<void(bool proven, const HttpResponse* failure)>;

  ScramSha256Client(const QString& username, const QString& password,
                    const QByteArray& nonce = randomNonce());

  void authenticate(const QString& address, Result result);  // which is called once

 private:
  static QByteArray randomNonce();
  void sendHttp(const QByteArray& message, void (ScramSha256Client::*answered)(const QByteArray& reply));
  void takeServerFirstMessage(const QByteArray& message);
  void deriveSaltedPassword(QByteArray link, int iterations);
  void sendClientFinalMessage();
  void takeServerFinalMessage(const QByteArray& message);

  const QByteArray password_;
  const QByteArray clientNonce_;
  const QByteArray clientFirstMessageBare_;
  QString address_;
  Result result_;
  QByteArray clientFinalMessageWithoutProof_;
  QByteArray authMessage_;
  QByteArray saltedPassword_;
};

}  // namespace sarvik
