/*
 * Drives processes in timed beats. open() starts a chain in which each beat books the next, runs a
 * slice of each process and carries part of its overrun into the next budget. yield() breaks the
 * chain, and close() also gives up the processes for good.
 */
#include "kvml/threads/green_thread.h"

#include "core/error.h"
#include "core/frames.h"

namespace sarvik {

namespace {

constexpr double wholeSecond = 1000;

bool isDone(const AbstractProcess& process) {
  return process.percentage() >= 1;
}

}  // namespace

GreenThread::GreenThread(std::vector<Ref<AbstractProcess>> processes, int hertz, double share,
                         bool withDiagnostic)
    : processes_(std::move(processes)), period_(1000.0 / std::max(hertz, 1)) {
  if (processes_.empty()) throw Error(QStringLiteral("no processes passed to thread"));
  // At 60 hertz and a share of 0.5 the period is 16.67, so this gives 16 * 0.5 + 1 = 9
  // milliseconds. It is at least one millisecond a process, before any overrun is taken off.
  totalAllocation_ = std::max(int(std::floor(period_) * share + 1), int(processes_.size()));
  if (withDiagnostic) diagnostic_ = std::make_unique<GreenThreadDiagnostic>();
}

void GreenThread::setTriggerType(const QString& name) {
  if (name.isEmpty() || name == triggerType_) return;
  triggerType_ = name == FRAME_TRIGGER || name == SKIP_FRAME_TRIGGER ? name : TIMER_TRIGGER;
  yield();
}

void GreenThread::open() {
  if (!isOpen_ || isRunning_) return;
  errorTerm_ = 0;
  sawEnd_ = false;
  isRunning_ = true;
  // A beat booked before a yield() may still arrive after this. Its old number stops it, or two
  // chains would run side by side.
  ++start_;
  schedule();
}

void GreenThread::yield() {
  isRunning_ = false;
}

std::unique_ptr<GreenThreadDiagnostic> GreenThread::close(bool terminate) {
  yield();
  isOpen_ = false;
  for (const auto& process : std::exchange(processes_, {}))
    if (terminate) process->terminate();
  return std::move(diagnostic_);
}

void GreenThread::schedule() {
  const auto next = [thread = Ref<GreenThread>(this), start = start_] {
    if (thread->isRunning_ && thread->start_ == start) thread->beat();
  };
  if (triggerType_ == TIMER_TRIGGER)
    after(period_, nullptr, next);
  else
    callLater(nullptr, next);
}

void GreenThread::beat() {
  schedule();
  // A debt as large as the whole allocation costs this beat, and is then forgiven. That is how a
  // frame gets its turn after a slice of a whole second.
  if (errorTerm_ >= totalAllocation_) {
    errorTerm_ = 0;
    if (diagnostic_) diagnostic_->recordError();
    return;
  }
  const double begin = monotonicTime();
  const int budget = totalAllocation_ - errorTerm_;
  if (diagnostic_) diagnostic_->recordPreCycle();
  // Backwards, so that retiring the current process does not shift those still to come.
  for (size_t i = processes_.size(); i-- > 0;) {
    if (i >= processes_.size()) continue;  // a listener has taken processes out
    const auto process = processes_[i];
    runSlice(*process, budget / int(processes_.size()));
    // The flag belongs to the thread, not to a process. The first finished one seen only sets it;
    // after that, finished ones are retired at once until open() resets it.
    if (isDone(*process) && std::exchange(sawEnd_, true)) retire(*process);
  }
  if (diagnostic_) diagnostic_->recordCycle(totalAllocation_);
  // Half of the difference is carried on. With an allocation of 9, a beat of 15 leaves 3 and the
  // next budget is 6; a beat of 5 leaves -2 and the next is 11.
  errorTerm_ = (errorTerm_ + int(monotonicTime() - begin) - totalAllocation_) >> 1;
  dispatch("cycle"_n);
}

void GreenThread::runSlice(AbstractProcess& process, int allocation) {
  if (diagnostic_) diagnostic_->getProcessDiagnostic(process).recordPreCycle();
  if (process.isSelfManaging()) {
    process.runAndManage(allocation);
  } else {
    const double begin = monotonicTime();
    const double most = triggerType_ == SKIP_FRAME_TRIGGER ? wholeSecond : allocation;
    while (monotonicTime() - begin < most && !isDone(process)) process.run();
  }
  if (diagnostic_) diagnostic_->getProcessDiagnostic(process).recordCycle(allocation);
}

// Listeners hear of the process before it is terminated and removed. They may close the thread,
// and then "complete" is not sent. The caller must hold a reference, since removal may drop the
// thread's last one.
void GreenThread::retire(AbstractProcess& process) {
  dispatchEvent(*make<GreenThreadEvent>("processComplete"_n, &process));
  process.terminate();
  removeProcess(&process);
  if (!isOpen_ || !processes_.empty()) return;
  dispatch("complete"_n);
  yield();
  isOpen_ = false;
}

}  // namespace sarvik
