#pragma once

#include "core/record.h"

namespace sarvik {

// The way that a stage or an include has gone from dashboard to dashboard. Its beginning is forgotten: a
// screen that changes dashboards by itself does so for weeks.
class NavigationHistory {
 public:
  static constexpr int longest = 1000;

  struct Entry {
    QString ord;
    Ref<Record> parameters;
  };

  const Entry* present() const { return entries_.empty() ? nullptr : &entries_[position_]; }
  void add(Entry entry);               // in place of all that lies ahead
  std::optional<Entry> go(int steps);  // none, and no move, beyond either end

 private:
  std::vector<Entry> entries_;
  int position_ = -1;
};

}  // namespace sarvik
