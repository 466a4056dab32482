#pragma once

#include <QEventLoop>

#include "host/test_host.h"
#include "platform/http.h"

namespace sarvik::host {

// Sends one request after the other and waits for each answer. The status is 0 when no whole one came.
class Client {
 public:
  explicit Client(const TestHost& host, double timeLimit = 60'000)
      : root_("http://" + host.address()), timeLimit_(timeLimit) {
    HttpClient::instance().clearCookies(root_);
  }

  HttpResponse get(const QString& target) { return send({.address = root_ + target}); }
  HttpResponse post(const QString& target, const QByteArray& body,
                    const QString& type = "application/x-www-form-urlencoded") {
    return send(
        {.address = root_ + target, .method = HttpRequest::Method::Post, .body = body, .contentType = type});
  }

  HttpResponse logIn() { return post("/login.php", "username=operator&password=harbour"); }
  // Puts the methods into the data script's envelope.
  HttpResponse ask(const QByteArray& methods) {
    return post("/modules/orvalt/web/data.php", "<OrvaltRequest>" + methods + "</OrvaltRequest>");
  }

 private:
  HttpResponse send(HttpRequest request) {
    request.timeLimit = timeLimit_;
    HttpResponse answer;
    QEventLoop loop;
    HttpClient::instance().send(request, nullptr, [&](const HttpResponse& response) {
      answer = response;
      if (response.end != HttpResponse::End::Complete) answer.status = 0;
      loop.quit();
    });
    loop.exec();
    return answer;
  }

  QString root_;
  double timeLimit_;
};

}  // namespace sarvik::host
