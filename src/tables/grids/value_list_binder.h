#pragma once

#include "tables/columns/kv_data_grid_column.h"
#include "tables/grids/grid_binder.h"

namespace sarvik {

class KvValueList;

// Sorts the values of a point list into a group for each node and a column for each kind of point. A group
// holds "" where its node lacks the column's point.
class ValueListBinder : public GridBinder {
  KV_OBJECT(ValueListBinder)

 public:
  using GridBinder::GridBinder;

  static bool areOfOneKind(const SarvikValue& a, const SarvikValue& b);  // they share a column

  bool bindToData(SarvikValue& value) override;
  // A value, a group, "ALL", or a record of the group's number as `collection` and the value's as `index`.
  void unbindFromData(const Value& item) override;
  QString determineDataDefinitionType() override { return enumText(DataType::RealTime); }

 private:
  KvValueList* list() const;
  std::vector<Ref<SarvikValueCollection>> groups() const;
  std::vector<Ref<KvDataGridColumn>> valueColumns() const;
  Ref<SarvikValueCollection> groupFor(const SarvikValue& value);
  int placeFor(const SarvikValue& value, const SarvikValueCollection& group) const;
  int addColumnFor(SarvikValue& value);
  void removeValue(SarvikValueCollection& group, int place);
  void removeColumnAt(int place);
};

}  // namespace sarvik
