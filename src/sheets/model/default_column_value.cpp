/*
 * Lets the default of each column be edited as a property of the sheet or query that holds it, and
 * builds a row from these defaults. The property's name is a prefix and the column's name, so both
 * rules match by the prefix and find the entry with defaultNamed().
 */
#include "sheets/model/default_column_value.h"

#include "core/class_info.h"
#include "core/record.h"
#include "inspector/processor/property_rules.h"

namespace sarvik {

KV_REGISTER(DefaultColumnValue, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "DefaultColumnValue");
KV_INTERFACE(IDefaultColumnValues, "com.tolvane.sarvik.datatypes");

// For a column "Qty" the name becomes "DefaultColumnValue_Qty", which is what the rules below look
// up.
DefaultColumnValue::DefaultColumnValue(const QString& columnName)
    : columnName_(columnName), name_(QLatin1String(DEFAULT_COLUMN_VALUE_PREFIX) + columnName) {}

static const PropertyMatch defaultColumnNames = startingWith(DefaultColumnValue::DEFAULT_COLUMN_VALUE_PREFIX);
static const auto columnDefaults = commitRule<IDefaultColumnValues>(
    CommitStep::DefaultColumnValue, defaultColumnNames, [](IDefaultColumnValues& holder, const Edit& edit) {
      if (DefaultColumnValue* entry = holder.defaultNamed(edit.property.text()))
        entry->setValue(fromValue<QString>(edit.value));
    });
// A property without an entry reads as an empty text, while a commit to it changes nothing.
static const auto shownColumnDefaults = readRule<IDefaultColumnValues>(
    ReadStep::DefaultColumnValue, defaultColumnNames, [](IDefaultColumnValues& holder, const Edit& edit) {
      const DefaultColumnValue* entry = holder.defaultNamed(edit.property.text());
      return entry ? Value(entry->value()) : Value("");
    });

// The first match wins. Null when the holder has no list or no entry of that name.
DefaultColumnValue* IDefaultColumnValues::defaultNamed(const QString& name) const {
  if (const ObservableList* values = defaultColumnValues())
    for (const Value& item : values->toArray())
      if (auto* value = item.as<DefaultColumnValue>(); value && value->name() == name) return value;
  return nullptr;
}

// A new record at each call, keyed by the column's name without the prefix. Columns without an
// entry get no member.
Ref<Object> IDefaultColumnValues::rowOfDefaults() const {
  const auto row = make<Record>();
  if (const ObservableList* values = defaultColumnValues())
    for (const Value& item : values->toArray())
      if (auto* value = item.as<DefaultColumnValue>()) row->set(value->columnName(), value->value());
  return row;
}

}  // namespace sarvik
