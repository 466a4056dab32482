#pragma once

#include "behaviours/chains/base_behavior_action.h"
#include "toolkit/node.h"

namespace sarvik {

// Takes something out of the shown dashboard, as a file for the user.
class ExportAction : public BaseBehaviorAction {
  KV_OBJECT(ExportAction)

 public:
  Node* target() const { return target_; }  // held through a binding, which saving keeps
  void setTarget(Node* target);
  void clear() override { setTarget(nullptr); }

 protected:
  Node* targetInCopy(Object* oldTarget, Object* newTarget) const;

 private:
  WeakRef<Node> target_;
};

// A PNG of the target, or of the whole dashboard. Only the pointer starts it.
class ExportImageAction : public ExportAction {
  KV_OBJECT(ExportImageAction)

 public:
  void execute(Event* event, bool revertable = false) override;
  bool runsAtOnce() const override { return true; }
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;
};

class ExportPdfAction : public ExportAction {
  KV_OBJECT(ExportPdfAction)
  KV_MEMBER(bool, selfOnly, setSelfOnly, false)  // only the included dashboard that holds the action

 public:
  void execute(Event* event, bool revertable = false) override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;
};

class ExportExcelAction : public ExportAction {
  KV_OBJECT(ExportExcelAction)
  KV_MEMBER(QString, exportTarget, setExportTarget,
            "root")                                    // or "thisDashboard", which may be an included one
  KV_MEMBER(bool, kvmlInclude, setKvmlInclude, false)  // with the dashboards that it includes

 public:
  void execute(Event* event, bool revertable = false) override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;
};

}  // namespace sarvik
