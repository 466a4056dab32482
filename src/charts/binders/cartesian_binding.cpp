/*
 * Turns a value that is added to a cartesian chart into a series, or into one more item of a
 * series already there. bindToData chooses among four paths, by whether the value is a history and
 * whether it declares its axes. A history is the whole source of its series, while a live value
 * joins the collection of a series that shows its fellows, or starts a new one. Each path sets the
 * fields, the wished axes, the source and the name templates. For live values the collection has
 * to exist before categories are given, because the category lists are handed the value's fellows.
 */
#include "charts/binders/bound_series.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "platform/system.h"
#include "runtime/objects/members.h"
#include "sheets/values/table_query_value.h"
#include "toolkit/charts/series/line_series.h"
#include "toolkit/charts/series/plot_series.h"

namespace sarvik {

namespace {

// Whether the two belong into one series.
bool areFellows(const SarvikValue& a, const SarvikValue& b) {
  const auto* rowA = dynamic_cast<const TableQueryValue*>(&a);
  const auto* rowB = dynamic_cast<const TableQueryValue*>(&b);
  // Rows of tables belong together by their query alone, whatever their names. Other pairs match
  // by name or by data ord; two values without a definition both yield an empty ord and so count
  // as fellows.
  if (rowA && rowB) return rowA->tableQuery() == rowB->tableQuery();
  const auto dataOrd = [](const SarvikValue& value) {
    return value.dataDefinition() ? value.dataDefinition()->absoluteDataOrd() : QString();
  };
  return a.name() == b.name() || dataOrd(a) == dataOrd(b);
}

// Columns and bars need a category each; points may share one.
bool drawsPoints(const Series& series) {
  return dynamic_cast<const PathSeries*>(&series) || dynamic_cast<const BubbleSeries*>(&series);
}

void setFields(CartesianSeries& series, const QString& key, const QString& value) {
  // With the key "categoryID" and the value "value", a column gets them as xField and yField,
  // while a bar gets "value" as xField and "categoryID" as yField.
  const bool liesFlat = series.keyDimension() == Dimension::Vertical;
  series.setXField(liesFlat ? value : key);
  series.setYField(liesFlat ? key : value);
}

// One that has a name of its own keeps it, and its tip.
void giveTemplates(SarvikValue& value, bool hasOwnName, const QString& name,
                   const std::optional<QString>& tip) {
  // No tip leaves the tips untouched, whereas an empty one overwrites them. The defaults are set
  // even for a value that keeps its own name.
  if (tip) value.setDefaultAssignedDataTip(*tip);
  value.setDefaultAssignedDisplayName(name);
  if (hasOwnName) return;
  if (tip) value.setAssignedDataTip(*tip);
  value.setAssignedDisplayName(name);
}

// A series of a table query is named after its value column, unless it was named before.
void nameAfterQuery(SarvikValueCollection& values, const TableQueryFields& query, Series& series) {
  // This runs again for each declared row that joins, so a collection already named after the
  // query is left as it is.
  if (values.defaultAssignedDisplayName() == u"%name%" && values.name() == query.valueField() &&
      values.formattedName() == query.nameField())
    return;
  // Both flags must be read before the default name is set below, after which the collection would
  // look as if it had been named before.
  const bool isNamed = !values.defaultAssignedDisplayName().isEmpty();
  const bool takesColumn = !isNamed && !values.displayName().isEmpty();
  if (!isNamed && !takesColumn) values.setAssignedDisplayName(series.displayName());
  // The flag spans both changes, so that no display name is derived from a new name beside an old
  // formatted one.
  values.setIgnoreUpdateDisplayName(true);
  values.setName(query.valueField());
  values.setFormattedName(query.nameField());
  values.setIgnoreUpdateDisplayName(false);
  values.setDefaultAssignedDisplayName(QStringLiteral("%name%"));
  if (!takesColumn) return;
  // The template now stands for the value column, set as the name above, and the series takes over
  // the resulting text.
  values.setAssignedDisplayName(QStringLiteral("%name%"));
  series.setDisplayName(values.displayName());
}

}  // namespace

bool CartesianChartBinder::bindToData(SarvikValue& value) {
  // Both are held for the whole call, so that neither the binder nor the chart goes away while the
  // binding changes them.
  const Ref<Object> self = this, held = chart();
  if (!held) return false;
  auto* history = dynamic_cast<SarvikValueSeries*>(&value);
  const auto* declaring = dynamic_cast<IDeclaresAxes*>(&value);
  if (!value.fTableData()) categories_.forgetKeys();  // the ords of points change at any time
  // The pair is tested first, since a history that declares its axes would otherwise be taken for
  // a live value by the next branch.
  if (history && declaring)
    bindDeclaredHistory(*history, declaring->declaredAxes(), *createSeries(Shown::DeclaredHistory));
  else if (declaring)
    bindDeclaredValue(value, declaring->declaredAxes());
  else if (history)
    bindHistory(*history);
  else
    bindValue(value);
  return true;
}

Ref<CartesianSeries> CartesianChartBinder::createSeries(Shown shown) const {
  return dynamic_cast<CartesianSeries*>(seriesClassFor(shown).create().get());
}

// Lines and areas first.
void CartesianChartBinder::sortSeries() {
  const auto list = make<List>(chart()->series()->items());
  std::ranges::stable_partition(list->items(), [](const Value& entry) { return entry.as<PathSeries>(); });
  // The partition worked on a copy. The chart gets it only if the order really changed, as setting
  // it replaces the whole list of series.
  if (!std::ranges::equal(*list, *chart()->series(), {}, &Value::object, &Value::object))
    chart()->setSeries(list);
}

// --- histories ---

void CartesianChartBinder::bindHistory(SarvikValueSeries& history) {
  const Ref<CartesianSeries> series = createSeries(Shown::History);
  // Only the linear type is recognised; with any other text, or none, the history is shown over
  // time.
  const bool isOverNumbers = textOf(&history, "xAxisType"_n) == LINEAR_AXIS_NAME;
  if (isOverNumbers)
    useLinearAxis(*series, series->keyDimension(), textOf(&history, "xField"_n));
  else
    useTimeAxis(*series, series->keyDimension(), &history);
  useValueAxis(*series, history);
  organizeNonValueAxisRenderers(Dimension::Horizontal);
  giveTemplates(history, hasOwnName(history), QStringLiteral("%nodeName%-%formatedName%"), QString(""));
  showHistory(history, *series, isOverNumbers ? QStringLiteral("xvalue") : QStringLiteral("timestamp"));
  // A history with a query id leaves the order of the series as it is.
  if (history.queryId().isEmpty()) sortSeries();
}

void CartesianChartBinder::bindDeclaredHistory(SarvikValueSeries& history, const DeclaredAxes& axes,
                                               CartesianSeries& series) {
  // Types other than linear and date-time make no axis here, and the key is then read from
  // "xvalue" as for numbers.
  const bool isOverTime = axes.x.type == DATETIME_AXIS_NAME;
  if (axes.x.type == LINEAR_AXIS_NAME)
    useLinearAxis(series, series.keyDimension(), axes.x.name, axes.x.creationType == NEW_AXIS);
  if (isOverTime) useTimeAxis(series, series.keyDimension(), &history, axes.x.creationType == NEW_AXIS);
  if (axes.y.type == LINEAR_AXIS_NAME)
    useLinearAxis(series, series.valueDimension(), axes.y.name, axes.y.creationType == NEW_AXIS);
  if (isOverTime) organizeNonValueAxisRenderers(Dimension::Horizontal);

  const bool isTable = history.fTableData();
  const QString name = isTable ? QStringLiteral("%nodeName%") : QStringLiteral("%formatedName%");
  QString tip = QStringLiteral("<b>") + name + QStringLiteral("</b>\n<i>%xValue%</i>\n<i>%yValue%</i>\n");
  if (isTable && dynamic_cast<BubbleSeries*>(&series)) tip += QStringLiteral("<i>%rvalue%</i>\n");
  // Without table data, a history counts as named by hand once its assigned name differs from its
  // plain name.
  giveTemplates(history, isTable ? hasOwnName(history) : history.assignedDisplayName() != history.name(),
                name, tip);

  checkCreateRadiusAxis(series, axes.radiusName, QStringLiteral("rvalue"));
  showHistory(history, series, isOverTime ? QStringLiteral("timestamp") : QStringLiteral("xvalue"));
  sortSeries();
}

void CartesianChartBinder::showHistory(SarvikValueSeries& history, CartesianSeries& series,
                                       const QString& keyField) {
  copyName(history, "displayName"_n, series);
  series.setFilterData(false);
  if (auto* path = dynamic_cast<PathSeries*>(&series)) path->setInterpolateValues(false);
  setFields(series, keyField, QStringLiteral("value"));
  addProvider(history);
  showSource(series, history);
  // The series of a declared history is passed in and may stand in the chart already; it must not
  // be added twice.
  if (!SeriesPlace::of(series, *chart())) appendSeries(*chart(), series);
}

// --- live values ---

Ref<CartesianSeries> CartesianChartBinder::seriesForValue(SarvikValue& value, Shown shown, bool alwaysNew) {
  Ref<CartesianSeries> series;
  // Keeps the first series whose first value is a fellow. Series without values match nothing
  // here, which is why emptied ones are looked up separately below.
  for (const Ref<CartesianSeries>& candidate : cartesianSeriesOf(*chart()))
    if (const SarvikValue* first = firstValueOf(*candidate); !series && first && areFellows(*first, value))
      series = candidate;
  // With alwaysNew the match is still of use: it lends its class to the new series.
  if (series && !alwaysNew) return series;

  const auto* row = dynamic_cast<TableQueryValue*>(&value);
  // A series whose rows have left is remembered under its query, so that returning rows find it in
  // its old place. It is copied out before its entry is removed. The entry is used up in either
  // case, but the series is taken only if it has no other source by now and still stands in the
  // chart.
  if (const auto* emptied = row ? emptiedSeries_.find(row->tableQuery()) : nullptr) {
    series = emptied->get();
    emptiedSeries_.remove(row->tableQuery());
    if (series && !sourceOf(*series) && SeriesPlace::of(*series, *chart())) return series;
  }
  // A further series gets the class of the match or of the emptied one, even where the chart would
  // choose another class for new series.
  series =
      series ? Ref(dynamic_cast<CartesianSeries*>(series->classInfo().create().get())) : createSeries(shown);
  copyName(value, "formatedName"_n, *series);
  appendSeries(*chart(), *series);
  return series;
}

void CartesianChartBinder::addToSeries(SarvikValue& value, CartesianSeries& series) {
  value.setInternalID({});
  if (SarvikValueCollection* values = collectionOf(series)) {
    // A value whose node already has a real row in the collection gets an id of its own, so that
    // the two can be told apart. The search has to precede addItem, or a row could find itself.
    const auto* namesake = dynamic_cast<TableQueryValue*>(
        categories_.firstWith(*values, "absoluteNodeOrd"_n, value.absoluteNodeOrd()));
    if (namesake && !namesake->fakeValue()) value.setInternalID(uniqueId());
    return values->addItem(&value);
  }
  // The first value of a series founds its collection and lends it the display name.
  const auto values = make<SarvikValueCollection>();
  values->setDisplayName(value.displayName());
  values->addItem(&value);
  addProvider(*values);
  showSource(series, *values);
}

// Values that share a category carry one label.
void CartesianChartBinder::shareLabel(SarvikValue& value, Name key) {
  const QString own = value.categoryID();
  for (const Ref<SarvikValueCollection>& values : collectionsIn(sarvikDataProviders())) {
    // Only the first match in each collection counts. If it is the value itself, the search goes
    // on in the next collection, and a value that finds no partner keeps its label.
    const auto* first = categories_.firstWith(*values, key, own);
    if (first && first != &value) return value.setAssignedDisplayName(first->assignedDisplayName());
  }
}

void CartesianChartBinder::bindValue(SarvikValue& value) {
  const Ref<CartesianSeries> series = seriesForValue(value, Shown::Values, false);
  setFields(*series, QStringLiteral("categoryID"), QStringLiteral("value"));
  // Must come before collectionOf below, because for a new series the collection is made here.
  addToSeries(value, *series);
  giveTemplates(value, hasOwnName(value), QStringLiteral("%nodeName%"), QString(""));
  const Ref<KvCategoryAxis> axis = useCategoryAxis(*series, series->keyDimension(),
                                                   QStringLiteral("Category"), QStringLiteral("categoryID"));
  const Ref<SarvikValueCollection> fellows = collectionOf(*series);
  if (axis && fellows && categories_.give(*axis, value, *fellows, {})) shareLabel(value, "categoryID"_n);
  useValueAxis(*series, value);
  organizeNonValueAxisRenderers(series->keyDimension());
  sortSeries();
}

void CartesianChartBinder::addDeclaredValue(SarvikValue& value, CartesianSeries& series) {
  QString tip = QStringLiteral("<b>%nodeName%</b>\n<b>%formatedName%</b>\n<i>%formatedValue%</i>\n");
  if (series.isA(BubbleSeries::staticClass())) tip += QStringLiteral("<i>%rValue%</i>\n");
  // Passing no tip keeps a restored one; an empty text would replace it.
  giveTemplates(value, hasOwnName(value), QStringLiteral("%nodeName%"),
                value.restoredDataTip() ? std::nullopt : std::optional(tip));
  addToSeries(value, series);
}

// Meant for a further row of a series whose axes are in place: it makes none and only adds the row
// and its categories.
void CartesianChartBinder::bindFellow(TableQueryValue& value, CartesianSeries& series) {
  addDeclaredValue(value, series);
  giveCategories(value, series);
}

void CartesianChartBinder::bindDeclaredValue(SarvikValue& value, const DeclaredAxes& declared) {
  // A value without a definition counts as not first. A first value gets a series of its own even
  // if the chart already shows its fellows.
  const bool isFirst = value.dataDefinition() && value.dataDefinition()->fFirstSarvikValue();
  const Ref<CartesianSeries> series = seriesForValue(value, Shown::DeclaredValues, isFirst);
  addDeclaredValue(value, *series);
  const auto* row = dynamic_cast<TableQueryValue*>(&value);
  if (SarvikValueCollection* values = collectionOf(*series); values && row && row->tableQuery())
    nameAfterQuery(*values, *row->tableQuery(), *series);

  DeclaredAxes axes = declared;
  // Only a first value may force new axes. If three values ask for NEW_AXIS and one of them is
  // flagged as first, that one makes the axis and the others look for an existing one by its id.
  if (!isFirst) axes.x.creationType = axes.y.creationType = EXISTING_AXIS;
  placeDeclaredValue(value, axes, *series);
}

// The x axis is the one along which the items stand: of bars the vertical one.
void CartesianChartBinder::placeDeclaredValue(SarvikValue& value, DeclaredAxes axes,
                                              CartesianSeries& series) {
  const auto isCategories = [](const DeclaredAxis& axis) { return axis.type == CATEGORY_AXIS_NAME; };
  // A bar chart offers numbers for x and categories for y. After the swap x holds the categories,
  // and place puts them on the key dimension, which is vertical. Two category axes stay as
  // declared.
  if (series.keyDimension() == Dimension::Vertical && !isCategories(axes.x) && isCategories(axes.y))
    std::swap(axes.x, axes.y);
  const bool hasTwo = isCategories(axes.x) && isCategories(axes.y);
  const QString key = QStringLiteral("categoryID"), number = QStringLiteral("value");
  // For a line, categories on x and numbers on y give the key "categoryID" and the value "value";
  // the reverse gives "value" and "categoryID"; two category axes give "categoryID" and
  // "categoryID1". Columns and bars keep "categoryID" as their key even over numbers or time.
  setFields(series, isCategories(axes.x) || !drawsPoints(series) ? key : number,
            hasTwo                                        ? QStringLiteral("categoryID1")
            : isCategories(axes.y) && drawsPoints(series) ? key
                                                          : number);

  const auto place = [&](const DeclaredAxis& declared, Dimension dimension, bool second) {
    const bool forceNew = declared.creationType == NEW_AXIS;
    if (declared.type == LINEAR_AXIS_NAME) useLinearAxis(series, dimension, declared.name, forceNew);
    if (declared.type == DATETIME_AXIS_NAME) useTimeAxis(series, dimension, nullptr, forceNew);
    if (!isCategories(declared)) return;
    const QString field = second ? QStringLiteral("categoryID1") : key;
    // Both directions can use the id "Category" without getting mixed up, since findAxis looks
    // only at axes of the given dimension.
    const auto axis = useCategoryAxis(series, dimension, QStringLiteral("Category"), field, forceNew);
    if (axis && second) axis->setUseSecondDisplayName(true);
  };
  place(axes.x, series.keyDimension(), false);
  place(axes.y, series.valueDimension(), hasTwo);
  // Has to follow both calls of place, as it recognises the axes by the category field set there.
  giveCategories(value, series);
  checkCreateRadiusAxis(series, axes.radiusName, QStringLiteral("rValue"));
  organizeNonValueAxisRenderers(series.keyDimension());
}

void CartesianChartBinder::giveCategories(SarvikValue& value, CartesianSeries& series) {
  const Ref<AxisChart> shown = chart();
  const Ref<SarvikValueCollection> fellows = collectionOf(series);
  if (!shown || !fellows) return;
  const bool hasTwo = series.xField() == u"categoryID1" || series.yField() == u"categoryID1";
  for (const Dimension dimension : {series.keyDimension(), series.valueDimension()}) {
    const Ref<KvCategoryAxis> axis = dynamic_cast<KvCategoryAxis*>(shownAxis(*shown, series, dimension));
    const bool second = axis && axis->categoryField() == u"categoryID1";
    // An axis with another field, such as the "name" that useValueAxis sets, gets no categories
    // from here.
    if (!axis || (!second && axis->categoryField() != u"categoryID")) continue;
    ChartCategoryVO* reused =
        categories_.give(*axis, value, *fellows, {.shared = drawsPoints(series), .second = second});
    // Names are brought into line only for a category that give hands back.
    if (!reused) continue;
    if (hasTwo) reused->setSecondDisplayName(value.secondDisplayName());
    shareLabel(value, second ? "categoryID1"_n : "categoryID"_n);
  }
}

}  // namespace sarvik
