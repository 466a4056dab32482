/*
 * Measures a tree by the rows that it has made, paints its indicators only outside the skinned
 * style, and adds a query to what is dragged. The width found at layout is kept together with the
 * view it was found for. After each display pass it is measured again, and a difference leads to
 * another pass.
 */
#include "trees/base/kv_skined_tree.h"

#include "live/nodes/tree_node.h"
#include "runtime/objects/object_copy.h"
#include "sheets/station/razorud_repeater_query.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/tree/kv_skined_tree_item_renderer.h"

namespace sarvik {

KV_REGISTER(KvSkinedTree, Tree, "com.tolvane.sarvik.components.skined")
    .member("dragSourceOverride")
    .transient();

KvSkinedTree::KvSkinedTree() {
  setItemRenderer(KvSkinedTreeItemRenderer::staticClass());
  setHorizontalScrollPolicy("auto");
}

double KvSkinedTree::measureWidthOfItems(int index, int count) {
  constexpr int fewItems = 9;
  // One to nine items are measured by the base class; the default count of 0 goes on to the rows.
  if ((count >= 1 && count <= fewItems) || useOldWithMeasuring())
    return Tree::measureWidthOfItems(index, count);
  double widest = 0;
  // A copy, so that the loop holds even if validating a cell changes the rows.
  for (const Ref<ListRow>& row : std::vector(rows()))
    if (const Ref<Component> cell = row->cell(0)) {
      // Without this the cell could still report the width of its former content.
      cell->validateNow();
      widest = std::max(widest, cell->measuredWidth());
    }
  if (widest > 0) return widest + number("paddingLeft"_n) + number("paddingRight"_n);
  return explicitWidth() > 0 ? explicitWidth() : Tree::measureWidthOfItems(itemCount());
}

// It grows only while the view stays: the scroll bar that a wide row calls for may cover that very row.
double KvSkinedTree::contentWidth() {
  const double width = rows().empty() || wordWrap() ? 0 : measureWidthOfItems();
  const View view{&items(), itemCount(), verticalScrollPosition(), height()};
  // In an unchanged view, 300 followed by 280 stays 300; once the tree is scrolled, resized or
  // given other items, 280 is taken. Otherwise the scroll bar could come and go without end.
  widthAtLayout_ = std::exchange(viewAtLayout_, view) == view ? std::max(widthAtLayout_, width) : width;
  return widthAtLayout_;
}

// The rows that the layout has made may be wider than those that it began with.
void KvSkinedTree::updateDisplay(QSizeF size) {
  Tree::updateDisplay(size);
  // The old width is read first, because contentWidth() overwrites it. While the view stays the
  // width can only grow, so the passes settle.
  if (const double assumed = widthAtLayout_; contentWidth() != assumed) invalidateDisplay();
}

void KvSkinedTree::drawSelectionIndicator(Drawing& drawing, const ListRow& row) {
  if (!flag("isKvSkinedStyle"_n)) Tree::drawSelectionIndicator(drawing, row);
}

void KvSkinedTree::drawHighlightIndicator(Drawing& drawing, const ListRow& row) {
  if (!flag("isKvSkinedStyle"_n)) Tree::drawHighlightIndicator(drawing, row);
}

void KvSkinedTree::addDragData(DragSource& source) {
  Tree::addDragData(source);
  if (const auto* node = selectedItem().as<SarvikTreeNode>(); node && node->hasNavChildren()) {
    const auto query = make<RazorudRepeaterQuery>();
    // The query gets a shallow copy, not the selected node itself.
    query->setNode(Value(shallowCopy(node)).as<SarvikTreeNode>());
    source.addData(query, "repeatQuery"_n);
  }
  // Runs last, so that it finds the base class's data and the query already in the source.
  if (const Ref<Function> amend = dragSourceOverride_) amend->invoke({&source});
}

}  // namespace sarvik
