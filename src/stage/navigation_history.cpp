/*
 * Keeps visited dashboards in a list, with a position that moves through it.
 */
#include "stage/navigation_history.h"

namespace sarvik {

void NavigationHistory::add(Entry entry) {
  // From position 1 of three entries, two stay and the new one becomes the third.
  entries_.resize(++position_);
  entries_.push_back(std::move(entry));
  if (int(entries_.size()) <= longest) return;
  entries_.erase(entries_.begin());
  --position_;
}

std::optional<NavigationHistory::Entry> NavigationHistory::go(int steps) {
  const int position = position_ + steps;
  if (position < 0 || position >= int(entries_.size())) return {};
  position_ = position;
  return entries_[position];
}

}  // namespace sarvik
