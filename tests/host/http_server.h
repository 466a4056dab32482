#pragma once

#include <QTcpServer>
#include <functional>

#include "host/certificate.h"
#include "host/http_message.h"

namespace sarvik::host {

// Answers HTTP/1.1 requests from this machine, one after the other on each connection.
class HttpServer : public QObject {
 public:
  using Handler = std::function<Response(const Request&)>;
  explicit HttpServer(Handler handler, QObject* parent = nullptr);

  void useTls(const Certificate& certificate);  // before it starts
  bool start(quint16 port);                     // 0: any free one
  void stop();                                  // ends open connections too
  bool isRunning() const { return listener_->isListening(); }
  quint16 port() const { return listener_->serverPort(); }

 private:
  void listenWith(QTcpServer* listener);

  Handler handler_;
  QTcpServer* listener_ = nullptr;
};

}  // namespace sarvik::host
