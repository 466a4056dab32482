/*
 * Builds the property pages of charts and of single series. describeChart sends a pie with a
 * series to its own form and other charts to describePlainChart, which adds background elements,
 * axes and series in turn; describeSeries covers one series together with its data. The objects
 * are held in the description under numbered keys, and the variables of the lines are rewritten to
 * start with those keys, so a key and its lines must change together. Lines for table data are
 * removed at the end, once the groups that may contain them have been added.
 */
#include "editor/describer/chart_pages.h"

#include <QRandomGenerator>

#include "charts/binders/bound_series.h"
#include "charts/series/kv_series.h"
#include "charts/tables/radar_table_query_value.h"
#include "charts/widgets/kv_plot_charts.h"
#include "core/list_of.h"
#include "editor/describer/describer.h"
#include "editor/describer/widget_pages.h"
#include "live/values/fake_value_series.h"
#include "registry/component_service.h"
#include "runtime/objects/list_items.h"
#include "sheets/values/table_value_series.h"
#include "toolkit/charts/cartesian/axis_renderer.h"
#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/pie/pie_series.h"
#include "toolkit/charts/radar/radar_chart.h"
#include "toolkit/charts/series/plot_series.h"
#include "toolkit/charts/space/cartesian_chart_3d.h"
#include "toolkit/painting/paints.h"

