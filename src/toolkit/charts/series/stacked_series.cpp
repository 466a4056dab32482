/*
 * Makes a set of series act as one series of its chart: the data, the axes and the slot that the
 * set gets are handed down to its members, and drawing renders the visible ones at the set's own
 * size. A newly assigned list is first turned into parts, then given the data, and only then is
 * the chart asked to update.
 */
#include "toolkit/charts/series/stacked_series.h"

#include "core/class_info.h"
#include "toolkit/charts/base/chart_base.h"

namespace sarvik {

KV_REGISTER(StackedSeries, CartesianSeries, "mx.charts.chartClasses")
    .property("series", &StackedSeries::series, &StackedSeries::setSeries)
    .everyWrite()
    .method("invalidateStacking", &StackedSeries::invalidateStacking);
KV_REGISTER(ColumnSet, StackedSeries, "mx.charts.series").element("mx", "ColumnSet");
KV_REGISTER(BarSet, StackedSeries, "mx.charts.series").element("mx", "BarSet");
KV_REGISTER(AreaSet, StackedSeries, "mx.charts.series");

void StackedSeries::setSeries(const Ref<List>& series) {
  // Keeps the set alive to the last line, whatever the calls below let go of.
  const Ref<Series> self = this;
  const Ref<List> old = std::exchange(series_, series ? series : make<List>());
  members_ = replaceParts(*this, members_, series_);
  dataChanged();
  invalidateStacking();
  announce("series"_n, old, series_);
}

std::vector<Ref<Series>> StackedSeries::members() const {
  std::vector<Ref<Series>> members = members_;
  // A member that has since got another parent is left alone, though members_ still holds it.
  std::erase_if(members, [this](const Ref<Series>& member) { return member->parent() != this; });
  return members;
}

void StackedSeries::invalidateStacking() {
  if (ChartBase* holder = chart()) holder->updateSeries();
}

void StackedSeries::dataChanged() {
  for (const Ref<Series>& member : members()) member->join(data());
}

void StackedSeries::resolveAxes() {
  CartesianSeries::resolveAxes();
  for (const Ref<Series>& member : members())
    if (auto* placed = dynamic_cast<CartesianSeries*>(member.get())) placed->resolveAxes();
}

void StackedSeries::setSlot(Slot slot) {
  CartesianSeries::setSlot(slot);
  // The whole list goes along, since a member's place depends on how many stand beside it.
  const std::vector<Ref<Series>> all = members();
  for (const Ref<Series>& member : all)
    if (auto* placed = dynamic_cast<CartesianSeries*>(member.get()))
      placed->setSlot(slotOf(*member, all, type_, slot));
}

void StackedSeries::draw() {
  for (const Ref<Series>& member : members())
    if (member->visible()) member->render(ownSize());
}

}  // namespace sarvik
