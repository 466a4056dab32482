#pragma once

#include "stage/includes/include_overlay.h"

namespace sarvik {

// Its buttons choose another graphic, load it again, or make components of the dashboard out of it.
class PxIncludeOverlay : public IncludeOverlay {
  KV_OBJECT(PxIncludeOverlay)

 public:
  PxIncludeOverlay();
};

}  // namespace sarvik
