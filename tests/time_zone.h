#pragma once

#include <QByteArray>
#include <ctime>

namespace sarvik {

// Puts the device into a time zone for as long as it lives.
class TimeZone {
 public:
  explicit TimeZone(const char* name) { set(name); }
  ~TimeZone() { set(before_); }
  TimeZone(const TimeZone&) = delete;

 private:
  static void set(const QByteArray& name) {
    if (name.isNull())
      qunsetenv("TZ");
    else
      qputenv("TZ", name);
    tzset();
  }
  const QByteArray before_ = qgetenv("TZ");
};

}  // namespace sarvik
