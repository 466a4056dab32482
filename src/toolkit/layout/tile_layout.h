#pragma once

#include "toolkit/layout/layout.h"

namespace sarvik {

// A grid of equal cells, as large as the largest child, filled row by row or column by column. The styles
// horizontalAlign and verticalAlign place a child in its cell, tileHorizAlign and tileVertAlign the whole
// block in the container.
class TileLayout : public Layout {
 public:
  explicit TileLayout(bool rowWise) : rowWise_(rowWise) {}
  Measure measure(const Container& container) const override;
  void update(Container& container, QSizeF content) const override;

 private:
  QSizeF turned(QSizeF size) const { return rowWise_ ? size : size.transposed(); }
  QPointF turned(QPointF point) const { return rowWise_ ? point : point.transposed(); }

  bool rowWise_;
};

}  // namespace sarvik
