#pragma once

#include "sheets/values/table_feed.h"

namespace sarvik {

// What values and binders know of the table query that made a value.
class TableQueryFields : public WithTableFeed<Object> {
  KV_OBJECT(TableQueryFields)
  KV_MEMBER_THEN(QString, valueField, setValueField, requestRefill)
  KV_MEMBER_THEN(QString, nameField, setNameField, requestRefill)

 protected:
  bool canRefill() const override;  // with a table and one of the three fields
  QStringList readColumns() const override { return {valueField_, nameField_}; }
};

}  // namespace sarvik
