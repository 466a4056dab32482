#pragma once

#include <QByteArray>
#include <QNetworkAccessManager>

#include "host/test_host.h"

namespace sarvik {

// A plain HTTP client with cookies that waits for each answer.
class Client {
 public:
  struct Answer {
    int status = 0;  // 0 when no whole answer came
    QByteArray body;
  };

  explicit Client(const TestHost& host) : host_(host) {}

  Answer get(const QString& target) { return send(target, nullptr, {}); }
  Answer post(const QString& target, const QByteArray& body,
              const QByteArray& type = "application/x-www-form-urlencoded") {
    return send(target, &body, type);
  }
  Answer ask(const QByteArray& methods);  // the data script, with methods in its envelope

  static constexpr const char* scripts = "/modules/orvalt/web/";

 private:
  Answer send(const QString& target, const QByteArray* body, const QByteArray& type);

  const TestHost& host_;
  QNetworkAccessManager network_;
};

}  // namespace sarvik
