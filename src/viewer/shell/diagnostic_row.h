#pragma once

#include "toolkit/controls/containers/box.h"

namespace sarvik {

// Tells the screen's resolution and density class. It is hidden and takes no room.
Ref<HBox> makeDiagnosticRow();

}  // namespace sarvik
