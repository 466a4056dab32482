/*
 * Remembers which members were given objects, and after a clearing empties those that lead to a
 * component. takeBackLater() puts the work off, and takeBack() then goes through the noted holders
 * and names.
 */
#include "dashboard/documents/left_references.h"

#include "core/error.h"
#include "core/frames.h"
#include "core/list.h"
#include "core/record.h"
#include "toolkit/node.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

// Looks through lists and records, however deeply nested, but not into the members of other
// objects. The set of those seen ends the search where a list or record contains itself.
static bool leadsToComponent(const Value& start) {
  QSet<const Object*> seen;
  for (std::vector<Value> open = {start}; !open.empty();) {
    const Value value = open.back();
    open.pop_back();
    if (value.as<Node>()) return true;
    if (!value.isObject() || seen.contains(value.object())) continue;
    seen.insert(value.object());
    if (const auto* list = value.as<List>()) open.insert(open.end(), list->begin(), list->end());
    if (const auto* record = value.as<Record>())
      for (const auto& [name, member] : record->members()) open.push_back(member);
  }
  return false;
}

// What an action writes under a name that is no member becomes a style.
static void takeBackFrom(Object& holder, Name member) {
  auto* client = holder.hasMember(member) ? nullptr : dynamic_cast<IStyleClient*>(&holder);
  if (!leadsToComponent(client ? client->getStyle(member) : holder.get(member))) return;
  if (client) return client->clearStyle(member);
  holder.set(member, nullptr);
}

void LeftReferences::takeBackLater() {
  // The reference keeps the table alive until the call comes.
  callLater(nullptr, [self = Ref<LeftReferences>(this)] { self->takeBack(); });
}

void LeftReferences::takeBack() {
  for (const auto& holder : members_.keys()) {
    // Holders that are still on a stage keep their names noted for a later round.
    if (const auto* node = dynamic_cast<Node*>(holder.get()); node && node->stage()) continue;
    // The names leave the table before the work starts, and each is guarded by itself, so one
    // setter that fails does not hold up the rest.
    for (const Name member : std::exchange(members_[holder], {}))
      guard(holder, [&] { takeBackFrom(*holder, member); });
  }
}

}  // namespace sarvik
