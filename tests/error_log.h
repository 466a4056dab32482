#pragma once

#include "core/error.h"

namespace sarvik {

// Adds the errors that nobody catches to `log` while it lives.
class ErrorLog {
 public:
  explicit ErrorLog(QStringList& log)
      : before_(setErrorHook([&log](const QString& message) { log += message; })) {}
  ~ErrorLog() { setErrorHook(before_); }
  ErrorLog(const ErrorLog&) = delete;

 private:
  const ErrorHook before_;
};

}  // namespace sarvik
