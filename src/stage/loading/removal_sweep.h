#pragma once

#include "core/clock.h"
#include "core/event.h"
#include "kvml/stage_container.h"

namespace sarvik {

// Collects the containers that leave a stage's document, and has them swept together once all is quiet.
class RemovalSweep : public Object {
 public:
  explicit RemovalSweep(StageContainer& stage);

  void forget();  // their document is gone

 private:
  void removed(Event& event);
  void sweep();

  StageContainer& stage_;
  std::vector<Ref<Object>> targets_;
  PendingCall quiet_;
  PendingCall overdue_;
};

}  // namespace sarvik
