#pragma once

#include "dashboard/contracts/imodel_container.h"

namespace sarvik {

class KvTableSheet;

// How scripts read and write the tables that the dynamic properties of a container hold. A table is named by
// its property, a sheet by its index; what is not there gives none or false.
class ScriptTables : public virtual IModelContainer {
 public:
  static constexpr int maxSheets = 256;  // that a script can have made

  KvTableSheet* getTableSheet(const QString& name, int index) const;
  KvTableSheet* generateTableSheet(const QString& name, int index);  // makes the property and sheets it needs

  Ref<List> getTableRows(const QString& name, int index, const Value& copy = true) const;
  Ref<List> getTableColumns(const QString& name, int index) const;
  Ref<List> getTableColumnMetas(const QString& name, int index) const;
  // The table notes this container as its writer, whose script the change does not start again.
  bool setTableRows(const QString& name, int index, const Value& rows);
  bool setTableColumns(const QString& name, int index, const Value& names);
};

}  // namespace sarvik
