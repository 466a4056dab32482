/*
 * Makes queued calls from the front, one a run() or as many as can start within a time limit.
 */
#include "kvml/threads/queue_process.h"

#include "core/clock.h"

namespace sarvik {

void QueueProcess::run() {
  if (calls_.empty()) return;
  // Taken out before it is made, so the call may change the queue itself.
  const auto call = std::move(calls_.front());
  calls_.pop_front();
  call();
}

void QueueProcess::runAndManage(int milliseconds) {
  const double begin = monotonicTime();
  while (isRunning() && monotonicTime() - begin < milliseconds) run();
}

}  // namespace sarvik
