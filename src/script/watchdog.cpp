#include "script/watchdog.h"

#include <QJSEngine>

namespace sarvik {

using namespace std::chrono;

Watchdog::Watchdog(QJSEngine& engine) : engine_(engine), thread_([this] { watch(); }) {}

Watchdog::~Watchdog() {
  {
    const std::lock_guard lock(mutex_);
    ending_ = true;
  }
  earlier_.notify_one();
  thread_.join();
}

Watchdog::Limit::Limit(Watchdog& watchdog, double milliseconds)
    : watchdog_(watchdog), outer_(watchdog.deadline_) {
  const auto length = duration_cast<steady_clock::duration>(duration<double, std::milli>(milliseconds));
  watchdog_.begin(std::min(outer_, steady_clock::now() + length));
}

void Watchdog::begin(Time deadline) {
  const std::lock_guard lock(mutex_);
  engine_.setInterrupted(false);
  deadline_ = deadline;
  if (deadline < awake_) earlier_.notify_one();
}

void Watchdog::watch() {
  std::unique_lock lock(mutex_);
  while (!ending_) {
    const bool late = steady_clock::now() >= deadline_;
    if (late) engine_.setInterrupted(true);
    awake_ = late ? never : deadline_;
    if (awake_ == never)
      earlier_.wait(lock);
    else
      earlier_.wait_until(lock, awake_);
  }
}

}  // namespace sarvik
