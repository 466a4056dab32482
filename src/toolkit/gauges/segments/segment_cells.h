#pragma once

#include <QPainterPath>
#include <vector>

namespace sarvik {

// One kind of character cell: the shapes of its segments, and which of them each character lights.
struct SegmentCells {
  using Lit = uint64_t;  // a bit for each segment

  double width;                        // of a cell whose height is 1
  std::vector<QPainterPath> segments;  // in such a cell
  Lit (*litFor)(QChar character);
  Lit point = 0;  // the segment by which a decimal point shares the cell before it; 0: it takes its own

  std::vector<Lit> spell(const QString& text) const;

  static const SegmentCells& seven();
  static const SegmentCells& fourteen();
  static const SegmentCells& dots();  // five by seven
};

}  // namespace sarvik
