#pragma once

#include "toolkit/layout/layout.h"

namespace sarvik {

// Rows from left to right, like words: a child that would pass the right edge begins a new row. The style
// horizontalAlign places the rows, verticalAlign the children within their row.
class FlowLayout : public Layout {
 public:
  Measure measure(const Container& container) const override;
  void update(Container& container, QSizeF content) const override;
};

}  // namespace sarvik
