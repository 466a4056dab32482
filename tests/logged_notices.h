/*
 * Installs itself as the current notices when built, turns what it is shown into a call of
 * reportError, and puts the former source back when it goes.
 */
#pragma once

#include "connectors/notices.h"
#include "core/error.h"

namespace sarvik {

// Takes the notices while it lives, and hands them to the error hook.
class LoggedNotices : public Notices {
 public:
  LoggedNotices() : before_(currentNotices.install([this]() -> Notices& { return *this; })) {}
  ~LoggedNotices() override { currentNotices.install(before_); }

  // The callback is dropped, so code that waits for it does not go on.
  void alert(const QString& text, const QString& title, std::function<void()>) override { log(text, title); }
  void notify(const QString& text, const QString& title, Kind, double) override { log(text, title); }
  void showLasting(const QString& text, const QString& title) override {
    notify(text, title, Kind::Warning, 0);
  }
  void hideLasting() override {}

 private:
  static void log(const QString& text, const QString& title) { reportError(nullptr, title + ": " + text); }

  std::function<Notices&()> before_;
};

}  // namespace sarvik
