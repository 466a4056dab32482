/*
 * Turns the rows of a sheet into the values that a widget shows. A refill chooses a pass by the
 * kind of widget; a pass reads the rows, matches them with the values already there, and updates
 * these or makes and binds new ones. Values are either data providers of the wrapper themselves,
 * as in gauges and pies, or members of collections among those providers, so searches cover both
 * places. A value belongs to this query if its tableQuery() says so, and that link decides what
 * may be reused or removed.
 */
#include "charts/tables/table_query.h"

#include "charts/binders/bound_series.h"
#include "charts/binders/cartesian_chart_binder.h"
#include "charts/tables/column_aggregate.h"
#include "charts/tables/radar_table_query_value.h"
#include "connectors/skyspark/zinc_times.h"
#include "core/numbers.h"
#include "dashboard/contracts/igauge_binder.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

KV_REGISTER(TableQuery, TableQueryFields, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "TableQuery")
    .property("sarvikComponentContainer", &TableQuery::sarvikComponentContainer,
              [](TableQuery& query, const Value& wrapper) {
                query.setSarvikComponentContainer(wrapper.as<SarvikComponentContainer>());
              })
    .bindingOnly()
    .property("owner", &TableQuery::sarvikComponentContainer)
    .member("parent")
    .transient()
    .writeOnly("oldValuesWithGoodToolTips", &TableQuery::setOldValuesWithGoodToolTips)
    .method("updateData", &TableQuery::requestRefill)
    .method("removeValue", &TableQuery::removeValue)
    .method("removeValue2", &TableQuery::removeValue2)
    .method("deleteAllValues", &TableQuery::deleteAllValues)
    .method("updateDataForPieChart", &TableQuery::updateDataForPieChart)
    .method("updateDataForColumnChart", &TableQuery::updateDataForColumnChart)
    .method("updateDataForLineChart", &TableQuery::updateDataForLineChart)
    .method("updateDataForGauge", &TableQuery::updateDataForGauge)
    .method("updateSimpleData", &TableQuery::updateSimpleData);

void TableQuery::setSarvikComponentContainer(ISarvikComponentContainer* container) {
  const Ref<SarvikComponentContainer> wrapper = dynamic_cast<SarvikComponentContainer*>(container);
  if (wrapper == wrapper_.get()) return;
  // Has to come before the assignment, since the old values are found through the old wrapper. The
  // new one then gets its values by a refill.
  deleteAllValues();
  assign(wrapper_, wrapper, "sarvikComponentContainer"_n, [this] { requestRefill(); });
}

bool TableQuery::canRefill() const {
  return wrapper_ && TableQueryFields::canRefill();
}

// Needs a wrapper, which canRefill() checks. A wrapper without a binder ends up with the simple
// pass, which runPass then declines.
void TableQuery::refill() {
  if (const Ref<ChartBase> shown = chart()) return runPass(passFor(*shown));
  runPass(dynamic_cast<IGaugeBinder*>(wrapper_->binder()) ? Pass::Gauge : Pass::Simple);
}

void TableQuery::runPass(Pass pass) {
  // Both are held until the pass is over, because binding and removing values may make others let
  // go of them.
  const Ref<Object> self = this, wrapper = wrapper_.get();
  if (!canRefill() || !wrapper_->binder()) return;
  // A second pass would meet values that are only half placed, so the one under way is merely
  // marked as outdated.
  if (work_.isUnderWay())
    isOutdated_ = true;
  else if (pass == Pass::Gauge)
    mirrorInGauge();
  else if (pass == Pass::Simple)
    showAggregate();
  else
    updateChart(pass);
}

// --- its values ---

Ref<ObservableList> TableQuery::providers() const {
  return wrapper_ ? wrapper_->sarvikDataProviders() : nullptr;
}

