/*
 * Turns the data behind dashboard components into sheets of a workbook. add() takes one component
 * at a time: a single current value becomes a row in miscRows_, and other components get a
 * historic sheet, a realtime sheet or both, as their binder accepts. Realtime data first goes
 * through a PointTable, so that point lists and other charts are written by the same code.
 * finish() belongs after the last add(), because only there are the gathered rows written.
 */
#include "dialogs/exports/excel/data_sheets.h"

#include <unordered_map>

#include "behaviours/maps/base_data_map.h"
#include "canvas/binders/logic_binder_base.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/definitions/numeric_data_definition.h"
#include "runtime/objects/list_items.h"
#include "tables/grids/kv_value_list.h"
#include "tables/grids/value_list_binder.h"
#include "tables/histories/kv_history_table.h"

namespace sarvik {

namespace {

using SheetCell = IExcelFileGenerator::Cell;
using SheetRow = IExcelFileGenerator::Row;

SheetCell headerCell(const QString& text) {
  return {text, SheetCell::HEADER_CELL};
}

// That of a numeric point is a number, so that it can be reckoned with.
SheetCell readingCell(const SarvikValue& value) {
  // Without a reading yet the cell stays empty.
  if (value.awaitsReading()) return {};
  bool isNumber = false;
  const double number = value.value().toDouble(&isNumber);
  // Text and definition must both be numeric: "21.5" of a numeric point becomes a number, while
  // "21.5" of another point, or "21.5 kW", stays text.
  if (isNumber && dynamic_cast<SarvikNumericDataDefinition*>(value.dataDefinition().get())) return {number};
  return {value.value()};
}

void addCreationDate(std::vector<SheetRow>& rows) {
  rows.push_back({{}});
  rows.push_back({{QStringLiteral("Created on")}, {Date{wallTime()}}});
}

SarvikValue* getDefaultPropertyDataProvider(SarvikComponentContainer& component) {
  const auto* binder = component.chart() ? dynamic_cast<LogicBinderBase*>(component.binder()) : nullptr;
  if (!binder) return nullptr;
  // The order decides: the first of these properties that is bound to a map with a SarvikValue
  // wins, and the rest are not looked at.
  for (const QString& property : {binder->defaultStringProperty(), binder->defaultBooleanProperty(),
                                  binder->defaultNumericProperty(), binder->defaultEnumProperty()}) {
    if (property.isEmpty()) continue;
    const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(component.chart(), Name(property));
    const auto* map = binding ? dynamic_cast<BaseDataMap*>(binding->source()) : nullptr;
    if (auto* value = map ? dynamic_cast<SarvikValue*>(map->sarvikValue()) : nullptr) return value;
  }
  return nullptr;
}

// Current values as a point list has them: a group for each node, a column for each kind of point.
struct PointTable {
  struct Group {
    QString node, path, name;
    std::vector<const SarvikValue*> members{};  // none where the node lacks the point
  };
  struct Column {
    const SarvikValue* first = nullptr;
    QString header{};
  };
  std::vector<Group> groups;
  std::vector<Column> columns;
  std::unordered_map<QString, size_t> groupOfNode;  // of those that were sorted in

  // Grows both lists up to the place, so putting a value at place 2 of an empty group leaves null
  // at 0 and 1. A null value only holds its place open; the column takes its header from the first
  // real value that arrives in any group.
  void put(const SarvikValue* value, Group& group, size_t place) {
    group.members.resize(std::max(group.members.size(), place + 1));
    columns.resize(std::max(columns.size(), place + 1));
    group.members[place] = value;
    if (value && !columns[place].first) columns[place] = {value, value->formatedName()};
  }

