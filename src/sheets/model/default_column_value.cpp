#include "sheets/model/default_column_value.h"

#include "core/class_info.h"
#include "core/record.h"

namespace sarvik {

KV_REGISTER(DefaultColumnValue, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "DefaultColumnValue");
KV_INTERFACE(IDefaultColumnValues, "com.tolvane.sarvik.datatypes");

DefaultColumnValue::DefaultColumnValue(const QString& columnName)
    : columnName_(columnName), name_(QLatin1String(DEFAULT_COLUMN_VALUE_PREFIX) + columnName) {}

DefaultColumnValue* IDefaultColumnValues::defaultNamed(const QString& name) const {
  if (const ObservableList* values = defaultColumnValues())
    for (const Value& item : values->toArray())
      if (auto* value = item.as<DefaultColumnValue>(); value && value->name() == name) return value;
  return nullptr;
}

Ref<Object> IDefaultColumnValues::rowOfDefaults() const {
  const auto row = make<Record>();
  if (const ObservableList* values = defaultColumnValues())
    for (const Value& item : values->toArray())
      if (auto* value = item.as<DefaultColumnValue>()) row->set(value->columnName(), value->value());
  return row;
}

}  // namespace sarvik
