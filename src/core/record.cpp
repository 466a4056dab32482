/*
 * Keeps named values in insertion order in one vector and, from 32 entries on, a hash from name to
 * position beside it. Lookups pass the bit mask first and reach search() only when the name's bit
 * is set. Record reads and writes through this map, so a missing member reads as undefined.
 */
#include "core/record.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Record, Object, "").dynamic().element("mx", "Object");

int MemberMap::search(Name name) const {
  if (entries_.size() >= indexedFrom) return index_.value(name, -1);
  for (size_t i = 0; i < entries_.size(); ++i)
    if (entries_[i].first == name) return int(i);
  return -1;
}

// The returned reference is good only until the next insertion or removal, which may move the
// entries.
Value& MemberMap::operator[](Name name) {
  if (const int position = positionOf(name); position >= 0) return entries_[position].second;
  seen_ |= bitOf(name);
  entries_.emplace_back(name, Value());
  if (entries_.size() == indexedFrom)
    for (size_t i = 0; i < entries_.size(); ++i) index_.insert(entries_[i].first, int(i));
  else if (entries_.size() > indexedFrom)
    index_.insert(name, int(entries_.size()) - 1);
  return entries_.back().second;
}

bool MemberMap::remove(Name name) {
  const int position = positionOf(name);
  if (position < 0) return false;
  const Entry gone = std::move(entries_[position]);
  entries_.erase(entries_.begin() + position);
  // Entries behind the gap moved down one place, so stored positions are stale. From 32 entries to
  // 31 the index stays empty, and the next insertion fills it whole.
  index_.clear();
  if (entries_.size() >= indexedFrom)
    for (size_t i = 0; i < entries_.size(); ++i) index_.insert(entries_[i].first, int(i));
  return true;
}

Record::Record(std::initializer_list<MemberMap::Entry> entries) {
  for (const auto& [name, value] : entries) members_[name] = value;
}

Value Record::get(Name name) const {
  const Value* value = members_.find(name);
  return value ? *value : Value();
}

bool Record::set(Name name, const Value& value) {
  members_[name] = value;
  return true;
}

std::vector<Name> Record::keys() const {
  std::vector<Name> names;
  names.reserve(members_.size());
  for (const auto& [name, value] : members_) names.push_back(name);
  return names;
}

}  // namespace sarvik
