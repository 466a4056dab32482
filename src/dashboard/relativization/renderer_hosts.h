#pragma once

#include "toolkit/container.h"

namespace sarvik {

// Rewrites the markup of all item renderers in a container so that they name the server of their document by
// no host. It takes its time between frames, and tells the user when it is done.
void fixRenderersHosts(Container& container);

}  // namespace sarvik
