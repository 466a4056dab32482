/*
 * Keeps a table of live values in which a column's data field is the index of its value in each
 * group. Binding finds or makes the group of the value's node, then looks for a free place of the
 * same kind or adds a column. Unbinding puts "" in the value's place and drops the group or column
 * that this leaves empty. Nothing is cached here: groups and columns are read anew from the
 * providers and the widget, so both must be changed together.
 */
#include "tables/grids/value_list_binder.h"

#include "live/values/value.h"
#include "runtime/objects/list_items.h"
#include "tables/grids/kv_value_list.h"

namespace sarvik {

KV_REGISTER(ValueListBinder, GridBinder, "com.tolvane.sarvik.components.chartHelpers");

namespace {

SarvikValue* valueAt(const SarvikValueCollection& group, int place) {
  return itemAt(&group, place).as<SarvikValue>();
}

// What is alike in the data ords of the same point under different nodes.
QString pointOf(const SarvikValue& value) {
  const SarvikDataDefinition* definition = value.dataDefinition();
  if (!definition) return {};
  // The slash keeps a node from matching a longer name. Under the node "a/ahu1", the ord
  // "a/ahu1/temp" gives "slot:temp", while "a/ahu10/temp" falls back to the definition's data.
  const QString &ord = definition->absoluteDataOrd(), node = definition->absoluteNavOrd() + u'/';
  return ord.startsWith(node) ? "slot:" + ord.mid(node.size()) : definition->data();
}

}  // namespace

bool ValueListBinder::areOfOneKind(const SarvikValue& a, const SarvikValue& b) {
  // A query id on either side decides alone, so a value with one is never of a kind with a value
  // without.
  if (!a.queryId().isEmpty() || !b.queryId().isEmpty()) return a.queryId() == b.queryId();
  return pointOf(a) == pointOf(b) || (!a.name().isEmpty() && a.name() == b.name());
}

// Null without a container or with another kind of chart. bindToData and unbindFromData test for
// that first; the private methods below rely on it.
KvValueList* ValueListBinder::list() const {
  return container() ? dynamic_cast<KvValueList*>(container()->chart()) : nullptr;
}

std::vector<Ref<SarvikValueCollection>> ValueListBinder::groups() const {
  std::vector<Ref<SarvikValueCollection>> groups;
  for (const Value& item : itemsOf(providers()))
    if (auto* group = item.as<SarvikValueCollection>()) groups.emplace_back(group);
  return groups;
}

std::vector<Ref<KvDataGridColumn>> ValueListBinder::valueColumns() const {
  std::vector<Ref<KvDataGridColumn>> columns;
  for (const Ref<DataGridColumn>& each : list()->configuredColumns())
    if (auto* column = dynamic_cast<KvDataGridColumn*>(each.get()); column && column->place() >= 0)
      columns.emplace_back(column);
  return columns;
}

// --- binding ---

bool ValueListBinder::bindToData(SarvikValue& value) {
  const Ref<KvValueList> widget = list();
  if (!widget || !providers() || !value.dataDefinition()) return false;
  const Ref<SarvikValueCollection> group = groupFor(value);
  // A value that its group already holds keeps its place and column.
  if (group->contains(&value)) return true;
  nameAfterPoint(value, "%formatedName%");
  int place = placeFor(value, *group);
  if (place < 0) place = addColumnFor(value);
  while (group->length() <= place) group->addItem("");
  // The group now reaches the place: with a length of 1 and place 3, "" was added at 1, 2 and 3,
  // and the value replaces the last of them.
  group->setItemAt(&value, place);
  if (!providers()->contains(group)) providers()->addItem(group);
  feedWidget();
  widget->invalidateData();
  return true;
}

// Goes by the nodes of the members, not by the group's own id; one member of the node is enough. A
// new group is not yet among the providers, and bindToData adds it once it holds the value.
Ref<SarvikValueCollection> ValueListBinder::groupFor(const SarvikValue& value) {
  const QString node = value.absoluteNodeOrd();
  for (const Ref<SarvikValueCollection>& group : groups())
    for (int place = 0; place < group->length(); ++place)
      if (const SarvikValue* member = valueAt(*group, place); member && member->absoluteNodeOrd() == node)
        return group;
  auto group = make<SarvikValueCollection>();
  group->setGroupId(node);
  group->setGroupName(value.nodeName());
  group->setGroupTooltip(value.path());
  return group;
}

// A place that is free in the group, and whose column is one for such points; -1 without any.
int ValueListBinder::placeFor(const SarvikValue& value, const SarvikValueCollection& group) const {
  // bindToData pads the group up to the place that it gets, so a column with a huge number would
  // cost as many entries.
  constexpr int mostPlaces = 10'000;
  const auto others = groups();
  for (const Ref<KvDataGridColumn>& column : valueColumns()) {
    const int place = column->place();
    if (place >= mostPlaces || valueAt(group, place)) continue;
    // A value that some group already has at this place tells the kind of the column. The column's
    // data ord decides while no group has one.
    const auto holder = std::ranges::find_if(others, [&](const auto& each) { return valueAt(*each, place); });
    if (holder != others.end() ? areOfOneKind(*valueAt(**holder, place), value)
                               : column->dataOrd() == pointOf(value))
      return place;
  }
  return -1;
}

int ValueListBinder::addColumnFor(SarvikValue& value) {
  int place = 0;
  const auto columns = valueColumns();
  // A place can be taken by a value that has no column, so both are asked. With columns at 0 and 2
  // the new one gets 1, unless a group has a value there.
  const auto isTaken = [&] {
    return std::ranges::any_of(columns, [&](const auto& column) { return column->place() == place; }) ||
           std::ranges::any_of(groups(), [&](const auto& group) { return valueAt(*group, place); });
  };
  while (isTaken()) ++place;

  const Ref<KvDataGridColumn> column = KvValueList::makeColumn(QString::number(place), value.formatedName());
  column->setDataOrd(pointOf(value));
  if (value.name().isEmpty())
    addDeferredProperty(*value.dataDefinition(), *column, "headerText"_n, value, "formatedName"_n);
  GridColumns all = list()->configuredColumns();
  all.push_back(column);
  list()->setRawColumns(listOf(all));
  return place;
}

// --- unbinding ---

void ValueListBinder::unbindFromData(const Value& item) {
  const Ref<KvValueList> widget = list();
  if (!widget) return;
  const Record* named = item.as<Record>();
  // These are copied references, so the numbers stay as they were at the start even when
  // removeValue takes a group from the providers.
  const auto all = groups();
  for (int number = 0; number < std::ssize(all); ++number) {
    SarvikValueCollection& group = *all[number];
    const bool isWhole = meansAll(item) || item.object() == &group;
    const bool isNamed = named && named->get("collection"_n).toNumber() == number;
    // Backwards, because removeValue may take the place out of the groups, which moves only the
    // later places, already visited here.
    for (int place = group.length() - 1; place >= 0; --place)
      if (SarvikValue* value = valueAt(group, place))
        if (isWhole || item.object() == value || (isNamed && named->get("index"_n).toNumber() == place))
          removeValue(group, place);
  }
  widget->invalidateData();
}

// A group and a column go with their last value.
void ValueListBinder::removeValue(SarvikValueCollection& group, int place) {
  enableDisableDataProvider(group.setItemAt("", place).object(), false);
  // The group goes first, so that the column is then judged by the groups that remain.
  if (std::ranges::none_of(group.toArray(), &Value::isObject)) providers()->removeItem(&group);
  if (std::ranges::none_of(groups(), [&](const auto& each) { return valueAt(*each, place); }))
    removeColumnAt(place);
}

// Closes the gap in groups and columns alike. When place 1 of 0, 1 and 2 goes, the values at 2
// move to 1 and the column "2" becomes "1"; changing one side alone would show values under the
// wrong header.
void ValueListBinder::removeColumnAt(int place) {
  for (const Ref<SarvikValueCollection>& group : groups())
    if (place < group->length()) group->removeItemAt(place);
  GridColumns kept = list()->configuredColumns();
  for (const Ref<KvDataGridColumn>& column : valueColumns())
    if (column->place() == place)
      std::erase(kept, Ref<DataGridColumn>(column));
    else if (column->place() > place)
      column->setDataField(QString::number(column->place() - 1));
  list()->setRawColumns(listOf(kept));
}

}  // namespace sarvik
