/*
 * Turns groups of live values into grid rows in three layouts: a row for a group, a row for a
 * value below its group's heading, or a row for a place with the groups as columns. New groups, a
 * new mode or a changed value merely mark the rows as due. The next commitProperties() calls
 * rebuild(), which makes the rows from the raw data and gives them to the base grid as its
 * provider. The raw data itself stays as it was given.
 */
#include "tables/grids/kv_value_list.h"

#include "core/known_words.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "inspector/processor/property_rules.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/value.h"
#include "runtime/objects/list_items.h"
#include "tables/grids/value_list_binder.h"

namespace sarvik {

// A query would give a list one value for the whole table, and no rows.
static bool showsOnlyPoints(ISarvikComponentContainer& wrapper) {
  // A group is judged by its first value, and a provider that is a value itself is asked directly.
  // A wrapper without providers passes.
  return std::ranges::none_of(itemsOf(wrapper.sarvikDataProviders()), [](const Value& provider) {
    const auto* group = provider.as<SarvikValueCollection>();
    const auto* value = (group ? itemAt(group, 0) : provider).as<SarvikValue>();
    return value && value->fTableData();
  });
}

// Two properties are left out of storage when something else brings them back: "columns" while
// they are those of the mode, and "rawData" while "dataProvider" is bound.
KV_REGISTER(KvValueList, KvSkinedDataGrid, "com.tolvane.sarvik.components")
    .element("components", "KvValueList")
    .feature(knownWords("columnMode", KvValueList::MULTICOLUMN, KvValueList::TWOCOLUMN, KvValueList::SWAPXY))
    .feature(DataBinder{.makeBinder = binderOf<ValueListBinder>(),
                        .acceptedDataType = DataType::RealTime,
                        .replaceable = true,
                        .compatibilityCheckFunction = showsOnlyPoints})
    .feature(InspectableClass{})
    .feature(MetadataContext::DataGridsContext)
    .property("rawColumns", &KvValueList::rawColumns, &KvValueList::setRawColumns)
    .property("columnMode", &KvValueList::columnMode, &KvValueList::setColumnMode)
    .property("columns", &KvValueList::columns, &KvValueList::setColumns)
    .changes("columnsChanged")
    .with(storedUnless<KvValueList>(&KvValueList::showsColumnsOfItsMode))
    .property("rawData", &KvValueList::rawData, &KvValueList::setRawData)
    .with(storedUnless<KvValueList>([](const KvValueList& list) {
      return KVMLBindingUtils::getBindingDescriptor(&list, "dataProvider"_n);
    }))
    .property("dataProvider", &KvValueList::dataProvider, &KvValueList::setDataProvider)
    .bindingOnly()
    .method("invalidateData", &KvValueList::invalidateData)
    .include(addHeaderStyling);

namespace {

const bool pointListHeaderRule =
    commitRule<KvValueList>(CommitStep::ValueListHeaders, {"useDefaultHeaderSkin", "showHeaders"},
                            [](KvValueList& list, const Edit& edit) {
                              // Set before the object is selected again, so that the new selection
                              // already meets the new value.
                              list.set(edit.property, edit.value);
                              PropertyInspectorAdapter::instance().reselectObject();
                            });

using ValueGroups = std::vector<Ref<SarvikValueCollection>>;

// The values stay with their group: a row does not become their parent.
Value makeRowOf(std::vector<Value> values, const QString& id, const QString& name, const QString& tooltip) {
  auto row = make<SarvikValueCollection>();
  row->source()->items() = std::move(values);
  row->setGroupId(id);
  row->setGroupName(name);
  row->setGroupTooltip(tooltip);
  return row;
}

std::vector<Value> rowForEachGroup(const ValueGroups& groups) {
  std::vector<Value> rows;
  for (const auto& group : groups)
    rows.push_back(makeRowOf(group->toArray(), group->groupId(), group->groupName(), group->groupTooltip()));
  return rows;
}

std::vector<Value> rowForEachValue(const ValueGroups& groups) {
  std::vector<Value> rows;
  for (const auto& group : groups) {
    // The heading is a row without values. A group "Pump" with the values Speed and Flow gives the
    // rows "Pump", "  Speed" and "  Flow", and each value lies at place 0, which the second of the
    // two columns shows.
    rows.push_back(makeRowOf({}, group->groupId(), group->groupName(), group->groupTooltip()));
    for (const Value& item : group->toArray())
      if (const auto* value = item.as<SarvikValue>())
        rows.push_back(
            makeRowOf({item}, group->groupId(), "  " + value->displayName(), group->groupTooltip()));
  }
  return rows;
}

std::vector<Value> rowForEachPlace(const ValueGroups& groups) {
  int longest = 0;
  for (const auto& group : groups) longest = std::max(longest, group->length());
  std::vector<Value> rows;
  for (int place = 0; place < longest; ++place) {
    std::vector<Value> values;
    // A shorter group gives an empty text, so that values stay at the index of their group, which
    // is also the field of its column. Groups of 3 and 1 values make three rows, and the last two
    // hold "" at index 1.
    for (const auto& group : groups) values.push_back(place < group->length() ? group->getItemAt(place) : "");
    // The row is named after the first group that has a value at this place. It belongs to no
    // single group, so its id is empty.
    const auto first = std::ranges::find_if(values, &Value::as<SarvikValue>);
    const QString name = first == values.end() ? "" : first->as<SarvikValue>()->formatedName();
    rows.push_back(makeRowOf(std::move(values), "", name, name));
  }
  return rows;
}

Ref<KvDataGridColumn> pointColumnLike(DataGridColumn& plain) {
  // A point column is used as it is, so the caller's own object changes with the list; a plain one
  // is replaced by a copy of its settings.
  if (auto* column = dynamic_cast<KvDataGridColumn*>(&plain)) return column;
  auto column = make<KvDataGridColumn>(plain.dataField());
  column->setDataTipField(plain.dataTipField());
  // Without this check a column that has no width of its own would be given a fixed one.
  if (plain.hasWidth()) column->setWidth(plain.width());
  column->setHeaderText(plain.headerText());
  column->setDraggable(plain.draggable());
  column->setShowDataTips(plain.showDataTips());
  return column;
}

}  // namespace

// These two columns are made once and shown whenever the mode is TWOCOLUMN, so a width given to
// them outlasts a change of mode.
KvValueList::KvValueList() : twoColumns_{makeColumn("groupName", "Name"), makeColumn("0", "Value")} {
  setHorizontalScrollPolicy("auto");
  setRawColumns(listOf(GridColumns{makeColumn("groupName", "Name")}));
  // Sorting would part the values from their headings.
  for (const Ref<DataGridColumn>& column : twoColumns_) column->setSortable(false);
}

// --- columns ---

Ref<KvDataGridColumn> KvValueList::makeColumn(const QString& dataField, const QString& headerText) {
  auto column = make<KvDataGridColumn>(dataField);
  column->setHeaderText(headerText);
  column->setDataTipField("groupTooltip");
  column->setShowDataTips(true);
  column->setHeaderRenderer(getHeaderRendererFactory());
  return column;
}

void KvValueList::setRawColumns(const Ref<List>& columns) {
  const Ref<List> old = rawColumns();
  GridColumns taken;
  for (const Ref<DataGridColumn>& given : columnsIn(columns)) {
    const Ref<KvDataGridColumn> column = pointColumnLike(*given);
    column->setSortable(false);
    // This also releases a relative data ord that was waiting for a parent.
    column->setParent(this);
    if (column->headerRenderer().isNone()) column->setHeaderRenderer(getHeaderRendererFactory());
    taken.push_back(column);
  }
  rawColumns_ = std::move(taken);
  // In the other modes the raw columns are just kept, and setColumnMode() shows them when
  // MULTICOLUMN comes back.
  if (columnMode_ == QLatin1String(MULTICOLUMN)) KvSkinedDataGrid::setColumns(listOf(rawColumns_));
  announce("rawColumns"_n, old, rawColumns());
}

void KvValueList::setColumns(const Ref<List>& columns) {
  for (const Ref<DataGridColumn>& column : columnsIn(columns))
    if (column->isA(KvDataGridColumn::staticClass()) && column->headerRenderer().isNone())
      column->setHeaderRenderer(getHeaderRendererFactory());
  KvSkinedDataGrid::setColumns(columns);
}

bool KvValueList::showsColumnsOfItsMode() const {
  if (columnMode_ == QLatin1String(MULTICOLUMN)) return columnList() == rawColumns_;
  // For SWAPXY the answer is no. Its columns are stored with their widths and styles, and
  // showGroupsAsColumns() finds them again by header text.
  return columnMode_ == QLatin1String(TWOCOLUMN) && columnList() == twoColumns_;
}

void KvValueList::setColumnMode(const QString& mode) {
  assign(columnMode_, mode, "columnMode"_n, [this] {
    // SWAPXY has no branch here, because its columns depend on the groups and are made in
    // rebuild().
    if (columnMode_ == QLatin1String(MULTICOLUMN)) setColumns(listOf(rawColumns_));
    if (columnMode_ == QLatin1String(TWOCOLUMN)) setColumns(listOf(twoColumns_));
    invalidateData();
  });
}

// A column that is there keeps its width and styles: the n-th of a header text stays the n-th of that text.
void KvValueList::showGroupsAsColumns(const Groups& groups) {
  // A copy from which matched columns are removed, so none is used twice: two groups named "Pump"
  // take the first and the second column of that name.
  GridColumns present = columnList(), columns;
  const auto add = [&](const QString& field, const QString& header) {
    const auto found = std::ranges::find_if(present, [&](const Ref<DataGridColumn>& column) {
      // A column of another mode may serve here only if its field already fits. Otherwise
      // setDataField() below would change what that mode shows, such as turning the "Value" column
      // from place 0 to place 1.
      const bool belongsToOtherMode =
          std::ranges::count(rawColumns_, column) || std::ranges::count(twoColumns_, column);
      return column->headerText() == header && column->isA(KvDataGridColumn::staticClass()) &&
             (!belongsToOtherMode || column->dataField() == field);
    });
    if (found == present.end()) return columns.push_back(makeColumn(field, header));
    (*found)->setDataField(field);
    // Kept before it is erased, since erasing invalidates the iterator.
    columns.push_back(*found);
    present.erase(found);
  };
  add("groupName", "Name");
  constexpr double roomForPointNames = 220;
  // Just a start value; a width that the column already has is left alone.
  if (!columns.front()->hasWidth()) columns.front()->setWidth(roomForPointNames);
  for (size_t index = 0; index < groups.size(); ++index)
    add(QString::number(index), groups[index]->groupName());
  setColumns(listOf(columns));
}

// --- rows ---

void KvValueList::setRawData(const Value& groups) {
  assign(rawData_, groups.as<ObservableList>(), "rawData"_n);
  // Marked as due even when the same list is set again, as its contents may differ.
  invalidateData();
}

void KvValueList::setDataProvider(const Value& groups) {
  // The groups stay when their binding ends, so a component among them could keep the document alive.
  if (!rawData_ && !groups.as<Node>()) KvSkinedDataGrid::setDataProvider(groups);
  invalidateData();
}

void KvValueList::invalidateData() {
  // Many changes between two commits lead to one rebuild.
  rowsAreDue_ = true;
  invalidateProperties();
}

void KvValueList::itemsChanged(CollectionEvent& event) {
  KvSkinedDataGrid::itemsChanged(event);
  invalidateData();
}

// The selection stays with its group and name, wherever a sort puts them.
int KvValueList::successorOf(const Value& row, int oldIndex) const {
  const auto isLikeIt = [old = row.as<SarvikValueCollection>(), this](int index) {
    const auto* other = itemAt(index).as<SarvikValueCollection>();
    // Both are needed: below a heading all rows have the id of their group, and with groups as
    // columns all ids are empty.
    return old && other && old->groupId() == other->groupId() && old->groupName() == other->groupName();
  };
  // The old place is tried first, so that of two rows with the same id and name the one standing
  // there is kept.
  if (isLikeIt(oldIndex)) return oldIndex;
  for (int index = 0; index < itemCount(); ++index)
    if (isLikeIt(index)) return index;
  return -1;
}

// A heading holds no value.
void KvValueList::drawRowBackground(Drawing& drawing, const ListRow& row) {
  KvSkinedDataGrid::drawRowBackground(drawing, row);
  // The namespace is spelled out because the member itemCount(), which takes no argument, hides
  // the free function.
  if (columnMode_ == QLatin1String(TWOCOLUMN) && sarvik::itemCount(row.item().object()) == 0)
    drawing.fillRect({QPointF(), row.ownSize()}, color("color"_n), 0.05);
}

void KvValueList::commitProperties() {
  // A provider becomes the raw data here, unless it is the list's own result: rebuild() sets
  // builtRows_ as provider, and taking that back would make rows out of rows.
  if (!rawData_ && dataProvider().isObject() && dataProvider().object() != builtRows_)
    setRawData(dataProvider());
  // A list that was given "columns" but no raw columns takes its raw columns from them.
  if (rawColumns_.empty() && !columnList().empty()) setRawColumns(columns());
  // The rebuild comes before the base class's commit, so that this same pass takes up the new rows
  // and columns.
  if (std::exchange(rowsAreDue_, false)) rebuild();
  KvSkinedDataGrid::commitProperties();
  commitHeaderStyling(*this, *this);
}

void KvValueList::rebuild() {
  Groups groups;
  // Items that are no collections are passed over here, so the indices used later count groups and
  // not raw items.
  for (const Value& item : itemsOf(rawData_))
    if (auto* group = item.as<SarvikValueCollection>()) groups.emplace_back(group);
  followValuesOf(groups);

  if (columnMode_ == QLatin1String(MULTICOLUMN)) {
    builtRows_ = make<ObservableList>(rowForEachGroup(groups));
  } else if (columnMode_ == QLatin1String(TWOCOLUMN)) {
    builtRows_ = make<ObservableList>(rowForEachValue(groups));
  } else if (columnMode_ == QLatin1String(SWAPXY)) {
    // The columns come before the rows and from the same groups in the same order, so field "1"
    // meets the value of the second group.
    showGroupsAsColumns(groups);
    builtRows_ = make<ObservableList>(rowForEachPlace(groups));
  }
  // The base class is called directly, because the list's own setter takes no provider while there
  // is raw data and would mark the rows as due again.
  KvSkinedDataGrid::setDataProvider(builtRows_);
}

void KvValueList::followValuesOf(const Groups& groups) {
  // Weak references, so that following a value does not keep it alive once its group has let it
  // go.
  std::vector<WeakRef<Object>> values;
  for (const auto& group : groups)
    for (const Value& item : group->toArray())
      if (auto* value = item.as<SarvikValue>()) values.emplace_back(value);
  // A changed value leads here too, mostly with the same values in the same order, and then the
  // listeners can stay.
  if (std::ranges::equal(values, followed_, {}, &WeakRef<Object>::get, &WeakRef<Object>::get)) return;

  const Listener changed(this, &KvValueList::invalidateData);
  for (const Name event : {"valueChanged"_n, "propertyChange"_n}) {
    // The old values are released before the new ones are taken on. The other way round, a value
    // found in both lists would lose the listener it had just been given.
    for (const WeakRef<Object>& value : followed_)
      if (value) value->removeEventListener(event, changed);
    for (const WeakRef<Object>& value : values) value->addEventListener(event, changed);
  }
  followed_ = std::move(values);
}

}  // namespace sarvik
