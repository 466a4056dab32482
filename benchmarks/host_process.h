#pragma once

#include <QProcess>

// The sample host as a process of its own, so that neither its time nor its memory is measured.
class HostProcess {
 public:
  explicit HostProcess(const QStringList& options = {}) : options_(options) { start(); }
  ~HostProcess() { stop(); }

  const QString& address() const { return address_; }

  void stop() {
    process_.kill();
    process_.waitForFinished();
  }
  // At the address that it had. It knows nothing of what was before, such as sessions.
  void start() {
    const QString port = address_.isEmpty() ? "0" : address_.section(u':', 1);
    process_.start(SARVIK_SAMPLE_HOST, options_ + QStringList{"--port", port});
    if (!process_.waitForReadyRead()) qFatal("The sample host does not start.");
    address_ = QString::fromUtf8(process_.readLine()).trimmed();
  }
  // With the option --time-from-input.
  void setTime(qint64 time) {
    if (process_.state() == QProcess::Running) process_.write(QByteArray::number(time) + '\n');
  }

 private:
  QStringList options_;
  QProcess process_;
  QString address_;
};
