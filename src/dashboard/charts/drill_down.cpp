/*
 * Opens the parts of a chart item's value in a tab of their own, and swaps a chart for a table of
 * its data. chartDrillDown() asks the installed services for the parts and passes a callback; once
 * they arrive, openParts() builds the new tab and binds them. Until setDrillDownServices() has
 * been called with services, a drill-down does nothing.
 */
#include "dashboard/charts/drill_down.h"

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/walks/parent_search.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "runtime/objects/list_items.h"
#include "toolkit/container.h"

namespace sarvik {

static std::unique_ptr<DrillDownServices>& installedServices() {
  static std::unique_ptr<DrillDownServices> services;
  return services;
}

void setDrillDownServices(std::unique_ptr<DrillDownServices> services) {
  installedServices() = std::move(services);
}

static void openParts(Component& chart, const ObservableList& parts, const ClassInfo& widget,
                      const QString& label, bool inPlace) {
  auto* tab = dynamic_cast<Container*>(chart.parent());
  if (parts.length() == 0 || !dynamic_cast<ISarvikComponentContainer*>(tab)) return;
  // The new container has the class of the chart's own tab, so it can take bindings just as that
  // tab does.
  const Ref<Object> made = tab->classInfo().create(), content = widget.create();
  const Ref<Container> container = dynamic_cast<Container*>(made.get());
  for (auto* component : {static_cast<Component*>(container), dynamic_cast<Component*>(content.get())}) {
    component->setPercentWidth(100);
    component->setPercentHeight(100);
  }
  container->addChild(dynamic_cast<Component*>(content.get()));
  if (!installedServices()->addSiblingTab(*tab, container, label)) return;
  // The old tab goes last, since the new one is placed beside it. If adding is refused, the old
  // tab stays and nothing is bound.
  if (inPlace) installedServices()->removeSiblingTab(*tab);
  for (const Value& value : parts.toArray())
    dynamic_cast<ISarvikComponentContainer&>(*made).addSarvikValueBinding(value.object());
}

void chartDrillDown(Component& chart, const Value& item, const ClassInfo& widget, bool inPlace) {
  const auto* sample = item.as<SarvikTimeValuePair>();
  const Ref<SarvikValue> value = sample ? sample->sarvikValueSeries() : item.as<SarvikValue>();
  if (!value || !installedServices()) return;
  const QString label = value->formatedFullName() + QStringLiteral(" Break-apart");
  // The reply may come late or never, so the chart is held weakly and a reply for a vanished chart
  // is dropped. The widget's class is held by reference and must outlive the request.
  const auto open = [chart = WeakRef<Component>(&chart), &widget, label,
                     inPlace](const Ref<ObservableList>& parts) {
    if (const Ref<Component> place = chart.get(); place && parts)
      openParts(*place, *parts, widget, label, inPlace);
  };
  installedServices()->getDrillDownData(value, open);
}

void makeDataGridClick(Component& chart) {
  auto* container = findParentOfType<ISarvikComponentContainer>(&chart);
  const Ref<ObservableList> data = container ? container->sarvikDataProviders() : nullptr;
  if (itemCount(data) == 0) return;
  // The first item alone decides which table is shown.
  const bool isHistory = data->getItemAt(0).as<SarvikValueSeries>();
  container->replaceChart(isHistory ? QStringLiteral("KvHistoryTable") : QStringLiteral("KvValueList"), false,
                          QStringLiteral(" - History Table"));
}

}  // namespace sarvik
