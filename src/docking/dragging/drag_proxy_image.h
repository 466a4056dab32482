#pragma once

#include "docking/effects/snapshot.h"

namespace sarvik {

// The pale picture of what is dragged, as a pop-up. It starts over its source when that was pressed in its
// lower right quarter, else with its centre under the pointer.
class DragProxyImage : public Likeness {
  KV_OBJECT(DragProxyImage)

 public:
  DragProxyImage() = default;
  DragProxyImage(const Component& source, QPointF pressed);

  void followPointer();

 private:
  QPointF fromPointer_;
};

}  // namespace sarvik
