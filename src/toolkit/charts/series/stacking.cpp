#include "toolkit/charts/series/stacking.h"

#include <unordered_map>

#include "toolkit/charts/series/stacked_series.h"

namespace sarvik {

namespace {

using Stacks = CartesianSeries::Stacks;

Stacks stacksOf(const Series& series) {
  auto* placed = dynamic_cast<const CartesianSeries*>(&series);
  return placed && placed->visible() ? placed->stacks() : Stacks::Never;
}

bool isStacking(StackType type) {
  return type == StackType::Stacked || type == StackType::Percent;
}

// What is positive grows upwards from 0, what is negative downwards.
void pileUp(const std::vector<Ref<CartesianSeries>>& pile, bool inPercent) {
  struct Sums {
    double above = 0, below = 0, total = 0;
  };
  std::unordered_map<double, Sums> sums;
  for (const Ref<CartesianSeries>& series : pile) {
    const PlottedData& data = series->plotted();
    for (size_t i = 0; inPercent && i < data.size(); ++i)
      if (!std::isnan(data.values()[i])) sums[data.keys()[i]].total += std::abs(data.values()[i]);
  }
  for (const Ref<CartesianSeries>& series : pile) {
    PlottedData& data = series->plotted();
    std::vector<double> bottoms(data.size(), unset), tops(data.size(), unset);
    for (size_t i = 0; i < data.size(); ++i) {
      double value = data.values()[i];
      if (std::isnan(value)) continue;
      Sums& sum = sums[data.keys()[i]];
      if (inPercent && sum.total > 0) value = value / sum.total * 100;
      double& end = value < 0 ? sum.below : sum.above;
      bottoms[i] = end;
      tops[i] = end += value;
    }
    data.setStack(std::move(bottoms), std::move(tops));
  }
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
  return {whole.offset + (rank - (count - 1) / 2.0) * width, width};
}

void stack(const std::vector<Ref<Series>>& members, StackType type) {
  std::array<std::vector<Ref<CartesianSeries>>, 4> piles;
  for (const Ref<Series>& member : members) {
    auto* series = dynamic_cast<CartesianSeries*>(member.get());
    if (auto* set = dynamic_cast<StackedSeries*>(series))
      stack(set->members(), set->type());
    else if (series && isStacking(type) && stacksOf(*series) != Stacks::Never)
      piles[size_t(series->stacks())].emplace_back(series);
    else if (series)
      series->plotted().setStack({}, {});
  }
  for (const auto& pile : piles) pileUp(pile, type == StackType::Percent);
}

}  // namespace sarvik
