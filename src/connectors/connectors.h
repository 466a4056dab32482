#pragma once

namespace sarvik {

// Called once when the program starts. From then on SarvikAPI takes hosts that nobody registered for
// stations.
void registerConnectors();

}  // namespace sarvik
