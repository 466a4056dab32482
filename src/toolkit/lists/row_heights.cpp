/*
 * Stores only the measured heights and computes positions as if each row had the usual height,
 * corrected by the difference of each measured row above.
 */
#include "toolkit/lists/row_heights.h"

#include "toolkit/lengths.h"

namespace sarvik {

// With index 3 and count -2, row 4 is dropped and row 5 becomes 3.
void RowHeights::shift(int index, int count) {
  std::map<int, double> shifted;
  for (const auto& [row, height] : measured_)
    if (row < index)
      shifted[row] = height;
    else if (row + count >= index)
      shifted[row + count] = height;
  measured_ = std::move(shifted);
}

double RowHeights::heightOf(int index) const {
  const auto found = measured_.find(index);
  return found == measured_.end() ? usual_ : found->second;
}

double RowHeights::topOf(int index) const {
  double top = index * usual_;
  for (const auto& [row, height] : measured_) {
    if (row >= index) break;
    top += height - usual_;
  }
  return top;
}

// With usual height 20 and row 1 measured as 50, y 95 leaves an excess of 30, and 65 / 20 gives
// row 3, whose top is 90.
int RowHeights::indexAt(double y) const {
  double excess = 0;  // of the measured rows above
  for (const auto& [row, height] : measured_) {
    const double top = row * usual_ + excess;
    if (y < top) break;
    if (y < top + height) return row;
    excess += height - usual_;
  }
  return int(std::max(0.0, lengthOrZero((y - excess) / usual_)));
}

}  // namespace sarvik
