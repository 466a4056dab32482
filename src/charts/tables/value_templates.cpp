/*
 * Carries the tip and name texts of one value over to another, and stores them by key until a
 * successor asks for them.
 */
#include "charts/tables/value_templates.h"

namespace sarvik {

ValueTemplates::ValueTemplates(const SarvikValue& value)
    : usualTip(value.defaultAssignedDataTip()),
      tip(value.assignedDataTip()),
      usualName(value.defaultAssignedDisplayName()),
      name(value.hasUsualDisplayName() ? QString() : value.assignedDisplayName()),
      isNameExtended(value.extendedDisplayName()) {}

void ValueTemplates::giveTipTo(SarvikValue& value) const {
  value.setDefaultAssignedDataTip(usualTip);
  value.setAssignedDataTip(tip);
  value.setRestoredDataTip(true);
}

void ValueTemplates::giveNameTo(SarvikValue& value) const {
  value.setExtendedDisplayNameFlag(isNameExtended);
  value.setDefaultAssignedDisplayName(usualName);
  // Null stands for a name that was the usual one, which needs no assigning.
  if (!name.isNull()) value.setAssignedDisplayName(name);
}

// A known key gets new texts but keeps its place in the queue. The 1001st distinct key drops the
// one that came first.
void TemplateCache::keep(const QString& key, const SarvikValue& value) {
  if (!templates_.contains(key)) keys_.push_back(key);
  templates_[key].emplace(value);
  if (keys_.size() <= capacity) return;
  templates_.remove(keys_.front());
  keys_.pop_front();
}

std::optional<ValueTemplates> TemplateCache::find(const QString& key) const {
  return templates_.value(key);
}

}  // namespace sarvik
