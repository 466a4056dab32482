/*
 * Collects damaged rectangles and merges them, using a grid of cells that lists which rectangles
 * touch each cell. Rectangles are added freely, then settle() fills the grid, and only then can
 * places be looked up. The grid must be empty when settling starts, so clear() belongs between two
 * rounds.
 */
#include "toolkit/painting/damaged_area.h"

#include <algorithm>

namespace sarvik {

namespace {

qint64 pixels(const QRect& rect) {
  return qint64(rect.width()) * rect.height();
}

}  // namespace

DamagedArea::DamagedArea(QSize surface)
    : surface_(QPoint(), surface),
      columns_((surface.width() + cellSize - 1) / cellSize),
      rows_((surface.height() + cellSize - 1) / cellSize),
      cells_(size_t(columns_) * size_t(rows_)) {}

void DamagedArea::add(const QRect& rect) {
  // Cutting to the surface keeps the rectangles within the grid.
  if (const QRect inside = rect & surface_; !inside.isEmpty()) rects_.push_back(inside);
}

void DamagedArea::addAll() {
  clear();
  rects_.push_back(surface_);
}

void DamagedArea::clear() {
  for (size_t i = 0; i < rects_.size(); ++i)
    if (!rects_[i].isEmpty()) leave(int(i));
  rects_.clear();
}

void DamagedArea::settle() {
  // Many pieces cost more than what lies between them. Most places are here twice, as they were and as they
  // are.
  if (pixelCount() > pixels(surface_) / 2) return addAll();
  // Rectangles go back one at a time, so closeTo() sees just those already entered. A union may
  // reach further neighbours, hence the search is repeated until it finds none.
  for (QRect rect : std::exchange(rects_, {})) {
    for (int other = closeTo(rect); other >= 0; other = closeTo(rect)) {
      rect |= rects_[size_t(other)];
      leave(other);
    }
    rects_.push_back(rect);
    enter(int(rects_.size()) - 1);
  }
  if (pixelCount() > pixels(surface_) / 4) addAll();
}

qint64 DamagedArea::pixelCount() const {
  qint64 sum = 0;
  for (const QRect& rect : rects_) sum += pixels(rect);
  return sum;
}

DamagedArea::Cells DamagedArea::cellsOf(const QRect& rect) const {
  // A place beyond the right or bottom edge gets a first cell after its last, and the loops do not
  // run.
  return {std::max(rect.left() / cellSize, 0), std::max(rect.top() / cellSize, 0),
          std::min(rect.right() / cellSize, columns_ - 1), std::min(rect.bottom() / cellSize, rows_ - 1)};
}

// One that overlaps, or whose union with this costs less than painting twice; -1 without one.
int DamagedArea::closeTo(const QRect& rect) const {
  constexpr qint64 worthOneRect = 256;
  const Cells cells = cellsOf(rect);
  for (int row = cells.top; row <= cells.bottom; ++row)
    for (int column = cells.left; column <= cells.right; ++column)
      for (int index : cell(column, row)) {
        const QRect& other = rects_[size_t(index)];
        // Two 10 by 10 squares with a gap of 4 have a union of 240 pixels, 40 more than their own
        // 200, and are merged. Only rectangles that share a cell are compared; overlapping ones
        // always do.
        if (other.intersects(rect) || pixels(other | rect) - pixels(other) - pixels(rect) <= worthOneRect)
          return index;
      }
  return -1;
}

void DamagedArea::enter(int index) {
  const Cells cells = cellsOf(rects_[size_t(index)]);
  for (int row = cells.top; row <= cells.bottom; ++row)
    for (int column = cells.left; column <= cells.right; ++column) cell(column, row).push_back(index);
}

void DamagedArea::leave(int index) {
  const Cells cells = cellsOf(rects_[size_t(index)]);
  for (int row = cells.top; row <= cells.bottom; ++row)
    for (int column = cells.left; column <= cells.right; ++column) std::erase(cell(column, row), index);
  // The slot is emptied, not erased, since the cells hold indices into the list.
  rects_[size_t(index)] = {};
}

bool DamagedArea::touches(const QRect& place) const {
  // Needed after addAll(), which does not enter its rectangle in the grid.
  if (rects_.size() == 1) return rects_[0].intersects(place);
  const Cells cells = cellsOf(place);
  for (int row = cells.top; row <= cells.bottom; ++row)
    for (int column = cells.left; column <= cells.right; ++column)
      for (int index : cell(column, row))
        if (rects_[size_t(index)].intersects(place)) return true;
  return false;
}

QRegion DamagedArea::region(double scale) const {
  constexpr size_t most = 32;
  QRegion region;
  QRect around;
  for (const QRect& rect : rects_) {
    if (rect.isEmpty()) continue;
    // Rounded outwards, so no damaged pixel is lost: 3 to 10 at scale 2 is 1.5 to 5 and becomes 1
    // to 5.
    const QRect reduced =
        QRectF(QPointF(rect.topLeft()) / scale, QSizeF(rect.size()) / scale).toAlignedRect();
    if (rects_.size() <= most) region += reduced;
    around |= reduced;
  }
  return rects_.size() <= most ? region : QRegion(around);
}

}  // namespace sarvik
