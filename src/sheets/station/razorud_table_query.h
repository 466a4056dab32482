#pragma once

#include "sheets/queries/fetching_table_query.h"
#include "sheets/station/node_source.h"

namespace sarvik {

// Fills its sheet with the nodes some levels below one node, or with what a query of the station finds there.
class RazorudTableQuery : public FetchingTableQuery, public NodeSource {
  KV_OBJECT(RazorudTableQuery)

  KV_MEMBER_THEN(QString, bqlString, setBqlString, pollAnew)  // other hosts list the nodes all the same

 public:
  RazorudTableQuery() : NodeSource(*this, "ordString"_n, make<SarvikTreeNode>()) {}

  int drillDownLevel() const { return drillDownLevel_; }  // 0 is the node itself
  void setDrillDownLevel(int level);

  void relativize(bool) override { NodeSource::relativize(false); }
  QString toText() const override { return QStringLiteral("Node Table Query"); }

 private:
  void nodeChanged() override { pollAnew(); }
  bool hasQuestion() const override { return !ordString().isEmpty(); }
  bool doPoll() override;
  void walkDown(const Ref<ISarvikAPI>& host, const Ref<SarvikTreeNode>& start);
  void pollChildrenCallBack(const std::vector<Value>& nodes);
  void pollBqlCallBack(const Ref<ObservableList>& rows, const QStringList& columns);

  int drillDownLevel_ = 1;
};

}  // namespace sarvik
