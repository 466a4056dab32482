#pragma once

#include "charts/queries/series_styling_query.h"

namespace sarvik {

class TableValueSeries;

// Keeps a series in its chart for each column of a sheet, as columns come and go. Each is a copy of the
// sample, a table series, which draws nothing itself.
class DynamicTableQuery : public SeriesStylingQuery {
  KV_OBJECT(DynamicTableQuery)

  KV_MEMBER_THEN(Ref<Object>, sampleDataItem, setSampleDataItem, invalidateSeries)
  // Gets `column`, and says whether that has a series. One that fails says yes.
  KV_MEMBER_THEN(QString, columnsFilterScript, setColumnsFilterScript, invalidateSeries, "")
  KV_MEMBER_THEN(QString, lineForm, setLineForm, lineFormChanged, "segment")
  KV_MEMBER_THEN(bool, showRealValueOnStack, setShowRealValueOnStack, invalidateSeries, true)

 public:
  DynamicTableQuery() { setQueryType(PQT_HISTORIC); }

  bool linePropertiesEnabled() const;

 protected:
  bool canBeSynchronized() const override;
  void synchronizeHistoric() override;
  void synchronizeRealtime() override {}
  void checkLoadData() override;
  void customizeSeries() override;

  QStringList getTableFields(const QString& sharedColumn) const;  // those that get a series

  template <class Feed>
  Ref<Feed> copyOfSample(const Feed& sample) const;  // on the chart's axes, and without a table yet
  void giveTableTo(Object& feed) const;

 private:
  void lineFormChanged();
  bool checkColumnsFilterScript(KvTableColumn& column) const;
  std::vector<Ref<TableValueSeries>> tableSeries() const;

  bool isLineFormChanged_ = false;
};

// The same for axes of categories: the sample is a table query, and so is each copy.
class CategoryDynamicTableQuery : public DynamicTableQuery {
  KV_OBJECT(CategoryDynamicTableQuery)

 public:
  CategoryDynamicTableQuery() { setQueryType(PQT_REALTIME); }

  ObservableList* tableQueries() const { return tableQueries_; }  // never none
  void setTableQueries(const Value& queries);

 private:
  void synchronizeHistoric() override {}
  void synchronizeRealtime() override;
  void checkLoadData() override;

  Ref<ObservableList> tableQueries_ = make<ObservableList>();
};

}  // namespace sarvik
