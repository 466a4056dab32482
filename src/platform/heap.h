#pragma once

namespace sarvik {

// Call it once, early, from the main thread. Small blocks are kept together from then on (small_blocks.h),
// and the system is asked to back the heap with large pages: opening a large dashboard touches tens of
// megabytes for the first time, and with small pages half of its time goes into faulting them in.
void prepareHeap();
// Has the system provide the memory that the heap will take next. Takes a while, and any thread may call it.
void provideHeap(int bytes);

}  // namespace sarvik
