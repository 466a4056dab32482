#pragma once

#include "sheets/model/table_sheet.h"
#include "sheets/repeating/ieditable_repeater_data.h"

namespace sarvik {

// The cells of a row as they were, "" for missing ones. It remembers the row, whose position may be another
// by the time that an item edits it.
class RowCopy : public Record {
 public:
  RowCopy(Object* row, const std::vector<Name>& columns);
  Object* row() const { return row_; }

 private:
  WeakRef<Object> row_;
};

// Copies of a sheet's rows, through which repeated items edit the sheet.
class TableRepeaterQueryOutput : public ObservableList, public virtual IEditableRepeaterData {
  KV_OBJECT(TableRepeaterQueryOutput)

 public:
  TableRepeaterQueryOutput() = default;
  TableRepeaterQueryOutput(std::vector<Value> copies, KvTableSheet* sheet);

  Ref<List> getColumns() const;  // their names

  bool editable() const override;
  bool protecting() const override { return protecting_; }
  void setProtecting(bool protecting) override { protecting_ = protecting; }
  void add() override;
  void edit(Object* item, Name field, const Value& value) override;
  void moveUp(Object* item) override { move(item, -1); }
  void moveDown(Object* item) override { move(item, 1); }
  void remove(Object* item) override;
  using ObservableList::remove;

 private:
  int editablePosition(const Object* item) const;  // -1 when its row is gone or may not be changed
  void move(Object* item, int by);

  WeakRef<KvTableSheet> sheet_;
  bool protecting_ = false;
};

}  // namespace sarvik
