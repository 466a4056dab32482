#pragma once

#include "behaviours/chains/base_behavior_action.h"
#include "live/definitions/data_action.h"
#include "live/definitions/data_definition.h"

namespace sarvik {

class Component;
class SarvikDataActionMenu;

// Invokes one action of a point, or offers all of them in a menu. Nothing happens before the point has told
// which it has.
class DataActionAction : public BaseBehaviorAction {
  KV_OBJECT(DataActionAction)
  KV_MEMBER(QString, paremeter, setParemeter)            // null: the user is asked
  KV_MEMBER(uint32_t, duration, setDuration, 0)          // of an override
  KV_MEMBER(bool, bindDuration, setBindDuration, false)  // these two are the editor's
  KV_MEMBER(bool, bindDataOrd, setBindDataOrd, false)
  KV_MEMBER(Ref<ObservableList>, actions, setActions)  // the point's

 public:
  DataActionAction();
  ~DataActionAction() override;

  const Ref<SarvikDataDefinition>& dataDefinition() const { return dataDefinition_; }
  void setDataDefinition(const Ref<SarvikDataDefinition>& definition);
  const Ref<SarvikDataAction>& action() const { return action_; }
  void setAction(const Ref<SarvikDataAction>& action);
  QString dataOrd() const { return dataDefinition_ ? dataDefinition_->data() : QString(); }
  void setDataOrd(const QString& ord);

  void execute(Event* event, bool revertable = false) override;
  void setEventTarget(Object* target) override { eventTarget_ = target; }
  void clear() override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;

 private:
  void reloadDefinition();
  void definitionLoaded();
  void runChosen(const Event* event);
  Value argument() const;
  void offer(std::vector<Value> actions, const Event* event);

  Ref<SarvikDataDefinition> dataDefinition_;
  Ref<SarvikDataAction> action_;
  QStringList available_;  // names
  WeakRef<Object> eventTarget_;
  Ref<SarvikDataActionMenu> menu_;
};

// The ord without its last step.
QString nodeOfDataOrd(const QString& ord);

}  // namespace sarvik
