/*
 * Keeps the entries in a list for their order, with one index from id to entry and another from
 * object to ids. insert() and erase() change all three together, and the dynamic members of the
 * object are these same entries.
 */
#include "kvml/internal_document.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(InternalDocument, Object, "").dynamic();

const Value* InternalDocument::find(const QString& id) const {
  const auto found = index_.constFind(id);
  return found == index_.constEnd() ? nullptr : &(*found)->value;
}

void InternalDocument::insert(const QString& id, const Value& value) {
  // A rewritten id moves to the end: after a, b, writing a gives b, a.
  erase(id);
  index_.insert(id, entries_.insert(entries_.end(), {id, value}));
  if (const Object* object = value.object()) ids_.insert(object, id);
  // Told last, so that the observer already finds the new entry.
  if (observer_) observer_(id);
}

bool InternalDocument::erase(const QString& id) {
  const auto found = index_.constFind(id);
  if (found == index_.constEnd()) return false;
  std::list<Entry> gone;  // its object may touch this table when it goes
  // Splicing keeps the node, so an `id` that refers into the entry, as from clear(), stays valid
  // until the return.
  gone.splice(gone.begin(), entries_, *found);
  index_.erase(found);
  if (const Object* object = gone.front().value.object()) ids_.remove(object, id);
  return true;
}

void InternalDocument::clear() {
  while (!entries_.empty()) erase(entries_.front().id);
}

Value InternalDocument::get(Name name) const {
  // A taken id hides an inherited member of the same name.
  const Value* value = find(name.text());
  return value ? *value : Object::get(name);
}

bool InternalDocument::set(Name name, const Value& value) {
  insert(name.text(), value);
  return true;
}

std::vector<Name> InternalDocument::keys() const {
  std::vector<Name> names;
  for (const Entry& entry : entries_) names.emplace_back(entry.id);
  return names;
}

}  // namespace sarvik
