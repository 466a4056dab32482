/*
 * Finds, makes, shares and removes the axes of a cartesian chart's series. The callers state a
 * wish, made of an id, an axis class and whether a new axis is forced, and checkCreateAxis answers
 * it with an axis from findAxis or a fresh one from createAxis. An axis is looked up by its id
 * within one dimension, so series that ask for the same id there can end up on one scale. Removal
 * runs the other way: a series lets go of its axis, and the axis leaves the chart once isHeld
 * finds no series on it, unless the chart keeps its axes.
 */
#include "charts/axes/kv_axis_renderers.h"
#include "charts/axes/kv_date_time_axis.h"
#include "charts/axes/kv_number_axes.h"
#include "charts/binders/axis_renderers.h"
#include "charts/binders/bound_series.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "charts/widgets/cartesian_widget.h"
#include "live/definitions/enum_data_definition.h"
#include "live/definitions/numeric_data_definition.h"
#include "sheets/values/table_query_value.h"
#include "sheets/values/table_value_series.h"
#include "toolkit/charts/series/plot_series.h"

namespace sarvik {

namespace {

bool hasId(const Axis* axis, const QString& id) {
  const auto* ours = dynamic_cast<const IKvAxis*>(axis);
  return ours && ours->axisID() == id;
}

// Whether the series shows that column of a table in that direction.
bool showsColumn(const CartesianSeries& series, Dimension dimension, const QString& column) {
  // In the key direction the name column counts, in the other the value column. For bars, whose
  // key dimension is vertical, the column of a vertical axis is therefore compared with xField.
  const bool isKey = dimension == series.keyDimension();
  if (const auto* table = dynamic_cast<TableValueSeries*>(boundHistoryOf(series)))
    return column == (isKey ? table->xField() : table->yField());
  const auto* row = dynamic_cast<TableQueryValue*>(firstValueOf(series));
  const TableQueryFields* query = row ? row->tableQuery() : nullptr;
  return query && column == (isKey ? query->nameField() : query->valueField());
}

}  // namespace

// --- finding and making ---

Axis* CartesianChartBinder::findAxis(CartesianSeries& series, Dimension dimension, const QString& id) const {
  Axis* own = heldAxis(series, dimension);
  if (hasId(own, id)) return own;
  std::vector<Ref<CartesianSeries>> all = cartesianSeriesOf(*chart());
  for (const Ref<CartesianSeries>& other : all) {
    Axis* axis = heldAxis(*other, dimension);
    // An axis with the right id is taken over only by a series that has none of its own, so the id
    // alone does not move a series off its present axis. An axis whose series shows the column
    // named by the id fits in both cases.
    if (dynamic_cast<IKvAxis*>(axis) && ((!own && hasId(axis, id)) || showsColumn(*other, dimension, id)))
      return axis;
  }
  // The series may stand in the chart already and must not count as another one.
  std::erase(all, &series);
  if (!all.empty()) return nullptr;
  // With no other series in the chart, a renderer may still carry a fitting axis that no series
  // holds. Taking it avoids a second axis with the same id beside it.
  for (const Ref<AxisRenderer>& renderer : axisRenderersOf(chart(), dimension))
    if (hasId(renderer->axis(), id)) return renderer->axis();
  return nullptr;
}

// A unit that its server gives no name reads "KW (kW)".
QString CartesianChartBinder::titleFor(const QString& id) {
  if (id.isNull() || std::ranges::count(BLACKLISTED_AXIS_NAMES, id) > 0) return QStringLiteral("");
  // For "KW (kW)" the name is "KW" and the sign "kW)", which loses its bracket. They differ only
  // in case, so the title is "kW". "Power (kW)" stays whole, and so does a plain "Power", whose
  // sign is empty.
  const QString name = id.section(QStringLiteral(" ("), 0, 0);
  QString sign = id.mid(name.size() + 2);
  if (sign.endsWith(u')')) sign.chop(1);
  return name.compare(sign, Qt::CaseInsensitive) == 0 ? sign : id;
}

Ref<Axis> CartesianChartBinder::createAxis(const AxisWish& wish) {
  const Ref<Axis> axis = dynamic_cast<Axis*>(wish.type.create().get());
  // The reference cast throws if the class does not implement IKvAxis, so a wish may name only
  // classes that do.
  dynamic_cast<IKvAxis&>(*axis).setAxisID(wish.id);
  axis->setTitle(titleFor(wish.id));
  resetZoom();
  return axis;
}

Ref<Axis> CartesianChartBinder::checkCreateAxis(CartesianSeries& series, Dimension dimension,
                                                const AxisWish& wish) {
  if (const Ref<Axis> found = wish.forceNew ? nullptr : findAxis(series, dimension, wish.id)) {
    if (found != heldAxis(series, dimension)) shareAxis(series, dimension, *found);
    return found;
  }
  const Ref<Axis> axis = createAxis(wish);
  // A binding left on the property could write the old axis over the new one, so it goes first.
  KVMLBindingUtils::unbindProperty(&series, axisProperty(dimension));
  series.set(axisProperty(dimension), axis);
  // Only a CartesianChart gets a renderer here; in other charts the axis is set on the series
  // alone.
  if (auto* flat = dynamic_cast<CartesianChart*>(chart())) createAxisRenderer(*flat, *axis, dimension);
  return axis;
}

void CartesianChartBinder::useLinearAxis(CartesianSeries& series, Dimension dimension, const QString& id,
                                         bool forceNew) {
  const Ref<Axis> axis = checkCreateAxis(series, dimension, {id, KvLinearAxis::staticClass(), forceNew});
  if (auto* numbers = dynamic_cast<NumericAxis*>(axis.get())) numbers->setAutoAdjust(true);
}

void CartesianChartBinder::useTimeAxis(CartesianSeries& series, Dimension dimension,
                                       SarvikValueSeries* history, bool forceNew) {
  const Ref<Axis> axis = checkCreateAxis(
      series, dimension, {QStringLiteral("DateTime"), KvDateTimeAxis::staticClass(), forceNew});
  // The history takes over the axis's date format, so that both write dates alike. Live values
  // come without a history.
  if (const auto* times = dynamic_cast<KvDateTimeAxis*>(axis.get()); times && history)
    history->setDateFormat(times->dateFormat());
}

Ref<KvCategoryAxis> CartesianChartBinder::useCategoryAxis(CartesianSeries& series, Dimension dimension,
                                                          const QString& id, const QString& field,
                                                          bool forceNew) {
  // Null if the id was found on an axis of another class, so callers have to check. A shared axis
  // takes the new field too, which then holds for its other series as well.
  const Ref<KvCategoryAxis> axis = dynamic_cast<KvCategoryAxis*>(
      checkCreateAxis(series, dimension, {id, KvCategoryAxis::staticClass(), forceNew}).get());
  if (axis) axis->setCategoryField(field);
  return axis;
}

void CartesianChartBinder::useValueAxis(CartesianSeries& series, const SarvikValue& value) {
  SarvikDataDefinition* definition = value.dataDefinition();
  if (dynamic_cast<SarvikNumericDataDefinition*>(definition))
    return useLinearAxis(series, series.valueDimension(), value.getFormatedUnit());
  const auto axis = useCategoryAxis(series, series.valueDimension(), value.formatedBaseName(), "name");
  if (!axis || !dynamic_cast<SarvikEnumDataDefinition*>(definition)) return;
  // The axis may be a shared one that is already bound to a list, so the old binding goes before
  // the new one is made.
  KVMLBindingUtils::unbindProperty(axis, "dataProvider"_n);
  KVMLBindingUtils::bindProperty(axis, "dataProvider"_n, definition, "valueList"_n);
}

// All bubbles of a chart share one, which no renderer shows.
void CartesianChartBinder::checkCreateRadiusAxis(CartesianSeries& series, const QString& name,
                                                 const QString& field) {
  auto* bubbles = dynamic_cast<BubbleSeries*>(&series);
  if (!bubbles) return;
  bubbles->setRadiusField(field);
  if (bubbles->radiusAxis()) return;
  for (const Ref<CartesianSeries>& other : cartesianSeriesOf(*chart()))
    if (Axis* axis = heldAxis(*other, Dimension::Radius)) return shareAxis(series, Dimension::Radius, *axis);
  // createAxis is called directly, because checkCreateAxis would add a renderer in a
  // CartesianChart.
  bubbles->setRadiusAxis(createAxis({name, KvLinearAxis::staticClass()}));
}

void CartesianChartBinder::organizeNonValueAxisRenderers(Dimension dimension) {
  putTimeAxisOnFarSide(chart(), dimension);
}

void CartesianChartBinder::resetZoom() {
  if (chart()) chart()->dispatch(CartesianChartZoomer::RESET_EVENT);
}

// --- removing ---

bool CartesianChartBinder::isHeld(const Axis* axis, Dimension dimension) const {
  return dynamic_cast<const IKvAxis*>(axis) &&
         std::ranges::any_of(cartesianSeriesOf(*chart()),
                             [&](const auto& series) { return heldAxis(*series, dimension) == axis; });
}

void CartesianChartBinder::checkRemoveAxis(CartesianSeries& series, Dimension dimension) {
  // The reference keeps the axis alive after the series lets go of it. The unbinding has to come
  // before isHeld, which would otherwise still count this series.
  const Ref<Axis> axis = heldAxis(series, dimension);
  const auto* keeper = dynamic_cast<IKeepsAxes*>(chart());
  KVMLBindingUtils::unbindProperty(&series, axisProperty(dimension));
  // A chart that implements IKeepsAxes can switch the removal off. Then, or while another series
  // holds the axis, the axis stays and only its categories are pruned.
  if (axis && !isHeld(axis, dimension) && (!keeper || keeper->automaticRemovalOfAxes()))
    removeAxis(axis, dimension);
  else
    pruneCategories(axis);
}

void CartesianChartBinder::removeAxis(Axis* axis, Dimension dimension) {
  // Keeps the axis alive while its renderer goes, which may be the last to refer to it.
  const Ref<Axis> leaving = axis;
  if (axis) KVMLBindingUtils::unbindProperty(axis, "dataProvider"_n);
  if (auto* flat = dynamic_cast<CartesianChart*>(chart())) removeAxisRenderer(*flat, axis, dimension);
  resetZoom();
}

// A chart with renderers of other classes was put together by hand, and so were its categories.
void CartesianChartBinder::pruneCategories(Axis* axis) {
  // Both dimensions are checked, whichever one the axis belongs to: a single foreign renderer is
  // enough to leave the categories alone.
  for (Dimension dimension : {Dimension::Vertical, Dimension::Horizontal})
    for (const Ref<AxisRenderer>& renderer : axisRenderersOf(chart(), dimension))
      if (!renderer->isA(KvAxisRenderer::staticClass()) &&
          !renderer->isA(KvCategoryAxisRenderer::staticClass()))
        return;
  if (auto* categories = dynamic_cast<CategoryAxis*>(axis))
    CategoryLists::prune(*categories, sarvikDataProviders());
}

// Unlike checkRemoveAxis, this does not ask whether the chart keeps its axes, so a call removes
// unheld ones in either case.
void CartesianChartBinder::removeUnusedAxes() {
  for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
    for (const Ref<AxisRenderer>& renderer : axisRenderersOf(chart(), dimension)) {
      const Ref<Axis> axis = renderer->axis();
      if (isHeld(axis, dimension)) continue;
      removeAxis(axis, dimension);
      pruneCategories(axis);
    }
}

}  // namespace sarvik
