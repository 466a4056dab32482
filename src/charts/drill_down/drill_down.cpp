/*
 * Breaks the value behind a chart's item into parts shown in a docked tab, and swaps a chart for a
 * table of its data. chartDrillDown() finds the value and asks its host for the parts; the
 * callback passes them to openParts(), which builds the widget and docks it. makeDataGridClick()
 * needs no request: it picks a table class and leaves the exchange to the container around the
 * chart.
 */
#include "charts/drill_down/drill_down.h"

#include "canvas/wrapper/component_container.h"
#include "dashboard/walks/parent_search.h"
#include "docking/dragging/dock_manager.h"
#include "live/contracts/api.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "runtime/objects/list_items.h"
#include "tables/grids/kv_value_list.h"
#include "tables/histories/kv_history_table.h"

namespace sarvik {

// The chart's direct parent must be a component container, since the new tab is docked beside it.
// An empty list of parts, or a widget class that is no Component, opens nothing.
static void openParts(Component& chart, const ObservableList& parts, const ClassInfo& widget,
                      const QString& label, bool inPlace) {
  const Ref<SarvikComponentContainer> tab = dynamic_cast<SarvikComponentContainer*>(chart.parent());
  const Ref<Component> content = dynamic_cast<Component*>(widget.create().get());
  if (parts.length() == 0 || !tab || !content) return;
  const auto wrapper = make<SarvikComponentContainer>();
  for (Component* component : {static_cast<Component*>(wrapper), content.get()}) {
    component->setPercentWidth(100);
    component->setPercentHeight(100);
  }
  wrapper->addChild(content);
  // The new tab is placed relative to the old one, so the old one can go only afterwards. If
  // docking fails, the old tab stays and nothing is bound.
  if (!DockManager::addSiblingTab(*tab, *wrapper, label)) return;
  if (inPlace) DockManager::removeSiblingTab(*tab);
  for (const Value& value : parts.toArray()) wrapper->addSarvikValueBinding(value.object());
}

void chartDrillDown(Component& chart, const Value& item, const ClassInfo& widget, bool inPlace) {
  const auto* sample = item.as<SarvikTimeValuePair>();
  // A sample stands for its whole series, so it is the series that is broken apart.
  const Ref<SarvikValue> value = sample ? sample->sarvikValueSeries() : item.as<SarvikValue>();
  if (!value || !value->dataDefinition()) return;
  const QString label = value->formatedFullName() + QStringLiteral(" Break-apart");
  // The chart is held weakly: if it is gone when the parts arrive, nothing opens. `widget` is
  // captured by reference and must outlive the request.
  const auto open = [chart = WeakRef<Component>(&chart), &widget, label,
                     inPlace](const Ref<ObservableList>& parts) {
    if (const Ref<Component> place = chart.get(); place && parts)
      openParts(*place, *parts, widget, label, inPlace);
  };
  SarvikAPI::getInstance(value->dataDefinition()->actualHost())->getDrillDownData(open, *value);
}

void makeDataGridClick(Component& chart) {
  auto* container = findParentOfType<ISarvikComponentContainer>(&chart);
  const Ref<ObservableList> data = container ? container->sarvikDataProviders() : nullptr;
  if (itemCount(data) == 0) return;
  // The first item decides for the whole list.
  const bool isHistory = data->getItemAt(0).as<SarvikValueSeries>();
  const ClassInfo& table = isHistory ? KvHistoryTable::staticClass() : KvValueList::staticClass();
  container->replaceChart(table.qualifiedName(), false, QStringLiteral(" - History Table"));
}

}  // namespace sarvik
