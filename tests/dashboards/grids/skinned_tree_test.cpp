/*
 * Checks a tree with a skinned look: its sideways scrolling, what a dragged folder carries and how
 * a selected row is marked. Each test starts from a tree with a single selected node on a fresh
 * page.
 */
#include "../dashboard_test.h"
#include "live/nodes/tree_node.h"
#include "sheets/station/razorud_repeater_query.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/tree/tree_item_renderer.h"
#include "trees/base/kv_skined_tree.h"

namespace sarvik {
namespace {

class DraggableTree : public KvSkinedTree {
 public:
  using KvSkinedTree::addDragData;
};

// Each call of showTree shows a new page, so a tree from an earlier call should not be used after
// it.
class SkinnedTree : public DashboardTest {
 protected:
  DraggableTree& showTree(const QString& name) {
    show(document(R"(<mx:Canvas id="page" width="100%" height="100%"/>)"));
    const auto node = make<SarvikTreeNode>();
    node->setDisplayName(name);
    node->setNavOrd("slot:/Floors");
    DraggableTree* tree = find<Container>("page").add(make<DraggableTree>());
    tree->setWidth(200);
    tree->setHeight(200);
    tree->setLabelField("displayName");
    tree->setDataProvider(node);
    tree->setSelectedIndex(0);
    frame();
    return *tree;
  }
};

TEST_F(SkinnedTree, ScrollsSidewaysByWhatItsRowsExceed) {
  EXPECT_EQ(showTree("Floors").maxHorizontalScrollPosition(), 0);
  const QString name = QString("Floors ").repeated(10);
  KvSkinedTree& tree = showTree(name);
  EXPECT_GT(tree.maxHorizontalScrollPosition(), 100);
  EXPECT_EQ(dynamic_cast<TreeItemRenderer&>(*tree.rows()[0]->cell(0)).textField().text(), name);
}

// At 192 pixels nine rows fill 180 and the wide tenth shows only 12, just where the horizontal
// scroll bar appears. If the covered row stopped counting, the bar would vanish and return without
// end. After five frames to settle, the scroll range must be equal in four more.
TEST_F(SkinnedTree, AWideRowUnderTheScrollBarThatItCallsForLeavesTheTreeAtRest) {
  KvSkinedTree& tree = showTree("Floors");
  std::vector<Value> floors(9, Record::of({{"displayName"_n, "Floor"}}));
  floors.push_back(Record::of({{"displayName"_n, QString("Floors ").repeated(10)}}));
  tree.setRowHeight(20);
  tree.setHeight(192);
  tree.setDataProvider(make<List>(floors));
  for (int count = 0; count < 5; ++count) frame();
  std::vector<double> widths;
  for (int count = 0; count < 4; ++count) {
    frame();
    widths.push_back(tree.maxHorizontalScrollPosition());
  }
  EXPECT_EQ(widths, std::vector(4, widths[0]));
}

TEST_F(SkinnedTree, ADraggedFolderCarriesAQueryOverACopy) {
  DraggableTree& tree = showTree("Floors");
  const auto source = make<DragSource>();
  tree.addDragData(*source);
  // A node without children offers no query.
  EXPECT_FALSE(source->hasFormat("repeatQuery"_n));
  auto* node = tree.selectedItem().as<SarvikTreeNode>();
  node->setHasNavChildren(true);
  tree.addDragData(*source);
  const auto* query = source->dataForFormat("repeatQuery"_n).as<RazorudRepeaterQuery>();
  ASSERT_TRUE(query && query->node());
  // The query must hold another node with the same ord, not the tree's own.
  EXPECT_NE(query->node(), node);
  EXPECT_EQ(query->node()->navOrd(), "slot:/Floors");
}

// The style is set before the tree is built and cleared afterwards, because the declaration is
// shared. The point at x 120 lies beyond the short label, where the selected row must stay white.
TEST_F(SkinnedTree, InTheSkinnedStyleOnlyTheLabelIsMarked) {
  StyleDeclaration& trees = StyleSheet::instance().declaration("Tree");
  trees.setStyle("isKvSkinedStyle"_n, true);
  const TextField& label =
      dynamic_cast<TreeItemRenderer&>(*showTree("a     b").rows()[0]->cell(0)).textField();
  EXPECT_EQ(picture().pixelColor(label.localToGlobal({16, 9}).toPoint()), QColor(0x8DB71F));
  EXPECT_EQ(picture().pixelColor(label.localToGlobal({120, 9}).toPoint()), QColor(Qt::white));
  trees.clearStyle("isKvSkinedStyle"_n);
}

}  // namespace
}  // namespace sarvik