namespace sarvik::Describer {

namespace {

QString pageNamed(const QString& name) {
  return "group::" + name;
}

QString textOr(const QString& found, const QString& fallback) {
  return found.isEmpty() ? fallback : found;
}

// --- series ---

// The list is replaced, not lengthened: it may be the style sheet's, which all pies share.
bool padFills(Series& series, int count) {
  // False means that the series has no fills at all, so there is nothing to edit. Otherwise the
  // list ends up with at least count entries: with 3 fills and a count of 5, two random colours
  // are added.
  const std::vector<Value> fills = series.list("fills"_n);
  if (fills.empty()) return false;
  if (std::ssize(fills) >= count) return true;
  const auto padded = make<List>(fills);
  while (std::ssize(*padded) < count)
    padded->add(make<SolidColor>(QRandomGenerator::global()->bounded(0xFFFFFFu)));
  series.setStyle("fills"_n, padded);
  return true;
}

void createAdditionalDescriptorsForColorsPage(Description& description, const PieChart& pie) {
  auto* first = itemAt(pie.series(), 0).as<Series>();
  const int count = first ? itemCount(first->data()) : 0;
  // The fills are padded before the lines are made, so that each line has an entry to point at.
  if (!first || !padFills(*first, count)) return;
  for (int slice = 0; slice < count; ++slice) {
    // The variable counts slices from 0 and the tooltip from 1: the first slice has index 0, order
    // 10 and the number 1 in its tooltip.
    description.add(makeLine({ownText("pieSeriesFill"), numbered("series.fills_color_", slice),
                              "AdvancedFillEditor", ownText("colorsCategory"), slice + 10}));
    description.lines.back()->setToolTip(ownText("pieSeriesFillTooltip", {QString::number(slice + 1)}));
  }
}

// Roots the lines in a record that holds the series, and appends the group for its data.
Ref<PropertyDescriptor> beginSeries(Description& description, Series& series, const QString& variable,
                                    int order) {
  // The page of the data group is read from the last line, so there must be one.
  if (description.lines.empty()) throw Error(QStringLiteral("The series has no lines of its own"));
  // The target becomes a record, to which values can be added under keys of their own. The lines
  // that spoke of the series directly now have to go through its "series" entry.
  description.target = Record::of({{"series", &series}});
  for (const auto& line : description.lines) prefix(*line, "series");
  description.add(makeGroup({.name = textOr(chartText("DataProviderCategory").toUpper(), "DATA PROVIDER"),
                             .variable = variable,
                             .page = description.lines.back()->category(),
                             .order = order}));
  return description.lines.back();
}

void describeSeriesOfValues(Description& description, Series& series, const Object* values) {
  int order = 150, number = 0;
  const Ref<PropertyDescriptor> group = beginSeries(description, series, "this", order++);
  const QString page = group->category();
  if (checkTableDataProvider(description, "series"))
    addTo(*group, replaceProviderLine("series", page, order++));
  bool hasTableData = false;
  // Number counts only the values that are described, so skipped entries leave no gap in the dp
  // keys and do not use up the maximum.
  for (const Value& item : itemsOf(values)) {
    if (number == MAX_DP_AMOUNT) break;
    const auto* cell = item.as<TableQueryValue>();
    // Noted before the entry can be skipped, so that a table cell with a fake value still marks
    // the series as fed by a table.
    hasTableData |= cell != nullptr;
    SarvikValue* value = describableValue(item);
    if (!value || (cell && cell->fakeValue())) continue;
    const QString key = numbered("dp", number++);
    enterInLookup(wrapperAbove(series), *value);
    description.hold(key, value);
    const Line heading{
        .name = QString(7, u' ') + value->displayName(), .variable = key, .page = page, .order = order++};
    PropertyDescriptors lines = linesOfValue(*value, order);
    // Values of a radar table are shown without the line for an assigned name.
    if (item.as<RadarTableQueryValue>())
      std::erase_if(lines, [](const auto& line) { return line->variable() == u"assignedDisplayName"; });
    addTo(*group, makeGroup(heading, lines));
  }
  if (const auto* pie = dynamic_cast<PieChart*>(series.chart()))
    createAdditionalDescriptorsForColorsPage(description, *pie);
  // Comes last so that the lines of the values added above are covered too.
  if (hasTableData) removeDescriptorTraverse(description.lines, "DataDefinitionEditor");
}

// --- charts with axes ---

void addBackgroundElements(Description& description, const ChartBase& chart) {
  int order = 50, number = 0;
  for (const Value& entry : itemsOf(chart.backgroundElements())) {
    // The number goes up before the check, so a key tells the place in the chart: when the first
    // element is skipped, the second is still number 2.
    const QString key = numbered("backgroundElement", ++number);
    Object* element = entry.object();
    if (!ComponentService::checkInspectable(element)) continue;
    description.hold(key, element);
    description.add(
        makeGroup({.name = textOr(mainPageOf(*element), element->classInfo().shortName().toUpper()),
                   .variable = key,
                   .page = mainPageOf(chart),
                   .order = order++},
                  createDescriptionHelper(element).lines));
  }
}

// Horizontal or angular renderers come before vertical or radial ones, and the page numbers follow
// this order. A 3D chart has one of each, the others have lists, and a chart without axes gives an
// empty result.
std::vector<Value> axisRenderersIn(const ChartBase& chart) {
  if (const auto* space = dynamic_cast<const CartesianChart3D*>(&chart))
    return {space->horizontalAxisRenderer(), space->verticalAxisRenderer()};
  const auto both = [](const List* first, const List* second) {
    std::vector<Value> renderers = itemsOf(first);
    std::ranges::copy(itemsOf(second), std::back_inserter(renderers));
    return renderers;
  };
  if (const auto* radar = dynamic_cast<const RadarChart*>(&chart))
    return both(radar->angularAxisRenderers(), radar->radialAxisRenderers());
  const auto* flat = dynamic_cast<const CartesianChart*>(&chart);
  return flat ? both(flat->horizontalAxisRenderers(), flat->verticalAxisRenderers()) : std::vector<Value>();
}

void addOnPage(Description& description, const Ref<PropertyDescriptor>& line, const QString& page) {
  line->setCategory(page);
  description.add(line);
}

void addAxisPage(Description& description, AxisRenderer& renderer, int number) {
  // The renderer must have an axis; the caller checks it.
  Axis& axis = *renderer.axis();
  const QString key = numbered("axisRenderer", number), axisClass = axis.classInfo().shortName();
  const QString page =
      chartText("AxisCategoryFormatString", {textOr(axis.title(), axisClass), QString::number(number)});
  description.hold(key, &renderer);
  // Lines registered for this pair of renderer and axis class take precedence. Only when there are
  // none is the page put together from the descriptions of the two objects.
  const PropertyDescriptors declared =
      registeredLines(pageNamed(renderer.classInfo().shortName() + axisClass));
  for (const auto& line : declared) {
    // Registered lines are written for any renderer, so their "renderer." becomes the key of this
    // one.
    replaceInVariable(*line, "renderer.", key + u'.');
    addOnPage(description, line, page);
  }
  if (!declared.empty()) return;

  int order = 1;
  for (const auto& line : createDescriptionHelper(&renderer).lines) {
    prefix(*line, key);
    // A line that brings its own order keeps it; the counter moves only for those without one.
    if (line->order() == 0) line->setOrder(order++);
    addOnPage(description, line, page);
  }
  if (!ComponentService::checkInspectable(&axis)) return;
  // The heading gets -10 and the first axis line -9, so the axis starts ahead of the renderer's
  // lines, which are numbered from 1.
  order = -10;
  description.add(makeLine({chartText("AxisNameFormatString"), "", "null", page, order++}));
  for (const auto& line : createDescriptionHelper(&axis).lines) {
    prefix(*line, key + ".axis");
    line->setOrder(order++);
    addOnPage(description, line, page);
  }
}

// Its lines are rooted in the page of the series that has the axis.
void addRadiusAxisPage(Description& description, const std::vector<Ref<Series>>& described, int number) {
  // Only the first series that has a radius axis gets a page; the loop ends with it.
  for (int index = 0; index < std::ssize(described); ++index) {
    const auto* bubbles = dynamic_cast<BubbleSeries*>(described[index].get());
    const Axis* axis = bubbles ? bubbles->radiusAxis() : nullptr;
    if (!axis) continue;
    const QString page = chartText("AxisCategoryFormatString", {axis->title(), QString::number(number)});
    description.add(makeLine({chartText("RadialAxisNameFormatString"), "", "null", page, -10}));
    // The description of a series targets either the series itself or a record that holds it under
    // "series". The path needs the extra step in the second case: for the first series, one path
    // ends in ".radiusAxis" and the other in ".series.radiusAxis".
    const bool isOwnTarget = createDescriptionHelper(described[index]).target.get() == bubbles;
    // Index plus 1 has to match the number that addSeriesPage gets for the same series, or the
    // path would lead to another one.
    const QString path = numbered("series", index + 1) + (isOwnTarget ? ".radiusAxis" : ".series.radiusAxis");
    for (const auto& line : registeredLines(pageNamed(axis->classInfo().shortName() + "RadiusAxis"))) {
      replaceInVariable(*line, "radiusAxis", path);
      addOnPage(description, line, page);
    }
    return;
  }
}

// Sets stand before their members.
void gatherInspectable(const List& entries, std::vector<Ref<Series>>& found) {
  for (const Value& entry : entries) {
    if (ComponentService::checkInspectable(entry.as<Series>())) found.emplace_back(entry.as<Series>());
    // The members are searched even when the set itself is not inspectable, and sets within sets
    // are followed too.
    if (const auto* set = entry.as<StackedSeries>()) {
      const std::vector<Ref<Series>> members = set->members();
      gatherInspectable(*listOf(members), found);
    }
  }
}

void addSeriesPage(Description& description, Series& series, int number) {
  const SarvikValueSeries* history = historyOf(series);
  const bool isPlaceholder = dynamic_cast<const FakeSarvikValueSeries*>(history);
  // The second series, named Load, gets a page like "Series (2)-Load". The number keeps pages of
  // series with equal names apart. A placeholder shows a fixed text in place of its name.
  QString page = QStringLiteral("%1 (%2)-%3")
                     .arg(textOr(chartText("SeriesBaseCategoryName"), "Series"), QString::number(number),
                          isPlaceholder ? ownText("fakeSeries") : series.displayName());
  if (history && !history->queryId().isEmpty()) page += u' ' + ownText("dynamicSeries");
  const QString key = numbered("series", number), colorsPage = ownText("colorsCategory");
  const Description own = createDescriptionHelper(&series);
  // What is held is the target of the description, which can be a record around the series,
  // because the lines are rooted in it.
  description.hold(key, own.target);
  int count = 0;
  for (const auto& line : own.lines) {
    prefix(*line, key);
    ++count;
    // The count moves with each line, so a fifth line without an order gets 5 even if the four
    // before it had their own.
    if (line->order() == 0) line->setOrder(count);
    // Lines for colours stay on the common colours page; the rest move to the page of the series.
    addOnPage(description, line, line->category() == colorsPage ? colorsPage : page);
  }
}

void describePlainChart(Description& description, ChartBase& chart) {
  SarvikComponentContainer& wrapper = beginReplaceableWidget(description, chart);
  addBackgroundElements(description, chart);
  // Only renderers that get a page use up a number, and the radius axis takes the next free one.
  int axisNumber = 1;
  for (const Value& entry : axisRenderersIn(chart))
    if (auto* renderer = entry.as<AxisRenderer>();
        ComponentService::checkInspectable(renderer) && renderer->axis())
      addAxisPage(description, *renderer, axisNumber++);
  std::vector<Ref<Series>> all;
  // One list serves both the radius axis and the series pages, which keeps their numbers the same.
  gatherInspectable(*chart.series(), all);
  if (dynamic_cast<KvBubbleChart*>(&chart)) addRadiusAxisPage(description, all, axisNumber);
  for (int index = 0; index < std::ssize(all); ++index) addSeriesPage(description, *all[index], index + 1);
  appendQueries(description, wrapper);
  if (std::ranges::any_of(all, [](const auto& series) {
        return dynamic_cast<TableValueSeries*>(historyOf(*series)) != nullptr;
      }))
    removeDescriptorTraverse(description.lines, "DataDefinitionEditor");
}

// --- pies ---

void addSliceGroups(Description& description, const PieChart& pie, int number) {
  const QString word = chartText("SeriesBaseCategoryName"), key = numbered("dp", number);
  const QString name = QStringLiteral("%1 (%2)").arg(word, QString::number(number + 1));
  // Each value gets two groups of the same name, one for its looks on the series page and one for
  // its data. The registered lines are shared out between them by category.
  const auto looks = makeGroup({.name = name, .variable = "this", .page = word});
  const auto data = makeGroup({.name = name, .variable = "this", .page = chartText("DataProviderCategory")});
  for (const auto& line :
       registeredLines(pageNamed(pie.classInfo().shortName() + "SeriesAndDataProviders"))) {
    // For number 2, "dp." turns into the key of the third value, a bare "dp" into the key itself,
    // and a variable with "fills_color_" gets 2 at its end. The title counts from 1 and says 3.
    replaceInVariable(*line, "dp.", key + u'.');
    if (line->variable() == u"dp") line->setVariable(key);
    if (line->variable().contains("fills_color_"))
      line->setVariable(line->variable() + QString::number(number));
    addTo(line->category() == word ? *looks : *data, line);
  }
  // Only the groups of the first value start out expanded.
  description.add(expandedIf(number == 0, looks));
  description.add(expandedIf(number == 0, data));
}

void removeLinesOfPoints(PropertyDescriptors& lines) {
  for (const char* type : {"DataDefinitionEditor", "SarvikTimeRangePickerEditor", "SarvikRollupPickerEditor"})
    removeDescriptorTraverse(lines, type);
  removeDescriptorTraverse(lines, "button", {}, "dp.forceReloadSeries");
  removeDescriptorTraverse(lines, "deleteSeriesEditor", {}, "dp.deleteSarvikValue");
}

void createAdditionalDescriptorsForPieChart(Description& description, PieChart& pie, Series& first) {
  // Lines gathered so far are thrown away: a pie with a series is described from its registered
  // lines and its values alone.
  description.lines.clear();
  SarvikComponentContainer& wrapper = beginReplaceableWidget(description, pie);
  description.hold("series", &first);
  int order = 1, number = 0;
  for (const auto& line : registeredLines(pageNamed(pie.classInfo().shortName() + "WithSeries"))) {
    if (line->order() == 0) line->setOrder(order++);
    addOnPage(description, line, mainPageOf(pie));
  }
  const std::vector<Value> items = itemsOf(wrapper.sarvikDataProviders());
  // Done ahead of the slice groups, since their colour lines point into the fills by number.
  padFills(first, int(items.size()));
  bool hasTableData = false;
  for (const Value& item : items) {
    if (number == MAX_DP_AMOUNT) break;
    hasTableData |= item.as<TableQueryValue>() != nullptr;
    SarvikValue* value = describableValue(item);
    // A skipped item takes no number, so the dp keys run on without a gap.
    if (!value) continue;
    enterInLookup(&wrapper, *value);
    description.hold(numbered("dp", number), value);
    addSliceGroups(description, pie, number++);
  }
  // Order -1 places this line before those that count from 0 up.
  if (checkTableDataProvider(description, "series"))
    description.add(replaceProviderLine("series", chartText("DataProviderCategory"), -1));
  appendQueries(description, wrapper);
  if (hasTableData) removeLinesOfPoints(description.lines);
}

}  // namespace

void describeChart(Description& description, ChartBase& chart) {
  auto* pie = dynamic_cast<PieChart*>(&chart);
  auto* first = itemAt(chart.series(), 0).as<Series>();
  // A pie without a series has nothing to build slices on and is described like any other chart.
  if (pie && first)
    createAdditionalDescriptorsForPieChart(description, *pie, *first);
  else
    describePlainChart(description, chart);
}

void describeSeries(Description& description, Series& series) {
  // The values of a pie series come from the data provider of the chart in its wrapper, so a
  // missing wrapper or chart is an error here.
  if (dynamic_cast<PieSeries*>(&series)) {
    const SarvikComponentContainer* wrapper = wrapperAbove(series);
    const auto* chart = wrapper ? dynamic_cast<ChartBase*>(wrapper->chart()) : nullptr;
    if (!chart) throw Error(QStringLiteral("The pie stands in no wrapper"));
    return describeSeriesOfValues(description, series, chart->dataProvider().object());
  }
  // A series with a collection gets a group for each value; one with a single source gets one
  // group, further down.
  if (const SarvikValueCollection* values = collectionOf(series))
    return describeSeriesOfValues(description, series, values);
  Object* source = sourceOf(series);
  // Without a source that can be inspected the description stays as it came, with the series
  // itself as its target.
  if (!ComponentService::checkInspectable(source)) return;
  // Starts 10 past the number of lines present: with 12 lines the group gets 22 and the first line
  // of the source 23.
  int order = int(description.lines.size()) + 10;
  const Ref<PropertyDescriptor> group = beginSeries(description, series, "dp", order++);
  enterInLookup(wrapperAbove(series), *source);
  description.hold("dp", source);
  for (const auto& line : createDescriptionHelper(source).lines) {
    line->setOrder(order++);
    line->setCategory(group->category());
    addTo(*group, line);
  }
}

}  // namespace sarvik::Describer
