/*
 * Checks by the resident size of the process that releaseFreeMemory() gives pages back even when a
 * few live blocks lie scattered among the freed ones.
 */
#include "platform/heap.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

namespace sarvik {
namespace {

#if !__has_feature(address_sanitizer)  // which brings a heap of its own

double residentMegabytes() {
  double size = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> size >> resident;
  return resident * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

TEST(Heap, ReleasesTheGapsBetweenWhatStays) {
  prepareHeap();
  for (const size_t size : {500, 20'000, 500}) {
    releaseFreeMemory();
    const double before = residentMegabytes();
    std::vector<std::string> blocks((40 << 20) / size);
    for (std::string& block : blocks) block.assign(size, 'x');
    std::vector<std::string> kept;
    // Keeps 41 blocks spread over the 40 MB. Strings this long live on the heap, so moving one
    // leaves its bytes where they were.
    for (size_t index = 0; index < blocks.size(); index += blocks.size() / 40)
      kept.push_back(std::move(blocks[index]));
    blocks = std::vector<std::string>();
    // Freeing alone does not shrink the process; the release below must.
    EXPECT_GT(residentMegabytes(), before + 35) << size;

    releaseFreeMemory();
    EXPECT_LT(residentMegabytes(), before + 8) << size;
    for (const std::string& block : kept) EXPECT_EQ(block, std::string(size, 'x'));
  }
}

#endif

}  // namespace
}  // namespace sarvik
