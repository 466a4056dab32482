/*
 * Registers the common base of actions and finds an action's class by its ActionName, which is how
 * a behaviour turns a name into an action.
 */
#include "behaviours/chains/base_behavior_action.h"

#include "core/class_info.h"
#include "core/error.h"

namespace sarvik {

KV_REGISTER(BaseBehaviorAction, Object, "com.tolvane.sarvik.datatypes")
    .abstract()
    .member("parent")
    .transient()
    .writeOnly("eventTarget", &BaseBehaviorAction::setEventTarget)
    .method("execute", &BaseBehaviorAction::execute)
    .method("revert", &BaseBehaviorAction::revert)
    .method("isInProgress", &BaseBehaviorAction::isInProgress)
    .method("clear", &BaseBehaviorAction::clear)
    .method("clone", &BaseBehaviorAction::clone);

// Built on the first call and then kept, so a class registered later is not found.
const QHash<QString, const ClassInfo*>& BaseBehaviorAction::actionTypes() {
  static const auto types = [] {
    QHash<QString, const ClassInfo*> found;
    for (const ClassInfo* type : ClassInfo::all())
      if (const auto* name = type->ownFeatures().find<ActionName>()) found.insert(name->text, type);
    return found;
  }();
  return types;
}

// Throws, so that a subclass without a clone() of its own fails at the copy instead of yielding an
// incomplete action.
Ref<BaseBehaviorAction> BaseBehaviorAction::clone(Object*, Object*) const {
  throw Error(QStringLiteral("Don't clone BaseBehaviorAction"));
}

QString BaseBehaviorAction::toText() const {
  const auto* name = classInfo().ownFeatures().find<ActionName>();
  return name ? name->text : "";
}

}  // namespace sarvik
