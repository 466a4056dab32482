#pragma once

#include "core/observable_list.h"
#include "dashboard/contracts/idata_map.h"
#include "kvml/bindings/binding_handle.h"
#include "sheets/model/table_data.h"

namespace sarvik {

// What a value map reads when that is no point of a server: a property of another object of the dashboard, as
// text. Of a property that holds a table it gives one cell of a column, or an aggregate.
class PropertyValue : public IMapValue, public IPropertyValue {
  KV_OBJECT(PropertyValue)
  KV_MEMBER_THEN(int, tableSheetid, setTableSheetid, readTable, 0)
  KV_MEMBER_THEN(QString, tableValueType, setTableValueType, readTable)  // the aggregate
  KV_MEMBER_THEN(int, tableRowIndex, setTableRowIndex, readTable, -1)    // wins over the aggregate
  // Notes of the editor about the property.
  KV_MEMBER(QString, type, setType)
  KV_MEMBER(Ref<Object>, valueList, setValueList)

 public:
  static constexpr QStringView NUMERIC = u"numeric", BOOLEAN = u"boolean", ENUM = u"enum", STRING = u"string";
  static constexpr QStringView TABLE_FIRST = u"table_first", TABLE_LAST = u"table_last",
                               TABLE_SUM = u"table_sum", TABLE_AVERAGE = u"table_average",
                               TABLE_MIN = u"table_min", TABLE_MAX = u"table_max",
                               TABLE_COUNT = u"table_count";

  PropertyValue() = default;
  PropertyValue(Object* target, Name field);
  ~PropertyValue() override;

  // Held through a binding, which saving keeps and the target's container lists.
  Object* target() const override { return target_; }
  void setTarget(const Ref<Object>& target) override;
  Name field() const override { return field_; }
  void setField(Name field);
  const QString& tableDataField() const { return column_; }
  void setTableDataField(const QString& column);  // "1:Temp" also chooses the sheet

  bool enabled() const override { return enabled_; }
  void setEnabled(bool enabled) override;
  QString value() const override { return value_; }
  void setValue(const QString& value);
  const Ref<KvTableData>& currentTable() const { return table_; }
  void setCurrentTable(const Ref<KvTableData>& table);
  int maxRowIndex() const;

  const WeakRef<Object>& parent() const { return parent_; }
  void setParent(const WeakRef<Object>& map) override { assign(parent_, map, "parent"_n); }
  IDataMap* map() const override { return dynamic_cast<IDataMap*>(parent_.get()); }
  QString displayFullName() const override;
  Ref<IMapValue> clone(Object* parent = nullptr) const override;

 private:
  void follow();
  void enlistBinding();
  void delistBinding();
  void tableChanged(TableChangeEvent& event);
  void readTable();

  WeakRef<Object> target_;
  Name field_;
  QString column_;
  QString value_;
  Ref<KvTableData> table_;
  WeakRef<Object> parent_;
  WeakRef<BindingHandle> listedBinding_;
  WeakRef<ObservableList> listedIn_;
  bool enabled_ = false;
};

}  // namespace sarvik
