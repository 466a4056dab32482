/*
 * Connects double clicks on chart items with the drill-down into a given chart class.
 */
#include "charts/widgets/chart_widget.h"

#include "charts/drill_down/drill_down.h"

namespace sarvik {

void drillDownOnDoubleClick(ChartBase& chart, const ClassInfo& opened) {
  chart.setDoubleClickEnabled(true);
  // Both references are kept by the listener, so the class info must live as long as it does.
  const auto open = [&chart, &opened](Event& event) {
    const auto* click = dynamic_cast<ChartItemEvent*>(&event);
    if (click && click->hitData()) chartDrillDown(chart, click->hitData()->item(), opened, click->altKey());
  };
  chart.addEventListener("itemDoubleClick"_n, Listener(&chart, open));
}

}  // namespace sarvik
