#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

class QJSEngine;

namespace sarvik {

// Interrupts scripts that take too long, from a thread of its own. Beginning and ending a run costs next to
// nothing, and soon after the last one the thread sleeps.
class Watchdog {
 public:
  explicit Watchdog(QJSEngine& engine);
  ~Watchdog();

  // A piece of work. One inside another can't outlast it.
  class Limit {
   public:
    Limit(Watchdog& watchdog, double milliseconds);
    ~Limit() { watchdog_.begin(outer_); }
    Limit(const Limit&) = delete;

   private:
    Watchdog& watchdog_;
    const std::chrono::steady_clock::time_point outer_;
  };

 private:
  using Time = std::chrono::steady_clock::time_point;
  static constexpr Time never = Time::max();

  void begin(Time deadline);
  void watch();

  QJSEngine& engine_;
  std::mutex mutex_;
  std::condition_variable earlier_;
  Time deadline_ = never;
  Time awake_ = never;  // when the thread looks again by itself
  bool ending_ = false;
  std::thread thread_;
};

}  // namespace sarvik
