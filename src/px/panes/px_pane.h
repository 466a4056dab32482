#pragma once

#include "px/widgets/px_widget.h"

namespace sarvik {

// A widget that fills its parent unless told otherwise.
class PxPane : public PxWidget {
  KV_OBJECT(PxPane)

 public:
  PxPane();
};

}  // namespace sarvik
