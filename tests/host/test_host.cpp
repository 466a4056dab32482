#include "host/test_host.h"

#include "host/host.h"

namespace sarvik::host {

template <class Call>
auto TestHost::ask(Call call) const {
  using Result = std::invoke_result_t<Call>;
  if constexpr (std::is_void_v<Result>) {
    QMetaObject::invokeMethod(host_.get(), call, Qt::BlockingQueuedConnection);
  } else {
    Result result;
    QMetaObject::invokeMethod(host_.get(), call, Qt::BlockingQueuedConnection, &result);
    return result;
  }
}

TestHost::TestHost(quint16 port) : host_(std::make_unique<Host>(SARVIK_SAMPLE_BUILDING)), port_(port) {
  host_->moveToThread(&thread_);
  thread_.start();
  start();
}

TestHost::~TestHost() {
  stop();
  thread_.quit();
  thread_.wait();
}

QString TestHost::address() const {
  return "127.0.0.1:" + QString::number(port_);
}

bool TestHost::isRunning() const {
  return ask([this] { return host_->server.isRunning(); });
}

void TestHost::stop() {
  ask([this] {
    host_->server.stop();
    host_->secureServer.stop();
  });
}

void TestHost::start() {
  port_ = ask([this] { return host_->server.start(port_) ? host_->server.port() : port_; });
}

void TestHost::setKind(const QByteArray& kind) {
  setFile("kvAuth.xml", "<OrvaltAuth><Type>" + kind +
                            "</Type><Path>login.php</Path><UserField>username</UserField>"
                            "<PasswordField>password</PasswordField></OrvaltAuth>");
}

void TestHost::useScram() {
  ask([this] { host_->scramLogin.isOn = true; });
}

TestHost::Secure TestHost::serveTls(quint16 port) {
  return ask([&] {
    const Certificate made = Certificate::make();
    host_->secureServer.useTls(made);
    host_->secureServer.start(port);
    return Secure{"https://127.0.0.1:" + QString::number(host_->secureServer.port()), made.certificate};
  });
}

void TestHost::insistOnTls() {
  ask([this] { host_->insistsOnTls = true; });
}

void TestHost::setTrouble(const Trouble& trouble) {
  ask([&] { host_->setTrouble(trouble); });
}

void TestHost::addTrouble(const Trouble& trouble) {
  ask([&] { host_->addTrouble(trouble); });
}

void TestHost::setTime(qint64 time) {
  ask([&] { host_->site.fixedTime = time; });
}

QString TestHost::value(const QString& path) const {
  return ask([&] {
    const Node* point = host_->site.building.find(path);
    return point && point->point ? host_->site.building.read(*point, host_->site.now()).value : QString();
  });
}

void TestHost::raiseAlarm(const QString& id, const QString& description) {
  ask([&] {
    host_->site.alarms.raise({id, host_->site.now(), "Rooms", "Room 0701", "4", description, "", false});
  });
}

void TestHost::clearAlarm(const QString& id) {
  ask([&] { host_->site.alarms.clear(id); });
}

void TestHost::setValue(const QString& path, const QString& value) {
  ask([&] {
    const Node* point = host_->site.building.find(path);
    if (!point || !point->point || !host_->site.building.set(*point, value, host_->site.now()))
      qFatal("%s can't be %s", qPrintable(path), qPrintable(value));
  });
}

QByteArray TestHost::file(const QString& path) const {
  return ask([&] { return host_->site.files.read(path).value_or(QByteArray()); });
}

void TestHost::setFile(const QString& path, const QByteArray& content) {
  ask([&] { host_->site.files.write(path, content); });
}

int TestHost::requests(const QString& path) const {
  return ask([&] { return host_->requests.value(path); });
}

int TestHost::methods(const QString& name) const {
  return ask([&] { return host_->site.methods.value(name); });
}

std::vector<Request> TestHost::log() const {
  return ask([&] { return std::vector(host_->log.begin(), host_->log.end()); });
}

void TestHost::resetCounts() {
  ask([this] { host_->resetCounts(); });
}

}  // namespace sarvik::host
