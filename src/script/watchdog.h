#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

class QJSEngine;

namespace sarvik {

// Interrupts scripts that take too long or too much memory, from a thread of its own. Beginning and ending a
// run costs next to nothing, and soon after the last one the thread sleeps.
class Watchdog {
 public:
  explicit Watchdog(QJSEngine& engine);
  ~Watchdog();

  bool ranOutOfMemory() const { return ranOutOfMemory_; }  // the present work, with all around it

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
  void watchMemory();

  QJSEngine& engine_;
  std::mutex mutex_;
  std::condition_variable earlier_;
  Time deadline_ = never;
  Time awake_ = never;        // when the thread looks again by itself
  uint64_t work_ = 0;         // counts the outermost pieces of work
  uint64_t watchedWork_ = 0;  // the one that the thread saw last
  int64_t memoryBefore_ = 0;  // bytes, when it was seen for the second time; 0 until then
  std::atomic<bool> ranOutOfMemory_ = false;
  bool ending_ = false;
  std::thread thread_;
};

}  // namespace sarvik
