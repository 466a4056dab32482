#include "dialogs/menus/chart_menu_builder.h"

#include "canvas/wrapper/component_container.h"
#include "charts/binders/bound_series.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/walks/parent_search.h"
#include "dialogs/ranges/date_range_options.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/contracts/while_alive.h"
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

void addRange(MenuItems& items, const QString& label, Object* target) {
  items.add(label, {}, whileAlive(target, [target] { make<SarvikDateRangeOptions>(target)->show(); }))
      .setIdx("timeRange");
}

void addCommit(MenuItems& items, const QString& label, const QString& command, Object& target) {
  items.add(label, command, whileAlive(&target, [&target, command] {
              PropertyInspectorAdapter::instance().validateAndCommitProperty(&target, command, 0);
            }));
}

MenuItems createSarvikValueSubMenu(SarvikValue& value, const ChartBase& chart) {
  MenuItems items;
  addRange(items, "Date Range", &value);
  const WeakRef<SarvikComponentContainer> wrapper = dynamic_cast<SarvikComponentContainer*>(chart.parent());
  items.add("Delete", "deleteSarvikValue", whileAlive(&value, [&value, wrapper] {
              if (wrapper) Ref(wrapper.get())->removeDataSeries(&value);
            }));
  return items;
}

MenuItems createSeriesSubMenu(Series& series, const ChartBase& chart) {
  const BindingHandle* binding = SarvikBindingUtils::getBindingDescriptor(&series, "dataProvider"_n);
  if (!binding) binding = SarvikBindingUtils::getBindingDescriptor(&chart, "dataProvider"_n);
  Ref<Object> source = binding ? binding->source() : nullptr;
  MenuItems items;
  if (dynamic_cast<SarvikValueSeries*>(source.get())) {
    addRange(items, "Date Range", &series);
    addCommit(items, "Delete Series", "deleteSeries", series);
    return items;
  }
  if (const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(source.get()))
    source = wrapper->sarvikDataProviders();
  if (!isList(source)) return items;
  for (const Value& candidate : itemsOf(source))
    if (auto* value = candidate.as<SarvikValue>())
      items.addSubmenu(value->displayName(), createSarvikValueSubMenu(*value, chart));
  return items;
}

}  // namespace

void ChartMenuBuilder::createMenuDataProvider(MenuItems& items, Component& target) const {
  ContextMenuBuilderBase::createMenuDataProvider(items, target);
  auto* chart = dynamic_cast<ChartBase*>(&target);
  const std::vector<Ref<Series>> all = chart ? chart->allSeries() : std::vector<Ref<Series>>();
  if (all.empty()) return;
  // The categories of a single series have an order too.
  if (all.size() > 1 || isChartOfKind<BarChart, ColumnChart, BarChart3D, ColumnChart3D>(*chart)) {
    items.addSeparator();
    addCommit(items, "Reorder Series", "reorderSeries", *chart);
  }
  addRange(items, "Date Range (All Series)", findParentOfType<SarvikComponentContainer>(chart));
  items.addSeparator();
  const bool isPolar = isChartOfKind<PieChart, RadarChart>(*chart);
  for (const Ref<Series>& series : all)
    items.addSubmenu(isPolar ? "Series" : series->displayName(), createSeriesSubMenu(*series, *chart));
}

}  // namespace sarvik
