#pragma once

#include "core/record.h"

namespace sarvik {

// For loops over the rows of large tables, which mostly wait for memory: asks ahead for a record's members.
inline void prefetchMembers(const Object* row) {
  if (!row || &row->classInfo() != &Record::staticClass()) return;
  for (const auto& member : static_cast<const Record*>(row)->members()) __builtin_prefetch(&member);
}

}  // namespace sarvik
