#pragma once

#include "toolkit/charts/data/data_transform.h"

namespace sarvik {

class Series;

enum class StackType : uint8_t { Clustered, Stacked, Overlaid, Percent };
KV_ENUM(StackType, "clustered", "stacked", "overlaid", "100%");

// A part of a category or data interval, by its middle and width.
struct Slot {
  double offset = 0;
  double width = 0.65;
};

// The part of the whole that one of the members of a chart or set gets.
Slot slotOf(const Series& member, const std::vector<Ref<Series>>& members, StackType type, Slot whole);
// Puts columns, bars and areas on top of each other, or takes them down, in sets too. Where samples have
// only been appended or have left at the front, only the keys at those ends are summed again.
void stack(const std::vector<Ref<Series>>& members, StackType type);

}  // namespace sarvik
