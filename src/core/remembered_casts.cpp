#include <array>
#include <cstddef>
#include <cstdint>

// A dynamic_cast walks the bases of a class and compares their names, and one that fails walks them all.
// Dashboards ask the same few questions millions of times, so the linker leads the compiler's calls here
// (src/CMakeLists.txt). An object's table of virtual functions and the two classes decide the answer.
extern "C" {

void* __real___dynamic_cast(const void* object, const void* from, const void* to, std::ptrdiff_t hint);

void* __wrap___dynamic_cast(const void* object, const void* from, const void* to, std::ptrdiff_t hint) {
  constexpr std::ptrdiff_t fails = PTRDIFF_MIN;
  struct Answer {
    const void *table, *from, *to;
    std::ptrdiff_t offset;
  };
  constexpr int bits = 10;
  thread_local std::array<Answer, 1 << bits> answers;

  const void* table = *static_cast<const void* const*>(object);
  const uint64_t key = reinterpret_cast<uintptr_t>(table) * 31 + reinterpret_cast<uintptr_t>(to);
  Answer& answer = answers[key * 0x9E3779B97F4A7C15 >> (64 - bits)];
  char* const address = static_cast<char*>(const_cast<void*>(object));
  if (answer.table != table || answer.to != to || answer.from != from) {
    const char* result = static_cast<char*>(__real___dynamic_cast(object, from, to, hint));
    answer = {table, from, to, result ? result - address : fails};
  }
  return answer.offset == fails ? nullptr : address + answer.offset;
}
}
