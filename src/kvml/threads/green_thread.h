#pragma once

#include "core/event.h"
#include "kvml/threads/process_diagnostic.h"

namespace sarvik {

// "processComplete": a process of a thread is done.
class GreenThreadEvent : public Event {
 public:
  GreenThreadEvent(Name type, AbstractProcess* process) : Event(type), process_(process) {}

  AbstractProcess* process() const { return process_; }
  Ref<Event> clone() const override { return make<GreenThreadEvent>(type(), process_); }

 private:
  Ref<AbstractProcess> process_;
};

// Runs long work in small slices between frames. Each beat has a budget, which the processes share and which
// is smaller after a beat that took too long. Sends "processComplete", "complete" when the last one is done,
// and "cycle" after each beat. A running thread keeps itself alive.
class GreenThread : public Object {
 public:
  static inline const QString TIMER_TRIGGER = QStringLiteral("GreenTimerTrigger");
  static inline const QString FRAME_TRIGGER = QStringLiteral("GreenFrameTrigger");
  // Works for a whole second, then lets a frame be drawn.
  static inline const QString SKIP_FRAME_TRIGGER = QStringLiteral("GreenSkipFramesTrigger");

  // So many beats a second, of which the processes get the given share.
  GreenThread(std::vector<Ref<AbstractProcess>> processes, int hertz, double share = 0.5,
              bool withDiagnostic = false);

  // Settings hold these names; an unknown one means the timer. A running thread rests until it is opened
  // again.
  void setTriggerType(const QString& name);

  void open();   // starts, or goes on
  void yield();  // rests
  std::unique_ptr<GreenThreadDiagnostic> close(bool terminate = true);
  void removeProcess(AbstractProcess* process) { std::erase(processes_, process); }

  bool isOpen() const { return isOpen_; }
  bool isRunning() const { return isRunning_; }
  int totalAllocation() const { return totalAllocation_; }  // milliseconds a beat
  GreenThreadDiagnostic* diagnostic() const { return diagnostic_.get(); }

 private:
  void schedule();
  void beat();
  void runSlice(AbstractProcess& process, int allocation);
  void retire(AbstractProcess& process);

  std::vector<Ref<AbstractProcess>> processes_;
  QString triggerType_ = TIMER_TRIGGER;
  double period_;
  int totalAllocation_;
  int errorTerm_ = 0;    // what the last beats took too long, in milliseconds
  bool sawEnd_ = false;  // a finished process is retired when one is seen for the second time
  bool isOpen_ = true;
  bool isRunning_ = false;
  uint32_t start_ = 0;  // tells the beats of this start from those of earlier ones
  std::unique_ptr<GreenThreadDiagnostic> diagnostic_;
};

}  // namespace sarvik
