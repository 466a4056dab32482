/*
 * Writes the old or new value through commitProperty(), which does nothing here once the target is
 * gone.
 */
#include "runtime/history/property_history_item.h"

#include "runtime/objects/property_commit.h"

namespace sarvik {

bool PropertyHistoryItem::merge(IHistoryItem& later) {
  auto* change = dynamic_cast<PropertyHistoryItem*>(&later);
  if (!change || !target_ || change->target_.get() != target_.get() || change->field_ != field_) return false;
  // oldValue_ stays: 1 to 2, then 2 to 3, is undone to 1.
  newValue_ = change->newValue_;
  return true;
}

void PropertyHistoryItem::commit(const Value& value) const {
  if (const Ref<Object> target = target_.get()) commitProperty(*target, field_, value);
}

}  // namespace sarvik
