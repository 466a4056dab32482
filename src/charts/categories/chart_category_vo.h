#pragma once

#include "live/contracts/irelativizable.h"
#include "live/ords/resolved_ord.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

// One category of an axis. It stands for a node, and its `categoryID` is that of the live values shown at it.
class ChartCategoryVO : public Object, public virtual IRelativizable {
  KV_OBJECT(ChartCategoryVO)
  KV_MEMBER(QString, displayName, setDisplayName)
  KV_MEMBER(QString, secondDisplayName, setSecondDisplayName)
  KV_MEMBER(QString, tooltip, setTooltip)
  KV_MEMBER(QString, nodeName, setNodeName)
  KV_MEMBER(QString, internalID, setInternalID)
  KV_MEMBER(double, value, setValue, std::numeric_limits<double>::quiet_NaN())  // while sorted by value

 public:
  Object* parent() const { return parent_; }  // the renderer that labelled it last
  void setParent(Object* renderer) { parent_ = renderer; }
  const QString& nodeOrd() const { return nodeOrd_.stored(); }
  void setNodeOrd(const QString& ord);  // a relative one is resolved now, if it can be
  const QString& absoluteNodeOrd() const { return nodeOrd_.absolute(); }
  QString categoryID() const;

  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override { setNodeOrd(absoluteNodeOrd()); }
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 private:
  ResolvedOrd nodeOrd_;
  WeakRef<Object> parent_;
  WeakRef<SarvikRuntimeContext> context_;
};

}  // namespace sarvik
