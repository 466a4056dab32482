/*
 * Carries one sheet's changes to listeners as a fixed snapshot: nothing here alters the fields
 * after construction, and a clone shares the same column record.
 */
#include "sheets/model/table_change_event.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TableChangeEvent, Event, "com.tolvane.sarvik.datatypes")
    .property("changeType", &TableChangeEvent::changeType)
    .property("sheetid", &TableChangeEvent::sheetid)
    .property("cols", &TableChangeEvent::cols)
    .property("rowStart", &TableChangeEvent::rowStart)
    .property("rowEnd", &TableChangeEvent::rowEnd);

TableChangeEvent::TableChangeEvent(uint32_t changeType, int sheetid, Ref<Record> cols, int rowStart,
                                   int rowEnd)
    : Event("changed"_n),
      changeType_(changeType),
      sheetid_(sheetid),
      cols_(std::move(cols)),
      rowStart_(rowStart),
      rowEnd_(rowEnd) {}

// Added or moved rows concern each column, so a row range answers true by itself; with cols {A}
// and rowStart -1, "A" is affected and "B" is not.
bool TableChangeEvent::affects(Name column) const {
  return !cols_ || rowStart_ > -1 || cols_->hasMember(column);
}

Ref<Event> TableChangeEvent::clone() const {
  return make<TableChangeEvent>(changeType_, sheetid_, cols_, rowStart_, rowEnd_);
}

}  // namespace sarvik
