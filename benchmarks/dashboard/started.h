#pragma once

#include "rig/rig.h"
#include "viewer/preparation.h"

namespace sarvik {

// What the viewer has behind it when it opens its first dashboard, but for the texts of its login screen.
// The section "viewer-start" counts this time.
inline void finishStart(Rig& rig) {
  prepareForDashboards();
  rig.wait(200);
}

}  // namespace sarvik
