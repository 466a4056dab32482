#pragma once

#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

// Holds what a pane shows.
class PxContentHolder : public Canvas {
  KV_OBJECT(PxContentHolder)
  // A new child takes the place of all others, and the whole room.
  KV_MEMBER(bool, singleObjectHolder, setSingleObjectHolder, false)

 public:
  static constexpr QLatin1String CONTENT_NAME{"content"};

  PxContentHolder();
  Node* addChildAt(Node* child, int index) override;
};

}  // namespace sarvik
