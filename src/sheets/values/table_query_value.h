#pragma once

#include "live/values/value.h"
#include "sheets/values/table_query_fields.h"

namespace sarvik {

// What a table query makes of one row of a sheet: a category, a slice, a needle. The query fills it.
class TableQueryValue : public SarvikValue, public IFedByTable, public IDeclaresAxes {
  KV_OBJECT(TableQueryValue)
  KV_MEMBER_THEN(QString, xValue, setXValue, nameChanged)  // the row's name
  KV_MEMBER(QString, row, setRow)                          // its number in the sheet
  KV_MEMBER(Value, rValue, setRValue, nullptr)
  // Its row has gone; it stays as the last of its series, to keep that in the chart.
  KV_MEMBER(bool, fakeValue, setFakeValue, false)

 public:
  TableQueryValue();

  TableQueryFields* tableQuery() const { return tableQuery_; }
  void setTableQuery(TableQueryFields* query);  // as a binding, which documents keep

  void poll() override {}
  bool fTableData() const override { return true; }
  QString nodeName() const override { return xValue_; }
  QString displayName() const override { return xValue_; }
  QString absoluteNodeOrd() const override { return nodeOrd_; }
  QString path() const override { return row_; }
  QString formatedName() const override;
  QString getFormatedUnit() const override;

  DeclaredAxes declaredAxes() const override;
  Object* tableHolder() const override;
  QString tableEnumeration() const override;

 private:
  void nameChanged();

  WeakRef<TableQueryFields> tableQuery_;
  QString nodeOrd_ = QStringLiteral("station:|slot:/");
};

}  // namespace sarvik
