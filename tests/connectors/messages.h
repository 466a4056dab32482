#pragma once

#include "core/clock.h"
#include "error_log.h"
#include "logged_notices.h"
#include "platform/loopback_host.h"

namespace sarvik {

// What people and the log were told, while it lives.
class Messages : public LoggedNotices {
 public:
  Messages() {
    log.clear();
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString& text) { log += text; });
  }
  ~Messages() override { qInstallMessageHandler(nullptr); }
  void alert(const QString& text, const QString& title, std::function<void()>) override {
    alerts += title + ": " + text;
  }
  void notify(const QString& text, const QString& title, Kind, double) override {
    toasts += title + ": " + text;
  }
  void showLasting(const QString& text, const QString& title) override { lasting = title + ": " + text; }
  void hideLasting() override { lasting.clear(); }

  QString lasting;
  QStringList alerts;
  QStringList toasts;
  static inline QStringList log;

 private:
  const ErrorLog errors_{log};
};

// What the callback is given that `ask` hands over; nothing when nobody calls it.
template <class Answer>
Answer answerOf(const std::function<void(std::function<void(const Answer&)>)>& ask) {
  std::optional<Answer> answer;
  ask([&](const Answer& given) { answer = given; });
  waitUntil([&] { return answer.has_value(); });
  return answer.value_or(Answer());
}

}  // namespace sarvik
