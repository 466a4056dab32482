/*
 * Prepares the groups from which a series draws its items and finds the child renderers placed in
 * them. A group made from the initial markup is given one data item of its series, and its
 * properties are then updated from that item's row and from the component container above the
 * series.
 */
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/repeaters/item_renderers.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "charts/series/kv_series.h"
#include "dashboard/walks/parent_search.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

Ref<Object> CartesianChartBinder::generateDefaultItemRenderer(Series& series) {
  const Ref<Object> made = ModelContainerUtil::getInitialItemRenderer(nullptr, {});
  auto& group = dynamic_cast<KvScalableAbsoluteLayoutPanel&>(*made);
  group.setHorizontalScrollPolicy(QStringLiteral("off"));
  group.setVerticalScrollPolicy(QStringLiteral("off"));
  updateItemRendererProperties(group, series);
  return made;
}

Ref<List> CartesianChartBinder::getItemChildRenderers(const Series& series) {
  const auto* custom = dynamic_cast<const ISeriesRenderers*>(&series);
  if (!custom || custom->itemRendererType() != u"custom") return nullptr;
  const auto found = make<List>();
  const auto take = [&found](Node* node) {
    if (dynamic_cast<IRepeaterChildRenderer*>(node)) found->add(node);
  };
  // A plain container is opened one level deep and its direct children are tested. One that is
  // itself a child renderer is taken whole, without its children.
  for (const Ref<Component>& renderer : series.itemRenderers()) {
    const auto* holder = dynamic_cast<Container*>(renderer.get());
    if (!holder || dynamic_cast<const IRepeaterChildRenderer*>(holder))
      take(renderer);
    else
      for (int i = 0; i < holder->numChildren(); ++i) take(holder->getChildAt(i));
  }
  return found->size() > 0 ? found : nullptr;
}

void CartesianChartBinder::updateItemRendererProperties(IRepeaterChildRenderer& renderer, Series& series,
                                                        int index) {
  const auto rows = make<ObservableList>();
  // With no item at the index the group gets no new data, and its properties are updated against
  // an empty list of rows.
  if (const Value shown = itemAt(series.dataProvider().object(), index); !shown.isUndefined()) {
    const auto item = make<ChartItem>();
    item->setElement(&series);
    item->setItem(shown);
    item->setIndex(index);
    renderer.setData(item);
    // The row is what the renderer makes of its data, so it is read after setData().
    rows->addItem(renderer.repeaterChildData());
  }
  ModelContainerUtil::updateProperties(renderer, findParentOfType<ISarvikComponentContainer>(&series), rows);
}

}  // namespace sarvik