// No list gives no values, so callers need not check for a wrapper first.
TableQuery::Values TableQuery::ownValuesIn(const ObservableList* list) const {
  Values values;
  for (int i = 0; list && i < list->length(); ++i)
    if (auto* value = list->getItemAt(i).as<TableQueryValue>(); value && value->tableQuery() == this)
      values.emplace_back(value);
  return values;
}

// Direct providers come first, then the members of each collection in order. The places that
// match() notes in the rows count in this order.
TableQuery::Values TableQuery::ownValues() const {
  Values values = ownValuesIn(providers());
  for (const Ref<SarvikValueCollection>& collection : collectionsIn(providers()))
    std::ranges::move(ownValuesIn(collection), std::back_inserter(values));
  return values;
}

// Gives the first collection that holds a value of this query; none if its values are providers
// themselves or if there are none yet.
Ref<SarvikValueCollection> TableQuery::getDataProvider() const {
  for (const Ref<SarvikValueCollection>& collection : collectionsIn(providers()))
    for (const Value& entry : *collection->source())
      if (const auto* value = entry.as<TableQueryValue>(); value && value->tableQuery() == this)
        return collection;
  return nullptr;
}

// --- rows to values ---

std::vector<TableQuery::Row> TableQuery::readRows(bool isSwapped) const {
  // Swapping exchanges the roles of the two fields: with City as name field and Load as value
  // field, the names are then read from Load and the cells from City. Without a radius field the
  // radius stays none, which differs from 0.
  std::vector<Row> rows;
  if (!sheet()) return rows;
  const Name names = isSwapped ? valueField() : nameField(), cells = isSwapped ? nameField() : valueField();
  const Name radii = rField();
  rows.reserve(sheet()->rows()->length());
  for (const Value& item : sheet()->rows()->toArray())
    if (const Object* row = item.object())
      rows.push_back({textOf(row, "row"_n), textOf(row, names), row->get(cells),
                      rField().isEmpty() ? Value(nullptr) : numberInCell(row->get(radii))});
  return rows;
}

// Rows of one key take its values in their order. A placeholder never shows a row again.
TableQuery::Values TableQuery::match(std::vector<Row>& rows, Key key) const {
  // Only the chosen part of the key is filled in; the rest stays empty on both sides and so
  // compares as equal.
  auto keyOf = [key](const QString& number, const QString& name, const Value& secondName) {
    return std::pair(key == Key::Number ? number : name,
                     key == Key::BothNames ? fromValue<QString>(secondName) : QString());
  };
  Values left = ownValues();
  if (left.empty()) return left;
  QMultiHash<std::pair<QString, QString>, size_t> places;  // the one inserted last is found first
  places.reserve(qsizetype(left.size()));
  // Goes from last to first, so that the earliest value of a key is found first. For the rows A,
  // B, A and the values A1, A2, C, the first row gets A1 and the third A2, B stays without a
  // value, and C is returned as left over.
  for (size_t place = left.size(); place-- > 0;)
    if (const TableQueryValue& value = *left[place]; !value.fakeValue())
      places.insert(keyOf(value.row(), value.xValue(), value.secondDisplayName()), place);
  for (Row& row : rows) {
    const auto found = places.find(keyOf(row.number, row.name, row.cell));
    if (found == places.end()) continue;
    row.place = *found;
    // Leaves a gap instead of erasing, as the places in the hash are indexes into this vector. The
    // gaps are closed once all rows have looked.
    row.value = std::exchange(left[row.place], nullptr);
    places.erase(found);
  }
  std::erase(left, nullptr);
  return left;
}

// The binder gives the first value of a query a series of its own, on the axes that the query asks for.
Ref<TableQueryValue> TableQuery::makeValue(Pass pass) {
  const Ref<TableQueryValue> value =
      pass == Pass::Radar ? make<RadarTableQueryValue>() : make<TableQueryValue>();
  if (auto* corner = dynamic_cast<RadarTableQueryValue*>(value.get())) corner->setJustAdded(true);
  // The flag is used up by the first value made after it was set. A gauge doesn't touch it, since
  // the pass is tested first.
  if (pass != Pass::Gauge && std::exchange(fFirstSarvikValue_, false))
    value->dataDefinition()->setFFirstSarvikValue(ownValues().empty());
  value->setTableQuery(this);
  return value;
}

