/*
 * Keeps the ord of a derived action, whose member is named by ordMember, convertible between its
 * absolute and its relative form. The methods read it by name through heldOrd and write it back
 * with set; the base for both directions is the current ord of the runtime context around the
 * action.
 */
#include "behaviours/actions/action_with_ord.h"

#include "core/class_info.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"

namespace sarvik {

KV_REGISTER(ActionWithOrd, BaseBehaviorAction, "com.tolvane.sarvik.datatypes").implements<IRelativizable>();

namespace {

bool isSlot(const QString& ord) {
  return OrdUtils::isStringRelativizableOrd(ord) || OrdUtils::isStringUnrelativizableOrd(ord);
}

}  // namespace

SarvikRuntimeContext* ActionWithOrd::ctx() {
  // Only a context that was found is kept. A miss is looked up again at the next call, so an
  // action that is asked too early still finds its context later.
  if (!context_) context_ = SarvikRuntimeContextManager::getContextForObject(this);
  return context_;
}

QString ActionWithOrd::heldOrd() const {
  const Value held = get(ordMember());
  return held.isText() ? held.toText() : QString();
}

QString ActionWithOrd::absoluteOrd() {
  const QString ord = heldOrd();
  if (!OrdUtils::isStringUnrelativizableOrd(ord)) return ord;
  return ctx() ? OrdUtils::getAbsoluteOrdFor(ord, ctx()->currentFullNavOrd()) : QString();
}

void ActionWithOrd::relativize(bool hostItemsOnly) {
  if (!hostItemsOnly && OrdUtils::isStringRelativizableOrd(heldOrd()) && ctx())
    set(ordMember(), OrdUtils::getRelativeOrdFor(heldOrd(), ctx()->currentFullNavOrd()));
}

void ActionWithOrd::unrelativize() {
  // The context is checked first because absoluteOrd gives null without one, and that would
  // overwrite the ord.
  if (OrdUtils::isStringUnrelativizableOrd(heldOrd()) && ctx()) set(ordMember(), absoluteOrd());
}

bool ActionWithOrd::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QString before = heldOrd();
  if (!isSlot(before)) return false;
  const QString ord = OrdUtils::replaceNodeOrd(before, find, replacement, operations);
  set(ordMember(), ord);
  return ord != before;
}

std::vector<Ref<RelativizableDataItem>> ActionWithOrd::getRelativizableDataItems() {
  if (!isSlot(heldOrd())) return {};
  auto item = make<RelativizableDataItem>();
  item->setNavOrd(heldOrd());
  item->setInstance(this);
  item->setNavOrdField(ordMember());
  return {item};
}

}  // namespace sarvik
