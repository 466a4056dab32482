/*
 * Gives tests a real HTTP peer inside their own process. The host collects the bytes of each
 * connection until a request is complete, records it and passes it to the test's callback, which
 * writes the answer to the socket. All this happens in signal handlers, so a test has to keep the
 * event loop running, for which waitUntil serves.
 */
#pragma once

#include <QEventLoop>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>

namespace sarvik {

// A web host on loopback whose returns a test writes byte by byte.
class LoopbackHost {
 public:
  struct Request {
    QByteArray line;  // "GET /path HTTP/1.1"
    QByteArray head;
    QByteArray body;
  };
  using Answer = std::function<void(const Request&, QTcpSocket&)>;

  explicit LoopbackHost(Answer answer) : answer_(std::move(answer)) {
    // Without a port the system picks a free one, which address() reads back.
    server_.listen(QHostAddress::LocalHost);
    QObject::connect(&server_, &QTcpServer::newConnection, [this] {
      QTcpSocket* socket = server_.nextPendingConnection();
      QObject::connect(socket, &QTcpSocket::readyRead, socket, [this, socket] { read(*socket); });
    });
  }

  QString address(const QString& path = "/") const {
    return "http://127.0.0.1:" + QString::number(server_.serverPort()) + path;
  }
  const std::vector<Request>& requests() const { return requests_; }

  // The blank line follows the extra head directly, so each line in it must end with its own CRLF.
  static QByteArray answer(const QByteArray& body, const QByteArray& head = "",
                           const QByteArray& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + QByteArray::number(body.size()) + "\r\n" + head +
           "\r\n" + body;
  }

 private:
  // One signal may bring only part of a request, so the bytes are kept per socket and looked at
  // again on each arrival.
  void read(QTcpSocket& socket) {
    QByteArray& received = received_[&socket];
    received += socket.readAll();
    const qsizetype headEnd = received.indexOf("\r\n\r\n");
    if (headEnd < 0) return;
    // The 2 keeps the CRLF of the last field, so the search for the end of the length also works
    // when that field comes last.
    const QByteArray head = received.left(headEnd + 2);
    const qsizetype field = head.toLower().indexOf("content-length: ");
    // 16 is the length of "content-length: ". Without the field the body counts as empty.
    const qsizetype length =
        field < 0 ? 0 : head.mid(field + 16, head.indexOf("\r\n", field) - field - 16).toInt();
    if (received.size() < headEnd + 4 + length) return;
    requests_.push_back({head.left(head.indexOf("\r\n")), head, received.mid(headEnd + 4, length)});
    received.clear();
    // A copy, because a callback that runs the event loop can let in another request, and the
    // growing vector would invalidate a reference.
    const Request request = requests_.back();
    answer_(request, socket);
  }

  QTcpServer server_;
  Answer answer_;
  QHash<QTcpSocket*, QByteArray> received_;
  std::vector<Request> requests_;
};

// Runs the event loop until the condition holds; gives up after half a minute.
inline bool waitUntil(const std::function<bool()>& condition) {
  QEventLoop loop;
  QTimer check;
  QTimer limit;
  QObject::connect(&check, &QTimer::timeout, [&] {
    if (condition()) loop.quit();
  });
  QObject::connect(&limit, &QTimer::timeout, &loop, &QEventLoop::quit);
  check.start(1);
  limit.start(30'000);
  if (!condition()) loop.exec();
  // The loop also ends at the time limit, so the condition is asked once more. It runs many times
  // and should have no side effects.
  return condition();
}

}  // namespace sarvik
