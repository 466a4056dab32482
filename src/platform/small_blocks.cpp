#include "platform/small_blocks.h"

#include <sys/mman.h>

#include <array>
#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <new>

namespace sarvik {

namespace {

// One range of addresses, cut into chunks. A chunk holds blocks of one size until all of them are free again.
class SmallBlocks {
 public:
  static constexpr size_t largest = 2048;

  bool reserve();
  char* begin() const { return begin_; }
  void* take(size_t size);  // none when the range is used up
  bool holds(const void* block) const { return offsetOf(block) < reserved_; }
  void giveBack(void* block);
  void giveBackFromElsewhere(void* block);
  void releaseRoom();
  size_t bytesInUse();

 private:
  static constexpr size_t step = 16, chunkSize = 32 << 10, range = 1 << 30, largePage = 2 << 20;

  struct Free {
    Free* next;
  };
  struct Chunk {
    Free* free;
    Chunk *next, *previous;                 // in the ring of those of its size that have room
    uint16_t size, capacity, carved, used;  // a spare one has no size
  };

  size_t offsetOf(const void* block) const { return uintptr_t(block) - uintptr_t(begin_); }
  Chunk* open(size_t size);
  void link(Chunk& chunk);
  void unlink(Chunk& chunk);
  void retire(Chunk& chunk);
  void collect();

  char* begin_ = nullptr;
  size_t reserved_ = 0;
  size_t opened_ = 0;
  Chunk* spare_ = nullptr;
  std::array<Chunk*, largest / step + 1> withRoom_{};
  alignas(64) std::atomic<Free*> fromElsewhere_ = nullptr;
  alignas(64) std::array<Chunk, range / chunkSize> chunks_{};
};

// Succeeds only once. What is never touched takes no memory.
bool SmallBlocks::reserve() {
  if (begin_) return false;
  void* room = mmap(nullptr, range + largePage, PROT_READ | PROT_WRITE,
                    MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
  if (room == MAP_FAILED) return false;
  begin_ = static_cast<char*>(room) + largePage - uintptr_t(room) % largePage;
  madvise(begin_, range, MADV_HUGEPAGE);
  reserved_ = range;
  return true;
}

void* SmallBlocks::take(size_t size) {
  const size_t steps = size == 0 ? 1 : (size + step - 1) / step;
  if (!withRoom_[steps]) collect();
  Chunk* chunk = withRoom_[steps] ? withRoom_[steps] : open(steps * step);
  if (!chunk) return nullptr;
  void* block = chunk->free;
  if (block)
    chunk->free = chunk->free->next;
  else
    block = begin_ + (chunk - chunks_.data()) * chunkSize + chunk->carved++ * chunk->size;
  if (++chunk->used == chunk->capacity) unlink(*chunk);
  return block;
}

SmallBlocks::Chunk* SmallBlocks::open(size_t size) {
  Chunk* chunk = spare_;
  if (chunk)
    spare_ = chunk->next;
  else if (opened_ < chunks_.size())
    chunk = &chunks_[opened_++];
  else
    return nullptr;
  *chunk = {.size = uint16_t(size), .capacity = uint16_t(chunkSize / size)};
  link(*chunk);
  return chunk;
}

void SmallBlocks::giveBack(void* block) {
  Chunk& chunk = chunks_[offsetOf(block) / chunkSize];
  chunk.free = new (block) Free{chunk.free};
  if (chunk.used-- == chunk.capacity) link(chunk);
  // The last chunk of a size stays: it would soon be opened again.
  if (chunk.used == 0 && chunk.next != &chunk) retire(chunk);
}

void SmallBlocks::retire(Chunk& chunk) {
  if (chunk.size > 0) unlink(chunk);
  chunk = {.next = spare_};
  spare_ = &chunk;
}

// Afterwards the lowest chunks are used first, so that what stays for long gathers there.
void SmallBlocks::releaseRoom() {
  collect();
  spare_ = nullptr;
  for (size_t index = opened_; index-- > 0;) {
    if (chunks_[index].used > 0) continue;
    retire(chunks_[index]);
    if (index + 1 < opened_) {
      madvise(begin_ + index * chunkSize, chunkSize, MADV_DONTNEED);
    } else {
      spare_ = nullptr;
      --opened_;
    }
  }
  const size_t end = opened_ * chunkSize;
  madvise(begin_ + end, range - end, MADV_DONTNEED);
  // Or the system would fill the gaps again, to make large pages.
  madvise(begin_, end, MADV_NOHUGEPAGE);
  madvise(begin_ + end, range - end, MADV_HUGEPAGE);
}

void SmallBlocks::giveBackFromElsewhere(void* block) {
  Free* entry = new (block) Free{fromElsewhere_.load(std::memory_order_relaxed)};
  while (!fromElsewhere_.compare_exchange_weak(entry->next, entry, std::memory_order_release)) continue;
}

void SmallBlocks::collect() {
  for (Free* entry = fromElsewhere_.exchange(nullptr, std::memory_order_acquire); entry;) {
    Free* next = entry->next;
    giveBack(entry);
    entry = next;
  }
}

// At the end of the ring: the chunk that is being filled stays the first.
void SmallBlocks::link(Chunk& chunk) {
  Chunk*& first = withRoom_[chunk.size / step];
  if (!first) first = chunk.previous = &chunk;
  chunk.next = first;
  chunk.previous = first->previous;
  chunk.previous->next = first->previous = &chunk;
}

void SmallBlocks::unlink(Chunk& chunk) {
  chunk.previous->next = chunk.next;
  chunk.next->previous = chunk.previous;
  Chunk*& first = withRoom_[chunk.size / step];
  if (first == &chunk) first = chunk.next == &chunk ? nullptr : chunk.next;
}

size_t SmallBlocks::bytesInUse() {
  collect();
  size_t bytes = 0;
  for (size_t index = 0; index < opened_; ++index) bytes += chunks_[index].used * chunks_[index].size;
  return bytes;
}

constinit SmallBlocks smallBlocks;
constinit thread_local bool ownsSmallBlocks = false;

}  // namespace

char* keepSmallBlocksTogether() {
  if (smallBlocks.reserve()) ownsSmallBlocks = true;
  return smallBlocks.begin();
}

void releaseSmallBlockRoom() {
  if (ownsSmallBlocks) smallBlocks.releaseRoom();
}

size_t smallBlockBytes() {
  return smallBlocks.bytesInUse();
}

}  // namespace sarvik

// The standard library's other forms of new and delete call these two.
#if !__has_feature(address_sanitizer)

void* operator new(size_t size) {
  using namespace sarvik;
  void* block = ownsSmallBlocks && size <= SmallBlocks::largest ? smallBlocks.take(size) : nullptr;
  if (!block) block = std::malloc(size == 0 ? 1 : size);
  if (!block) throw std::bad_alloc();
  return block;
}

void operator delete(void* block) noexcept {
  using namespace sarvik;
  if (!smallBlocks.holds(block))
    std::free(block);
  else if (ownsSmallBlocks)
    smallBlocks.giveBack(block);
  else
    smallBlocks.giveBackFromElsewhere(block);
}

#endif
