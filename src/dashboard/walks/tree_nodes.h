#pragma once

#include <functional>

#include "core/value.h"

namespace sarvik {

// Natural order of a field of two tree nodes, for sorts; nodes of metadata come first.
int nodesComparefunction(const Value& a, const Value& b, Name field);
int nodesComparefunctionDesc(const Value& a, const Value& b, Name field);  // metadata among the others

// Where a drag may come from; the values can be added up.
enum DragSourceMask : uint32_t {
  DS_SARVIK_TREE = 1,     // nodes of the server's tree
  DS_SARVIK_VIEW = 2,     // the list of dashboards
  DS_NAVBUILDER_VIEW = 8  // the builder of navigation files
};
// The ord that the first dragged item stands for, null without one. Dashboards are dragged by label:
// `documentOrd` knows the ord of each.
QString getNodeOrdFromDragSource(const std::function<Value(const QString& format)>& dataForFormat,
                                 uint32_t mask,
                                 const std::function<QString(const QString& label)>& documentOrd = {});

}  // namespace sarvik
