#pragma once

#include "core/observable_list.h"

namespace sarvik {

// What a row that is added by a trigger gets in one column.
class DefaultColumnValue : public Object {
  KV_OBJECT(DefaultColumnValue)

  KV_MEMBER(QString, columnName, setColumnName)
  KV_MEMBER(QString, name, setName)  // of the property under which it is edited
  KV_MEMBER(QString, value, setValue, "")

 public:
  static constexpr const char* DEFAULT_COLUMN_VALUE_PREFIX = "DefaultColumnValue_";

  DefaultColumnValue() = default;
  explicit DefaultColumnValue(const QString& columnName);
};

// A holder of such defaults: a sheet, or the query of a file.
class IDefaultColumnValues {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDefaultColumnValues() = default;

  virtual ObservableList* defaultColumnValues() const = 0;
  virtual void setDefaultColumnValues(const Value& values) = 0;
  virtual ObservableList* columns() const = 0;

  DefaultColumnValue* defaultNamed(const QString& name) const;  // by its `name`; none without it
  Ref<Object> rowOfDefaults() const;
};

}  // namespace sarvik
