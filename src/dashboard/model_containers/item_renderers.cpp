/*
 * Prepares the child that a repeater shows for a row and later brings it up to date. Such a
 * renderer carries two lists: dynamic properties, cloned from the container, and query properties,
 * made from the fields of a data row. getInitialItemRenderer() fills them on a new panel, taking
 * the first row as the pattern. updateProperties() merges into the lists in place, so property
 * objects that are already there stay and take new values.
 */
#include "dashboard/model_containers/item_renderers.h"

#include <algorithm>

#include "dashboard/model_containers/property_values.h"
#include "live/values/parented_collection.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/named_class.h"
#include "toolkit/styles/styles.h"

namespace sarvik::ModelContainerUtil {

namespace {

Ref<Object> queryProperty(const QString& name, const QString& type, const Value& value) {
  static const NamedClass dynamicProperty("DynamicProperty");
  const Ref<Object> made = dynamicProperty.create();
  auto& property = dynamic_cast<IDynamicProperty&>(*made);
  property.setName(name);
  property.setType(type);
  property.setDisplayType(QStringLiteral("string"));
  property.setEnumeration(QStringLiteral(""));
  property.setInQuery(true);
  property.setValue(value);
  return made;
}

Ref<Object> sharedClone(const IDynamicProperty& property) {
  Ref<Object> clone = property.clone();
  // A group editor is cloned like the rest but not marked as shared.
  dynamic_cast<IDynamicProperty&>(*clone).setShared(property.type() != u"DynamicPropertyGroupEditor");
  return clone;
}

// Keeps plain properties ahead of the groups: a group goes to the end, anything else before the
// first group. In a list of a, b and one group, a plain property lands at index 2 and a group at
// index 3.
void addMissing(ObservableList& list, const Ref<Object>& property) {
  const auto items = list.toArray();
  const auto isGroup = [](const Value& item) { return item.as<IDynamicProperty>()->isGroup(); };
  const auto place = isGroup(property) ? items.end() : std::ranges::find_if(items, isGroup);
  list.addItemAt(property, int(place - items.begin()));
}

// Properties that the container does not declare stay in the list untouched.
void mergeContainer(ObservableList& list, IModelContainer& container) {
  for (const Value& item : itemsOf(container.dynamicProperties())) {
    auto* source = item.as<IDynamicProperty>();
    bool isThere = false;
    // The search does not stop at a match, so each property declared like the source takes its
    // value.
    for (const Value& present : list.toArray()) {
      auto* property = present.as<IDynamicProperty>();
      if (!property->isDeclaredAs(*source)) continue;
      property->setShared(true);
      assignDynamicPropertyValue(*source, *property);
      isThere = true;
    }
    if (!isThere) addMissing(list, sharedClone(*source));
  }
}

// Fields are struck off as properties claim them, and those left over get new properties. With
// properties a and b and a row of a=1 and c=2, a becomes 1, b becomes an empty text and c is
// added.
void mergeRow(ObservableList& list, const Object& row) {
  std::vector<Name> missing = row.keys();
  for (const Value& item : list.toArray()) {
    auto* property = item.as<IDynamicProperty>();
    const Name field = property->name();
    const bool isField = row.hasMember(field);
    property->setValue(isField ? row.get(field) : Value(""));
    std::erase(missing, field);
  }
  for (Name field : missing)
    list.addItem(queryProperty(field.text(), QStringLiteral("string"), row.get(field)));
}

}  // namespace

Ref<Object> getInitialItemRenderer(IModelContainer* container, const Value& rows) {
  static const NamedClass group("KvScalableAbsoluteLayoutPanel"), tree("KvTreeContainer");
  const Ref<Object> made = group.create();
  made->set("percentWidth"_n, 100);
  made->set("percentHeight"_n, 100);
  made->set("limitActions"_n, true);
  made->set("horizontalScrollPolicy"_n, "off");
  made->set("verticalScrollPolicy"_n, "off");
  if (auto* styled = dynamic_cast<IStyleClient*>(made.get())) styled->setStyle("backgroundAlpha"_n, 0);
  auto& renderer = dynamic_cast<IRepeaterChildRenderer&>(*made);
  if (container)
    for (const Value& property : itemsOf(container->dynamicProperties()))
      renderer.dynamicProperties()->addItem(sharedClone(*property.as<IDynamicProperty>()));

  const auto* list = rows.as<ObservableList>();
  const Value first = list && list->length() > 0 ? list->getItemAt(0) : Value();
  // Without a first row that is an object there are no fields to copy, and the renderer keeps the
  // query properties it was made with.
  if (!first.isObject()) return made;
  const auto queried = make<SarvikParentedCollection>();
  auto fields = first.object()->keys();
  // Sorting by text makes the order of the properties independent of the order in which the row
  // gives its keys.
  std::ranges::sort(fields, {}, &Name::text);
  for (Name field : fields)
    queried->addItem(queryProperty(field.text(), QStringLiteral("string"), first.object()->get(field)));
  // For a tree container the row's fields are followed by properties for the state of a tree item,
  // with neutral starting values.
  if (tree.has(dynamic_cast<Object*>(container))) {
    for (const char* state : {"selected", "expanded", "hasChildren"})
      queried->addItem(queryProperty(state, QStringLiteral("boolean"), false));
    queried->addItem(queryProperty(QStringLiteral("level"), QStringLiteral("number"), 0));
  }
  renderer.setQueryProperties(queried);
  return made;
}

void updateProperties(IRepeaterChildRenderer& renderer, IModelContainer* container, const Value& rows,
                      int row) {
  if (const Ref<ObservableList> list = renderer.dynamicProperties(); list && container)
    mergeContainer(*list, *container);
  const auto* data = rows.as<ObservableList>();
  // A row index out of range, or rows that are no list, give an empty value. The query properties
  // then keep what they had, though the container's properties are already merged.
  const Value fields = data && row >= 0 && row < data->length() ? data->getItemAt(row) : Value();
  if (!fields.isObject()) return;
  if (!renderer.queryProperties()) renderer.setQueryProperties(make<SarvikParentedCollection>());
  mergeRow(*renderer.queryProperties(), *fields.object());
}

}  // namespace sarvik::ModelContainerUtil
