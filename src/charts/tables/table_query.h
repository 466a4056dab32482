#pragma once

#include "canvas/wrapper/component_container.h"
#include "charts/tables/value_templates.h"
#include "sheets/values/table_query_value.h"

namespace sarvik {

class ChartBase;
class SarvikValueCollection;

// Makes live values of a sheet: one a row for charts and dials, named by `nameField`. Any other widget gets
// one for the whole column `nameField`, and `valueField` says which: see aggregateOf(). A row that is found
// again keeps its value, and with it what the user has set.
class TableQuery : public TableQueryFields, public IComponentQuery {
  KV_OBJECT(TableQuery)

  KV_MEMBER(WeakRef<Object>, parent, setParent)  // for its holder

 public:
  SarvikComponentContainer* sarvikComponentContainer() const { return wrapper_; }
  void setSarvikComponentContainer(ISarvikComponentContainer* wrapper) override;
  bool keepsContainerAsBinding() const override { return true; }
  void setOldValuesWithGoodToolTips(const Value& values);

  Ref<SarvikValueCollection> getDataProvider() const;  // the first that holds a value of its own

 private:
  using Values = std::vector<Ref<TableQueryValue>>;

  // What a row asks the widget to show.
  struct Row {
    QString number;
    QString name;
    Value cell;
    Value radius;
    Ref<TableQueryValue> value;  // that shows it already
  };
  enum class Key : uint8_t { Number, Name, BothNames };
  enum class Pass : uint8_t { Gauge, Pie, Column, Radar, Line };

  bool canRefill() const override;
  void refill() override;

  // --- table_query.cpp ---
  bool owns(const SarvikValue& value) const;
  Values ownValuesIn(const ObservableList* list) const;
  Values ownValues() const;
  Ref<ObservableList> providers() const;
  std::vector<Row> readRows(bool isSwapped = false) const;
  Values match(std::vector<Row>& rows, Key key) const;  // returns the values whose rows have gone
  Ref<TableQueryValue> makeValue(Pass pass);
  void describe(TableQueryValue& value, const Row& row, Pass pass) const;
  void push(TableQueryValue& value, const Row& row, Pass pass) const;
  void refreshKnown(const std::vector<Row>& rows, Pass pass);
  void bindNew(const std::vector<Row>& rows, Pass pass);
  bool bind(TableQueryValue& value, bool isLast);
  void updateDataForGauge();
  void updateSimpleData();
  void removeValues(const Values& values);
  void deleteAllValues();

  // --- table_query_charts.cpp ---
  Ref<ChartBase> chart() const;
  bool isSwapped() const;
  void updateChart(ChartBase& chart);
  void updateDataForPieChart();
  void updateDataForAxisChart(Pass pass);
  void giveTemplates(TableQueryValue& value, const ObservableList* place, Pass pass) const;
  void removeFromSeries(const Values& values);
  void pruneCategoriesOf(const SarvikValueCollection& collection);
  void updateVisibility(bool wasEmpty);

  WeakRef<SarvikComponentContainer> wrapper_;
  TemplateCache templatesByRow_;
  TemplateCache templatesByName_;
  bool fFirstSarvikValue_ = true;   // it has made none yet
  bool wasHiddenByOthers_ = false;  // its series, when the last row went
};

}  // namespace sarvik
