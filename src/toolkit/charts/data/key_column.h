#pragma once

#include <vector>

#include "toolkit/charts/data/number_column.h"

namespace sarvik {

// The keys of a series. They take no room while they follow each other in equal steps, as those of most
// histories and of all categories do.
class KeyColumn {
 public:
  KeyColumn() = default;
  explicit KeyColumn(const std::vector<double>& keys);

  size_t size() const { return count_; }
  bool empty() const { return count_ == 0; }
  double operator[](size_t index) const { return listed_.empty() ? stepped(index) : listed_[index]; }
  double front() const { return (*this)[0]; }
  double back() const { return (*this)[count_ - 1]; }
  std::vector<double> toVector() const;

  void reserve(size_t count) { room_ = count; }
  void add(double key) {
    if (listed_.empty() && key == stepped(count_))
      ++count_;
    else
      addOutOfStep(key);
  }
  void dropFirst();

  // Of keys in ascending order: the first within the range that is at least that large, else its end.
  size_t firstFrom(double key, IndexRange range) const;

 private:
  double stepped(size_t index) const { return first_ + step_ * double(dropped_ + ptrdiff_t(index)); }
  void addOutOfStep(double key);

  std::vector<double> listed_;  // empty while they are in step
  double first_ = 0, step_ = 0;
  ptrdiff_t dropped_ = 0;
  size_t count_ = 0, room_ = 0;
};

}  // namespace sarvik
