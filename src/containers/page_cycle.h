#pragma once

#include "core/clock.h"
#include "dashboard/contracts/iautocycling_container.h"
#include "toolkit/controls/containers/view_stack.h"

namespace sarvik {

// Turns the pages of a stack by the clock, while the stack is on the stage and nobody edits it.
class PageCycle : public IAutocyclingContainer {
 public:
  double autocyclingDelay() const override { return delay_; }
  void setAutocyclingDelay(double seconds) override;  // 0 or less, or no number: the pages stay
  bool autocyclingEnabled() const override { return enabled_; }
  void setAutocyclingEnabled(bool enabled) override;
  QString autocyclingType() const override { return type_; }
  void setAutocyclingType(const QString& type) override;

 protected:
  explicit PageCycle(ViewStack& stack) : stack_(stack) {}

  void checkCycling();  // stops, or starts a whole period in the forward direction
  void stopCycling() { tick_.cancel(); }
  virtual bool isInCycle(const Node& /*page*/) const { return true; }

 private:
  void checkLater();
  void awaitTick();
  void turnPage();
  int getNextItemIndex(int index);

  ViewStack& stack_;
  PendingCall tick_;
  QString type_ = QStringLiteral("circle");
  double delay_ = 1;
  bool enabled_ = false;
  bool isForward_ = true;
};

}  // namespace sarvik
