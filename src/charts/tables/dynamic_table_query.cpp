/*
 * Compares the columns of a sheet with the series that stand for them, removes what has lost its
 * column and copies the sample for each column that is new. DynamicTableQuery does this with table
 * series, CategoryDynamicTableQuery with table queries, and both take their list of columns from
 * getTableFields. The copies start without a table; checkLoadData binds them to the current one
 * later. Styling comes on top, through customizeSeries, and applies to what the chart shows.
 */
#include "charts/tables/dynamic_table_query.h"

#include "charts/binders/bound_series.h"
#include "charts/binders/chart_binder_base.h"
#include "charts/series/kv_sets.h"
#include "charts/tables/table_query.h"
#include "core/error.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/metadata/script_help.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/object_copy.h"
#include "runtime/timing/time_tracer.h"
#include "sheets/values/table_value_series.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"

namespace sarvik {

KV_REGISTER(DynamicTableQuery, SeriesStylingQuery, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "DynamicTableQuery")
    .feature(describeMember("columnsFilterScript", columnsFilterScriptHelp().tip()))
    .property("linePropertiesEnabled", &DynamicTableQuery::linePropertiesEnabled);

KV_REGISTER(CategoryDynamicTableQuery, DynamicTableQuery, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "CategoryDynamicTableQuery")
    .property("tableQueries", &CategoryDynamicTableQuery::tableQueries,
              &CategoryDynamicTableQuery::setTableQueries);

// --- columns ---

bool DynamicTableQuery::canBeSynchronized() const {
  SarvikComponentContainer* wrapper = sarvikComponentContainer();
  return !queryId().isEmpty() && queryType() != 0 && wrapper && wrapper->binder() && sampleDataItem_;
}

// The shared column feeds the axis that all series have in common, so it gets no series itself.
// With the columns row, time, A and B and time as the shared one, A and B are left if the filter
// accepts them.
QStringList DynamicTableQuery::getTableFields(const QString& sharedColumn) const {
  QStringList names;
  const KvTableSheet* sheet = table() ? table()->sheet(sheetid()) : nullptr;
  if (!sheet) return names;
  for (const Ref<KvTableColumn>& column : sheet->allColumns())
    if (column->name() != u"row" && column->name() != sharedColumn && checkColumnsFilterScript(*column))
      names += column->name();
  // The callers strike out one name for each series they find. A name that stood here twice would
  // get a second series.
  names.removeDuplicates();
  return names;
}

bool DynamicTableQuery::checkColumnsFilterScript(KvTableColumn& column) const {
  if (columnsFilterScript_.isEmpty()) return true;
  try {
    return Script(columnsFilterScript_).test(*Record::of({{"column"_n, &column}}));
  } catch (const Error& error) {
    TimeTracer::instance().trace0(error.text());
    return true;
  }
}

template <class Feed>
Ref<Feed> DynamicTableQuery::copyOfSample(const Feed& sample) const {
  auto copy = make<Feed>();
  copyProperties(sample, *copy);
  // Has to follow copyProperties, so that no table of the sample stays in the copy.
  copy->setTable(nullptr);
  copy->setSheetid(sheetid());
  // Each copy would otherwise follow the sample's setting for axes, while all of them have to
  // share those of the chart.
  copy->setXAxisCreationType(ChartBinderBase::EXISTING_AXIS);
  copy->setYAxisCreationType(ChartBinderBase::EXISTING_AXIS);
  return copy;
}

// Binds only when the feed has another table, so repeated calls don't renew a binding that is
// already right.
void DynamicTableQuery::giveTableTo(Object& feed) const {
  if (table() && feed.get("table"_n).object() != table())
    KVMLBindingUtils::bindProperty(&feed, "table"_n, table());
}

// --- a history for each column ---

std::vector<Ref<TableValueSeries>> DynamicTableQuery::tableSeries() const {
  std::vector<Ref<TableValueSeries>> all;
  for (const Ref<SarvikValueSeries>& history : getManagedSarvikValueSeries())
    if (auto* series = dynamic_cast<TableValueSeries*>(history.get())) all.emplace_back(series);
  return all;
}

// Strikes the columns that have a series from the list of wanted ones, and what remains is made
// anew. With the columns A, B and C and series for A and D, A stays, D goes, and B and C are
// added.
void DynamicTableQuery::synchronizeHistoric() {
  const Ref<TableValueSeries> sample = dynamic_cast<TableValueSeries*>(sampleDataItem_.get());
  if (!sample) return;
  // Over time the x field is shared and each column gives a y field; on other axes it is the other
  // way round.
  const bool isOverTime = sample->xAxis().type == ChartBinderBase::DATETIME_AXIS_NAME;
  QStringList missing = getTableFields(isOverTime ? sample->xField() : sample->yField());
  for (const Ref<TableValueSeries>& series : tableSeries()) {
    series->setSheetid(sheetid());
    // A second series for the same column finds its name struck out already, and is removed like
    // one without a column.
    if (missing.removeOne(isOverTime ? series->yField() : series->xField())) continue;
    remove(*series);
    // Unbound before the table is cleared, as a binding still in force could fill it again.
    KVMLBindingUtils::unbindProperty(series, "table"_n);
    series->setTable(nullptr);
  }
  for (const QString& column : missing) {
    const Ref<TableValueSeries> series = copyOfSample(*sample);
    series->setQueryId(queryId());
    series->set(isOverTime ? "yField"_n : "xField"_n, column);
    series->setDisplayName(column);
    bind(*series);
  }
}

void DynamicTableQuery::checkLoadData() {
  for (const Ref<TableValueSeries>& series : tableSeries()) giveTableTo(*series);
}

// --- a table query for each column ---

void CategoryDynamicTableQuery::setTableQueries(const Value& queries) {
  assign(tableQueries_, toObservableList(queries), "tableQueries"_n, [this] { invalidateSeries(); });
}

// Works like synchronizeHistoric, but on queries, whose value field names the column. The name
// field of the sample is the shared column.
void CategoryDynamicTableQuery::synchronizeRealtime() {
  const Ref<TableQuery> sample = dynamic_cast<TableQuery*>(sampleDataItem().get());
  const Ref<SarvikComponentContainer> wrapper = sarvikComponentContainer();
  if (!sample) return;
  QStringList missing = getTableFields(sample->nameField());
  // Runs over toArray() and not over the list itself, since items are removed from the list on the
  // way.
  for (const Value& item : tableQueries_->toArray()) {
    auto* query = item.as<TableQuery>();
    if (!query) continue;
    query->setSheetid(sheetid());
    if (missing.removeOne(query->valueField())) {
      SarvikBindingUtils::checkSetBinding(query, "sarvikComponentContainer"_n, wrapper);  // it may be another
      continue;
    }
    const Ref<ChartBase> shown = chart();
    // Looked up while the query still has its container. Once that is gone, getDataProvider()
    // finds no collection, and the series could not be found in the chart.
    const Ref<SarvikValueCollection> values = query->getDataProvider();
    if (const Ref<Series> series = shown && values ? findSeries(shown->series(), values) : nullptr)
      wrapper->removeDataSeries(series);
    KVMLBindingUtils::unbindProperty(query, "sarvikComponentContainer"_n);
    query->setSarvikComponentContainer(nullptr);
    tableQueries_->removeItem(item);
  }
  for (const QString& column : missing) {
    const Ref<TableQuery> query = copyOfSample(*sample);
    // Set before the container is bound, because a new container makes the query ask for a refill,
    // which needs to know its column.
    query->setValueField(column);
    KVMLBindingUtils::bindProperty(query, "sarvikComponentContainer"_n, wrapper);
    tableQueries_->addItem(query);
  }
}

void CategoryDynamicTableQuery::checkLoadData() {
  for (const Value& item : tableQueries_->toArray())
    if (auto* query = item.as<TableQuery>()) giveTableTo(*query);
}

// --- styling, of all series of the chart ---

bool DynamicTableQuery::linePropertiesEnabled() const {
  const Ref<ChartBase> shown = chart();
  return dynamic_cast<LineChart*>(shown.get()) || dynamic_cast<AreaChart*>(shown.get());
}

void DynamicTableQuery::lineFormChanged() {
  // Remembers the change until customizeSeries has run, so that even a return to "segment" is
  // written to the series.
  isLineFormChanged_ = true;
  invalidateSeries();
}

void DynamicTableQuery::customizeSeries() {
  const Ref<ChartBase> shown = chart();
  if (!shown) return;
  runStyleScripts();
  if (auto* set = dynamic_cast<IKvSet*>(itemAt(shown->series(), 0).object()))
    set->setShowRealValueOnStack(showRealValueOnStack_);
  // An unchanged "segment" leaves the forms of the series alone. Any other form is written each
  // time, as new series may have come. The flag is read first, so it is cleared in either case.
  if (!std::exchange(isLineFormChanged_, false) && lineForm_ == u"segment") return;
  for (const Ref<Series>& series : flattenSeries(shown->series())) series->setStyle("form"_n, lineForm_);
}

}  // namespace sarvik
