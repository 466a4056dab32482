#pragma once

#include <malloc.h>

namespace measure {

// Bytes that the program holds at this moment.
inline double heldMemory() {
  const struct mallinfo2 info = mallinfo2();
  return double(info.uordblks + info.hblkhd);
}

}  // namespace measure
