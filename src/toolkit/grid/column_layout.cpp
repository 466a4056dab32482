/*
 * Turns column widths into places on whole pixels, then picks those that a scrolled view shows.
 * arrange() must run first, since inView() reads the places and the locked width that it leaves.
 */
#include "toolkit/grid/column_layout.h"

#include "toolkit/lengths.h"

namespace sarvik {

void ColumnLayout::arrange(const GridColumns& columns, int lockedCount, double room, bool mayScroll) {
  places_.clear();
  double wanted = 0;
  int sharers = 0;
  for (int index = 0; index < std::ssize(columns); ++index) {
    DataGridColumn* column = columns[index];
    if (!column->visible()) continue;
    const double width = std::max(column->width(), lengthOrZero(column->minWidth()));
    places_.push_back({.column = column, .index = index, .width = width, .isLocked = index < lockedCount});
    wanted += width;
    sharers += !column->hasWidth();
  }

  double edge = 0;
  lockedWidth_ = 0;
  for (Place& place : places_) {
    double width = place.width;
    if (wanted > room && !mayScroll)
      width = std::max(width * room / wanted, lengthOrZero(place.column->minWidth()));
    else if (wanted < room && sharers > 0 && !place.column->hasWidth())
      width += (room - wanted) / sharers;
    else if (wanted < room && sharers == 0 && &place == &places_.back())
      width += room - wanted;
    // The running edge is rounded, not each width, so that fractions do not add up: three widths
    // of 133.33 in a room of 400 give 133, 133 and 134. The small addend keeps a sum such as
    // 399.9999999 from losing a pixel.
    place.left = std::floor(edge + 1e-6);
    edge += width;
    place.width = std::floor(edge + 1e-6) - place.left;
    if (place.isLocked) lockedWidth_ = place.right();
  }
}

std::vector<ColumnLayout::Place> ColumnLayout::inView(double scrollPosition, double width) const {
  std::vector<Place> seen;
  for (Place place : places_) {
    if (!place.isLocked) place.left -= std::round(scrollPosition);
    // A column wholly under the locked ones is left out.
    if (place.left < width && (place.isLocked || place.right() > lockedWidth_))
      seen.push_back(std::move(place));
  }
  return seen;
}

}  // namespace sarvik
