#pragma once

#include <QHash>
#include <initializer_list>

#include "core/object.h"

namespace sarvik {

// Values by name in order of insertion: what a record, a table row or a dynamic object holds.
class MemberMap {
 public:
  using Entry = std::pair<Name, Value>;

  const Value* find(Name name) const {
    const int position = positionOf(name);
    return position < 0 ? nullptr : &entries_[position].second;
  }
  Value& operator[](Name name);  // made undefined when absent
  bool remove(Name name);
  void clear() {
    entries_.clear();
    index_.clear();
    seen_ = 0;
  }

  size_t size() const { return entries_.size(); }
  bool isEmpty() const { return entries_.empty(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

 private:
  static constexpr size_t indexedFrom = 32;  // below, a walk is quicker
  static uint64_t bitOf(Name name) { return uint64_t(1) << (qHash(name) * 0x9E3779B97F4A7C15 >> 58); }
  int positionOf(Name name) const { return seen_ & bitOf(name) ? search(name) : -1; }
  int search(Name name) const;

  uint64_t seen_ = 0;  // a bit of each name that was ever here: most styles are asked for in vain
  std::vector<Entry> entries_;
  QHash<Name, int> index_;
};

// An object of nothing but given members, shared by reference. Writing one announces nothing.
class Record : public Object {
  KV_OBJECT(Record)

 public:
  Record() = default;
  Record(std::initializer_list<MemberMap::Entry> entries);
  static Ref<Record> of(std::initializer_list<MemberMap::Entry> entries) { return make<Record>(entries); }

  MemberMap& members() { return members_; }
  const MemberMap& members() const { return members_; }

  bool hasMember(Name name) const override { return members_.find(name); }
  Value get(Name name) const override;
  bool set(Name name, const Value& value) override;
  bool remove(Name name) override { return members_.remove(name); }
  std::vector<Name> keys() const override;

 private:
  MemberMap members_;
};

}  // namespace sarvik
