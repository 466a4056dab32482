#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// Work in small steps, spread over frames so that the screen stays alive. All threads share one time budget a
// frame; a started thread stays alive until it is done.
class OrvaltThread : public Object {
 public:
  using Iteration = std::function<Value()>;  // none while work remains
  using Completion = std::function<void(const Value& result)>;

  static inline int roundTime = 300;  // milliseconds a frame, for all threads together

  // Repeats the iteration until it returns a result, which the completion receives; both belong to the
  // receiver and are forgotten when it is gone. A started thread begins anew.
  void start(Object* receiver, Completion completion, Iteration iteration = {});
  // The completion is still called on the next frame, without a result.
  void stop() { isRunning_ = false; }
  void cancel();  // stops without a completion
  // Milliseconds a frame, when that is less than its share.
  void setTimeLimit(double milliseconds) { timeLimit_ = milliseconds; }
  bool isRunning() const { return isRunning_; }

 private:
  static void runFrame();
  static void schedule();
  void run(double milliseconds);
  bool step();
  void finish();

  WeakRef<Object> receiver_;
  Completion completion_;
  Iteration iteration_;
  Value result_;
  double timeLimit_ = std::numeric_limits<double>::infinity();
  uint64_t starts_ = 0;
  bool isRunning_ = false;
};

}  // namespace sarvik
