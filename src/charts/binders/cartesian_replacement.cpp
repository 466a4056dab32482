/*
 * Exchanges a series or an axis of a chart for one of another class while the data stays bound.
 * Both ways first let the table query passes finish, then look up what is to be moved, and throw
 * before the chart is altered if a place or a provider is missing. The axes are handed over with
 * their bindings where they had one. A new axis can also change the form of table data: a series
 * of table values becomes a query when it gets a category axis, and a query becomes such a series
 * when it loses one.
 */
#include "charts/axes/kv_date_time_axis.h"
#include "charts/binders/axis_renderers.h"
#include "charts/binders/bound_series.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "charts/tables/table_query.h"
#include "core/error.h"
#include "dashboard/walks/parent_search.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "runtime/objects/object_copy.h"
#include "sheets/values/table_query_value.h"
#include "sheets/values/table_value_series.h"
#include "toolkit/charts/series/plot_series.h"

namespace sarvik {

namespace {

// Bound where it was bound, else as a plain value.
void handOverAxis(CartesianSeries& from, CartesianSeries& to, Dimension dimension, Axis* axis) {
  // Whether the axis was bound must be read before unbinding, which removes the descriptor. Both
  // arguments may be the same series: replaceAxis() calls it so to put another axis in the same
  // property.
  const Name property = axisProperty(dimension);
  const bool isBound = KVMLBindingUtils::getBindingDescriptor(&from, property);
  KVMLBindingUtils::unbindProperty(&from, property);
  if (isBound && axis)
    shareAxis(to, dimension, *axis);
  else
    to.set(property, axis);
}

// Bubbles hold the axis of their radius, renderers the others.
std::optional<Dimension> dimensionOfAxisIn(Object* holder, const ChartBase* chart) {
  if (dynamic_cast<BubbleSeries*>(holder)) return Dimension::Radius;
  for (Dimension dimension : {Dimension::Vertical, Dimension::Horizontal})
    if (std::ranges::count(axisRenderersOf(chart, dimension), holder) > 0) return dimension;
  return {};
}

// A date axis is excluded by name because it would otherwise count as numeric, and properties such
// as its range would be copied to or from an axis of plain numbers.
bool isPlainNumbers(const Axis& axis) {
  return axis.isA(NumericAxis::staticClass()) && !axis.isA(DateTimeAxis::staticClass());
}

// The first value stands for the whole collection. An empty collection, or one whose first value
// is no query row, has no table query.
TableQueryFields* tableQueryOf(const Series& series) {
  const auto* values = series.dataProvider().as<SarvikValueCollection>();
  const auto* row = values && values->length() > 0 ? values->getItemAt(0).as<TableQueryValue>() : nullptr;
  return row ? row->tableQuery() : nullptr;
}

TableValueSeries* tableSeriesOf(const Series& series) {
  const auto* samples = series.dataProvider().as<SeriesCollection>();
  return samples ? dynamic_cast<TableValueSeries*>(samples->parent().get()) : nullptr;
}

// Names the axis as the binder would have, and returns its kind.
QString adoptAxis(Axis& axis, const DeclaredAxis& declared) {
  // An axis that does not implement IKvAxis gets no id, but its kind is still returned. Time and
  // category axes get fixed ids, while a numeric one takes the declared name as both id and title.
  auto* ours = dynamic_cast<IKvAxis*>(&axis);
  const bool isTime = axis.isA(DateTimeAxis::staticClass());
  if (!isPlainNumbers(axis)) {
    if (ours) ours->setAxisID(isTime ? QStringLiteral("DateTime") : QStringLiteral("Category"));
    return isTime ? ChartBinderBase::DATETIME_AXIS_NAME : ChartBinderBase::CATEGORY_AXIS_NAME;
  }
  if (ours) ours->setAxisID(declared.name);
  axis.setTitle(declared.name);
  static_cast<NumericAxis&>(axis).setAutoAdjust(true);
  return ChartBinderBase::LINEAR_AXIS_NAME;
}

template <class Feed>
void setAxisType(Feed& feed, bool isX, const QString& type) {
  if (isX)
    feed.setXAxisType(type);
  else
    feed.setYAxisType(type);
}

}  // namespace

// Does nothing without a chart, or when the series shows neither a history nor a collection of
// values. The references taken here keep the old series and its source alive while the bindings
// between them are undone.
void CartesianChartBinder::replaceSeries(Series& series, const ClassInfo& type) {
  const Ref<CartesianSeries> old = dynamic_cast<CartesianSeries*>(&series);
  const Ref<AxisChart> chart = findParentOrOwnerOfType<AxisChart>(old);
  if (chart) TableQuery::finishPasses(chart);
  const Ref<Object> source = sourceOf(series);
  if (!chart || !(boundHistoryOf(series) || collectionOf(series))) return;
  const Ref<CartesianSeries> successor = dynamic_cast<CartesianSeries*>(type.create().get());
  // The place is looked up while the old series still stands in the chart or in its set, as it is
  // the old series that gets replaced there.
  const std::optional<SeriesPlace> place = SeriesPlace::of(series, *chart);
  if (!place) throw Error(QStringLiteral("Series not found"));
  if (!successor) return;

  copyPropertiesInSafeMode(*old, *successor);
  successor->setWidth(old->explicitWidth());  // not the size that the chart gave it
  successor->setHeight(old->explicitHeight());
  showSource(*successor, *source);
  releaseSource(*old);
  for (Dimension dimension : {Dimension::Vertical, Dimension::Horizontal}) {
    handOverAxis(*old, *successor, dimension, heldAxis(*old, dimension));
    // The old series lets go of its axis once the successor has it, so that it no longer counts as
    // a user of that axis.
    old->set(axisProperty(dimension), nullptr);
  }
  place->replaceBy(successor);
  PropertyInspectorAdapter::instance().checkUpdateSelectedComponent(chart);
}

void CartesianChartBinder::replaceAxis(Axis& axis, const ClassInfo& type) {
  const Ref<Axis> old = &axis;
  const Ref<Object> holder = logicalParent(axis);
  const Ref<CartesianChart> chart = findParentOrOwnerOfType<CartesianChart>(holder);
  const Ref<Axis> successor = dynamic_cast<Axis*>(type.create().get());
  const std::optional<Dimension> known = dimensionOfAxisIn(holder, chart);
  if (!chart || !successor || !known) return;
  const Dimension dimension = *known;
  const bool isRadius = dimension == Dimension::Radius;
  TableQuery::finishPasses(chart);

  auto* wrapper = isRadius ? nullptr : findParentOfType<ISarvikComponentContainer>(chart);
  const Ref<CartesianChartBinder> binder =
      wrapper ? dynamic_cast<CartesianChartBinder*>(wrapper->binder()) : nullptr;
  // The users are collected before anything changes hands, because they are recognised by still
  // holding the old axis.
  std::vector<Ref<CartesianSeries>> users = cartesianSeriesOf(*chart);
  std::erase_if(users, [&](const auto& series) { return heldAxis(*series, dimension) != old; });
  // True if just one of the two is a category axis. Linear to category crosses, and so does
  // category to time; linear to time does not.
  const bool crosses = old->isA(CategoryAxis::staticClass()) != successor->isA(CategoryAxis::staticClass());
  // Series whose table data is about to change its form lose their present provider later on. All
  // of them are checked first, so that a missing provider is reported before the first renderer or
  // series is altered.
  for (const Ref<CartesianSeries>& series : users) {
    if (!binder || !crosses || !(tableSeriesOf(*series) || tableQueryOf(*series))) continue;
    if (!sourceOf(*series)) throw Error(QStringLiteral("Descriptor not found"));
    binder->requireProvider(sourceOf(*series));
  }

  // Settings are carried over between two radius axes or two axes of plain numbers. For other
  // pairs the successor keeps its own.
  if (isRadius || (isPlainNumbers(*old) && isPlainNumbers(*successor)))
    copyPropertiesInSafeMode(*old, *successor);
  if (!isRadius) {
    removeAxisRenderer(*chart, old, dimension);
    createAxisRenderer(*chart, *successor, dimension);
  }
  // Sets hold axes of their own and are not among the users, so they are switched here. They get
  // no table handling, which is done for their members below.
  for (const Value& entry : *chart->series())
    if (auto* set = entry.as<StackedSeries>(); set && heldAxis(*set, dimension) == old)
      handOverAxis(*set, *set, dimension, successor);
  for (const Ref<CartesianSeries>& series : users) {
    handOverAxis(*series, *series, dimension, successor);
    // A radius axis has no binder here, as the wrapper is not looked up for it, so its series are
    // done once the axis is handed over.
    if (!binder) continue;
    // The table or query is held by a reference, because the call makes the series release the
    // values through which it was found.
    if (const Ref<TableValueSeries> table = tableSeriesOf(*series))
      binder->adaptTableSeries(*series, *table, dimension);
    else if (const Ref<TableQueryFields> query = tableQueryOf(*series))
      binder->adaptTableQuery(*series, *query, dimension, *old);
  }
}

// --- table data follows the kind of its axis ---

void CartesianChartBinder::adaptTableSeries(CartesianSeries& series, TableValueSeries& table,
                                            Dimension dimension) {
  const bool isX = dimension == Dimension::Horizontal;
  Axis& axis = *heldAxis(series, dimension);
  const QString kind = adoptAxis(axis, isX ? table.xAxis() : table.yAxis());
  // From here the series no longer shows the table itself, so its fields are not set: they would
  // belong to the samples that have just been released.
  if (kind == CATEGORY_AXIS_NAME) return turnIntoQuery(series, table, dimension);
  if (const auto* times = dynamic_cast<KvDateTimeAxis*>(&axis)) table.setDateFormat(times->dateFormat());
  setAxisType(table, isX || kind == DATETIME_AXIS_NAME, kind);
  // The x field follows the type that the table has after the line above it. With a time type on x
  // the samples are read by "timestamp", with any other by "xvalue"; the value field is the same
  // in both cases.
  series.setXField(table.xAxis().type == DATETIME_AXIS_NAME ? "timestamp" : "xvalue");
  series.setYField(QStringLiteral("value"));
}

void CartesianChartBinder::adaptTableQuery(CartesianSeries& series, TableQueryFields& query,
                                           Dimension dimension, const Axis& old) {
  const bool isX = dimension == series.keyDimension();
  const QString kind = adoptAxis(*heldAxis(series, dimension), isX ? query.xAxis() : query.yAxis());
  // The order of the cases matters. A new category axis keeps the query and places its values
  // anew, whatever the old axis was. After that, an old category axis means that the query must
  // become a series. A linear axis in place of one that was no category axis just has its type
  // recorded.
  if (kind == CATEGORY_AXIS_NAME) {
    query.setXAxisType(kind);
    query.setYAxisType(kind);
    for (const Ref<SarvikValue>& value : valuesIn(collectionOf(series)))
      placeDeclaredValue(*value, {{kind, {}, {}}, {kind, {}, {}}, query.rField()}, series);
    categories_.forgetKeys();
  } else if (old.isA(CategoryAxis::staticClass())) {
    turnIntoSeries(series, query, dimension);
  } else if (kind == LINEAR_AXIS_NAME) {
    setAxisType(query, isX, kind);
  }
}

// The series stays, empty until the query has read its rows.
void CartesianChartBinder::turnIntoQuery(CartesianSeries& series, TableValueSeries& table,
                                         Dimension dimension) {
  // The x field of the table becomes the name and the y field the value; turnIntoSeries() maps
  // them back. A table with x field "A" and y field "B" gives a query with name field "A" and
  // value field "B".
  const auto query = make<TableQuery>();
  query->continueFrom(table);
  query->setValueField(table.yField());
  query->setNameField(table.xField());
  setAxisType(*query, dimension == Dimension::Horizontal, CATEGORY_AXIS_NAME);
  releaseSource(series);
  removeProvider(table);
  // The series is noted under the query before the query is added, so that it can be found as soon
  // as values arrive.
  emptiedSeries_[query] = &series;
  wrapper()->addQuery(query);
}

void CartesianChartBinder::turnIntoSeries(CartesianSeries& series, TableQueryFields& query,
                                          Dimension dimension) {
  const auto table = make<TableValueSeries>();
  table->continueFrom(query);
  table->setXField(query.nameField());
  table->setYField(query.valueField());
  const bool isTime = heldAxis(series, dimension)->isA(DateTimeAxis::staticClass());
  setAxisType(*table, dimension == series.keyDimension(), isTime ? DATETIME_AXIS_NAME : LINEAR_AXIS_NAME);

  // The collection is fetched before the release, after which the series no longer leads to it,
  // and is still needed to remove it from the providers.
  const Ref<Object> values = sourceOf(series);
  releaseSource(series);
  if (values) removeProvider(*values);
  bindDeclaredHistory(*table, table->declaredAxes(), series);
  detachQuery(query);
  if (auto* attached = dynamic_cast<IComponentQuery*>(&query)) attached->setSarvikComponentContainer(nullptr);
}

}  // namespace sarvik
