#pragma once

namespace sarvik {

class ClassInfo;
class Event;

// A step of a behaviour that takes its time, and hears of the end of the steps below it.
class IBehaviorProgress {
 public:
  static const ClassInfo& staticClass();
  virtual ~IBehaviorProgress() = default;

  virtual bool isInProgress() const = 0;
  virtual void progressEnd(Event* event = nullptr) = 0;
};

}  // namespace sarvik