  // Finds the first column of the value's kind that is still free in its node's group, or opens a
  // new one. If node A has temperature and humidity, they take columns 0 and 1; humidity of node B
  // then goes to column 1 and leaves B's column 0 null. A second temperature of A finds column 0
  // taken and opens column 2.
  void sortIn(const SarvikValue& value) {
    // Values without an absolute ord are grouped by node name alone, so nodes of the same name
    // then share one group.
    const QString node = value.absoluteNodeOrd().isEmpty() ? value.nodeName() : value.absoluteNodeOrd();
    const auto [known, isNew] = groupOfNode.try_emplace(node, groups.size());
    if (isNew) groups.push_back({node, value.path(), value.nodeName()});
    // Taken only after the push_back() above, which may move the groups in memory.
    Group* group = &groups[known->second];
    const auto suits = [&](size_t place) {
      const bool isFree = place >= group->members.size() || !group->members[place];
      // The dereference relies on each column having a first value. That holds while the table is
      // filled by sortIn() alone, but not for one from pointsOfList(), where a column can consist
      // of nulls.
      return isFree && ValueListBinder::areOfOneKind(*columns[place].first, value);
    };
    size_t place = 0;
    while (place < columns.size() && !suits(place)) ++place;
    put(&value, *group, place);
  }
};

// Keeps the groups and places that the list already has instead of sorting by kind, so the sheet
// matches the list.
PointTable pointsOfList(const KvValueList& list) {
  PointTable table;
  for (const Value& item : itemsOf(list.rawData())) {
    const auto* group = item.as<SarvikValueCollection>();
    if (!group) continue;
    table.groups.push_back({group->groupId(), group->groupTooltip(), group->groupName()});
    for (int place = 0; place < group->length(); ++place)
      table.put(group->getItemAt(place).as<SarvikValue>(), table.groups.back(), place);
  }
  for (const Ref<DataGridColumn>& each : list.configuredColumns()) {
    const auto* column = dynamic_cast<KvDataGridColumn*>(each.get());
    const int place = column ? column->place() : -1;
    // The list's own header replaces the point's name, but a column in which no group has a value
    // keeps its empty header.
    if (place >= 0 && place < std::ssize(table.columns) && table.columns[place].first)
      table.columns[place].header = column->headerText();
  }
  return table;
}

PointTable pointsOfProviders(const ObservableList& providers) {
  PointTable table;
  for (const Value& provider : providers.toArray()) {
    // Tested before anything else, since a series would otherwise be taken for a current value;
    // its samples belong on the historic sheet.
    if (provider.as<SarvikValueSeries>()) continue;
    const auto* collection = provider.as<SarvikValueCollection>();
    for (const Value& item : collection ? collection->toArray() : std::vector{provider})
      if (const auto* value = item.as<SarvikValue>()) table.sortIn(*value);
  }
  return table;
}

}  // namespace

void DataSheets::add(SarvikComponentContainer& component) {
  const Ref<ObservableList> providers = component.sarvikDataProviders();
  const SarvikValue* first = itemAt(providers, 0).as<SarvikValue>();
  const SarvikValue* mapped = getDefaultPropertyDataProvider(component);
  // The exact type is compared, so a subclass of SarvikValue does not count as simple.
  const bool isSimple = first && providers->length() == 1 && typeid(*first) == typeid(SarvikValue);
  if (isSimple || mapped) {
    // The mapped point is read only where the first provider is not a SarvikValue.
    const SarvikValue& value = first ? *first : *mapped;
    miscRows_.push_back({{component.label()}, {value.path()}, {value.displayName()}, readingCell(value)});
    return;
  }
  const DataBinder* binder = component.binderDescriptor();
  if (!binder || !providers) return;
  const auto accepts = [type = binder->acceptedDataType](DataType kind) {
    // A binder of type Both passes for either kind, so one component can get two sheets.
    return type == kind || type == DataType::Both;
  };
  if (accepts(DataType::Historic)) createHistoricSheet(component);
  if (accepts(DataType::RealTime)) createRealtimeSheet(component);
}

void DataSheets::createHistoricSheet(const SarvikComponentContainer& component) {
  const Ref<ObservableList> providers = component.sarvikDataProviders();
  HistoryMerge::Fields fields = KvHistoryTable::getFields(providers);
  // The code below dereferences the series of each field, so those without one have to go first.
  std::erase_if(fields, [](const HistoryMerge::Field& field) { return !field.series; });
  if (fields.empty()) return;

  // Added only once there is something to write, because finish() takes any sheet as a sign of
  // data.
  std::vector<SheetRow>& rows = workbook_.addSheet(component.label() + " (Historic)").rows;
  // Two header rows: paths on top, with a blank cell above "Date", and display names below.
  rows = {{{}}, {headerCell("Date")}};
  for (const HistoryMerge::Field& field : fields) {
    rows[0].push_back(headerCell(field.series->path()));
    rows[1].push_back(headerCell(field.series->displayName()));
  }
  // The rows of a history table, but for the texts of their times, which take longer than all the rest.
  const auto times = HistoryMerge::distinctTimes(
      fields, [](const SarvikValueSeries& each) { return each.dateFormat() == u"UTC"; });
  std::vector<Value> records;
  // One record for each distinct time, into which fillCells() then puts the samples of all series,
  // each under the key of its field.
  for (const HistoryMerge::Time& each : times)
    records.emplace_back(Record::of({{"timestampNumeric"_n, each.time}}));
  HistoryMerge::fillCells(records, fields, [](SarvikTimeValuePair& sample) {
    return Value(sample.value().isNone() ? NAN : sample.value().toNumber());
  });
  // The first time decides the date format for the whole sheet.
  const bool isUtc = !times.empty() && times[0].isUtc;
  for (const Value& record : records) {
    SheetRow& row = rows.emplace_back();
    row.reserve(fields.size() + 1);
    row.push_back({Date{record.object()->get("timestampNumeric"_n).toNumber()},
                   isUtc ? SheetCell::FORMAT_UTC_DATE : SheetCell::PLAIN});
    for (const HistoryMerge::Field& field : fields) {
      const Value cell = record.object()->get(field.key);
      // A cell without a number is written as NAN, like a sample without a value, so that a gap
      // cannot pass for a reading of 0.
      row.push_back({cell.isNumber() ? cell.toNumber() : NAN});
    }
  }
}

void DataSheets::createRealtimeSheet(const SarvikComponentContainer& component) {
  const Ref<ObservableList> providers = component.sarvikDataProviders();
  const auto isCurrent = [](const Value& provider) {
    return provider.as<SarvikValueCollection>() ||
           (provider.as<SarvikValue>() && !provider.as<SarvikValueSeries>());
  };
  // Components with nothing but series leave here, before a sheet is added for them.
  if (std::ranges::none_of(providers->toArray(), isCurrent)) return;
  const auto* list = dynamic_cast<KvValueList*>(component.chart());
  const PointTable table = list ? pointsOfList(*list) : pointsOfProviders(*providers);

  std::vector<SheetRow>& rows = workbook_.addSheet(component.label() + " (Realtime)").rows;
  rows = {{headerCell("Full Name"), headerCell("Name")}};
  for (const PointTable::Column& column : table.columns) rows[0].push_back(headerCell(column.header));
  for (const PointTable::Group& group : table.groups) {
    rows.push_back({{group.path}, {group.name}});
    // A missing point still takes up a cell, or the values after it would slide under the wrong
    // headers.
    for (const SarvikValue* value : group.members)
      rows.back().push_back(value ? readingCell(*value) : SheetCell());
  }
  addCreationDate(rows);
}

void DataSheets::createMiscSheet() {
  std::vector<SheetRow>& rows = workbook_.addSheet("Misc..").rows;
  // Empties miscRows_ in the same step, so these rows cannot be written a second time.
  rows = std::exchange(miscRows_, {});
  rows.insert(rows.begin(), {headerCell("Panel Label"), headerCell("Full Name"), headerCell("Display Name"),
                             headerCell("Value")});
  addCreationDate(rows);
}

bool DataSheets::finish() {
  // Has to precede the check below, so that a workbook with nothing but single values counts as
  // having data.
  if (!miscRows_.empty()) createMiscSheet();
  if (!workbook_.sheets().empty()) return true;
  // Even without data the workbook gets a sheet; the false result is what tells the caller that
  // nothing was found.
  createEmptySheet();
  return false;
}

}  // namespace sarvik
