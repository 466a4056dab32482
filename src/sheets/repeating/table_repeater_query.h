#pragma once

#include "dashboard/contracts/irepeater_query.h"
#include "sheets/model/table_data.h"

namespace sarvik {

// Gives a repeater copies of the rows of one sheet, or of those for which the filter holds, whenever the
// sheet has changed.
class TableRepeaterQuery : public Object, public virtual ISarvikRepeaterQuery {
  KV_OBJECT(TableRepeaterQuery)

  KV_MEMBER_THEN(int, sheetid, setSheetid, poll)
  KV_MEMBER_THEN(QString, filter, setFilter, filterChanged)  // an expression over the cells of a row
  KV_MEMBER_THEN(bool, useNumericFilter, setUseNumericFilter, deliver)

 public:
  KvTableData* table() const { return table_; }
  void setTable(KvTableData* table);
  // Once both are given, `table` follows that member of the target.
  void setTarget(Object* target);
  void setTableField(const QString& field);

  Object* owner() const { return repeater_; }
  ISarvikRepeater* repeater() const override;
  void setRepeater(ISarvikRepeater* repeater) override;
  bool poll() override;

  // A table is not asked: it tells when it changes.
  QString queryString() const override { return QStringLiteral(""); }
  void setQueryString(const QString&) override {}
  QString bqlString() const override { return QStringLiteral(""); }
  void setBqlString(const QString&) override {}
  bool hasBqlString() const override { return false; }
  uint32_t pollInterval() const override { return 0; }
  void setPollInterval(uint32_t) override {}
  bool update() const override { return false; }
  void setUpdate(bool) override {}

 private:
  void bindTable();
  void tableChanged(TableChangeEvent& event);
  void filterChanged();
  std::vector<Value> passingCopies() const;
  void deliver();

  Ref<KvTableData> table_;
  WeakRef<Object> target_;
  QString tableField_;
  WeakRef<Object> repeater_;
  std::optional<Script> program_;  // of the last filter that could be read
  Ref<List> copies_;               // of the last poll
};

}  // namespace sarvik
