#pragma once

#include "behaviours/chains/base_behavior_action.h"

// The actions that leave the dashboard behind and have no settings.
namespace sarvik {

// Takes the stage out of its parent, under a navigation that shows several. In the viewer it does nothing.
class CloseDashboardAction : public BaseBehaviorAction {
  KV_OBJECT(CloseDashboardAction)

 public:
  void execute(Event* event, bool revertable = false) override;
  Ref<BaseBehaviorAction> clone(Object*, Object*) const override { return make<CloseDashboardAction>(); }
};

// A program that was started for one dashboard tells the connector of it, to come back to after the login.
class LogoutAction : public BaseBehaviorAction {
  KV_OBJECT(LogoutAction)

 public:
  void execute(Event* event, bool revertable = false) override;
  Ref<BaseBehaviorAction> clone(Object*, Object*) const override { return make<LogoutAction>(); }
};

// Reloads the web page around a program that was started for one dashboard; without a page it does nothing.
class RefreshBrowserAction : public BaseBehaviorAction {
  KV_OBJECT(RefreshBrowserAction)

 public:
  void execute(Event* event, bool revertable = false) override;
  Ref<BaseBehaviorAction> clone(Object*, Object*) const override { return make<RefreshBrowserAction>(); }
};

}  // namespace sarvik
