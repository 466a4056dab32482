/*
 * Interrupts the engine from a second thread when a deadline passes or the process grows too much.
 * A Limit sets its deadline through begin() and puts the outer one back when it ends; watch()
 * waits for a deadline, then looks at clock and memory. Both threads set the interruption under
 * the mutex, so a late one can't strike the next run.
 */
#include "script/watchdog.h"

#include <unistd.h>

#include <QJSEngine>
#include <fstream>
#include <utility>

namespace sarvik {

using namespace std::chrono;

namespace {

constexpr int64_t mostGrowth = 256 << 20;  // bytes of the whole process, during one piece of work
constexpr milliseconds betweenLooks(20);

int64_t residentBytes() {
  int64_t allPages = 0, residentPages = 0;
  std::ifstream("/proc/self/statm") >> allPages >> residentPages;
  return residentPages * sysconf(_SC_PAGESIZE);
}

}  // namespace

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
  if (deadline_ == never) {
    ++work_;
    ranOutOfMemory_ = false;
  }
  // The end of an inner piece lifts its interruption so that the outer one can go on, but running
  // out of memory stops everything up to the outermost.
  engine_.setInterrupted(ranOutOfMemory_ && deadline != never);
  deadline_ = deadline;
  if (deadline < awake_) earlier_.notify_one();
}

// Short runs, which are nearly all, are never measured.
void Watchdog::watchMemory() {
  // It takes three looks at the same work: the first notes its number, the second measures, the
  // third compares.
  if (std::exchange(watchedWork_, work_) != work_)
    memoryBefore_ = 0;
  else if (memoryBefore_ == 0)
    memoryBefore_ = residentBytes();
  else if (residentBytes() - memoryBefore_ > mostGrowth)
    ranOutOfMemory_ = true;
}

void Watchdog::watch() {
  std::unique_lock lock(mutex_);
  while (!ending_) {
    const Time now = steady_clock::now();
    if (deadline_ != never) watchMemory();
    const bool isOver = deadline_ != never && (now >= deadline_ || ranOutOfMemory_);
    if (isOver) engine_.setInterrupted(true);
    // After an interruption the thread sleeps until begin() sets a deadline, as any is earlier
    // than never.
    awake_ = isOver || deadline_ == never ? never : std::min(deadline_, now + betweenLooks);
    if (awake_ == never)
      earlier_.wait(lock);
    else
      earlier_.wait_until(lock, awake_);
  }
}

}  // namespace sarvik
