/*
 * Puts the allocator for small blocks under load: vectors are replaced at random, their contents
 * checked, and the byte count compared at the end with the one at the start.
 */
#include "platform/small_blocks.h"

#include <gtest/gtest.h>

#include <random>
#include <thread>

namespace sarvik {
namespace {

// Blocks of all sizes come and go in any order, a part of them in another thread.
TEST(SmallBlocks, KeepTheirContentsAndAllComeBack) {
  keepSmallBlocksTogether();
  using Block = std::vector<uint16_t>;
  std::vector<Block> blocks(20'000);
  std::mt19937 random(7);
  const auto churn = [&] {
    for (int step = 0; step < 60'000; ++step) {
      const size_t index = random() % blocks.size();
      Block& block = blocks[index];
      // A block is filled with its own index, so a foreign write shows up. 20'000 indices fit into
      // 16 bits without repeating.
      ASSERT_EQ(std::ranges::count(block, uint16_t(index)), std::ssize(block));
      // Every eighth block may reach 1099 elements, or 2198 bytes; the others stay within 46
      // bytes.
      block = Block(random() % (step % 8 == 0 ? 1100 : 24), uint16_t(index));
      ASSERT_EQ(reinterpret_cast<uintptr_t>(block.data()) % alignof(std::max_align_t), 0u);
    }
  };
  const size_t before = smallBlockBytes();
  for (int round = 0; round < 3; ++round) {
    // Moving leaves the first 9000 vectors empty, which churn accepts as blocks of length zero.
    std::vector<Block> handedOver(std::move_iterator(blocks.begin()),
                                  std::move_iterator(blocks.begin() + 9000));
    const std::jthread other([&] { handedOver.clear(); });
    churn();
  }
  // Assigning a new vector gives the memory back; clear() would keep it.
  for (Block& block : blocks) block = Block();
  EXPECT_EQ(smallBlockBytes(), before);
}

}  // namespace
}  // namespace sarvik
