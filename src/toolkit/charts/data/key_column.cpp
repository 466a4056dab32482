/*
 * Stores keys as a first value and a step while they are evenly spaced, and as a list once one
 * falls out of step.
 */
#include "toolkit/charts/data/key_column.h"

namespace sarvik {

KeyColumn::KeyColumn(const std::vector<double>& keys) : room_(keys.size()) {
  for (const double key : keys) add(key);
}

std::vector<double> KeyColumn::toVector() const {
  std::vector<double> keys;
  keys.reserve(std::max(room_, count_));
  for (size_t i = 0; i < count_; ++i) keys.push_back((*this)[i]);
  return keys;
}

// The first two keys say what a step is.
void KeyColumn::addOutOfStep(double key) {
  // 10, 20, 30 give a step of 10 and no list; 45 differs from the expected 40, so all four are
  // listed.
  if (listed_.empty() && count_ < 2) {
    first_ = empty() ? key : front();
    step_ = key - first_;
    dropped_ = 0;
  }
  if (listed_.empty() && key != stepped(count_)) listed_ = toVector();
  if (!listed_.empty()) listed_.push_back(key);
  ++count_;
}

void KeyColumn::dropFirst() {
  if (empty()) return;
  if (!listed_.empty()) listed_.erase(listed_.begin());
  // Shifts the start of the stepped keys while first_ and step_ stay as they are.
  ++dropped_;
  --count_;
}

size_t KeyColumn::firstFrom(double key, IndexRange range) const {
  while (range.begin < range.end) {
    const size_t middle = range.begin + range.size() / 2;
    if ((*this)[middle] < key)
      range.begin = middle + 1;
    else
      range.end = middle;
  }
  return range.begin;
}

}  // namespace sarvik
