#pragma once

#include "containers/stack_machinery.h"
#include "toolkit/transitions/page_transition.h"

namespace sarvik {

// The names that documents may give, separated by commas.
namespace KvViewStackEffects {
QString effectString();
QString easingString();
}  // namespace KvViewStackEffects

// The pages of a dashboard, one at a time, with a transition between them.
class KvViewStack : public WithStackMachinery<ViewStack> {
  KV_OBJECT(KvViewStack)
  KV_MEMBER_THEN(QString, effectName, setEffectName, makeTransition, QStringLiteral("none"))
  KV_MEMBER_THEN(double, effectDuration, setEffectDuration, adjustTransition, 500)
  KV_MEMBER_THEN(QString, effectEasing, setEffectEasing, adjustTransition, QStringLiteral("default"))
  KV_MEMBER_THEN(QString, listEffectDirection, setListEffectDirection, adjustTransition,
                 QStringLiteral("horizontal"))
  KV_MEMBER_THEN(QString, slideEffectDirection, setSlideEffectDirection, adjustTransition,
                 QStringLiteral("down"))
  // Follows the design switch.
  KV_MEMBER_THEN(bool, effectDisabled, setEffectDisabled, transitionChanged, true)

 public:
  KvViewStack();
  ~KvViewStack() override;

  int effectNumColumn() const { return effectNumColumn_; }
  void setEffectNumColumn(int count);
  PageTransition* transitionEffect() const { return transition_; }  // none for "none" and unknown names

  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;

 protected:
  void commitProperties() override;
  void removeChangeWatcher() override;

 private:
  void makeTransition();
  void adjustTransition();
  void transitionChanged();
  void followDesignSwitch();

  Ref<PageTransition> transition_;
  int effectNumColumn_ = 4;
  bool transitionChanged_ = false;
};

}  // namespace sarvik
