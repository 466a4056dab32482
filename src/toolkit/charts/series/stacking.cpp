/*
 * Works out where columns, bars and areas go when several share a category: side by side, as parts
 * of a slot, or on top of each other, as a lower and upper end for each sample. Each call sorts
 * the series into piles by kind and goes into nested sets with their own type. A pile that stands
 * as before is summed again only at its changed ends; any other is summed whole.
 */
#include "toolkit/charts/series/stacking.h"

#include <unordered_map>

#include "toolkit/charts/series/stacked_series.h"

namespace sarvik {

namespace {

using Stacks = CartesianSeries::Stacks;

// Hidden series count as Never, so they take no room beside or on top of the others.
Stacks stacksOf(const Series& series) {
  auto* placed = dynamic_cast<const CartesianSeries*>(&series);
  return placed && placed->visible() ? placed->stacks() : Stacks::Never;
}

bool isStacking(StackType type) {
  return type == StackType::Stacked || type == StackType::Percent;
}

using Pile = std::vector<PlottedData*>;

// Stacks the samples between two keys. What is positive grows upwards from 0, what is negative downwards.
void sumUp(const Pile& pile, bool inPercent, double fromKey, double toKey) {
  struct Sums {
    double above = 0, below = 0, total = 0;
  };
  // Sums are found by key, not by index, so series with different samples still meet at the same
  // place.
  std::unordered_map<double, Sums> sums;
  for (const PlottedData* data : pile) {
    const IndexRange range = data->between(fromKey, toKey);
    for (size_t i = range.begin; inPercent && i < range.end; ++i)
      if (!std::isnan(data->values()[i])) sums[data->keys()[i]].total += std::abs(data->values()[i]);
  }
  for (PlottedData* data : pile) {
    const IndexRange range = data->between(fromKey, toKey);
    for (size_t i = range.begin; i < range.end; ++i) {
      double value = data->values()[i];
      if (std::isnan(value)) continue;
      Sums& sum = sums[data->keys()[i]];
      // With 30, -10 and 60 at one key the total is 100, and the ends become 0 to 30, 0 to -10 and
      // 30 to 90. A total of 0 is not divided by.
      if (inPercent && sum.total > 0) value = value / sum.total * 100;
      double& end = value < 0 ? sum.below : sum.above;
      data->setStacked(i, end, end + value);
      end += value;
    }
  }
}

// Whether these were stacked just so before, and nothing but their ends can have changed.
bool stillStands(const Pile& pile, bool inPercent) {
  const std::optional<StackPlace>& lowest = pile.front()->stackPlace();
  for (size_t rank = 0; rank < pile.size(); ++rank)
    if (!lowest || !pile[rank]->isSorted() ||
        pile[rank]->stackPlace() != StackPlace{lowest->stack, rank, pile.size(), inPercent})
      return false;
  return true;
}

void pileUp(const std::vector<Ref<CartesianSeries>>& members, bool inPercent) {
  constexpr double endless = std::numeric_limits<double>::infinity();
  Pile pile;
  for (const Ref<CartesianSeries>& series : members) pile.push_back(&series->plotted());
  if (pile.empty()) return;
  if (!stillStands(pile, inPercent)) {
    static uint64_t stacks = 0;
    // A fresh number for each new pile tells it from another of the same size, so a series that
    // changed piles is noticed.
    ++stacks;
    for (size_t rank = 0; rank < pile.size(); ++rank)
      pile[rank]->setStackPlace(StackPlace{stacks, rank, pile.size(), inPercent});
    return sumUp(pile, inPercent, -endless, endless);
  }
  ChangedEnds all;
  for (PlottedData* data : pile) {
    const ChangedEnds ends = data->takeChangedEnds();
    // NaN stands for an end without changes; fmax and fmin pass over it, so one changed series is
    // enough to sum that end for all.
    all = {std::fmax(all.goneUpTo, ends.goneUpTo), std::fmin(all.newFrom, ends.newFrom)};
  }
  if (!std::isnan(all.goneUpTo)) sumUp(pile, inPercent, -endless, all.goneUpTo);
  if (!std::isnan(all.newFrom)) sumUp(pile, inPercent, all.newFrom, endless);
}

}  // namespace

Slot slotOf(const Series& member, const std::vector<Ref<Series>>& members, StackType type, Slot whole) {
  const Stacks kind = stacksOf(member);
  if (kind != Stacks::AsColumns && kind != Stacks::AsBars) return {0, whole.width};
  if (type != StackType::Clustered) return whole;
  int count = 0, rank = 0;
  for (const Ref<Series>& other : members) {
    if (other == &member) rank = count;
    if (stacksOf(*other) == kind) ++count;
  }
  const double width = whole.width / std::max(count, 1);
  // Three columns in a slot of width 0.6 at offset 0 get a width of 0.2 and the offsets -0.2, 0
  // and 0.2.
  return {whole.offset + (rank - (count - 1) / 2.0) * width, width};
}

void stack(const std::vector<Ref<Series>>& members, StackType type) {
  std::array<std::vector<Ref<CartesianSeries>>, 4> piles;
  for (const Ref<Series>& member : members) {
    // A set never joins a pile of its parent. A series that is not piled loses its place, so it is
    // summed in full when it is stacked again.
    auto* series = dynamic_cast<CartesianSeries*>(member.get());
    if (auto* set = dynamic_cast<StackedSeries*>(series))
      stack(set->members(), set->type());
    else if (series && isStacking(type) && stacksOf(*series) != Stacks::Never)
      piles[size_t(series->stacks())].emplace_back(series);
    else if (series)
      series->plotted().setStackPlace({});
  }
  for (const auto& pile : piles) pileUp(pile, type == StackType::Percent);
}

}  // namespace sarvik
