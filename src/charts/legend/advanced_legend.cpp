/*
 * Lets the items of a legend switch and highlight what they stand for: a series of a chart or a
 * needle of a gauge. A series is hidden through its alpha and a needle through its visibility, and
 * items read that state back rather than keep a copy. Clicks go to KvLegendItem::toggle(), while
 * hovering goes through highlight(), which finds the chart by way of the enclosing KvLegend.
 */
#include "charts/legend/advanced_legend.h"

#include "charts/legend/kv_legend.h"
#include "dashboard/walks/parent_search.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/value.h"
#include "runtime/objects/members.h"

namespace sarvik {

KV_REGISTER(KvLegendItem, LegendItem, "com.tolvane.sarvik.components.chartHelpers");
KV_REGISTER(AdvancedLegend, Legend, "com.tolvane.sarvik.components.chartHelpers");

static bool isHiddenSeries(const Component& series) {
  // Well below the 0.25 of a dimmed series, so dimming is never taken for hiding.
  return series.alpha() < 0.01;
}

void KvLegendItem::setLegendData(const Value& entry) {
  // The base takes the entry first, since showState() looks up the needle in it. An item made anew
  // for a hidden series is thus pale from the start.
  LegendItem::setLegendData(entry);
  showState();
}

Node* KvLegendItem::needle() const {
  return dynamic_cast<Node*>(memberOf(legendData().object(), "renderer"_n).get());
}

void KvLegendItem::toggle() {
  // An item with a source switches the series, and a gauge's entry its needle.
  if (const Ref<Component> series = source().get()) series->setAlpha(isHiddenSeries(*series) ? 1 : 0);
  if (const Ref<Node> shown = needle()) shown->setVisible(!shown->visible());
  showState();
}

void KvLegendItem::showState() {
  const bool isHidden = (source() && isHiddenSeries(*source())) || (needle() && !needle()->visible());
  setAlpha(isHidden ? 0.5 : 1);
}

AdvancedLegend::AdvancedLegend() {
  addEventListener("itemClick"_n, {this, &AdvancedLegend::clicked});
  addEventListener("itemMouseOver"_n, {this, &AdvancedLegend::entered});
  addEventListener("itemMouseOut"_n, {this, &AdvancedLegend::left});
}

void AdvancedLegend::clicked(LegendMouseEvent& event) {
  if (auto* item = dynamic_cast<KvLegendItem*>(event.item())) item->toggle();
}

static const SarvikValue* pointOf(const KvLegendItem& item) {
  // A gauge's entry carries its value itself. For a series the value is the source of the binding
  // on its `dataProvider`; without such a binding there is no point and the tooltip is left alone.
  if (!item.source())
    return dynamic_cast<SarvikValue*>(memberOf(item.legendData().object(), "legendData"_n).get());
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(item.source(), "dataProvider"_n);
  return binding ? dynamic_cast<SarvikValue*>(binding->source()) : nullptr;
}

void AdvancedLegend::entered(LegendMouseEvent& event) {
  auto* item = dynamic_cast<KvLegendItem*>(event.item());
  if (!item) return;
  highlight(item);
  if (const SarvikValue* point = pointOf(*item)) item->setToolTip(point->path());
}

void AdvancedLegend::highlight(const KvLegendItem* item) {
  // Without an item this is 1, so the same loops undo the dimming.
  const double others = item ? 0.25 : 1;
  const auto* bar = findParentOfType<KvLegend>(this);
  if (!bar) return;
  if (bar->chart()) {
    // Hidden series are skipped: an alpha of 0.25 or 1 would make them visible again.
    for (const Ref<Series>& series : bar->chart()->allSeries())
      if (!isHiddenSeries(*series)) series->setAlpha(item && item->source() == series.get() ? 1 : others);
    return;
  }
  // An entry without a needle has nothing to bring out, so the others are not dimmed for it.
  if (item && !item->needle()) return;
  // Walks a copy, so a change to the items meanwhile can't upset the loop. The cast holds because
  // createItem() makes nothing but KvLegendItem.
  for (const Ref<LegendItem>& each : std::vector(items()))
    if (Node* needle = static_cast<KvLegendItem&>(*each).needle())
      needle->setAlpha(each.get() == item ? 1 : others);
}

}  // namespace sarvik
