/*
 * Finds the lowest and highest number of any stretch without visiting each number. Whole blocks of
 * 16 numbers are summed up in one Extremes, 16 of those in another a level higher, and so on.
 * extremes() first lets summarize() catch up with added numbers, then climbs the levels, taking in
 * only the loose ends at each. set() repairs the blocks above a changed number.
 */
#include "toolkit/charts/data/number_column.h"

#include <algorithm>

namespace sarvik {

namespace {

using Extremes = NumberColumn::Extremes;

// Comparisons with NaN fail, which leaves the extremes as they are.
void takeIn(Extremes& extremes, double number) {
  extremes.lowest = number < extremes.lowest ? number : extremes.lowest;
  extremes.highest = number > extremes.highest ? number : extremes.highest;
}

void takeIn(Extremes& extremes, const Extremes& more) {
  extremes.lowest = std::min(extremes.lowest, more.lowest);
  extremes.highest = std::max(extremes.highest, more.highest);
}

template <class T>
void takeIn(Extremes& extremes, const std::vector<T>& items, IndexRange range) {
  for (size_t i = range.begin; i < range.end; ++i) takeIn(extremes, items[i]);
}

}  // namespace

void NumberColumn::set(size_t index, double number) {
  // Dropped numbers stay in place, so blocks are counted from the very first number, not from the
  // first that is left.
  index += dropped_;
  numbers_[index] = number;
  for (size_t level = 0; level < levels_.size(); ++level) {
    index /= blockSize;
    // A block not summed up yet needs no repair, nor does any above it: summarize() will read the
    // new number.
    if (index >= levels_[level].size()) return;
    const IndexRange below{index * blockSize, (index + 1) * blockSize};
    // The block is built afresh from its 16 parts, since widening it could not undo an extreme
    // that has just been overwritten.
    Extremes& block = levels_[level][index] = {};
    if (level == 0)
      takeIn(block, numbers_, below);
    else
      takeIn(block, levels_[level - 1], below);
  }
}

// Goes on where it ended the last time.
void NumberColumn::summarize() const {
  const auto extend = [](std::vector<Extremes>& level, const auto& below) {
    while ((level.size() + 1) * blockSize <= below.size()) {
      Extremes block;
      takeIn(block, below, {level.size() * blockSize, (level.size() + 1) * blockSize});
      level.push_back(block);
    }
  };
  if (levels_.empty()) levels_.emplace_back();
  if ((levels_[0].size() + 1) * blockSize > numbers_.size()) return;
  extend(levels_[0], numbers_);
  for (size_t level = 1; levels_[level - 1].size() >= blockSize; ++level) {
    if (level == levels_.size()) levels_.emplace_back();
    extend(levels_[level], levels_[level - 1]);
  }
}

Extremes NumberColumn::extremes(IndexRange range) const {
  summarize();
  Extremes result;
  // Takes in both ends, and returns the whole blocks between them.
  const auto takeEnds = [&](const auto& items) -> IndexRange {
    // The begin is rounded up and the end down. For 5 to 40 that leaves block 1 alone, with 5 to
    // 16 and 32 to 40 as the ends.
    const IndexRange blocks{(range.begin + blockSize - 1) / blockSize, range.end / blockSize};
    if (blocks.begin >= blocks.end) {
      takeIn(result, items, range);
      return {};
    }
    takeIn(result, items, {range.begin, blocks.begin * blockSize});
    takeIn(result, items, {blocks.end * blockSize, range.end});
    return blocks;
  };
  range = {dropped_ + range.begin, dropped_ + range.end};
  range = takeEnds(numbers_);
  for (size_t level = 0; range.size() > 0; ++level) range = takeEnds(levels_[level]);
  return result;
}

}  // namespace sarvik
