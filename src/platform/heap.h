#pragma once

namespace sarvik {

// Call it once, early, from the main thread. Small blocks are kept together from then on (small_blocks.h),
// and the system is asked to back the heap with large pages: opening a large dashboard touches tens of
// megabytes for the first time, and with small pages half of its time goes into faulting them in.
void prepareHeap();
// Has the system provide the memory that the heap will take next. Takes a while, and any thread may call it.
void provideHeap(int bytes);
// Returns to the system the memory that is free: otherwise the program keeps the most that it ever needed,
// and that creeps up as the gaps in the heap move. Takes a millisecond or two. From the main thread.
void releaseFreeMemory();

}  // namespace sarvik
