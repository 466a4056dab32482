#pragma once

#include "behaviours/chains/base_behavior_action.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

// Invokes the action of one name on many points, without waiting for any.
class BatchDataAction : public BaseBehaviorAction {
  KV_OBJECT(BatchDataAction)
  KV_MEMBER(QString, action, setAction)
  KV_MEMBER(QString, ords, setOrds)  // a point a line: "node ord,data ord", or the data ord alone
  KV_MEMBER(QString, parameter, setParameter, "")
  KV_MEMBER(bool, useParam, setUseParam, true)

 public:
  void execute(Event* event, bool revertable = false) override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;

 private:
  WeakRef<SarvikRuntimeContext> context_;
};

}  // namespace sarvik
