/*
 * Orders the rows of trees for sorting and finds the ord that a dragged item stands for. Both
 * comparisons share the natural order of a text field, and the ascending one looks at metadata
 * first. The drag lookup tries the first tree item, then the label of the first listed item.
 */
#include "dashboard/walks/tree_nodes.h"

#include "core/xml.h"
#include "live/definitions/data_definition_nodes.h"
#include "live/nodes/tree_node.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/texts/nat_compare.h"

namespace sarvik {

static int compareField(const Value& a, const Value& b, Name field) {
  return natCompare(textOf(a.object(), field), textOf(b.object(), field));
}

static const SarvikDataDefinition* definitionOf(const Value& row) {
  const auto* points = dynamic_cast<SarvikDataDefinitionNodes*>(memberOf(row.object(), "data"_n).get());
  return points ? points->dataDefinition().get() : nullptr;
}

int nodesComparefunction(const Value& a, const Value& b, Name field) {
  const SarvikDataDefinition *left = definitionOf(a), *right = definitionOf(b);
  // Metadata goes first when both rows have a definition and differ in kind: metadata "Z" precedes
  // ordinary "A". If either has none, the texts decide.
  if (left && right && left->isMetadata() != right->isMetadata()) return left->isMetadata() ? -1 : 1;
  return compareField(a, b, field);
}

int nodesComparefunctionDesc(const Value& a, const Value& b, Name field) {
  return -compareField(a, b, field);
}

QString getNodeOrdFromDragSource(const std::function<Value(const QString& format)>& dataForFormat,
                                 uint32_t mask,
                                 const std::function<QString(const QString& label)>& documentOrd) {
  const auto first = [&](const char* format) { return itemAt(dataForFormat(format).object(), 0); };
  const Value node = first("treeItems");
  if (const auto* element = node.as<Xml>()) {
    const QString ord = element->attribute("ord");
    // Each source counts only if its bit is in the mask. With 3, which is 1 + 2, a tree node or a
    // dashboard label can give an ord, but an Xml element cannot. An empty ord falls through to
    // the label.
    if (mask & DS_NAVBUILDER_VIEW && !ord.isEmpty()) return ord;
  } else if (const auto* place = node.as<SarvikTreeNode>(); place && mask & DS_SARVIK_TREE) {
    if (const QString ord = place->simpleOrd(); !ord.isEmpty()) return ord;
  }
  const QString label = textOf(first("items").object(), "label"_n);
  return mask & DS_SARVIK_VIEW && documentOrd && !label.isEmpty() ? documentOrd(label) : QString();
}

}  // namespace sarvik
