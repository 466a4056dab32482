#pragma once

#include "charts/binders/category_lists.h"
#include "charts/binders/chart_binder_base.h"
#include "core/weak_table.h"
#include "dashboard/contracts/ideclares_axes.h"
#include "toolkit/charts/cartesian/axis_chart.h"

namespace sarvik {

class CartesianSeries;
class IRepeaterChildRenderer;
class SarvikValueSeries;
class TableQueryFields;
class TableQueryValue;
class TableValueSeries;

// Brings values into a chart with two axes. A history gets a series of its own; live values of one name share
// a series, in which each node is a category. Axes are shared by their ids, and go with their last series.
class CartesianChartBinder : public ChartBinderBase {
  KV_OBJECT(CartesianChartBinder)

 public:
  static constexpr std::array BLACKLISTED_AXIS_NAMES{QLatin1String("DateTime"),
                                                     QLatin1String("Category")};  // no titles

  using ChartBinderBase::ChartBinderBase;

  bool isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t count) override;
  QString determineDataDefinitionType() override;
  Ref<List> availableChartXAxis() const override;
  Ref<List> availableChartYAxis() const override;
  bool bindToData(SarvikValue& value) override;
  // The short way for the next rows of a query: the series and its axes are those of the row before.
  void bindFellow(TableQueryValue& value, CartesianSeries& series);
  // A series, a set, a live value or "ALL". Anything else, and what the chart does not have, is an Error that
  // changes nothing.
  void unbindFromData(const Value& item) override;
  void updateSeriesDisplayNames(const Values& changed = {}) override;
  void resetSeriesDisplayNames(const Values& changed = {}) override;
  void removeUnusedAxes() override;
  void doSortCategories(Object& categoryAxis) override;
  void doUpdateCategoriesOrder(const Ref<List>& rows) override;

  // Put one of another class in its place, with its data. Outside of a chart they do nothing.
  static void replaceSeries(Series& old, const ClassInfo& type);
  static void replaceAxis(Axis& old, const ClassInfo& type);

  // For series whose items are drawn by groups that are built from markup.
  static Ref<Object> generateDefaultItemRenderer(Series& series);
  static Ref<List> getItemChildRenderers(const Series& series);  // none rather than an empty list
  static void updateItemRendererProperties(IRepeaterChildRenderer& renderer, Series& series, int index = 0);

 protected:
  enum class Shown : uint8_t { History, Values, DeclaredHistory, DeclaredValues };
  struct AxisWish {
    QString id;
    const ClassInfo& type;
    bool forceNew = false;
  };

  AxisChart* chart() const { return dynamic_cast<AxisChart*>(widget()); }
  virtual const ClassInfo& seriesClassFor(Shown shown) const;
  virtual Ref<Axis> checkCreateAxis(CartesianSeries& series, Dimension dimension, const AxisWish& wish);
  virtual void checkRemoveAxis(CartesianSeries& series, Dimension dimension);  // it has left the chart
  static QString titleFor(const QString& id);
  Ref<Axis> createAxis(const AxisWish& wish);
  bool isHeld(const Axis* axis, Dimension dimension) const;
  void pruneCategories(Axis* axis);
  void resetZoom();

 private:
  // --- cartesian_binding.cpp ---
  Ref<CartesianSeries> createSeries(Shown shown) const;
  void bindHistory(SarvikValueSeries& history);
  void bindDeclaredHistory(SarvikValueSeries& history, const DeclaredAxes& axes, CartesianSeries& series);
  void showHistory(SarvikValueSeries& history, CartesianSeries& series, const QString& keyField);
  void bindValue(SarvikValue& value);
  void bindDeclaredValue(SarvikValue& value, const DeclaredAxes& axes);
  void addDeclaredValue(SarvikValue& value, CartesianSeries& series);
  void placeDeclaredValue(SarvikValue& value, DeclaredAxes axes, CartesianSeries& series);
  void giveCategories(SarvikValue& value, CartesianSeries& series);
  Ref<CartesianSeries> seriesForValue(SarvikValue& value, Shown shown, bool alwaysNew);
  void addToSeries(SarvikValue& value, CartesianSeries& series);
  void shareLabel(SarvikValue& value, Name key);
  void sortSeries();

  // --- cartesian_axes.cpp ---
  Axis* findAxis(CartesianSeries& series, Dimension dimension, const QString& id) const;
  void useLinearAxis(CartesianSeries& series, Dimension dimension, const QString& id, bool forceNew = false);
  void useTimeAxis(CartesianSeries& series, Dimension dimension, SarvikValueSeries* history,
                   bool forceNew = false);
  Ref<KvCategoryAxis> useCategoryAxis(CartesianSeries& series, Dimension dimension, const QString& id,
                                      const QString& field, bool forceNew = false);
  void useValueAxis(CartesianSeries& series, const SarvikValue& value);
  void checkCreateRadiusAxis(CartesianSeries& series, const QString& name, const QString& field);
  void organizeNonValueAxisRenderers(Dimension dimension);
  void removeAxis(Axis* axis, Dimension dimension);

  // --- cartesian_unbinding.cpp ---
  void unbindAll();
  void unbindValue(SarvikValue& value);
  void unbindSeries(Series& series);
  void removeAxesOf(CartesianSeries& series, const SarvikValue& shown);
  void requireProvider(const Object* source) const;
  void removeProvider(Object& source);
  void detachQuery(TableQueryFields& query);
  void renameCategories(const SarvikValueCollection& values, const Values& changed);

  // --- cartesian_replacement.cpp ---
  void adaptTableSeries(CartesianSeries& series, TableValueSeries& table, Dimension dimension);
  void adaptTableQuery(CartesianSeries& series, TableQueryFields& query, Dimension dimension,
                       const Axis& old);
  void turnIntoQuery(CartesianSeries& series, TableValueSeries& table, Dimension dimension);
  void turnIntoSeries(CartesianSeries& series, TableQueryFields& query, Dimension dimension);

  CategoryLists categories_;
  WeakTable<WeakRef<CartesianSeries>> emptiedSeries_;  // by the table query whose values it is to show
};

}  // namespace sarvik
