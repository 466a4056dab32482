#pragma once

#include "behaviours/chains/base_behavior_action.h"
#include "live/contracts/irelativizable.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

// An action of which one member may hold a slot ord, and so takes part in relativizing and replacing. Other
// ords, and what is no text, are left alone.
class ActionWithOrd : public BaseBehaviorAction, public IRelativizable {
  KV_OBJECT(ActionWithOrd)

 public:
  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  virtual Name ordMember() const = 0;
  QString absoluteOrd();  // null for a relative one outside of a dashboard

 private:
  QString heldOrd() const;

  WeakRef<SarvikRuntimeContext> context_;
};

}  // namespace sarvik
