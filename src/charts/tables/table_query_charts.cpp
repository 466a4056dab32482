// How a table query mirrors its rows in a chart.

#include "charts/binders/bound_series.h"
#include "charts/binders/category_lists.h"
#include "charts/binders/chart_binder_base.h"
#include "charts/tables/column_aggregate.h"
#include "charts/tables/resting_series.h"
#include "charts/tables/table_query.h"
#include "core/frames.h"
#include "runtime/objects/list_items.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/radar/radar_chart.h"

namespace sarvik {

namespace {

using enum SlicedWork::Pause;

bool isCategoryKind(const DeclaredAxis& axis) {
  return axis.type == ChartBinderBase::CATEGORY_AXIS_NAME;
}

// An empty collection passes as well, since no item speaks against it, but a null one does not.
// One item of another kind is enough to fail.
bool holdsOnlyPlaceholders(const ObservableList* collection) {
  return collection && std::ranges::all_of(*collection->source(), [](const Value& item) {
           auto* value = item.as<TableQueryValue>();
           return value && value->fakeValue();
         });
}

// Holds weak references, so being listed neither keeps a query alive nor proves that its work goes
// on: firstAtWorkOn() checks both. The vector is never destroyed, not even at exit.
std::vector<WeakRef<TableQuery>>& queriesAtWork() {
  static auto& queries = *new std::vector<WeakRef<TableQuery>>;
  return queries;
}

}  // namespace

Ref<ChartBase> TableQuery::chart() const {
  return wrapper_ ? dynamic_cast<ChartBase*>(wrapper_->chart()) : nullptr;
}

// The categories of a line come from `valueField`, its numbers from `nameField`.
bool TableQuery::isSwapped() const {
  // With categories on both axes nothing is swapped. mirrorOnAxes() then matches rows by both
  // names instead.
  return isCategoryKind(yAxis()) && !isCategoryKind(xAxis());
}

Ref<CartesianSeries> TableQuery::seriesOf(const Object* collection) const {
  const Ref<ChartBase> shown = chart();
  return shown ? dynamic_cast<CartesianSeries*>(findSeries(shown->series(), collection)) : nullptr;
}

TableQuery::Pass TableQuery::passFor(const ChartBase& chart) {
  if (chart.isA(PieChart::staticClass())) return Pass::Pie;
  if (chart.isA(LineChart::staticClass()) || chart.isA(AreaChart::staticClass()) ||
      chart.isA(BubbleChart::staticClass()))
    return Pass::Line;
  return chart.isA(RadarChart::staticClass()) ? Pass::Radar : Pass::Column;
}

void TableQuery::updateChart(Pass pass) {
  constexpr int crowd = 1000;
  const Ref<ObservableList> place = pass == Pass::Pie ? providers() : getDataProvider();
  // Rows and present items count together: 600 rows and 401 values make 1001 and are sliced, while
  // a sum of exactly 1000 still runs in one go.
  const bool isCrowd = itemCount(sheet() ? sheet()->rows() : nullptr) + itemCount(place) > crowd;
  SlicedWork work = pass == Pass::Pie ? mirrorInPie() : mirrorOnAxes(pass, isCrowd);
  if (!isCrowd) return work.runWhole();
  work_ = std::move(work);
  workedOn_ = chart().get();
  // Must follow the setting of `workedOn_`, as entries without one are dropped, and this query may
  // be listed from an earlier pass.
  std::erase_if(queriesAtWork(), [](const auto& query) { return !query || !query->workedOn_; });
  if (std::ranges::count(queriesAtWork(), this, &WeakRef<TableQuery>::get) == 0)
    queriesAtWork().emplace_back(this);
  goOnWithChart();
}

// The rows have been read, so the table may go.
bool TableQuery::isStillWanted() const {
  return workedOn_ && chart() == workedOn_.get();
}

// What the work sets off may take the query out of its chart, so it is put aside while it runs.
void TableQuery::goOnWithChart() {
  SlicedWork work = std::move(work_);
  if (isStillWanted()) work.runSlice();
  if (work.isUnderWay() && isStillWanted()) {
    work_ = std::move(work);
    return callLater(this, [this] { goOnWithChart(); });
  }
  workedOn_ = nullptr;
  // Work that is still under way here has lost its chart halfway, so the rows need a new pass. The
  // exchange stands first because `||` would otherwise skip it and leave the flag set for the next
  // pass.
  if (std::exchange(isOutdated_, false) || work.isUnderWay()) requestRefill();
}

Ref<TableQuery> TableQuery::firstAtWorkOn(const ChartBase* chart) {
  for (const WeakRef<TableQuery>& query : queriesAtWork())
    if (query && query->work_.isUnderWay() && query->isStillWanted() &&
        (!chart || query->workedOn_.get() == chart))
      return query.get();
  return nullptr;
}

void TableQuery::finishPasses(const ChartBase* chart) {
  // Work is moved out before it runs, so the query isn't found again for the same pass. If the
  // refill starts another sliced pass, the loop finishes that too. The strong reference keeps the
  // container alive meanwhile, as the query holds it only weakly.
  while (const Ref<TableQuery> query = firstAtWorkOn(chart)) {
    const Ref<Object> wrapper = query->wrapper_.get();
    std::exchange(query->work_, {}).runWhole();
    if (std::exchange(query->isOutdated_, false) && query->canRefill()) query->refill();
  }
}

void TableQuery::abandonPasses(const ChartBase& chart) {
  while (const Ref<TableQuery> query = firstAtWorkOn(&chart)) {
    // Both are reset because a goOnWithChart() that is still due would ask for a refill if the
    // table had changed or work were left.
    query->isOutdated_ = false;
    query->work_ = {};
  }
}

// A slice belongs to a place in the sheet, whichever row stands there.
SlicedWork TableQuery::mirrorInPie() {
  std::vector<Row> rows = readRows();
  const Values left = match(rows, Key::Number);
  Filling filling = beginFilling(rows, Pass::Pie);
  for (Row& row : rows) {
    showRow(row, filling);
    co_yield WhenTimeIsUp;
  }
  // Kept by row before the slices go, so that a later slice at the same row can find its texts in
  // giveTemplates().
  for (const Ref<TableQueryValue>& value : left) templatesByRow_.keep(value->row(), *value);
  removeValues(left);
  orderCategories();
}

// Old values go before new ones come, or these would inherit their categories. When all go, one stays as a
// placeholder until the new ones are there.
SlicedWork TableQuery::mirrorOnAxes(Pass pass, bool isCrowd) {
  const bool hasTwoNames = pass == Pass::Line && isCategoryKind(xAxis()) && isCategoryKind(yAxis());
  bool wasEmpty = holdsOnlyPlaceholders(getDataProvider());
  std::vector<Row> rows = readRows(pass == Pass::Line && isSwapped());
  Values left = match(rows, hasTwoNames ? Key::BothNames : Key::Name);
  Filling filling = beginFilling(rows, pass);
  // Rows without a value have the place SIZE_MAX, so this holds when known rows keep their order
  // and new ones follow them: 0, 1, SIZE_MAX passes, 0, SIZE_MAX, 1 does not. With new rows alone
  // it holds too.
  const bool keepsOrder = std::ranges::is_sorted(rows, {}, &Row::place);
  const bool isNew = !getDataProvider();
  if (isNew && !rows.empty()) showRow(rows.front(), filling);  // makes the series and its axes

  // Asked for again, since the first row may just have made the collection.
  const Ref<SarvikValueCollection> collection = getDataProvider();
  RestingSeries series(seriesOf(collection));
  if (isCrowd && keepsOrder && !rows.empty() && series.canShowDraft()) {
    showDraft(series, rows);
    // The draft already counts as content. Clearing `wasEmpty` makes the closing
    // updateVisibility() compare with what is on show now, not with the state before the pass.
    updateVisibility(std::exchange(wasEmpty, false), false);
    co_yield UntilNextFrame;
  } else if (isCrowd && isNew) {
    series.showNothing();  // rather than its first few rows
  }

  for (const Ref<SarvikValueCollection>& holder : collectionsIn(left.empty() ? nullptr : providers())) {
    if (!takeOut(left, *holder)) continue;
    co_yield UntilNextFrame;
    pruneCategoriesOf(*holder);
    co_yield UntilNextFrame;
  }
  // Switched off only after they have left the collections. A placeholder that takeOut() left
  // behind is among them and is switched off as well.
  for (; !left.empty(); left.pop_back()) {
    left.back()->setEnabled(false);
    co_yield WhenTimeIsUp;
  }
  for (Row& row : rows) {
    showRow(row, filling);
    co_yield WhenTimeIsUp;
  }
  // The placeholder goes only once something stands beside it. Alone it stays, and the series with
  // it.
  if (const auto* first = itemAt(collection, 0).as<TableQueryValue>();
      first && first->fakeValue() && collection->length() > 1)
    collection->removeItemAt(0);

  co_yield UntilNextFrame;
  rows.clear();
  orderCategories();
  co_yield UntilNextFrame;
  updateVisibility(wasEmpty, holdsOnlyPlaceholders(collection));
}

void TableQuery::showDraft(RestingSeries& series, const std::vector<Row>& rows) {
  std::vector<QString> names;
  std::vector<Value> numbers;
  names.reserve(rows.size());
  numbers.reserve(rows.size());
  for (const Row& row : rows) {
    names.push_back(row.name);
    numbers.emplace_back(numberOrZero(row.cell));
  }
  series.showDraft(std::move(names), std::move(numbers));
}

void TableQuery::orderCategories() {
  // The table may have gone while the pass paused. The categories then stay in the order they
  // have.
  if (wrapper_ && wrapper_->binder() && sheet())
    wrapper_->binder()->doUpdateCategoriesOrder(make<List>(sheet()->rows()->toArray()));
}

// Returns whether the collection held any of them.
bool TableQuery::takeOut(const Values& values, SarvikValueCollection& collection) {
  const QSet<const Object*> leaving(values.begin(), values.end());
  std::vector<TableQueryValue*> gone;
  for (const Value& entry : *collection.source())
    if (leaving.contains(entry.object())) gone.push_back(static_cast<TableQueryValue*>(entry.object()));
  if (gone.empty()) return false;

  // Only the last ones are kept, as many as the cache has room for: of 1500 the loop starts at
  // 500, of 300 at 0. The minimum also stops the unsigned subtraction from wrapping.
  for (size_t i = gone.size() - std::min(gone.size(), TemplateCache::capacity); i < gone.size(); ++i)
    templatesByName_.keep(gone[i]->xValue(), *gone[i]);
  // If all entries leave, say 3 of 3, the first remains as the placeholder. With 2 of 3 this is
  // null and both are removed.
  TableQueryValue* placeholder = std::ssize(gone) == collection.length() ? gone.front() : nullptr;
  removeEntries(collection, [&](const Value& entry) {
    return entry.object() != placeholder && leaving.contains(entry.object());
  });
  if (placeholder) placeholder->setFakeValue(true);
  return true;
}

void TableQuery::pruneCategoriesOf(const SarvikValueCollection& collection) {
  const Ref<AxisChart> shown = dynamic_cast<AxisChart*>(chart().get());
  const Ref<CartesianSeries> series = seriesOf(&collection);
  if (!shown || !series) return;
  // Both directions are tried, as either axis or both may hold categories. Axes of other kinds are
  // passed over.
  for (const Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
    if (const Ref<CategoryAxis> axis = dynamic_cast<CategoryAxis*>(shownAxis(*shown, *series, dimension)))
      CategoryLists::prune(*axis, providers());
}

void TableQuery::updateVisibility(bool wasEmpty, bool isEmpty) {
  const Ref<Series> series = seriesOf(getDataProvider());
  if (!series || isEmpty == wasEmpty) return;
  // Noted only when the last row goes. A series that was hidden by then stays hidden when rows
  // return, while one that was visible is hidden here and shown again later. Without the flag,
  // returning rows would reveal a series that something else had hidden.
  if (isEmpty) wasHiddenByOthers_ = !series->visible();
  if (!wasHiddenByOthers_) series->setVisible(!isEmpty);
}

// --- templates ---

void TableQuery::setOldValuesWithGoodToolTips(const Value& values) {
  for (const Value& item : toObservableList(values)->toArray())
    if (auto* value = item.as<TableQueryValue>()) {
      // Kept under both keys, because a pie looks its texts up by row and the other charts by
      // name.
      templatesByRow_.keep(value->row(), *value);
      templatesByName_.keep(value->xValue(), *value);
    }
}

// Those that a value of its key had last, else those of the last of its fellows.
void TableQuery::giveTemplates(TableQueryValue& value, const Filling& filling) const {
  const Pass pass = filling.pass;
  if (pass == Pass::Gauge) return;
  // The cache yields nothing for an unknown key. Then the texts of the fellow serve, and without
  // one the value stays as it is.
  std::optional<ValueTemplates> templates =
      pass == Pass::Pie ? templatesByRow_.find(value.row()) : templatesByName_.find(value.xValue());
  if (!templates) templates = filling.fellow;
  if (!templates) return;
  templates->giveTipTo(value);
  if (pass == Pass::Pie) templates->giveNameTo(value);
}

}  // namespace sarvik
