#pragma once

#include "core/event.h"

namespace sarvik {

// In the registration of an action: the name by which documents and the editor know it.
struct ActionName {
  const char* text;
};

// What a behaviour does. It finds its component and its dashboard by way of `parent`.
//
// Most actions are done when execute() returns. One that goes on says so in isInProgress() and, when it is
// done, calls progressEnd() of its parent. In the halves of a revertable pair only that call moves the chain.
class BaseBehaviorAction : public Object {
  KV_OBJECT(BaseBehaviorAction)
  KV_MEMBER(WeakRef<Object>, parent, setParent)  // a behaviour, or the list of a Set State action

 public:
  // The classes that have an ActionName, by that name.
  static const QHash<QString, const ClassInfo*>& actionTypes();

  // A revertable action records what revert() needs.
  virtual void execute(Event* /*event*/, bool /*revertable*/ = false) {}
  virtual void revert(Event* /*event*/) {}
  virtual bool isInProgress() const { return false; }
  virtual bool runsAtOnce() const { return false; }   // within the event, not on the next frame
  virtual void setEventTarget(Object* /*target*/) {}  // the behaviour's, before each execute() and revert()
  virtual void clear() {}                             // lets go of what it holds; reports no end

  // For the copy of a component: the targets of the behaviour that is copied and of its copy.
  virtual Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const;
  QString toText() const override;  // its ActionName
};

}  // namespace sarvik
