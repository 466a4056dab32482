#pragma once

#include "core/record.h"

namespace sarvik {

// One member of the rows of a large table. Loops over those mostly wait for memory, and the rows mostly hold
// the member at the same place: only that place is looked at, and it can be asked for ahead.
class MemberOfRows {
 public:
  explicit MemberOfRows(Name name) : name_(name) {}

  void prefetch(const Object* row) const {
    if (const MemberMap* members = membersOf(row); members && place_ < members->size())
      __builtin_prefetch(&members->begin()[place_]);
  }
  Value get(const Object& row) {
    const Value* cell = find(row);
    return cell ? *cell : row.get(name_);
  }
  void set(Object& row, Value value) {
    if (const Value* cell = find(row))
      *const_cast<Value*>(cell) = std::move(value);
    else
      row.set(name_, value);
  }

 private:
  static const MemberMap* membersOf(const Object* row) {
    return row && &row->classInfo() == &Record::staticClass() ? &static_cast<const Record*>(row)->members()
                                                              : nullptr;
  }
  const Value* find(const Object& row) {
    const MemberMap* members = membersOf(&row);
    if (!members) return nullptr;
    if (place_ >= members->size() || members->begin()[place_].first != name_)
      place_ = std::ranges::find(*members, name_, &MemberMap::Entry::first) - members->begin();
    return place_ < members->size() ? &members->begin()[place_].second : nullptr;
  }

  Name name_;
  size_t place_ = 0;
};

}  // namespace sarvik
