/*
 * Builds the drag image from the selection of the owning chart. The base class adds a copy of each
 * selected item's renderer, and the line version then adds a picture of the series that holds the
 * selected item.
 */
#include "charts/renderers/drag_proxies.h"

#include "core/class_info.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/images/bitmap.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

KV_REGISTER(KvChartItemDragProxy, Component, "com.tolvane.sarvik.components.chartHelpers");
KV_REGISTER(LineChartDragProxy, KvChartItemDragProxy, "com.tolvane.sarvik.components.chartHelpers");

void KvChartItemDragProxy::createChildren() {
  Component::createChildren();
  const auto* chart = dynamic_cast<ChartBase*>(owner());
  if (!chart) return;
  // Walks a copy of the list, so a change of the selection meanwhile cannot upset the loop.
  for (const Ref<ChartItem>& item : std::vector(chart->selectedChartItems())) {
    const Ref<Component> copy = item->element() ? item->element()->copyItemRenderer(*item->clone()) : nullptr;
    if (!copy) return;
    addChrome(copy);
  }
}

// The image must reach the far edge of its parts: one at x 30 that is 20 wide needs a width of 50.
void KvChartItemDragProxy::measure() {
  Component::measure();
  for (const Ref<Node>& part : children().above)
    raiseMeasured(part->x() + part->width(), part->y() + part->height());
}

void LineChartDragProxy::createChildren() {
  KvChartItemDragProxy::createChildren();
  const auto* chart = dynamic_cast<ChartBase*>(owner());
  const Series* series =
      chart && chart->selectedChartItem() ? chart->selectedChartItem()->element() : nullptr;
  if (!series || series->ownSize().isEmpty()) return;
  addChrome(make<Bitmap>(make<ImageData>(renderToImage(*series, series->ownSize().toSize()))));
}

}  // namespace sarvik
