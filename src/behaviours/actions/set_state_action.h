#pragma once

#include "behaviours/actions/set_property_action.h"
#include "live/values/parented_collection.h"

namespace sarvik {

// Several changes of properties that are made, and undone, together. It has ended when the last of them has.
class SetStateAction : public BaseBehaviorAction, public IBehaviorProgress {
  KV_OBJECT(SetStateAction)
  // For the editor; each change has its own.
  KV_MEMBER(double, duration, setDuration, 500)
  KV_MEMBER(bool, animate, setAnimate, true)

 public:
  SetStateAction();

  Ref<ObservableList> actions() const { return actions_; }
  void setActions(const Ref<ObservableList>& actions);  // a plain list is copied into one that is a parent
  // In place of a change of the same property.
  void addProperty(Object* target, const QString& field, const Value& value, bool animate = false,
                   double duration = 0);

  void execute(Event* event, bool revertable = false) override;
  void revert(Event* event) override;
  bool isInProgress() const override;
  void progressEnd(Event* event = nullptr) override;
  void clear() override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;

 private:
  std::vector<Ref<SetPropertyAction>> changes() const;

  Ref<SarvikParentedCollection> actions_;
};

}  // namespace sarvik
