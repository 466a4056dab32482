/*
 * Fills the sheet with nodes or with the rows of a station query. doPoll() finds the start node
 * and its host, then chooses among three requests: the query, the node itself, or a walk through
 * the levels below it. Answers that carry data end in fillReadOnly(), with fixed columns for nodes
 * and the answer's own for a query.
 */
#include "sheets/station/razorud_table_query.h"

#include "connectors/station/razorud_api.h"
#include "core/class_info.h"
#include "live/walks/level_walk.h"
#include "sheets/model/table_column.h"

namespace sarvik {

KV_REGISTER(RazorudTableQuery, FetchingTableQuery, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "RazorudTableQuery")
    .implements<IRelativizable>()
    .property("node", &RazorudTableQuery::node, &RazorudTableQuery::setNode)
    .silent()
    .property("ordString", &RazorudTableQuery::ordString, &RazorudTableQuery::setOrdString)
    .silent()
    .property("drillDownLevel", &RazorudTableQuery::drillDownLevel, &RazorudTableQuery::setDrillDownLevel);

void RazorudTableQuery::setDrillDownLevel(int level) {
  // A level that is not valid falls back to 1, the direct children.
  assign(drillDownLevel_, isDrillDownLevel(level) ? level : 1, "drillDownLevel"_n, [this] { pollAnew(); });
}

bool RazorudTableQuery::doPoll() {
  const Ref<SarvikTreeNode> start = absoluteNode();
  const Ref<ISarvikAPI> host = start ? connectorOfNode() : nullptr;
  if (!host) return false;
  auto* station = dynamic_cast<RazorudSarvikAPI*>(host.get());
  // A query takes precedence, and the drill-down level then plays no part.
  if (station && !bqlString_.isEmpty()) {
    station->getTable(fetch().answer(std::bind_front(&RazorudTableQuery::pollBqlCallBack, this)),
                      start->navOrd(), bqlString_, true);
  } else if (drillDownLevel_ == 0) {
    auto take = [this](const Ref<SarvikTreeNode>& node) {
      if (node) pollChildrenCallBack({node});
    };
    host->getNode(fetch().answer(take), start->navOrd());
  } else {
    walkDown(host, start);
  }
  return true;
}

// When not even the start node can be read, the host is in trouble and the sheet keeps its rows.
void RazorudTableQuery::walkDown(const Ref<ISarvikAPI>& host, const Ref<SarvikTreeNode>& start) {
  // The tags are copied once, so every level is asked with the same ones. giveUp is an answer that
  // does nothing, which ends the fetch without a refill.
  auto ask = [host, start, tags = node()->tags(), giveUp = fetch().answer([] {})](
                 const Value& item, const ISarvikAPI::ListReply& reply) {
    auto* parent = item.as<SarvikTreeNode>();
    // An item that is no node still gets a reply, since the walk asked for one.
    if (!parent) return reply(nullptr);
    auto take = [reply, giveUp, isStart = parent == start](const Ref<ObservableList>& children) {
      // Only a failed start gives up; further down, a missing list is passed on as the reply.
      if (isStart && !children) return giveUp();
      reply(children);
    };
    host->getChildNodes(take, *parent, tags);
  };
  walkLevels(start, drillDownLevel_, fetch().step(ask),
             fetch().answer(std::bind_front(&RazorudTableQuery::pollChildrenCallBack, this)));
}

void RazorudTableQuery::pollChildrenCallBack(const std::vector<Value>& nodes) {
  fillReadOnly(rowsOfNodes(nodes), KvTableColumn::listOf({"ord", "dis"}));
}

void RazorudTableQuery::pollBqlCallBack(const Ref<ObservableList>& rows, const QStringList& columns) {
  if (rows) fillReadOnly(rows, KvTableColumn::listOf(columns));
}

}  // namespace sarvik
