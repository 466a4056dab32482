#pragma once

#include <cstddef>
#include <limits>
#include <vector>

namespace sarvik {

struct IndexRange {
  size_t begin = 0, end = 0;
  size_t size() const { return end - begin; }
};

// Numbers that tell the extremes of any stretch of them without going through it.
class NumberColumn {
 public:
  struct Extremes {
    double lowest = std::numeric_limits<double>::infinity();
    double highest = -std::numeric_limits<double>::infinity();

    bool isEmpty() const { return lowest > highest; }
  };

  NumberColumn() = default;
  explicit NumberColumn(std::vector<double> numbers) : numbers_(std::move(numbers)) {}

  size_t size() const { return numbers_.size() - dropped_; }
  double operator[](size_t index) const { return numbers_[dropped_ + index]; }
  void reserve(size_t count) { numbers_.reserve(count); }
  void add(double number) { numbers_.push_back(number); }
  void set(size_t index, double number);
  void dropFirst() { dropped_ += size() > 0; }  // it keeps its room
  size_t dropped() const { return dropped_; }
  Extremes extremes(IndexRange range) const;
  Extremes extremes() const { return extremes({0, size()}); }

 private:
  static constexpr size_t blockSize = 16;
  void summarize() const;

  std::vector<double> numbers_;
  size_t dropped_ = 0;
  // Of whole blocks of numbers, of whole blocks of those, and so on.
  mutable std::vector<std::vector<Extremes>> levels_;
};

}  // namespace sarvik
