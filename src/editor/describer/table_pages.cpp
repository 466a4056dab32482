/*
 * Builds the inspector pages of value lists, table grids and history tables. describeTable picks
 * the builder; each one begins the widget and ends with the queries, and HeaderPage makes the
 * header lines on the way. Lists and histories also get a group of lines for each point or
 * history. Objects that lines refer to are held in the record of the description under keys such
 * as column0 or dp_1_0, which the variables then use. Groups are shared by reference, so they can
 * join the description first and be filled later.
 */
#include "editor/describer/table_pages.h"

#include "editor/describer/describer.h"
#include "editor/describer/widget_pages.h"
#include "live/values/value_collection.h"
#include "live/values/value_series.h"
#include "registry/component_service.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "tables/grids/kv_table_data_grid.h"
#include "tables/grids/kv_value_list.h"
#include "tables/histories/kv_history_table.h"
#include "tables/histories/kv_history_table2.h"

namespace sarvik::Describer {

namespace {

// Builds the page of a table's header, whose lines are numbered as they are made.
class HeaderPage {
 public:
  struct Column {
    QString key, name;
  };

  // The switch for the headers takes order 1 and goes before the first line of the table's main
  // page, so lines of that page must already be in the description; with none there the switch is
  // not added.
  HeaderPage(Description& description, const Object& table) : description_(description) {
    const auto line = next({gridText("KvHistoryTable_showHeaders"), "chart.showHeaders", "boolean"});
    PropertyDescriptors& lines = description.lines;
    const auto first =
        std::ranges::find(lines, mainPageOf(table), [](const auto& each) { return each->category(); });
    if (first != lines.end()) lines.insert(first, line);
  }

  // Each call uses up a number, so the order of calls sets the order of the lines. A line without
  // a type or with ConditionalGroupEditor becomes a group that addTo can fill.
  Ref<PropertyDescriptor> next(Line line) {
    line.page = gridText("KvHistoryTable_dataGridHeader");
    line.order = order_++;
    return line.type.isEmpty() || line.type == u"ConditionalGroupEditor" ? makeGroup(line) : makeLine(line);
  }

  // Has to run before fillStylingGroup, which adds to this group.
  void addStylingGroup(const QString& name) {
    styling_ = expandedIf(true, indented(next({name, "this"})));
    description_.add(styling_);
  }

  // Keys count from 0, the numbers for names from 1: the third column is held as "column2" and
  // named with "3".
  template <class Naming>
  std::vector<Column> holdColumns(const std::vector<Value>& columns, const char* key, Naming nameOf) const {
    std::vector<Column> held;
    for (int index = 0; index < std::ssize(columns); ++index) {
      description_.hold(numbered(key, index), columns[index]);
      held.push_back({numbered(key, index), nameOf(columns[index], QString::number(index + 1))});
    }
    return held;
  }

  void fillStylingGroup(const HeaderStyling& table, const QString& gridKey,
                        const std::vector<Column>& columns) {
    for (const auto& line : registeredLines("group::GridHeaderFontPage")) {
      // The font lines sit under "chart" even when gridKey is "dataGrid"; gridKey roots only the
      // header colours.
      prefix(*line, "chart");
      line->setOrder(order_++);
      addTo(*styling_, line);
    }
    addTo(*styling_,
          next({gridText("KvHistoryTable_defaultBackgroundSkin"), "chart.useDefaultHeaderSkin", "boolean"}));
    // With the default skin one line of colours serves the whole header, and the groups per column
    // are left out.
    if (table.useDefaultHeaderSkin())
      return addTo(*styling_, next({gridText("KvHistoryTable_headerColors"), gridKey + ".headerColors",
                                    "DoubleColorsEditor"}));
    for (const Column& column : columns) {
      const auto group = expandedIf(&column == &columns.front(), next({column.name, column.key}));
      addTo(*group, next({gridText("KvHistoryTable_headerFill"), "fill", "AdvancedFillEditor"}));
      addTo(*group, next({gridText("KvHistoryTable_headerTextColor"), "headerTextcolor", "color"}));
      addTo(*styling_, group);
    }
  }

