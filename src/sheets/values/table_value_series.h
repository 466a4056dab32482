#pragma once

#include "live/values/value_series.h"
#include "sheets/values/table_feed.h"

namespace sarvik {

// A history whose samples are the rows of a sheet. Rows without a number, or without a date on a date axis,
// give none.
class TableValueSeries : public WithTableFeed<SarvikValueSeries>, public IDeclaresAxes {
  KV_OBJECT(TableValueSeries)

 public:
  TableValueSeries();

  // The names are made safe as those of columns are.
  const QString& xField() const { return xField_; }
  void setXField(const QString& column);
  const QString& yField() const { return yField_; }
  void setYField(const QString& column);

  void poll() override {}
  void reloadSeries() override {}
  bool fTableData() const override { return true; }
  QString nodeName() const override { return yField_; }
  QString getFormatedUnit() const override { return yField_; }
  QString path() const override { return QStringLiteral(""); }
  DeclaredAxes declaredAxes() const override { return {xAxis_, yAxis_, rField_}; }
  Ref<IMapValue> clone(Object* parent = nullptr) const override;

 protected:
  bool canRefill() const override;
  QStringList readColumns() const override { return {xField_, yField_}; }
  void refill() override;

 private:
  bool isOverTime() const { return xAxis_.type == u"DateTimeAxis"; }
  Ref<ObservableList> samplesOf(const std::vector<Value>& rows);
  void detectInterval(const std::vector<Value>& rows);

  QString xField_;
  QString yField_;
};

}  // namespace sarvik
