/*
 * Compares tree nodes and finds the ord that a drag carries. The ascending comparison puts
 * metadata first and then goes by one field; the descending one goes by the field alone. For a
 * drag, the first tree item is asked before the label of the first list item, and an empty text
 * means that there is no ord.
 */
#include "runtime/tree_nodes.h"

#include "core/xml.h"
#include "runtime/list_items.h"
#include "runtime/nat_compare.h"

namespace sarvik {

static Value memberOf(const Value& item, Name name) {
  return item.isObject() ? item.object()->get(name) : Value();
}

static int compareField(const Value& a, const Value& b, Name field) {
  const Value left = memberOf(a, field), right = memberOf(b, field);
  return natCompare(left.isNone() ? QString() : left.toText(), right.isNone() ? QString() : right.toText());
}

int nodesComparefunction(const Value& a, const Value& b, Name field) {
  const Value left = memberOf(memberOf(a, "data"_n), "dataDefinition"_n);
  const Value right = memberOf(memberOf(b, "data"_n), "dataDefinition"_n);
  if (left.isObject() && right.isObject()) {
    // With the flag set on a only, the result is -1 whatever the field holds; with equal flags the
    // field decides.
    const bool isFirst = memberOf(left, "isMetadata"_n).toBoolean();
    if (isFirst != memberOf(right, "isMetadata"_n).toBoolean()) return isFirst ? -1 : 1;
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
  if (const auto* element = node.as<Xml>()) {
    const QString ord = element->attribute("ord");
    // An element that gives no ord goes straight on to the label below; simpleOrd is tried for
    // other nodes only.
    if (mask & DS_NAVBUILDER_VIEW && !ord.isEmpty()) return ord;
  } else if (mask & DS_SARVIK_TREE) {
    if (const Value ord = memberOf(node, "simpleOrd"_n); ord.isText()) return ord.toText();
  }
  const Value label = memberOf(first("items"), "label"_n);
  const bool isDocument = mask & DS_SARVIK_VIEW && documentOrd && label.isText() && !label.toText().isEmpty();
  return isDocument ? documentOrd(label.toText()) : QString();
}

}  // namespace sarvik