 private:
  Description& description_;
  Ref<PropertyDescriptor> styling_;
  int order_ = 1;
};

// --- point lists ---

void addHeaderPage(Description& description, const KvValueList& list) {
  HeaderPage page(description, list);
  // By now the constructor has dealt with the switch, so it does not depend on the headers being
  // shown.
  if (!list.showHeaders()) return;
  page.addStylingGroup(chartText("KvAxisRendererKvLinearAxis_styling"));
  // Made before the styling is filled, so it gets lower numbers although it is added last: with
  // two columns the text group has order 3, its texts 4 and 5, and the font lines start at 6.
  const auto texts = indented(page.next({gridText("KvValueList_textGroup"), "this"}));
  const auto columns = page.holdColumns(
      itemsOf(list.columns()), "column",
      [](const Value&, const QString& number) { return gridText("KvValueList_columnText2", {number}); });
  for (size_t index = 0; index < columns.size(); ++index)
    addTo(*texts, page.next({gridText("KvValueList_columnText", {QString::number(index + 1)}),
                             columns[index].key + ".headerText", "String"}));
  page.fillStylingGroup(list, "chart", columns);
  description.add(texts);
}

Ref<PropertyDescriptor> groupOfPoint(SarvikValue& value, const QString& key, const QString& deletion,
                                     int& order) {
  const auto group = makeGroup({.name = value.formatedName(),
                                .variable = "this",
                                .page = chartText("DataProviderCategory"),
                                .order = order++});
  for (const auto& line : linesOfValue(value, order)) {
    if (line->type() != u"null" && line->variable().contains("displayName")) continue;
    // The group's variable is "this" and names no value, so each line needs the key before its own
    // variable.
    prefix(*line, key);
    if (line->type() == u"deleteSeriesEditor") makeDeleteLine(*line, value, deletion);
    addTo(*group, line);
  }
  return indented(group);
}

void describePointList(Description& description, KvValueList& list) {
  SarvikComponentContainer& wrapper = beginReplaceableWidget(description, list);
  addHeaderPage(description, list);
  const std::vector<Value> rows = itemsOf(wrapper.sarvikDataProviders());
  int order = 1;
  for (int row = 0; row < std::ssize(rows); ++row) {
    const auto* values = rows[row].as<SarvikValueCollection>();
    // Skipped rows still count, so keys and deletion paths keep to the row's place among the data
    // providers.
    if (!values) continue;
    const auto group = makeGroup({.name = values->groupName(),
                                  .variable = "this",
                                  .page = chartText("DataProviderCategory"),
                                  .order = order++});
    description.add(expandedIf(row == 0, indented(group)));
    for (int index = 0; index < values->length(); ++index) {
      const Value item = values->getItemAt(index);
      if (item.as<SarvikValue>()) enterInLookup(&wrapper, *item.object());
      SarvikValue* value = describableValue(item);
      if (!value) continue;
      // The row counts from 1 in the key but from 0 in the deletion path: the first value of the
      // second row has dp_2_0 and container.deleteGridDataProvider_1_0.
      const QString key = QStringLiteral("dp_%1_%2").arg(row + 1).arg(index);
      description.hold(key, value);
      addTo(*group, groupOfPoint(*value, key,
                                 QStringLiteral("container.deleteGridDataProvider_%1_%2").arg(row).arg(index),
                                 order));
    }
  }
  // The deletion paths above start at this key.
  description.hold("container", &wrapper);
  appendQueries(description, wrapper);
}

// --- table grids ---

void addHeaderPage(Description& description, const KvTableDataGrid& grid) {
  HeaderPage page(description, grid);
  if (!grid.showHeaders()) return;
  page.addStylingGroup(chartText("KvAxisRendererKvLinearAxis_styling"));
  description.add(page.next({ownText("dynamicColumnName"), "chart.dynamicColumn", "boolean"}));
  const auto group = indented(page.next({ownText("columnsName"), "chart", "ConditionalGroupEditor"}));
  // The condition travels in the tool tip as script text: it watches dynamicColumn and is true
  // while that is false.
  group->setToolTip("var watchOnProperties:String = 'dynamicColumn'; return dynamicColumn == false;");
  const auto columns = page.holdColumns(
      itemsOf(grid.columns()), "column",
      [](const Value&, const QString& number) { return ownText("column_0_Name", {number}); });
  const auto addCommand = [&](const Line& command) {
    const auto line = page.next(command);
    line->setSerializable(false);
    addTo(*group, line);
    return line;
  };
  // All the columns share the variable "columns"; the index in the enumeration tells their lines
  // apart.
  for (size_t index = 0; index < columns.size(); ++index)
    addCommand({columns[index].name, "columns", "KvTableDataGridColumnEditor"})
        ->setEnumeration(QString::number(index));
  addCommand({ownText("addColumnName"), "addColumn", "trigger"});
  page.fillStylingGroup(grid, "chart", columns);
  description.add(group);
}

void describeTableGrid(Description& description, KvTableDataGrid& grid) {
  SarvikComponentContainer& wrapper = beginWidget(description, grid);
  addHeaderPage(description, grid);
  appendQueries(description, wrapper);
}

// --- history tables ---

void addInnerGrid(Description& description, const KvHistoryTable2& table) {
  DataGrid* grid = table.dataGrid();
  // Without an inner grid there is no header page either, not even the switch.
  if (!grid) return;
  description.hold("dataGrid", grid);
  for (const auto& line : registeredLines(grid->classInfo().qualifiedName())) {
    prefix(*line, "dataGrid");
    // The grid's lines join the table's main page before HeaderPage is made, which looks for the
    // first line there.
    line->setCategory(mainPageOf(table));
    line->setOrder(line->order() + 5);
    description.add(line);
  }
  HeaderPage page(description, table);
  if (!table.showHeaders()) return;
  page.addStylingGroup(gridText("KvValueList_styling"));
  std::vector<Value> columns = itemsOf(table.columns());
  // The grid's first column goes ahead of the table's own, so it is held as "dpColumn0" and the
  // table's first as "dpColumn1".
  if (const Value time = itemAt(grid->columns(), 0); time.isObject()) columns.insert(columns.begin(), time);
  page.fillStylingGroup(table, "dataGrid",
                        page.holdColumns(columns, "dpColumn", [](const Value& column, const QString&) {
                          return textOf(column.object(), "headerText"_n);
                        }));
}

Ref<PropertyDescriptor> groupOfHistory(SarvikValueSeries& history, const QString& key, int& order) {
  const QString page = chartText("DataProviderCategory");
  const auto group =
      makeGroup({.name = history.formatedName(), .variable = key, .page = page, .order = order++});
  addTo(*group,
        makeLine({ownText("displayName"), "assignedDisplayName", "DisplayNameEditor", page, order++}));
  // Only the lines are taken from this description. They need no prefix, since the group's
  // variable already is the key.
  for (const auto& line : createDescriptionHelper(&history).lines) {
    line->setOrder(order++);
    addTo(*group, line);
  }
  addTo(*group,
        makeLine({ownText("deleteSeriesName"), "deleteTableSeries", "deleteSeriesEditor", page, order++}));
  return indented(group);
}

void describeHistoryTable(Description& description, Object& table) {
  SarvikComponentContainer& wrapper = beginReplaceableWidget(description, table);
  if (const auto* paged = dynamic_cast<KvHistoryTable2*>(&table)) addInnerGrid(description, *paged);
  QHash<QString, Ref<PropertyDescriptor>> nodes;
  int order = 0, number = 0;
  for (const Value& item : itemsOf(wrapper.sarvikDataProviders())) {
    auto* history = item.as<SarvikValueSeries>();
    if (!ComponentService::checkInspectable(history)) continue;
    enterInLookup(&wrapper, *history);
    const QString key = numbered("dp", ++number);
    // A new node starts as a null entry in the hash, and the assignment through this reference
    // fills it, so later histories of the node join the same group.
    Ref<PropertyDescriptor>& node = nodes[history->absoluteNodeOrd()];
    if (!node) {
      node = makeGroup({.name = history->nodeName(),
                        .variable = key,
                        .page = chartText("DataProviderCategory"),
                        .order = order++});
      description.add(expandedIf(number == 1, indented(node)));
      description.hold(key, make<Record>());
    }
    // The node's record is held under the key of its first history: if dp1 and dp3 share a node,
    // they are held at dp1.dp1 and dp1.dp3.
    memberOf(description.target, Name(node->variable()))->set(Name(key), history);
    addTo(*node, groupOfHistory(*history, key, order));
  }
  description.hold("container", &wrapper);
  appendQueries(description, wrapper);
}

}  // namespace

// False means that the widget is none of these tables and nothing was added, so the caller goes on
// to other kinds.
bool describeTable(Description& description, Object& widget) {
  if (auto* list = dynamic_cast<KvValueList*>(&widget))
    describePointList(description, *list);
  else if (dynamic_cast<KvHistoryTable*>(&widget) || dynamic_cast<KvHistoryTable2*>(&widget))
    describeHistoryTable(description, widget);
  else if (auto* grid = dynamic_cast<KvTableDataGrid*>(&widget))
    describeTableGrid(description, *grid);
  else
    return false;
  return true;
}

}  // namespace sarvik::Describer
