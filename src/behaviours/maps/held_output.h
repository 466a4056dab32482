#pragma once

#include "core/value.h"
#include "live/contracts/iself_cleanup_object.h"

namespace sarvik {

// An output that waits off the display until a map chooses it. One that would clear itself there is locked
// for as long as it is held.
class HeldOutput {
 public:
  HeldOutput() = default;
  HeldOutput(const HeldOutput&) = delete;
  ~HeldOutput() { replace({}); }

  const Value& value() const { return value_; }

  // Returns the one before.
  Value replace(const Value& value) {
    if (auto* old = value_.as<ISelfCleanupObject>()) old->unlock();
    if (auto* held = value.as<ISelfCleanupObject>()) held->lock();
    return std::exchange(value_, value);
  }

 private:
  Value value_;
};

}  // namespace sarvik
