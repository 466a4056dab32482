#pragma once

#include "live/values/parented_collection.h"
#include "sheets/model/default_column_value.h"
#include "sheets/model/table_change_event.h"
#include "sheets/model/table_column.h"
#include "sheets/queries/table_query_base.h"

namespace sarvik {

class KvTableData;

// Columns, of which the first is always "row", and rows: records by column name, each with its position under
// "row". Who writes a cell tells `rows()->itemUpdated()`, or calls setCell(). A sheet outside a table
// announces nothing.
class KvTableSheet : public Object, public virtual INeedClear, public virtual IDefaultColumnValues {
  KV_OBJECT(KvTableSheet)

  KV_MEMBER(QString, sheetName, setSheetName)
  KV_MEMBER(int, rowIndexToRemove, setRowIndexToRemove, -1)  // outside the rows: the last one

 public:
  static constexpr const char* REFRESH_SHEET = "refreshSheet";  // a column has a new name

  KvTableSheet();
  ~KvTableSheet() override;

  KvTableData* parent() const;
  void setParent(KvTableData* table);
  int index() const { return index_; }  // kept by the table
  void setIndex(int index) { index_ = index; }

  // Both take any list and never are none. Formula and binding columns outlast a new list of columns, unless
  // it brings its own of that name.
  ObservableList* rows() const { return rows_; }
  void setRows(const Value& rows);
  ObservableList* columns() const override { return columns_; }
  void setColumns(const Value& columns);
  void assign(const Value& rows, const Value& columns);  // how queries fill a sheet
  void copyFrom(KvTableSheet* other);

  KvTableColumn* getColumn(const QString& name) const;  // the first of that name
  std::vector<Ref<KvTableColumn>> allColumns() const;
  std::vector<Name> columnNames() const;
  std::vector<Ref<KvTableColumn>> computedColumns() const;  // of the types formula and binding
  void setCell(int row, Name column, const Value& value);
  void removeRowOrLast(int row);

  // What documents store: neither computed cells nor what a query or a merge has brought.
  Ref<ObservableList> rows2() const;
  Ref<ObservableList> columns2() const;

  TableQueryBase* query() const { return query_; }
  void setQuery(TableQueryBase* query);  // polls at once
  bool readOnly() const;                 // advice to editors; code may always write
  void setReadOnly(bool readOnly);
  ObservableList* defaultColumnValues() const override { return defaultColumnValues_; }
  void setDefaultColumnValues(const Value& values) override;

  // Triggers: true acts, and they always read false.
  void setAddRow(bool now);
  void setRemoveRow(bool now);
  void setClearRows(bool now);

  void setAllChanged();
  void columnChanged(const QString& name, bool withholdDispatch = false);
  void redrawRows();  // cells were written in place: views repaint, nothing is recorded
  void takePosition(KvTableData& table, int index);
  void doDispatchChangeEvent();

  bool clearAll() override;
  bool isClean() const override { return clean_; }
  QString toText() const override { return sheetName_; }

 private:
  using Object::assign;

  // Since the last event.
  struct Changes {
    uint32_t flags = 0;
    int start = -1;
    int end = -1;
    Ref<Record> columns;
    bool all() const { return flags & TableChangeEvent::CHANGED_ALL; }
  };

  void rowsChanged(CollectionEvent& event);
  void columnsChanged();
  void renumber(int first, int last = INT_MAX);
  void recordRange(int first, int last);
  void recordCell(int row, Name column);
  Record& changedColumns();
  void updateBindingColumns();
  void updateJoinsOn(const QString& key);
  void requestDispatch();
  void runFormulas();
  bool concerns(const KvTableColumn& formula) const;

  WeakRef<Object> parent_;
  int index_ = -1;
  Ref<ObservableList> rows_;
  Ref<SarvikParentedCollection> columns_ = make<SarvikParentedCollection>();
  Ref<TableQueryBase> query_;
  Ref<ObservableList> defaultColumnValues_;
  Changes changes_;
  bool dispatchPending_ = false;
  bool readOnly_ = false;
  bool clean_ = false;
};

}  // namespace sarvik
