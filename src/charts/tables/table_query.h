#pragma once

#include "canvas/wrapper/component_container.h"
#include "charts/tables/sliced_work.h"
#include "charts/tables/value_templates.h"
#include "sheets/values/table_query_value.h"

namespace sarvik {

class CartesianSeries;
class ChartBase;
class RestingSeries;
class SarvikValueCollection;

// Makes live values of a sheet: one a row for charts and dials, named by `nameField`. Any other widget gets
// one for the whole column `nameField`, and `valueField` says which: see aggregateOf(). A row that is found
// again keeps its value, and with it what the user has set.
//
// A chart gets the values of a crowd of rows over several frames. Where it can, it shows the rows themselves
// meanwhile.
class TableQuery : public TableQueryFields, public IComponentQuery {
  KV_OBJECT(TableQuery)

  KV_MEMBER(WeakRef<Object>, parent, setParent)  // for its holder

 public:
  SarvikComponentContainer* sarvikComponentContainer() const { return wrapper_; }
  void setSarvikComponentContainer(ISarvikComponentContainer* wrapper) override;
  bool keepsContainerAsBinding() const override { return true; }
  void setOldValuesWithGoodToolTips(const Value& values);

  Ref<SarvikValueCollection> getDataProvider() const;  // the first that holds a value of its own

  // The last value of a collection stays as a placeholder, which keeps the series with its axes and settings.
  void removeValue(TableQueryValue* value, SarvikValueCollection* collection = nullptr);
  void removeValue2(SarvikValue* value);  // out of the providers and their collections, and nothing else
  void deleteAllValues();                 // series stay with their chart

  // The passes, of which a change of the table starts the one that suits the widget.
  void updateDataForPieChart() { runPass(Pass::Pie); }
  void updateDataForColumnChart() { runPass(Pass::Column); }
  void updateDataForLineChart() { runPass(Pass::Line); }
  void updateDataForGauge() { runPass(Pass::Gauge); }
  void updateSimpleData() { runPass(Pass::Simple); }

  // Halfway through a pass the values and categories of a chart are neither the old nor the new ones. Whoever
  // stores them, hands them out or changes the series ends the passes first: those of one chart, or all.
  static void finishPasses(const ChartBase* chart = nullptr);
  static void abandonPasses(const ChartBase& chart);  // for a chart that is being emptied

 private:
  using Values = std::vector<Ref<TableQueryValue>>;

  // What a row asks the widget to show.
  struct Row {
    QString number;
    QString name;
    Value cell;
    Value radius;
    Ref<TableQueryValue> value;  // that shows it already
    size_t place = SIZE_MAX;     // of that among the values
  };
  enum class Key : uint8_t { Number, Name, BothNames };
  enum class Pass : uint8_t { Gauge, Pie, Column, Radar, Line, Simple };
  // What the rows of one pass have in common.
  struct Filling {
    Pass pass;
    ptrdiff_t missing;                     // rows without a value
    std::optional<ValueTemplates> fellow;  // for values whose key has no templates of its own
    WeakRef<CartesianSeries> series;       // that the new values go to
  };

  bool canRefill() const override;
  void refill() override;
  void runPass(Pass pass);

  // --- table_query.cpp ---
  Values ownValuesIn(const ObservableList* list) const;
  Values ownValues() const;
  Ref<ObservableList> providers() const;
  std::vector<Row> readRows(bool isSwapped = false) const;
  Values match(std::vector<Row>& rows, Key key) const;  // returns the values whose rows have gone
  Ref<TableQueryValue> makeValue(Pass pass);
  void describe(TableQueryValue& value, const Row& row, Pass pass) const;
  void push(TableQueryValue& value, const Row& row, Pass pass) const;
  Filling beginFilling(const std::vector<Row>& rows, Pass pass) const;
  void showRow(Row& row, Filling& filling);
  bool bind(TableQueryValue& value, bool isLast);
  void mirrorInGauge();
  void showAggregate();
  void removeValues(const Values& values);

  // --- table_query_charts.cpp ---
  Ref<ChartBase> chart() const;
  bool isSwapped() const;
  Ref<CartesianSeries> seriesOf(const Object* collection) const;
  static Pass passFor(const ChartBase& chart);
  void updateChart(Pass pass);
  bool isStillWanted() const;
  void goOnWithChart();
  static Ref<TableQuery> firstAtWorkOn(const ChartBase* chart);
  SlicedWork mirrorInPie();
  SlicedWork mirrorOnAxes(Pass pass, bool isCrowd);
  static void showDraft(RestingSeries& series, const std::vector<Row>& rows);
  void orderCategories();
  void giveTemplates(TableQueryValue& value, const Filling& filling) const;
  bool takeOut(const Values& values, SarvikValueCollection& collection);
  void pruneCategoriesOf(const SarvikValueCollection& collection);
  void updateVisibility(bool wasEmpty, bool isEmpty);

  SlicedWork work_;
  WeakRef<ChartBase> workedOn_;
  WeakRef<SarvikComponentContainer> wrapper_;
  TemplateCache templatesByRow_;
  TemplateCache templatesByName_;
  bool fFirstSarvikValue_ = true;   // it has made none yet
  bool wasHiddenByOthers_ = false;  // its series, when the last row went
  bool isOutdated_ = false;         // the table has changed since the work began
};

}  // namespace sarvik
