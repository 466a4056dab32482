#include "charts/tables/table_query.h"

#include <QScopeGuard>

#include "charts/binders/bound_series.h"
#include "charts/binders/chart_binder_base.h"
#include "charts/tables/column_aggregate.h"
#include "charts/tables/radar_table_query_value.h"
#include "connectors/skyspark/zinc_times.h"
#include "core/numbers.h"
#include "dashboard/contracts/igauge_binder.h"
#include "runtime/objects/members.h"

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
    .writeOnly("oldValuesWithGoodToolTips", &TableQuery::setOldValuesWithGoodToolTips);

void TableQuery::setSarvikComponentContainer(ISarvikComponentContainer* container) {
  const Ref<SarvikComponentContainer> wrapper = dynamic_cast<SarvikComponentContainer*>(container);
  if (wrapper == wrapper_.get()) return;
  deleteAllValues();
  assign(wrapper_, wrapper, "sarvikComponentContainer"_n, [this] { requestRefill(); });
}

bool TableQuery::canRefill() const {
  return wrapper_ && TableQueryFields::canRefill();
}

void TableQuery::refill() {
  const Ref<SarvikComponentContainer> wrapper = wrapper_.get();
  if (!wrapper->binder()) return;
  if (const Ref<ChartBase> shown = chart())
    updateChart(*shown);
  else if (dynamic_cast<IGaugeBinder*>(wrapper->binder()))
    updateDataForGauge();
  else
    updateSimpleData();
}

// --- its values ---

Ref<ObservableList> TableQuery::providers() const {
  return wrapper_ ? wrapper_->sarvikDataProviders() : nullptr;
}

bool TableQuery::owns(const SarvikValue& value) const {
  auto* row = dynamic_cast<const TableQueryValue*>(&value);
  return row && row->tableQuery() == this;
}

TableQuery::Values TableQuery::ownValuesIn(const ObservableList* list) const {
  Values values;
  for (const Ref<SarvikValue>& value : valuesIn(list))
    if (owns(*value)) values.emplace_back(static_cast<TableQueryValue*>(value.get()));
  return values;
}

TableQuery::Values TableQuery::ownValues() const {
  Values values = ownValuesIn(providers());
  for (const Ref<SarvikValueCollection>& collection : collectionsIn(providers()))
    std::ranges::move(ownValuesIn(collection), std::back_inserter(values));
  return values;
}

Ref<SarvikValueCollection> TableQuery::getDataProvider() const {
  for (const Ref<SarvikValueCollection>& collection : collectionsIn(providers()))
    if (!ownValuesIn(collection).empty()) return collection;
  return nullptr;
}

// --- rows to values ---

std::vector<TableQuery::Row> TableQuery::readRows(bool isSwapped) const {
  std::vector<Row> rows;
  if (!sheet()) return rows;
  const Name names = isSwapped ? valueField() : nameField(), cells = isSwapped ? nameField() : valueField();
  const Name radii = rField();
  for (const Value& item : sheet()->rows()->toArray())
    if (const Object* row = item.object())
      rows.push_back({textOf(row, "row"_n), textOf(row, names), row->get(cells),
                      rField().isEmpty() ? Value(nullptr) : numberInCell(row->get(radii))});
  return rows;
}

// Rows of one key take its values in their order. A placeholder never shows a row again.
TableQuery::Values TableQuery::match(std::vector<Row>& rows, Key key) const {
  auto keyOf = [key](const QString& number, const QString& name, const QString& secondName) {
    return std::pair(key == Key::Number ? number : name, key == Key::BothNames ? secondName : QString());
  };
  Values left = ownValues();
  std::multimap<std::pair<QString, QString>, size_t> places;
  for (size_t place = 0; place < left.size(); ++place)
    if (const TableQueryValue& value = *left[place]; !value.fakeValue())
      places.emplace(keyOf(value.row(), value.xValue(), value.secondDisplayName()), place);
  for (Row& row : rows) {
    const auto [first, end] = places.equal_range(keyOf(row.number, row.name, fromValue<QString>(row.cell)));
    if (first == end) continue;
    row.value = std::exchange(left[first->second], nullptr);
    places.erase(first);
  }
  std::erase(left, nullptr);
  return left;
}

