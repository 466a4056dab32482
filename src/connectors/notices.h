#pragma once

#include <QString>
#include <functional>

namespace sarvik {

// How connectors speak to whoever sits at the screen. The application puts its windows in the place of this
// one, which only writes to the log.
class Notices {
 public:
  enum class Kind : uint8_t { Plain, Warning, Information, Save };  // as notifications number them

  static Notices& instance();
  static Notices* replace(Notices* notices);  // returns the one before

  virtual ~Notices() = default;
  virtual void alert(const QString& text, const QString& title, std::function<void()> closed = {});  // modal
  virtual void notify(const QString& text, const QString& title, Kind kind, double milliseconds = 5000);
  // The one notice that stays until it is taken back; another takes its place.
  virtual void showLasting(const QString& text, const QString& title);
  virtual void hideLasting() {}
};

// For a change that the host may not have made, and of which nobody else would hear.
void noticeLost(const QString& change);
void noticeNotSent(const QString& change);  // it has certainly not

}  // namespace sarvik