void TableQuery::describe(TableQueryValue& value, const Row& row, Pass pass) const {
  value.setRow(row.number);
  value.setXValue(row.name);
  if (auto* corner = dynamic_cast<RadarTableQueryValue*>(&value)) {
    corner->setNodeName(valueField());
    corner->setFormatedName(row.name);
    // A name that somebody has given to the corner is kept; only the usual one follows the row.
    if (corner->hasUsualDisplayName()) corner->setDisplayName(row.name);
  }
  if (pass != Pass::Line) return;
  value.setRValue(row.radius);
  // This is the text that match() compares with the cell when it goes by both names.
  value.setSecondDisplayName(fromValue<QString>(row.cell));
}

// On an axis of time the cell is read as a date, and one without a readable date counts as now.
// Everywhere else it is a number, with 0 for what is none.
void TableQuery::push(TableQueryValue& value, const Row& row, Pass pass) const {
  if (pass == Pass::Gauge || xAxis().type != ChartBinderBase::DATETIME_AXIS_NAME)
    return value.pollValueReturn(numberToText(numberOrZero(row.cell)));
  const Date date = dateInCell(row.cell);
  value.pollValueReturn(SDateTime::encodeDate(std::isnan(date.time) ? Date{wallTime()} : date));
}

// Must follow match(), as the rows still without a value are counted as missing. It also has to
// precede the first showRow, so that the last entry is an older value, from which new ones can
// take their templates.
TableQuery::Filling TableQuery::beginFilling(const std::vector<Row>& rows, Pass pass) const {
  Filling filling{.pass = pass, .missing = std::ranges::count(rows, nullptr, &Row::value)};
  const Ref<ObservableList> place = pass == Pass::Pie ? providers() : getDataProvider();
  if (const auto* last = itemAt(place, itemCount(place) - 1).as<TableQueryValue>())
    filling.fellow.emplace(*last);
  return filling;
}

// A new value has its number before anybody listens to it, except where a binder may put that into a name.
// The first and the last go through the wrapper; those between them only follow.
void TableQuery::showRow(Row& row, Filling& filling) {
  const Pass pass = filling.pass;
  const bool isNew = !row.value, isOnAxes = pass != Pass::Pie && pass != Pass::Gauge;
  if (isNew) row.value = makeValue(pass);
  TableQueryValue& value = *row.value;
  describe(value, row, pass);
  // Values that are there already get their number at once. New slices and needles get theirs only
  // after binding, at the end of this method.
  if (!isNew || isOnAxes) push(value, row, pass);
  if (!isNew) return;

  if (pass != Pass::Radar) {
    value.dataDefinition()->setName(pass == Pass::Line && isSwapped() ? nameField() : valueField());
    value.dataDefinition()->setNavOrd("slot:/" + row.name);
    giveTemplates(value, filling);
  }
  // With five new rows on cartesian axes, the first is bound through the wrapper and yields the
  // series, the next three join that series directly, and the fifth brings the count to 0 and goes
  // through the wrapper again. A single new row is first and last at once.
  const bool isLast = --filling.missing == 0;
  const Ref<CartesianSeries> series = isLast || !wrapper_ ? nullptr : filling.series.get();
  if (auto* binder = series ? dynamic_cast<CartesianChartBinder*>(wrapper_->binder()) : nullptr)
    return binder->bindFellow(value, *series);
  // After a refusal no series is noted, so the next new row tries the wrapper too.
  if (!bind(value, isLast)) return;
  if (isOnAxes)
    filling.series = seriesOf(value.parent());
  else
    push(value, row, pass);
}

