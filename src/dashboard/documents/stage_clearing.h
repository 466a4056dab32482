#pragma once

#include "kvml/stage_container.h"

namespace sarvik {

// Docks and panels on the stage let go of what they hold before the document is cleared.
void clearStageContainer(StageContainer& stage);

// Boxes below the container lose their background.
void resetBackgroundAlpha(Container& container);

}  // namespace sarvik
