/*
 * Runs long jobs piecewise: started threads sit in one process-wide list, and a single scheduled
 * frame call gives each listed thread a slice of time, then schedules itself again while the list
 * is not empty. Stopping only clears a flag; the next slice then ends the thread. Cancelling drops
 * the completion as well.
 */
#include "runtime/timing/orvalt_thread.h"

#include "core/error.h"
#include "core/frames.h"

namespace sarvik {

namespace {
std::vector<Ref<OrvaltThread>>& threads() {
  static auto& threads = *new std::vector<Ref<OrvaltThread>>;
  return threads;
}

bool isScheduled = false;
}  // namespace

void OrvaltThread::start(Object* receiver, Completion completion, Iteration iteration) {
  receiver_ = receiver;
  completion_ = std::move(completion);
  iteration_ = std::move(iteration);
  result_ = {};
  isRunning_ = true;
  ++starts_;
  // A restarted thread keeps its place in the list; a second entry would give it two slices a
  // frame.
  if (std::find(threads().begin(), threads().end(), this) != threads().end()) return;
  threads().emplace_back(this);
  schedule();
}

void OrvaltThread::cancel() {
  stop();
  completion_ = nullptr;
}

void OrvaltThread::schedule() {
  if (!std::exchange(isScheduled, true)) callLater(nullptr, runFrame);
}

void OrvaltThread::runFrame() {
  isScheduled = false;
  // A copy, since threads leave and join the list while they run. Of 300 ms, seven threads get 300
  // / 7 + 1 = 43 each.
  const auto round = threads();
  for (const auto& thread : round) thread->run(roundTime / int(round.size()) + 1);
  if (!threads().empty()) schedule();
}

void OrvaltThread::run(double milliseconds) {
  const double begin = monotonicTime();
  const Ref<Object> receiver = receiver_.get();
  const bool well = guard(receiver, [&] {
    do {
      if (receiver_.expired() || step()) return finish();
    } while (monotonicTime() - begin < std::min(milliseconds, timeLimit_));
  });
  if (!well) stop();
}

bool OrvaltThread::step() {
  if (!isRunning_ || !iteration_) return true;
  const uint64_t start = starts_;
  Iteration iteration = std::exchange(iteration_, nullptr);  // it may start the thread anew
  const Value result = iteration();
  // The iteration called start(): its new work is kept and this result dropped.
  if (start != starts_) return false;
  iteration_ = std::move(iteration);
  result_ = result;
  return !result_.isNone();
}

// Ended before it is told, so that the completion may start the thread anew.
void OrvaltThread::finish() {
  std::erase(threads(), this);
  isRunning_ = false;
  iteration_ = nullptr;
  const Completion completion = std::exchange(completion_, nullptr);
  if (completion && !receiver_.expired()) completion(std::exchange(result_, {}));
}

}  // namespace sarvik
