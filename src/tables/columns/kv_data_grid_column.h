#pragma once

#include "live/contracts/irelativizable.h"
#include "tables/columns/tooltip_data_grid_column.h"

namespace sarvik {

// A column of a point list, whose rows are collections of live values. The field "groupName" shows the row's
// name, a number the value at that place.
class KvDataGridColumn : public TooltipDataGridColumn, public IRelativizable {
  KV_OBJECT(KvDataGridColumn)

 public:
  explicit KvDataGridColumn(const QString& dataField = {});

  // Both send "dataOrdChange". A relative ord waits for the parent.
  const QString& dataOrd() const { return dataOrd_; }
  void setDataOrd(const QString& ord);
  const QString& absoluteDataOrd() const { return absoluteDataOrd_; }

  Object* parent() const { return parent_; }
  void setParent(Object* parent);

  int place() const;  // of its values in the rows; -1 when the field is no number

  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override { setDataOrd(absoluteDataOrd_); }
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 private:
  QString labelOf(const Value& row) const;
  int compare(const Value& a, const Value& b) const;

  QString dataOrd_;
  QString absoluteDataOrd_;
  WeakRef<Object> parent_;
  WeakRef<Object> context_;
  bool awaitsParent_ = false;
};

}  // namespace sarvik
