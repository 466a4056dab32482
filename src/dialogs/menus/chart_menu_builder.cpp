/*
 * Builds the context menu of a chart and carries out its commands. After the inherited entries
 * come reordering, a date range for the whole chart and a submenu for each series, whose content
 * depends on what the series is bound to. An entry carries its target and either an id or an idx,
 * and executeMenuCommand decides by these, so the names used on both sides must agree.
 */
#include "dialogs/menus/chart_menu_builder.h"

#include "canvas/wrapper/component_container.h"
#include "charts/binders/bound_series.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/walks/parent_search.h"
#include "dialogs/ranges/date_range_options.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "runtime/objects/list_items.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/radar/radar_chart.h"
#include "toolkit/charts/space/cartesian_chart_3d.h"

namespace sarvik {

KV_REGISTER(ChartMenuBuilder, ContextMenuBuilderBase, "").feature(BuildsMenu{MxContextMenu::Chart});

namespace {

template <class... Kinds>
bool isChartOfKind(const ChartBase& chart) {
  return (dynamic_cast<const Kinds*>(&chart) || ...);
}

void addRange(MenuItems& items, const QString& label, Object& target) {
  // Range entries have an empty id and are recognized by their idx alone.
  items.add(label, {}, &target).setIdx("timeRange");
}

// That of a chart is for all the data of its wrapper.
void showRangeDialog(Object& target) {
  auto* chart = dynamic_cast<ChartBase*>(&target);
  // A series or a single value is passed on as it is, so the dialog then concerns just that one.
  make<SarvikDateRangeOptions>(chart ? findParentOfType<SarvikComponentContainer>(chart) : &target)->show();
}

void deleteSarvikValue(const MenuItemData& entry) {
  // The entry's target is the value to delete and its own value is the chart. The wrapper must be
  // the chart's direct parent; otherwise nothing is removed.
  const auto* chart = entry.value().as<ChartBase>();
  const Ref<SarvikComponentContainer> wrapper =
      chart ? dynamic_cast<SarvikComponentContainer*>(chart->parent()) : nullptr;
  if (wrapper) wrapper->removeDataSeries(entry.target().get());
}

MenuItems createSarvikValueSubMenu(SarvikValue& value, ChartBase& chart) {
  MenuItems items;
  addRange(items, "Date Range", value);
  items.add("Delete", "deleteSarvikValue", &value).setValue(&chart);
  return items;
}

MenuItems createSeriesSubMenu(Series& series, ChartBase& chart) {
  const BindingHandle* binding = SarvikBindingUtils::getBindingDescriptor(&series, "dataProvider"_n);
  // The series' own binding wins over the chart's. When series share the chart's binding, the same
  // values are listed under each of them.
  if (!binding) binding = SarvikBindingUtils::getBindingDescriptor(&chart, "dataProvider"_n);
  Ref<Object> source = binding ? binding->source() : nullptr;
  MenuItems items;
  // Here the source is one value series, so the entries act on the chart series itself. The other
  // sources lead to a list, with a submenu for each value in it.
  if (dynamic_cast<SarvikValueSeries*>(source.get())) {
    addRange(items, "Date Range", series);
    items.add("Delete Series", "deleteSeries", &series);
    return items;
  }
  if (const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(source.get()))
    source = wrapper->sarvikDataProviders();
  if (!isList(source)) return items;
  for (const Value& candidate : itemsOf(source))
    if (auto* value = candidate.as<SarvikValue>())
      items.createSubmenuItem(value->displayName(), createSarvikValueSubMenu(*value, chart));
  return items;
}

void appendSeriesMenu(ChartBase& chart, MenuItems& items) {
  addRange(items, "Date Range (All Series)", chart);
  items.addSeparator();
  // Series of pie and radar charts are all labelled "Series", whatever their display names.
  const bool isPolar = isChartOfKind<PieChart, RadarChart>(chart);
  for (const Ref<Series>& series : chart.allSeries())
    items.createSubmenuItem(isPolar ? "Series" : series->displayName(), createSeriesSubMenu(*series, chart));
}

}  // namespace

void ChartMenuBuilder::createMenuDataProvider(MenuItems& items, Component& target) const {
  ContextMenuBuilderBase::createMenuDataProvider(items, target);
  auto* chart = dynamic_cast<ChartBase*>(&target);
  const std::vector<Ref<Series>> all = chart ? chart->allSeries() : std::vector<Ref<Series>>();
  // Also covers a target that is no chart, so `chart` is not null below.
  if (all.empty()) return;
  // The categories of a single series have an order too.
  if (all.size() > 1 || isChartOfKind<BarChart, ColumnChart, BarChart3D, ColumnChart3D>(*chart)) {
    items.addSeparator();
    items.add("Reorder Series", "reorderSeries", chart);
  }
  appendSeriesMenu(*chart, items);
}

bool ChartMenuBuilder::executeMenuCommand(const MenuItemData& entry) const {
  const Ref<Object> target = entry.target().get();
  // The entry does not keep its target alive; it may have gone while the menu was open.
  if (!target) return false;
  if (entry.id() == u"reorderSeries" || entry.id() == u"deleteSeries")
    PropertyInspectorAdapter::instance().validateAndCommitProperty(target, entry.id(), 0);
  else if (entry.id() == u"deleteSarvikValue")
    deleteSarvikValue(entry);
  else if (!entry.idx().isEmpty())
    showRangeDialog(*target);
  else
    return ContextMenuBuilderBase::executeMenuCommand(entry);
  return true;
}

}  // namespace sarvik
