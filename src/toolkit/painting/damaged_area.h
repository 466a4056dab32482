#pragma once

#include <QRect>
#include <QRegion>
#include <vector>

namespace sarvik {

// The rectangles of a surface that must be painted again. Settled, they are disjoint, those that lie close
// together are one, and the ones that touch a place are found without looking at the others.
class DamagedArea {
 public:
  explicit DamagedArea(QSize surface = {});

  void add(const QRect& rect);
  void addAll();
  bool isEmpty() const { return rects_.empty(); }

  void clear();
  void settle();
  // After settling:
  bool touches(const QRect& place) const;
  template <class Visit>
  void eachAt(const QRect& place, Visit visit) const;
  QRegion region(double scale) const;  // reduced by a scale; coarser when there are many

 private:
  static constexpr int cellSize = 64;
  struct Cells {
    int left, top, right, bottom;
  };
  Cells cellsOf(const QRect& rect) const;
  std::vector<int>& cell(int column, int row) { return cells_[size_t(row * columns_ + column)]; }
  const std::vector<int>& cell(int column, int row) const { return cells_[size_t(row * columns_ + column)]; }
  qint64 pixelCount() const;
  int closeTo(const QRect& rect) const;
  void enter(int index);
  void leave(int index);

  QRect surface_;
  int columns_ = 0, rows_ = 0;
  std::vector<QRect> rects_;
  std::vector<std::vector<int>> cells_;  // which rectangles touch each
};

template <class Visit>
void DamagedArea::eachAt(const QRect& place, Visit visit) const {
  if (rects_.size() == 1) {
    if (rects_[0].intersects(place)) visit(rects_[0]);
    return;
  }
  const Cells cells = cellsOf(place);
  for (int row = cells.top; row <= cells.bottom; ++row)
    for (int column = cells.left; column <= cells.right; ++column)
      for (int index : cell(column, row)) {
        const QRect part = rects_[size_t(index)] & place;
        if (part.isEmpty()) continue;
        // One that lies in several cells is met in the first of them.
        if (part.left() / cellSize == column && part.top() / cellSize == row) visit(part);
      }
}

}  // namespace sarvik
