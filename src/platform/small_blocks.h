#pragma once

#include <cstddef>

namespace sarvik {

// From now on, what this thread makes with `new` stands beside others of its size, in the order of making. A
// change that runs through thousands of like widgets then reads memory in even steps, which the processor
// fetches ahead; in the common heap it waits for each. Any thread may delete such a block.
// Under the address sanitizer it does nothing.
// Returns where the first of them will stand, at the start of a large page; none without room for them.
char* keepSmallBlocksTogether();

// Returns to the system the room that holds no such block. For the thread that makes them.
void releaseSmallBlockRoom();

// The bytes of those blocks that are in use. For the thread that makes them.
size_t smallBlockBytes();

}  // namespace sarvik
