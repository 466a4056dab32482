/*
 * Orders tree nodes for sorting and finds the ord that a dragged item stands for. Both comparisons
 * rest on a natural comparison of one text field, and the ascending one first looks at the data
 * definition beneath each node. The drag lookup tries the tree node before the label of a list
 * item, and the mask decides which sources count.
 */
#include "runtime/objects/tree_nodes.h"

#include "core/xml.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/texts/nat_compare.h"

namespace sarvik {

static int compareField(const Value& a, const Value& b, Name field) {
  return natCompare(textOf(a.object(), field), textOf(b.object(), field));
}

int nodesComparefunction(const Value& a, const Value& b, Name field) {
  const auto definition = [](const Value& node) {
    return memberOf(memberOf(node.object(), "data"_n), "dataDefinition"_n);
  };
  const Ref<Object> left = definition(a), right = definition(b);
  if (left && right) {
    // Metadata goes before everything else, whatever the field says. Without a definition on both
    // sides only the field decides.
    const bool isFirst = left->get("isMetadata"_n).toBoolean();
    if (isFirst != right->get("isMetadata"_n).toBoolean()) return isFirst ? -1 : 1;
  }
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
  // XML nodes carry the ord as an attribute, other nodes as a property. An empty one falls through
  // to the label below.
  if (const auto* element = node.as<Xml>()) {
    const QString ord = element->attribute("ord");
    if (mask & DS_NAVBUILDER_VIEW && !ord.isEmpty()) return ord;
  } else if (mask & DS_SARVIK_TREE) {
    if (const QString ord = textOf(node.object(), "simpleOrd"_n); !ord.isEmpty()) return ord;
  }
  const QString label = textOf(first("items").object(), "label"_n);
  return mask & DS_SARVIK_VIEW && documentOrd && !label.isEmpty() ? documentOrd(label) : QString();
}

}  // namespace sarvik
