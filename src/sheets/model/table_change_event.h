#pragma once

#include "core/event.h"
#include "core/record.h"

namespace sarvik {

// "changed": what happened to one sheet of a table since the last frame.
class TableChangeEvent : public Event {
  KV_OBJECT(TableChangeEvent)

 public:
  static constexpr const char* CHANGED = "changed";
  static constexpr uint32_t CHANGED_ALL = 1;     // the sheet is to be taken as new
  static constexpr uint32_t CHANGED_SHEETS = 2;  // it took a new position; alone: the position is empty now
  static constexpr uint32_t CHANGED_COLUMNS = 4;
  static constexpr uint32_t CHANGED_ROWS = 8;  // rows or cells

  explicit TableChangeEvent(uint32_t changeType = 0, int sheetid = 0, Ref<Record> cols = nullptr,
                            int rowStart = -1, int rowEnd = -1);

  uint32_t changeType() const { return changeType_; }
  int sheetid() const { return sheetid_; }
  // By column name: true, or the row numbers of its changed cells. None when every column has changed.
  Record* cols() const { return cols_; }
  // The rows that were added, removed, moved or replaced; -1 without any.
  int rowStart() const { return rowStart_; }
  int rowEnd() const { return rowEnd_; }

  bool affects(Name column) const;  // whether those who read this column of the sheet must read it again
  Ref<Event> clone() const override;

 private:
  uint32_t changeType_;
  int sheetid_;
  Ref<Record> cols_;
  int rowStart_;
  int rowEnd_;
};

}  // namespace sarvik
