#pragma once

#include <cstddef>

// What the whole program holds at the moment, beside Object::liveCount(). A long run compares these to see
// that nothing is left over.
namespace sarvik::census {

size_t pendingCalls();
size_t listeners();  // one whose receiver has died counts until the next change of its list

}  // namespace sarvik::census
