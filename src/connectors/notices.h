#pragma once

#include <QString>
#include <functional>

#include "core/hook.h"

namespace sarvik {

// How connectors speak to whoever sits at the screen.
class Notices {
 public:
  enum class Kind : uint8_t { Plain, Warning, Information, Save };  // as notifications number them

  static Notices& instance();

  virtual ~Notices() = default;
  // Waits for the user before anything else can be done.
  virtual void alert(const QString& text, const QString& title, std::function<void()> closed = {}) = 0;
  virtual void notify(const QString& text, const QString& title, Kind kind, double milliseconds = 5000) = 0;
  // The one notice that stays until it is taken back; another takes its place.
  virtual void showLasting(const QString& text, const QString& title) = 0;
  virtual void hideLasting() = 0;
};

inline Hook<Notices&()> currentNotices("currentNotices");

// For a change that the host may not have made, and of which nobody else would hear.
void noticeLost(const QString& change);
void noticeNotSent(const QString& change);  // it has certainly not

}  // namespace sarvik
