/*
 * Connects axes with the charts that draw them. The two visible renderers pass the `parent` link
 * on whenever their axis changes, and that link is how an axis finds its chart later. Tooltips of
 * categories take the opposite way, from the label under the pointer up to its renderer and on to
 * the axis and its categories. The invisible renderer is hidden, has no size and draws nothing.
 */
#include "charts/axes/kv_axis_renderers.h"

#include "charts/axes/kv_category_axis.h"
#include "charts/categories/chart_category_vo.h"
#include "core/class_info.h"
#include "dashboard/walks/parent_search.h"
#include "runtime/objects/list_items.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/visibility.h"

namespace sarvik {

// Documents carry "vertical", but the chart decides it.
static constexpr auto addVerticalFlag = [](auto& builder) {
  builder.property("vertical", &AxisRenderer::vertical, [](AxisRenderer&, const Value&) {}).transient();
};

KV_REGISTER(KvAxisRenderer, AxisRenderer, "com.tolvane.sarvik.components.uiHelpers")
    .element("uiHelpers", "KvAxisRenderer")
    .include(addVerticalFlag)
    .property("showTicks", &KvAxisRenderer::showTicks, &KvAxisRenderer::setShowTicks)
    .bindingOnly()
    .method("getChart", &KvAxisRenderer::getChart);

KV_REGISTER(KvCategoryAxisRenderer, AxisRenderer, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvCategoryAxisRenderer")
    .include(addVerticalFlag);

KV_REGISTER(InvisibleAxisRenderer, AxisRenderer, "com.tolvane.sarvik.components.chartHelpers")
    .style("tickPlacement", StyleType::Text, "none")
    .style("minorTickPlacement", StyleType::Text, "none")
    .style("showLabels", StyleType::Boolean, false)
    .style("showLine", StyleType::Boolean, false);

bool KvAxisRenderer::showTicks() const {
  // Without a written switch the answer is worked out anew at each call, so it follows the chart's
  // lists when renderers are added, removed or reordered. A second vertical renderer gives false
  // until it is the first.
  if (showTicksValue_ != SHOW_TICKS_DEFAULT) return showTicksValue_ == SHOW_TICKS_TRUE;
  const auto* holder = dynamic_cast<CartesianChart*>(chart());
  return holder && (itemAt(holder->verticalAxisRenderers(), 0).object() == this ||
                    itemAt(holder->horizontalAxisRenderers(), 0).object() == this);
}

void KvAxisRenderer::setAxis(Axis* axis) {
  // The reference keeps the old axis alive while the base class lets go of it, as `passAxis` still
  // has to clear its parent.
  const Ref<Axis> old = this->axis();
  AxisRenderer::setAxis(axis);
  passAxis(*this, old, axis);
}

KvCategoryAxisRenderer::KvCategoryAxisRenderer() {
  showCategoryToolTips(*this);
}

void KvCategoryAxisRenderer::setAxis(Axis* axis) {
  const Ref<Axis> old = this->axis();
  AxisRenderer::setAxis(axis);
  passAxis(*this, old, axis);
  // An axis that never got categories starts with an empty list. Giving it one sets
  // `userDataProviderSet`, so this happens once for an axis, and categories given before are kept.
  if (auto* categories = dynamic_cast<KvCategoryAxis*>(axis);
      categories && !categories->userDataProviderSet())
    categories->setDataProvider(make<ObservableList>());
}

InvisibleAxisRenderer::InvisibleAxisRenderer() {
  setShown(*this, false);
  setWidth(0);
  setHeight(0);
}

static void giveCategoryToolTip(Event& event) {
  auto* label = findParentOfType<ChartLabel>(event.target());
  const auto* renderer = label ? dynamic_cast<AxisRenderer*>(label->parent()) : nullptr;
  const auto* axis = renderer ? dynamic_cast<CategoryAxis*>(renderer->axis()) : nullptr;
  if (!axis) return;
  // Categories are matched by the text shown: of two with the same display name the first gives
  // its tooltip, and a label showing another text keeps what it had.
  for (const Value& item : itemsOf(axis->categories()))
    if (const auto* category = item.as<ChartCategoryVO>();
        category && category->displayName() == label->text())
      return label->setToolTip(category->tooltip());
}

void showCategoryToolTips(Component& holder) {
  // One listener on the component serves its labels, those made later included, since the label is
  // looked up from the event's target.
  holder.addEventListener("mouseOver"_n, Listener(nullptr, giveCategoryToolTip));
}

}  // namespace sarvik
