#pragma once

#include <QMetaObject>
#include <QString>
#include <QThread>
#include <memory>
#include <vector>

#include "host/http_message.h"
#include "host/trouble.h"

namespace sarvik::host {

class Host;

// A building-automation host on this machine, for tests. It works in a thread of its own, so a test may wait
// for an answer in its event loop or without one. Users and addresses: README.md.
//
//   TestHost host;
//   connect to host.address() as "operator" with the password "harbour"
//   host.setTrouble({.kind = Trouble::Kind::Silent, .address = "data.php", .times = 1});
class TestHost {
 public:
  explicit TestHost(quint16 port = 0);  // 0: any free one
  ~TestHost();
  TestHost(const TestHost&) = delete;

  QString address() const;  // "127.0.0.1:40123", the same after a restart
  bool isRunning() const;   // false also when the port was taken
  void stop();              // as if it had crashed: open connections end, new ones are refused
  void start();             // with all that it knew

  // What clients are told that ask for its kind: "php" is a file service, "phpData" a data service. Without
  // this it says nothing, as the appliance does.
  void setKind(const QByteArray& kind);

  void useScram();  // its station's login page asks for that, not for a token

  // Also serves HTTPS, on another port, with a certificate that is made now and that nobody trusts yet.
  struct Secure {
    QString address;         // "https://127.0.0.1:40124"
    QByteArray certificate;  // PEM
  };
  Secure serveTls(quint16 port = 0);
  void insistOnTls();  // plain requests are only redirected there, and counted as "plain probe" or "plain"

  void setTrouble(const Trouble& trouble);  // in the place of all others
  void addTrouble(const Trouble& trouble);  // of those that concern a request, the latest counts
  void clearTrouble() { setTrouble({}); }
  void setTime(qint64 time);  // milliseconds since 1970 at which its points stand still from now on

  QString value(const QString& path) const;                  // as it is sent now: "/AHU1/SupplyTemp"
  void setValue(const QString& path, const QString& value);  // also of what no client can set
  QByteArray file(const QString& path) const;                // null without one: "kvml/overview.kvml"
  void setFile(const QString& path, const QByteArray& content);

  void raiseAlarm(const QString& id, const QString& description);  // now, in the class "Rooms"
  void clearAlarm(const QString& id);

  int requests(const QString& path) const;  // "/modules/orvalt/web/data.php"
  int methods(const QString& name) const;   // "GetValue"
  std::vector<Request> log() const;         // the latest hundred requests, oldest first
  void resetCounts();

 private:
  // Runs the call in the host's thread and waits for its result.
  template <class Call>
  auto ask(Call call) const;

  QThread thread_;
  std::unique_ptr<Host> host_;
  quint16 port_ = 0;
};

}  // namespace sarvik::host
