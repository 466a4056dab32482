#pragma once

#include <functional>

namespace sarvik {

// Runs `work` on another thread, where it must touch no Object, and then `done` on a later turn of this one.
void inBackground(std::function<void()> work, std::function<void()> done);
// For time that stands still: returns when no work is left, and whether any `done` is still to be called.
bool awaitBackground();

}  // namespace sarvik
