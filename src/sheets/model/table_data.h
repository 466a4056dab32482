#pragma once

#include "live/values/parented_collection.h"
#include "sheets/model/table_change_event.h"
#include "sheets/model/table_sheet.h"

namespace sarvik {

// The spreadsheet of a dashboard: a list of sheets. What changes within a frame is announced on the next one,
// by one TableChangeEvent a sheet. Its `parent` is the holder that took it first.
class KvTableData : public SarvikParentedCollection {
  KV_OBJECT(KvTableData)

  KV_MEMBER(bool, readOnly, setReadOnly)               // advice to repeaters; code may always write
  KV_MEMBER(WeakRef<Object>, changedBy, setChangedBy)  // the script host that wrote it last

 public:
  KvTableData();

  KvTableSheet* sheet(int index) const;  // none outside the table
  Value getItemAt(int index) const override;
  void addItemAt(const Value& item, int index) override;
  Value setItemAt(const Value& item, int index) override;

  KvTableSheet* addBlankSheet();
  KvTableSheet* addDemoSheet();
  // Takes the other table's rows and columns themselves, sheet by sheet of the same name, and is read-only
  // from then on. Formula and binding columns that were added here stay.
  void writeTable(KvTableData* other);
  void destory();  // stops the queries and bindings of all sheets
  void dispatchChangeEvent();

  // Of the first sheet, which is made when there is none.
  void setQuery(TableQueryBase* query);
  void setRows(const Value& rows);
  void setColumns(const Value& columns);

  QString toText() const override;

 private:
  KvTableSheet& firstSheet();
  QString nextSheetName() const;
  void sheetsChanged();
  void announceChanges();
  void forgetAuthor();

  bool dispatchPending_ = false;
  int lastSheetCount_ = 0;
};

}  // namespace sarvik
