#pragma once

#include "toolkit/container.h"

namespace sarvik {

// Containers that create content when it is first shown can be made to do it now. Content that comes may hold
// such containers too; each is asked once.

bool detectDeferedCreation(Container& container);

// All at once, with the bindings that waited for it.
void createAllChildrenSync(Container& container);
// One container a frame. "createAllChildrenCompleteEvent" on the container tells the end, if there was
// anything to do.
void createAllChildrenAsync(Container& container);

// Asks the user before it creates anything, under the product's name, and goes on when that is done or there
// was nothing to do. `showBusy` is called with true a frame before the work, and with false after it.
void detectDeferedCreationAndPromptUser(Container& container, const QString& productName,
                                        std::function<void()> goOn, std::function<void(bool)> showBusy = {});

}  // namespace sarvik
