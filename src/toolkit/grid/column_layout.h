#pragma once

#include "toolkit/grid/data_grid_column.h"

namespace sarvik {

// Where the visible columns of a grid stand.
class ColumnLayout {
 public:
  struct Place {
    Ref<DataGridColumn> column;
    int index = 0;  // among all columns
    double left = 0;
    double width = 0;
    bool isLocked = false;

    double right() const { return left + width; }
    friend bool operator==(const Place&, const Place&) = default;
  };

  // Columns without a width of their own share what the others leave; without such, the last one takes it.
  // Those that must not scroll are narrowed to the room.
  void arrange(const GridColumns& columns, int lockedCount, double room, bool mayScroll);

  const std::vector<Place>& places() const { return places_; }
  double width() const { return places_.empty() ? 0 : places_.back().right(); }
  double lockedWidth() const { return lockedWidth_; }
  // Those that are in a view of that width, where they stand in it. Locked columns lie over the others.
  std::vector<Place> inView(double scrollPosition, double width) const;

 private:
  std::vector<Place> places_;
  double lockedWidth_ = 0;
};

}  // namespace sarvik
