/*
 * Holds the node that a query lists and converts its ord between relative and absolute forms.
 * Changes through setNode() and setOrdString() end in nodeChanged(), where the query reacts. For a
 * request, absoluteNode() and connectorOfNode() resolve ord and host against the dashboard's
 * context without altering the node, whereas relativize() and unrelativize() rewrite the node
 * itself.
 */
#include "sheets/station/node_source.h"

#include "core/error.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"

namespace sarvik {

namespace {

constexpr QLatin1String stationPrefix("station:|");

}  // namespace

void NodeSource::setNode(const Ref<SarvikTreeNode>& node) {
  node_ = node;
  nodeChanged();
}

QString NodeSource::ordString() const {
  return node_ && !node_->navOrd().isEmpty() ? node_->simpleOrd() : QStringLiteral("");
}

void NodeSource::setOrdString(const QString& ord) {
  const Ref<SarvikTreeNode> node = node_;
  // The ord may come with or without its prefix, so it is compared with both forms. With
  // "station:|slot:/a" in the node, setting "slot:/a" changes nothing and nodeChanged() is not
  // called.
  if (!node || ord == node->navOrd() || ord == ordString()) return;
  node->setNavOrd(ord.startsWith(stationPrefix) ? ord : stationPrefix + ord);
  nodeChanged();
}

SarvikRuntimeContext* NodeSource::ctx() {
  return SarvikRuntimeContextManager::getContextForObject(&query_, false);
}

// The result is a new node, so the one that the document keeps stays relative.
Ref<SarvikTreeNode> NodeSource::absoluteNode() {
  const QString ord = ordString();
  if (ord.isEmpty()) return nullptr;
  auto absolute = make<SarvikTreeNode>();
  absolute->setNavOrd(node_->navOrd());
  // Only an ord such as "slot:../a" needs the context. "slot:/a" and ords of other schemes are
  // returned even without one.
  if (!ord.startsWith(u"slot:") || ord.startsWith(u"slot:/")) return absolute;
  const SarvikRuntimeContext* context = ctx();
  if (!context) return nullptr;
  absolute->setNavOrd(OrdUtils::convertedOrKept(node_->navOrd(), [context](const QString& relative) {
    return OrdUtils::getAbsoluteOrdFor(relative, context->currentFullNavOrd());
  }));
  return absolute;
}

Ref<ISarvikAPI> NodeSource::connectorOfNode() {
  // A host given by the node itself goes before that of the context, and is usable without a
  // context.
  if (node_ && !node_->host().isEmpty()) return SarvikAPI::getInstance(node_->host());
  const SarvikRuntimeContext* context = ctx();
  return context ? SarvikAPI::getInstance(context->host()) : nullptr;
}

Ref<ObservableList> NodeSource::rowsOfNodes(const std::vector<Value>& nodes) {
  std::vector<Value> rows;
  // Values that are not tree nodes are skipped, so there may be fewer rows than values.
  for (const Value& item : nodes)
    if (auto* node = item.as<SarvikTreeNode>())
      rows.emplace_back(Record::of({{"ord"_n, node->navOrd()}, {"dis"_n, node->displayName()}}));
  return make<ObservableList>(std::move(rows));
}

// --- documents that move ---

void NodeSource::relativize(bool hostItemsOnly) {
  const Ref<SarvikRuntimeContext> context = ctx();
  const Ref<SarvikTreeNode> node = node_;
  if (!node || !context) return;
  const QString base = context->currentFullNavOrd();
  // The ord stays as it is when only hosts are asked for, or when the node or the context has no
  // ord to work with.
  if (!hostItemsOnly && !node->navOrd().isEmpty() && !base.isEmpty())
    setOrdString(OrdUtils::convertedOrKept(
        node->navOrd(), [&base](const QString& ord) { return OrdUtils::getRelativeOrdFor(ord, base); }));
  // An empty host stands for that of the context, so the node follows the dashboard to another
  // host. A different host is kept.
  if (node->host() == context->host()) node->setHost("");
}

void NodeSource::unrelativize() {
  const Ref<SarvikTreeNode> node = node_;
  if (!node) return;
  // If the ord is relative and there is no context, absoluteNode() gives none and the ord is left
  // relative.
  if (const Ref<SarvikTreeNode> absolute = absoluteNode()) node->setNavOrd(absolute->navOrd());
  if (const SarvikRuntimeContext* context = ctx(); context && same(node->host(), ""))
    node->setHost(context->host());
}

bool NodeSource::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QString before = ordString();
  // Success is judged by comparing the ord before and after, so without a node, or when nothing
  // was replaced, the answer is false.
  setOrdString(OrdUtils::replaceNodeOrd(before, find, replacement, operations));
  return ordString() != before;
}

std::vector<Ref<RelativizableDataItem>> NodeSource::getRelativizableDataItems() {
  if (ordString().isEmpty()) return {};
  auto item = make<RelativizableDataItem>();
  item->setNavOrd(ordString());
  // The item names the query and its member for the ord, not the node, so a change to it concerns
  // the query's property.
  item->setNavOrdField(ordMember_);
  item->setInstance(&query_);
  return {item};
}

}  // namespace sarvik
