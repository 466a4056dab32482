#pragma once

namespace sarvik {

// Asks the system to back the heap with large pages. Opening a large dashboard touches tens of megabytes for
// the first time, and with small pages half of its time goes into faulting them in. Call it once, early.
void preferLargePages();

}  // namespace sarvik
