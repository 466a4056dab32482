#include "platform/heap.h"

#include <malloc.h>
#include <sys/mman.h>

#include <cstdint>

#include "platform/small_blocks.h"

namespace sarvik {

static char* largePages = nullptr;  // where they begin

// The advice holds only for addresses that exist, so the heap is stretched once and kept so. What is never
// touched takes no memory.
static void preferLargePages() {
  constexpr int stretch = 256 << 20, usualMappings = 65536;
  constexpr uintptr_t largePage = 2 << 20;
  if (!mallopt(M_TRIM_THRESHOLD, 2 * stretch) || !mallopt(M_MMAP_MAX, 0)) return;
  if (char* room = static_cast<char*>(malloc(stretch))) {
    const uintptr_t skipped = largePage - reinterpret_cast<uintptr_t>(room) % largePage;
    largePages = room + skipped;
    madvise(largePages, stretch - largePage, MADV_HUGEPAGE);
    free(room);
  }
  mallopt(M_MMAP_MAX, usualMappings);
}

void prepareHeap() {
  preferLargePages();
  keepSmallBlocksTogether();
}

// This changes no byte, so the heap may be in use meanwhile.
void provideHeap(int bytes) {
  if (largePages) madvise(largePages, size_t(bytes), MADV_POPULATE_WRITE);
}

}  // namespace sarvik
