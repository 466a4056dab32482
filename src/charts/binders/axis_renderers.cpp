/*
 * Adds, removes and places the axis renderers of a flat chart. Each change copies the chart's list
 * for one direction, edits the copy and sets it as a new list. The side of a renderer follows from
 * its index, so indexes and placements have to be brought in line after a removal. The axis is
 * attached by a binding, which removal has to undo.
 */
#include "charts/binders/axis_renderers.h"

#include "charts/axes/kv_axis_renderers.h"
#include "charts/axes/kv_category_axis.h"
#include "core/list_of.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "toolkit/charts/axes/date_time_axis.h"

namespace sarvik {

namespace {

QString placementAt(size_t index, Dimension dimension) {
  // Even indexes take the near side: vertical renderers 0, 1 and 2 go left, right and left.
  if (dimension == Dimension::Vertical) return index % 2 ? QStringLiteral("right") : QStringLiteral("left");
  return index % 2 ? QStringLiteral("top") : QStringLiteral("bottom");
}

void setAxisRenderers(CartesianChart& chart, Dimension dimension,
                      const std::vector<Ref<AxisRenderer>>& renderers) {
  const auto list = listOf(renderers);
  if (dimension == Dimension::Vertical)
    chart.setVerticalAxisRenderers(list);
  else
    chart.setHorizontalAxisRenderers(list);
}

void overrideStyles(AxisRenderer& renderer) {
  // The rule is looked up by a fixed name, so renderers of category axes get these styles too.
  // Without the rule or its entry nothing is set.
  const StyleDeclaration* declared = StyleSheet::instance().find(QStringLiteral("KvAxisRenderer"));
  const Ref<Object> styles = declared ? declared->getStyle("stylesToOverride"_n).object() : nullptr;
  if (!styles) return;
  for (Name style : styles->keys()) renderer.setStyle(style, styles->get(style));
}

}  // namespace

std::vector<Ref<AxisRenderer>> axisRenderersOf(const ChartBase* chart, Dimension dimension) {
  std::vector<Ref<AxisRenderer>> renderers;
  // No chart, or one that is not flat, gives an empty list.
  const auto* flat = dynamic_cast<const CartesianChart*>(chart);
  if (!flat) return renderers;
  for (const Value& entry :
       dimension == Dimension::Vertical ? *flat->verticalAxisRenderers() : *flat->horizontalAxisRenderers())
    if (auto* renderer = entry.as<AxisRenderer>()) renderers.emplace_back(renderer);
  return renderers;
}

void createAxisRenderer(CartesianChart& chart, Axis& axis, Dimension dimension) {
  std::vector<Ref<AxisRenderer>> renderers = axisRenderersOf(&chart, dimension);
  const Ref<AxisRenderer> renderer = dynamic_cast<KvCategoryAxis*>(&axis)
                                         ? Ref<AxisRenderer>(make<KvCategoryAxisRenderer>())
                                         : Ref<AxisRenderer>(make<KvAxisRenderer>());
  // The size before adding is the index that the new renderer will have.
  renderer->setPlacement(placementAt(renderers.size(), dimension));
  // Bound rather than set, so that `removeAxisRenderer` can release the axis by unbinding the same
  // property.
  KVMLBindingUtils::bindProperty(renderer, "axis"_n, &axis);
  overrideStyles(*renderer);
  renderers.push_back(renderer);
  setAxisRenderers(chart, dimension, renderers);
}

void removeAxisRenderer(CartesianChart& chart, const Axis* axis, Dimension dimension) {
  std::vector<Ref<AxisRenderer>> renderers = axisRenderersOf(&chart, dimension);
  const auto found =
      std::ranges::find(renderers, axis, [](const auto& renderer) { return renderer->axis(); });
  // An axis that no renderer of this direction shows leaves the chart untouched.
  if (found == renderers.end()) return;
  KVMLBindingUtils::unbindProperty(*found, "axis"_n);
  renderers.erase(found);
  setAxisRenderers(chart, dimension, renderers);
  // Those behind the gap move up by one and change sides. Taking the first of left, right, left
  // leaves two that stood right and left and now become left and right.
  for (size_t i = 0; i < renderers.size(); ++i) renderers[i]->setPlacement(placementAt(i, dimension));
}

void putTimeAxisOnFarSide(const ChartBase* chart, Dimension dimension) {
  const std::vector<Ref<AxisRenderer>> renderers = axisRenderersOf(chart, dimension);
  if (renderers.size() != 2) return;
  for (size_t i : {0, 1}) {
    // Only the placements are exchanged, the list keeps its order. The first time axis found
    // decides, so of two time axes the first one goes to the far side.
    if (!dynamic_cast<DateTimeAxis*>(renderers[i]->axis())) continue;
    renderers[i]->setPlacement(placementAt(1, dimension));
    renderers[1 - i]->setPlacement(placementAt(0, dimension));
    return;
  }
}

}  // namespace sarvik