// The binder gives the first value of a query a series of its own, on the axes that the query asks for.
Ref<TableQueryValue> TableQuery::makeValue(Pass pass) {
  const Ref<TableQueryValue> value =
      pass == Pass::Radar ? make<RadarTableQueryValue>() : make<TableQueryValue>();
  if (auto* corner = dynamic_cast<RadarTableQueryValue*>(value.get())) corner->setJustAdded(true);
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
    if (corner->hasUsualDisplayName()) corner->setDisplayName(row.name);
  }
  if (pass != Pass::Line) return;
  value.setRValue(row.radius);
  value.setSecondDisplayName(fromValue<QString>(row.cell));
}

void TableQuery::push(TableQueryValue& value, const Row& row, Pass pass) const {
  if (pass == Pass::Gauge || xAxis().type != ChartBinderBase::DATETIME_AXIS_NAME)
    return value.pollValueReturn(numberToText(numberOrZero(row.cell)));
  const Date date = dateInCell(row.cell);
  value.pollValueReturn(SDateTime::encodeDate(std::isnan(date.time) ? Date{wallTime()} : date));
}

void TableQuery::refreshKnown(const std::vector<Row>& rows, Pass pass) {
  for (const Row& row : rows) {
    if (!row.value) continue;
    describe(*row.value, row, pass);
    push(*row.value, row, pass);
  }
}

// A series hears of its new values once, at the end. They have their numbers before anybody listens to them,
// except where a binder may put the number into a name.
void TableQuery::bindNew(const std::vector<Row>& rows, Pass pass) {
  const Ref<ObservableList> place = pass == Pass::Pie ? providers() : getDataProvider();
  auto missing = std::ranges::count(rows, nullptr, &Row::value);
  const bool isOnAxes = pass != Pass::Pie && pass != Pass::Gauge;
  Ref<SarvikValueCollection> held;
  const auto announce = qScopeGuard([&] {
    if (held) held->releaseNotices();
  });
  for (const Row& row : rows) {
    if (row.value) continue;
    const Ref<TableQueryValue> value = makeValue(pass);
    describe(*value, row, pass);
    if (pass != Pass::Radar) {
      value->dataDefinition()->setName(pass == Pass::Line && isSwapped() ? nameField() : valueField());
      value->dataDefinition()->setNavOrd("slot:/" + row.name);
      giveTemplates(*value, place, pass);
    }
    if (isOnAxes) push(*value, row, pass);
    if (!bind(*value, --missing == 0)) continue;
    if (!isOnAxes) push(*value, row, pass);
    if (held) continue;
    held = dynamic_cast<SarvikValueCollection*>(value->parent().get());
    if (held) held->holdNotices();
  }
}

// The inspector is refreshed for the last one only. What the binder refuses is tried again by the next pass.
bool TableQuery::bind(TableQueryValue& value, bool isLast) {
  const Ref<SarvikComponentContainer> wrapper = wrapper_.get();
  if (!wrapper) return false;
  wrapper->setReselectAfterBinding(isLast);
  const bool isBound = wrapper->addSarvikValueBinding(&value);
  if (!isBound) value.setEnabled(false);
  return isBound;
}

// --- widgets that are no charts ---

// The needles stay while the sheet is being fetched.
void TableQuery::updateDataForGauge() {
  if (const Ref<TableQueryBase> source = sheet() ? sheet()->query() : nullptr) {
    const Listener again(this, &TableQuery::requestRefill);
    if (source->isPolling()) return source->addEventListener("isPollingChanged"_n, again);
    source->removeEventListener("isPollingChanged"_n, again);
  }
  std::vector<Row> rows = readRows();
  const Values left = match(rows, Key::Name);
  refreshKnown(rows, Pass::Gauge);
  bindNew(rows, Pass::Gauge);
  removeValues(left);
}

void TableQuery::updateSimpleData() {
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
  const QSet<const Object*> leaving(values.begin(), values.end());
  if (const Ref<ObservableList> all = providers())
    removeEntries(*all, [&](const Value& entry) { return leaving.contains(entry.object()); });
}

// Series stay with their chart.
void TableQuery::deleteAllValues() {
  const Values direct = ownValuesIn(providers());
  for (const Ref<TableQueryValue>& value : ownValues()) value->setTableQuery(nullptr);
  removeValues(direct);
}

}  // namespace sarvik
