#pragma once

#include "live/contracts/iapi.h"

namespace sarvik {

// Asks for the children of one item. Not calling the reply ends the walk, which then delivers nothing.
using AskForChildren = std::function<void(const Value& item, ISarvikAPI::ListReply reply)>;
using WalkDone = std::function<void(const std::vector<Value>& items)>;

// Delivers what lies so many levels below `start`, in the order of the parents; `start` itself for 0. One
// question is under way at a time. A failed one counts as no children, and an empty level ends the walk.
void walkLevels(const Value& start, int levels, AskForChildren ask, WalkDone done);

// Documents may ask for 0 to 3 levels; anything else means 1.
constexpr bool isDrillDownLevel(int level) {
  return level >= 0 && level <= 3;
}

}  // namespace sarvik
