/*
 * Supplies a repeater with rows, from a query on the station or from the children of a node. A
 * change of repeater, node or query outdates the fetch under way and polls again. poll() hands
 * send() to fetch_, send() picks the source, and both kinds of answer end in deliver(). The
 * repeater is held weakly, so each stage checks for it again.
 */
#include "sheets/station/razorud_repeater_query.h"

#include "connectors/station/razorud_api.h"
#include "core/class_info.h"
#include "core/frames.h"
#include "dashboard/contracts/irepeater.h"

namespace sarvik {

KV_REGISTER(RazorudRepeaterQuery, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "RazorudRepeaterQuery")
    .implements<ISarvikRepeaterQuery>()
    .implements<IRelativizable>()
    .property("node", &RazorudRepeaterQuery::node, &RazorudRepeaterQuery::setNode)
    .silent()
    .property("queryString", &RazorudRepeaterQuery::queryString, &RazorudRepeaterQuery::setQueryString)
    .silent()
    .property("bqlString", &RazorudRepeaterQuery::bqlString, &RazorudRepeaterQuery::setBqlString)
    .property("hasBqlString", &RazorudRepeaterQuery::hasBqlString)
    .property("pollInterval", &RazorudRepeaterQuery::pollInterval, &RazorudRepeaterQuery::setPollInterval)
    .property("update", &RazorudRepeaterQuery::update, &RazorudRepeaterQuery::setUpdate)
    .bindingOnly()
    .property("owner", &RazorudRepeaterQuery::owner)
    .method("poll", &RazorudRepeaterQuery::poll)
    .event("update");

void RazorudRepeaterQuery::setBqlString(const QString& query) {
  assign(bqlString_, query, "bqlString"_n, [this] { pollAnew(); });
}

ISarvikRepeater* RazorudRepeaterQuery::repeater() const {
  return dynamic_cast<ISarvikRepeater*>(repeater_.get());
}

void RazorudRepeaterQuery::setRepeater(ISarvikRepeater* repeater) {
  repeater_ = dynamic_cast<Object*>(repeater);
  setHasTaker(bool(repeater_));
  pollAnew();
}

void RazorudRepeaterQuery::pollAnew() {
  fetch_.outdate();
  poll();
}

bool RazorudRepeaterQuery::poll() {
  if (!repeater_) return true;
  // The period counts in seconds and has a floor of 60: 15 gives 60000, 300 gives 300000.
  if (node()) fetch_.begin(std::max(period(), 60u) * 1000.0, [this] { return send(); });
  return false;
}

bool RazorudRepeaterQuery::send() {
  const Ref<SarvikTreeNode> start = repeater_ ? absoluteNode() : nullptr;
  const Ref<ISarvikAPI> host = start ? connectorOfNode() : nullptr;
  if (!host) return false;
  // A query counts only on this kind of host; elsewhere the children are listed even when one is
  // set.
  auto* station = dynamic_cast<RazorudSarvikAPI*>(host.get());
  if (station && !bqlString_.isEmpty()) {
    auto take = [this](const Ref<ObservableList>& rows, const QStringList&) { deliver(rows); };
    station->getTable(fetch_.answer(take), start->navOrd(), bqlString_);
  } else {
    auto take = [this](const Ref<ObservableList>& nodes) {
      if (nodes) deliver(rowsOfNodes(nodes->toArray()));
    };
    host->getChildNodes(fetch_.answer(take), *start, node()->tags());
  }
  return true;
}

void RazorudRepeaterQuery::deliver(const Ref<ObservableList>& rows) {
  // The strong reference keeps the repeater alive until its data is set, as it may have gone while
  // the answer was on its way. An answer without rows leaves the old data in place.
  const Ref<Object> kept = repeater_.get();
  if (!kept || !rows) return;
  for (int place = 0; place < rows->length(); ++place)
    rows->getItemAt(place).object()->set("indexNumber"_n, QString::number(place));
  repeater()->setData(rows);
}

}  // namespace sarvik
