/*
 * Serves HTTP on the loopback address, driven by the signals of Qt's event loop. The server gives
 * each accepted socket a Connection, which gathers bytes until a head and its body are complete,
 * calls the handler and writes the answer. A connection works on one request at a time; what
 * arrives meanwhile waits in its buffer. Connections belong to the listener and go when it is
 * deleted.
 */
#include "host/http_server.h"

#include <QSet>
#include <QSslConfiguration>
#include <QSslKey>
#include <QSslServer>
#include <QTcpSocket>
#include <QTimer>
#include <optional>

namespace sarvik::host {

namespace {

constexpr qint64 longestBody = 256 << 20;

class Connection : public QObject {
 public:
  Connection(QTcpSocket* socket, const HttpServer::Handler& handler, QObject* parent)
      : QObject(parent), socket_(socket), handler_(handler) {
    // The socket came as a child of the listener; now it goes together with its connection.
    socket->setParent(this);
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    connect(socket, &QTcpSocket::readyRead, this, &Connection::read);
    connect(socket, &QTcpSocket::disconnected, this, &QObject::deleteLater);
  }

 private:
  void read() {
    received_ += socket_->readAll();
    // One read may bring several requests, and no further signal comes for bytes already taken
    // from the socket, hence the loop.
    while (!answering_ && takeRequest()) {
      answering_ = true;
      isLast_ = request_->header("connection") == "close";
      // Emptying request_ makes the next takeRequest() start with a new head.
      answer(handler_(*std::exchange(request_, std::nullopt)));
    }
  }

  // Whether a whole request has arrived; it then stands in request_.
  bool takeRequest() {
    // The head is parsed once; request_ and length_ then stay over further calls until the whole
    // body is there.
    if (!request_) {
      const auto end = received_.indexOf("\r\n\r\n");
      if (end < 0) return false;
      request_ = readHead(received_.left(end));
      received_.remove(0, end + 4);
      // Without this header, or with one that is no number, the length is 0 and the request ends
      // with its head.
      length_ = request_->header("content-length").toLongLong();
      if (length_ < 0 || length_ > longestBody) {
        socket_->abort();
        return false;
      }
      if (request_->header("expect") == "100-continue") socket_->write("HTTP/1.1 100 Continue\r\n\r\n");
    }
    if (received_.size() < length_) return false;
    request_->body = received_.left(length_);
    received_.remove(0, length_);
    return true;
  }

  static Request readHead(const QByteArray& head) {
    Request request;
    const auto lines = head.split('\n');
    const auto words = lines[0].trimmed().split(' ');
    const QByteArray target = words.value(1);
    const QByteArray path = target.split('?')[0];
    request.method = words[0];
    request.path = QString::fromUtf8(QByteArray::fromPercentEncoding(path));
    // The query stays encoded: "/a%20b?x=1" gives the path "/a b" and the query "x=1". Without a
    // "?" it is empty.
    request.query = target.mid(path.size() + 1);
    for (const QByteArray& line : lines.mid(1)) {
      const auto colon = line.indexOf(':');
      request.headers.emplace_back(line.left(colon).toLower(), line.mid(colon + 1).trimmed());
    }
    return request;
  }

  void answer(const Response& response) {
    // answering_ stays true here, so that the connection takes no further request.
    if (response.silent) return;
    if (response.closed) return socket_->disconnectFromHost();
    if (response.delay == 0) return send(response);
    // The timer is bound to this connection and lapses with it. Requests that came during the
    // delay are still in the buffer, so read() must be called again.
    QTimer::singleShot(response.delay, this, [this, response] {
      send(response);
      read();
    });
  }

  void send(const Response& response) {
    QByteArray head = "HTTP/1.1 " + QByteArray::number(response.status) +
                      (response.status < 400 ? " OK" : " Error") + "\r\nContent-Type: " + response.type +
                      "\r\nContent-Length: " + QByteArray::number(response.body.size());
    for (const auto& [name, value] : response.headers) head += "\r\n" + name + ": " + value;
    if (isLast_) head += "\r\nConnection: close";
    socket_->write(head + "\r\n\r\n");
    socket_->write(response.cut ? response.body.left(response.body.size() / 2) : response.body);
    // After a last or cut answer this stays true, which keeps the loop in read() from serving what
    // is left in the buffer.
    answering_ = response.cut || isLast_;
    if (answering_) socket_->disconnectFromHost();
  }

  QTcpSocket* socket_;
  const HttpServer::Handler& handler_;
  QByteArray received_;
  std::optional<Request> request_;
  qint64 length_ = 0;
  bool answering_ = false;
  bool isLast_ = false;
};

}  // namespace

HttpServer::HttpServer(Handler handler, QObject* parent) : QObject(parent), handler_(std::move(handler)) {
  listenWith(new QTcpServer(this));
}

void HttpServer::useTls(const Certificate& certificate) {
  QSslConfiguration tls;
  tls.setLocalCertificate(QSslCertificate(certificate.certificate));
  tls.setPrivateKey(QSslKey(certificate.key, QSsl::Ec));
  // Clients need not show a certificate of their own.
  tls.setPeerVerifyMode(QSslSocket::VerifyNone);
  auto* listener = new QSslServer(this);
  listener->setSslConfiguration(tls);
  listenWith(listener);
}

void HttpServer::listenWith(QTcpServer* listener) {
  // Deleting the old listener also deletes its connections. The new one doesn't listen until
  // start() is called.
  delete std::exchange(listener_, listener);
  // This signal comes once a socket can be fetched; with TLS, newConnection would already come
  // before the handshake is done.
  connect(listener_, &QTcpServer::pendingConnectionAvailable, this, [this] {
    while (QTcpSocket* socket = listener_->nextPendingConnection())
      new Connection(socket, handler_, listener_);
  });
}

// The viewer never forgets what kind of host an address is, so that the next test's host needs a new one.
bool HttpServer::start(quint16 port) {
  // Shared by all servers of the process. With port 0 the loop tries on until the system gives a
  // port not used before; a port asked for by number is accepted even if used.
  static QSet<quint16> used;
  while (listener_->listen(QHostAddress::LocalHost, port)) {
    const bool isNew = !used.contains(listener_->serverPort());
    used.insert(listener_->serverPort());
    if (port != 0 || isNew) return true;
    listener_->close();
  }
  return false;
}

void HttpServer::stop() {
  listener_->close();
  // Closing only ends the listening. The search also goes down to sockets that belong to a
  // connection, and these are deleted later, so the list stays valid during the loop.
  for (QTcpSocket* socket : listener_->findChildren<QTcpSocket*>()) socket->abort();
}

}  // namespace sarvik::host
