// How a table query mirrors its rows in a chart.

#include <QScopeGuard>

#include "charts/binders/bound_series.h"
#include "charts/binders/category_lists.h"
#include "charts/binders/chart_binder_base.h"
#include "charts/tables/table_query.h"
#include "runtime/objects/list_items.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/radar/radar_chart.h"

namespace sarvik {

namespace {

bool isCategoryKind(const DeclaredAxis& axis) {
  return axis.type == ChartBinderBase::CATEGORY_AXIS_NAME;
}

bool holdsOnlyPlaceholders(const ObservableList* collection) {
  return collection && std::ranges::all_of(collection->toArray(), [](const Value& item) {
           auto* value = item.as<TableQueryValue>();
           return value && value->fakeValue();
         });
}

}  // namespace

Ref<ChartBase> TableQuery::chart() const {
  return wrapper_ ? dynamic_cast<ChartBase*>(wrapper_->chart()) : nullptr;
}

// The categories of a line come from `valueField`, its numbers from `nameField`.
bool TableQuery::isSwapped() const {
  return isCategoryKind(yAxis()) && !isCategoryKind(xAxis());
}

void TableQuery::updateChart(ChartBase& chart) {
  if (dynamic_cast<PieChart*>(&chart))
    updateDataForPieChart();
  else if (dynamic_cast<LineChart*>(&chart) || dynamic_cast<AreaChart*>(&chart) ||
           dynamic_cast<BubbleChart*>(&chart))
    updateDataForAxisChart(Pass::Line);
  else
    updateDataForAxisChart(dynamic_cast<RadarChart*>(&chart) ? Pass::Radar : Pass::Column);
  if (wrapper_ && wrapper_->binder() && sheet())
    wrapper_->binder()->doUpdateCategoriesOrder(make<List>(sheet()->rows()->toArray()));
}

// A slice belongs to a place in the sheet, whichever row stands there.
void TableQuery::updateDataForPieChart() {
  std::vector<Row> rows = readRows();
  const Values left = match(rows, Key::Number);
  refreshKnown(rows, Pass::Pie);
  bindNew(rows, Pass::Pie);
  for (const Ref<TableQueryValue>& value : left) templatesByRow_.keep(value->row(), *value);
  removeValues(left);
}

// New values come before old ones go, so that the series never is empty. On two axes of categories the old
// ones go first, or a value would inherit the categories of the one that it replaces.
void TableQuery::updateDataForAxisChart(Pass pass) {
  const bool hasTwoNames = pass == Pass::Line && isCategoryKind(xAxis()) && isCategoryKind(yAxis());
  const Ref<SarvikValueCollection> collection = getDataProvider();
  const bool wasEmpty = holdsOnlyPlaceholders(collection);
  if (collection) collection->holdNotices();
  const auto announce = qScopeGuard([&] {
    if (collection) collection->releaseNotices();
  });
  std::vector<Row> rows = readRows(pass == Pass::Line && isSwapped());
  const Values left = match(rows, hasTwoNames ? Key::BothNames : Key::Name);
  refreshKnown(rows, pass);
  if (hasTwoNames) removeFromSeries(left);
  bindNew(rows, pass);
  removeFromSeries(left);
  updateVisibility(wasEmpty);
}

// The last value of a series stays as a placeholder, which keeps the series with its axes and settings. The
// categories are gone through once, however many values leave.
void TableQuery::removeFromSeries(const Values& values) {
  const QSet<const TableQueryValue*> leaving(values.begin(), values.end());
  for (const Ref<SarvikValueCollection>& collection : collectionsIn(providers())) {
    Values gone = ownValuesIn(collection);
    std::erase_if(gone, [&](const Ref<TableQueryValue>& value) { return !leaving.contains(value); });
    if (gone.empty()) continue;
    for (const Ref<TableQueryValue>& value : gone) templatesByName_.keep(value->xValue(), *value);
    TableQueryValue* placeholder = std::ssize(gone) == collection->length() ? gone.front().get() : nullptr;
    removeEntries(*collection, [&](const Value& entry) {
      const auto* value = entry.as<TableQueryValue>();
      return value != placeholder && leaving.contains(value);
    });
    for (const Ref<TableQueryValue>& value : gone) value->setEnabled(false);
    if (placeholder) placeholder->setFakeValue(true);
    pruneCategoriesOf(*collection);
  }
}

void TableQuery::pruneCategoriesOf(const SarvikValueCollection& collection) {
  const Ref<AxisChart> shown = dynamic_cast<AxisChart*>(chart().get());
  const Ref<CartesianSeries> series =
      shown ? dynamic_cast<CartesianSeries*>(findSeries(shown->series(), &collection)) : nullptr;
  if (!series) return;
  for (const Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
    if (const Ref<CategoryAxis> axis = dynamic_cast<CategoryAxis*>(shownAxis(*shown, *series, dimension)))
      CategoryLists::prune(*axis, providers());
}

void TableQuery::updateVisibility(bool wasEmpty) {
  const Ref<ChartBase> shown = chart();
  const Ref<SarvikValueCollection> collection = getDataProvider();
  const Ref<Series> series = shown && collection ? findSeries(shown->series(), collection) : nullptr;
  const bool isEmpty = holdsOnlyPlaceholders(collection);
  if (!series || isEmpty == wasEmpty) return;
  if (isEmpty) wasHiddenByOthers_ = !series->visible();
  if (!wasHiddenByOthers_) series->setVisible(!isEmpty);
}

// --- templates ---

void TableQuery::setOldValuesWithGoodToolTips(const Value& values) {
  for (const Value& item : toObservableList(values)->toArray())
    if (auto* value = item.as<TableQueryValue>()) {
      templatesByRow_.keep(value->row(), *value);
      templatesByName_.keep(value->xValue(), *value);
    }
}

// Those that a value of its key had last, else those of the last of its fellows.
void TableQuery::giveTemplates(TableQueryValue& value, const ObservableList* place, Pass pass) const {
  if (pass == Pass::Gauge) return;
  std::optional<ValueTemplates> templates =
      pass == Pass::Pie ? templatesByRow_.find(value.row()) : templatesByName_.find(value.xValue());
  const auto* fellow = itemAt(place, itemCount(place) - 1).as<TableQueryValue>();
  if (!templates && fellow) templates.emplace(*fellow);
  if (!templates) return;
  templates->giveTipTo(value);
  if (pass == Pass::Pie) templates->giveNameTo(value);
}

}  // namespace sarvik
