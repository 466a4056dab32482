#pragma once

#include "toolkit/controls/marker_animation.h"

namespace sarvik {

// For a component's own area. It turns when it is told to.
class SmallMarkerAnimation : public MarkerAnimation {
  KV_OBJECT(SmallMarkerAnimation)

 public:
  SmallMarkerAnimation() : MarkerAnimation(15, 15, 7, {}, false) {}
};

}  // namespace sarvik
