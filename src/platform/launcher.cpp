/*
 * Passes an address from a later start of the program to the one already running, over a local
 * socket in the user's runtime folder. start() first tries to connect: if somebody answers, it
 * hands the address over, otherwise it becomes the server itself. From then on receive() takes the
 * connections and dispatches "launch".
 */
#include "platform/launcher.h"

#include <QLocalSocket>
#include <QStandardPaths>

namespace sarvik {

namespace {
constexpr int patience = 1000;
constexpr qint64 longestAddress = 1 << 16;
}  // namespace

Launcher::Launcher(const QString& name)
    : place_(QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + '/' + name) {
  server_.setSocketOptions(QLocalServer::UserAccessOption);
  QObject::connect(&server_, &QLocalServer::newConnection, [this] { receive(); });
}

bool Launcher::start(const QStringList& arguments) {
  const QStringList addresses = arguments.filter("://");
  if (!addresses.isEmpty()) address_ = addresses.first();

  QLocalSocket running;
  running.connectToServer(place_, QLocalSocket::WriteOnly);
  if (running.waitForConnected(patience)) {
    if (address_.isNull()) return true;  // a second program beside the first, which stays the one to reach
    running.write(address_.toUtf8());
    // False once the bytes are out. If they do not leave within 1000 ms, this program goes on by
    // itself.
    return !running.waitForBytesWritten(patience);
  }
  QLocalServer::removeServer(place_);  // what a program that crashed has left
  server_.listen(place_);
  return true;
}

void Launcher::receive() {
  QLocalSocket* later = server_.nextPendingConnection();
  // The sender's disconnecting marks the end of the address, so nothing is read before.
  QObject::connect(later, &QLocalSocket::disconnected, later, [this, later] {
    const QString address = QString::fromUtf8(later->read(longestAddress));
    later->deleteLater();
    if (address.isEmpty()) return;
    address_ = address;
    dispatch("launch"_n);
  });
}

}  // namespace sarvik