// The inspector is refreshed for the last one only. What the binder refuses is tried again by the next pass.
bool TableQuery::bind(TableQueryValue& value, bool isLast) {
  const Ref<SarvikComponentContainer> wrapper = wrapper_.get();
  if (!wrapper) return false;
  // Set before the binding, which is when it takes effect; an inspector refreshed for each row
  // would repeat the same work.
  wrapper->setReselectAfterBinding(isLast);
  const bool isBound = wrapper->addSarvikValueBinding(&value);
  if (!isBound) value.setEnabled(false);
  return isBound;
}

// --- widgets that are no charts ---

// The needles stay while the sheet is being fetched.
void TableQuery::mirrorInGauge() {
  if (const Ref<TableQueryBase> source = sheet() ? sheet()->query() : nullptr) {
    const Listener again(this, &TableQuery::requestRefill);
    if (source->isPolling()) return source->addEventListener("isPollingChanged"_n, again);
    source->removeEventListener("isPollingChanged"_n, again);
  }
  std::vector<Row> rows = readRows();
  const Values left = match(rows, Key::Name);
  Filling filling = beginFilling(rows, Pass::Gauge);
  for (Row& row : rows) showRow(row, filling);
  removeValues(left);
}

// The fields have other roles here: the name field is the column and the value field the key, such
// as "sum", which is why the rows are read swapped. The first value is reused and further ones are
// removed. A new one gets the result only if it could be bound.
void TableQuery::showAggregate() {
  std::vector<Value> cells;
  for (const Row& row : readRows(true)) cells.push_back(row.cell);
  const Value result = aggregateOf(cells, valueField());
  const Values old = ownValuesIn(providers());
  const Ref<TableQueryValue> value = old.empty() ? makeValue(Pass::Gauge) : old.front();
  if (!old.empty() || bind(*value, true)) value->pollValueReturn(result);
  if (!old.empty()) removeValues({old.begin() + 1, old.end()});
}

// --- values that go ---

// Those that are providers themselves: needles, slices, the value of a simple widget.
void TableQuery::removeValues(const Values& values) {
  const Ref<ChartBase> shown = chart();
  for (const Ref<TableQueryValue>& value : values) {
    value->setEnabled(false);
    const Ref<Series> series = shown ? findSeries(shown->series(), value) : nullptr;
    if (series && wrapper_) wrapper_->removeDataSeries(series);
  }
  // Gathered in a set, so the providers are gone through once, however many values leave.
  const QSet<const Object*> leaving(values.begin(), values.end());
  if (const Ref<ObservableList> all = providers())
    removeEntries(*all, [&](const Value& entry) { return leaving.contains(entry.object()); });
}

// Without a collection the value is taken to be a provider itself. With one, the categories are
// pruned after the value is out, as they depend on what remains.
void TableQuery::removeValue(TableQueryValue* value, SarvikValueCollection* collection) {
  if (!value) return;
  if (!collection) return removeValues({value});
  const Ref<SarvikValueCollection> held = collection;
  value->setEnabled(false);
  takeOut({value}, *held);
  pruneCategoriesOf(*held);
}

// Tries the providers first and the collections only if the value wasn't among them. The reference
// keeps it alive while the lists let go of it.
void TableQuery::removeValue2(SarvikValue* value) {
  const Ref<SarvikValue> leaving = value;
  const Ref<ObservableList> all = providers();
  if (!all || all->removeItem(leaving)) return;
  for (const Ref<SarvikValueCollection>& collection : collectionsIn(all)) collection->removeItem(leaving);
}

void TableQuery::deleteAllValues() {
  // Work under way is dropped first, so that none of its steps can go on with values that are
  // about to leave.
  work_ = {};
  // Collected before the links are cut: ownValuesIn() goes by tableQuery() and would find nothing
  // afterwards.
  const Values direct = ownValuesIn(providers());
  for (const Ref<TableQueryValue>& value : ownValues()) value->setTableQuery(nullptr);
  removeValues(direct);
}

}  // namespace sarvik
