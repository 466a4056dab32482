#pragma once

#include "px/panes/placing/px_placing_pane.h"

namespace sarvik {

// Gives its content all its room, or what that needs if it is more, and scrolls it.
class PxScrollPane : public PxContentPane {
  KV_OBJECT(PxScrollPane)

 public:
  PxScrollPane();
  void registerSetters() override;

  Node* addChildAt(Node* child, int index) override;  // around a canvas pane it fills its parent

 protected:
  QRectF calculateClientRect(const QRectF& rect) const override;
  void placeChildren() override;
};

}  // namespace sarvik
