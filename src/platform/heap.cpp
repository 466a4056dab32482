#include "platform/heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>

#include "platform/small_blocks.h"

namespace sarvik {

// Where the large pages of the common heap began at the start, and those of the small blocks.
static char *largePages = nullptr, *smallBlockPages = nullptr;

// The advice holds only for addresses that exist, so the heap is stretched once and kept so. What is never
// touched takes no memory. Returns where the large pages begin, or none.
static char* preferLargePages() {
  constexpr int stretch = 256 << 20, usualMappings = 65536;
  constexpr uintptr_t largePage = 2 << 20;
  if (!mallopt(M_TRIM_THRESHOLD, 2 * stretch) || !mallopt(M_MMAP_MAX, 0)) return nullptr;
  char* begin = nullptr;
  if (char* room = static_cast<char*>(malloc(stretch))) {
    const uintptr_t skipped = largePage - reinterpret_cast<uintptr_t>(room) % largePage;
    begin = room + skipped;
    madvise(begin, stretch - largePage, MADV_HUGEPAGE);
    free(room);
  }
  mallopt(M_MMAP_MAX, usualMappings);
  return begin;
}

void prepareHeap() {
  // One heap for all threads: each video brings new ones, and each of their heaps would keep its own reserve.
  mallopt(M_ARENA_MAX, 1);
  largePages = preferLargePages();
  smallBlockPages = keepSmallBlocksTogether();
}

// This changes no byte, so the heap may be in use meanwhile.
void provideHeap(int bytes) {
  for (char* pages : {largePages, smallBlockPages})
    if (pages) madvise(pages, size_t(bytes / 2), MADV_POPULATE_WRITE);
}

void releaseFreeMemory() {
  releaseSmallBlockRoom();
  if (!largePages) return;
  // Or the system would fill the gaps again, to make large pages.
  if (char* end = static_cast<char*>(sbrk(0)); end > largePages)
    madvise(largePages, size_t(end - largePages), MADV_NOHUGEPAGE);
  malloc_trim(0);
  preferLargePages();
}

}  // namespace sarvik
