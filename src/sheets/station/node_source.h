#pragma once

#include "live/contracts/api.h"
#include "live/nodes/tree_node.h"

namespace sarvik {

// The node that a query lists, whose ord may be relative to that of the dashboard.
class NodeSource : public IRelativizable {
 public:
  const Ref<SarvikTreeNode>& node() const { return node_; }
  void setNode(const Ref<SarvikTreeNode>& node);
  QString ordString() const;  // without "station:|"; "" without a node
  void setOrdString(const QString& ord);

  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  // `ordMember` is the query's name for the ord.
  NodeSource(Object& query, Name ordMember, Ref<SarvikTreeNode> node = {})
      : query_(query), ordMember_(ordMember), node_(std::move(node)) {}
  SarvikRuntimeContext* ctx() override;
  virtual void nodeChanged() = 0;

  // Both are none while the query waits for the context that they need.
  Ref<SarvikTreeNode> absoluteNode();  // carries nothing but the ord
  Ref<ISarvikAPI> connectorOfNode();

  static Ref<ObservableList> rowsOfNodes(const std::vector<Value>& nodes);  // with `ord` and `dis`

 private:
  Object& query_;
  const Name ordMember_;
  Ref<SarvikTreeNode> node_;
};

}  // namespace sarvik
