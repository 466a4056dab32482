#pragma once

#include "px/panes/placing/px_placing_pane.h"

namespace sarvik {

// The children "top" and "bottom" take the whole width, "left" and "right" the height between them, and
// "center" the rest.
class PxEdgePane : public PxPlacingPane {
  KV_OBJECT(PxEdgePane)

 public:
  Node* addChildAt(Node* child, int index) override;  // a widget loses the size that it was given

 protected:
  void measure() override;
  void placeChildren() override;

 private:
  QSizeF sizeOf(const char* region) const;  // empty for one that is missing
  void placeRegion(const char* region, const QRectF& rect) const;
};

}  // namespace sarvik
