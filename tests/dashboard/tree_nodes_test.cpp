/*
 * Checks how rows of a tree are ordered and which ord a dragged row yields. Rows are built as
 * records with a label and a definition, while drag sources are imitated by a function that
 * answers for a single format.
 */
#include "dashboard/walks/tree_nodes.h"

#include <gtest/gtest.h>

#include "core/list.h"
#include "core/record.h"
#include "core/xml.h"
#include "live/definitions/data_definition_nodes.h"
#include "live/nodes/tree_node.h"

namespace sarvik {
namespace {

Value treeRow(const char* label, bool isMetadata) {
  const auto definition = make<SarvikDataDefinition>();
  definition->setIsMetadata(isMetadata);
  return Record::of({{"label", label}, {"data", make<SarvikDataDefinitionNodes>(definition)}});
}

TEST(TreeNodes, SortMetadataFirst) {
  const Value second = treeRow("Room 2", false), tenth = treeRow("Room 10", false),
              meta = treeRow("Zone", true);
  // The number within the label counts: as plain text "Room 10" would come before "Room 2".
  EXPECT_LT(nodesComparefunction(second, tenth, "label"), 0);
  EXPECT_GT(nodesComparefunction(second, meta, "label"), 0);
  EXPECT_GT(nodesComparefunctionDesc(second, tenth, "label"), 0);
  // Metadata leads in descending order too, so this comparison is not simply the ascending one
  // with its sign turned.
  EXPECT_LT(nodesComparefunctionDesc(meta, tenth, "label"), 0);
}

TEST(TreeNodes, AreDraggedAsOrds) {
  const auto from = [](const char* format, const Value& item, uint32_t mask) {
    const auto data = [&](const QString& asked) {
      // The item comes in a list, and a request for another format gets an empty value.
      return asked == format ? Value(make<List>(std::vector<Value>{item})) : Value();
    };
    return getNodeOrdFromDragSource(data, mask, [](const QString& label) { return "file:" + label; });
  };
  const auto place = make<SarvikTreeNode>();
  place->setNavOrd("station:|slot:/a");
  const Ref<Xml> element = Xml::parse(QStringLiteral("<node ord='nav'/>"));
  EXPECT_EQ(from("treeItems", element, DS_NAVBUILDER_VIEW), "nav");
  // The same element gives an ord only under the mask of the view it belongs to.
  EXPECT_TRUE(from("treeItems", element, DS_SARVIK_TREE | DS_SARVIK_VIEW).isNull());
  // The leading "station:|" is dropped from the ord.
  EXPECT_EQ(from("treeItems", place, DS_SARVIK_TREE), "slot:/a");
  // A row with just a label gets its ord from the callback. An empty label gives null rather than
  // a bare "file:".
  EXPECT_EQ(from("items", Record::of({{"label", "Plant"}}), DS_SARVIK_VIEW), "file:Plant");
  EXPECT_TRUE(from("items", Record::of({{"label", ""}}), DS_SARVIK_VIEW).isNull());
}

}  // namespace
}  // namespace sarvik
