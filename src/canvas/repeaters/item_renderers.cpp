/*
 * Sets up and refreshes the properties by which an item renderer sees its surroundings: dynamic
 * ones from the container and query ones from the fields of a row. getInitialItemRenderer() makes
 * a blank panel with both, taking the first row as the pattern, while updateProperties() merges
 * them into a renderer that may have properties of its own. Neither needs a container or a row;
 * the part that is missing is left out.
 */
#include "canvas/repeaters/item_renderers.h"

#include <algorithm>

#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/properties/property_values.h"
#include "live/values/parented_collection.h"

namespace sarvik::ModelContainerUtil {

namespace {

Ref<DynamicProperty> queryProperty(const QString& name, const Value& value, const QString& type = "string") {
  auto property = make<DynamicProperty>(name, type, QStringLiteral("string"), value);
  property->setInQuery(true);
  return property;
}

Ref<DynamicProperty> sharedClone(DynamicProperty& property) {
  Ref<DynamicProperty> clone = property.clone();
  // Only shared properties later take values from synchronizeDynamicProperties(), so everything
  // but this type is marked.
  clone->setShared(property.type() != u"DynamicPropertyGroupEditor");
  return clone;
}

void addMissing(ObservableList& list, const Ref<DynamicProperty>& property) {
  const auto present = propertiesIn(&list);
  // A group goes to the end, anything else before the first group, so that it does not fall under
  // a heading. In a, b, G, c a new property gets index 2; without groups it goes last.
  const auto place =
      property->isGroup() ? present.end() : std::ranges::find_if(present, &DynamicProperty::isGroup);
  list.addItemAt(property, int(place - present.begin()));
}

void mergeContainer(ObservableList& list, IModelContainer& container) {
  for (const auto& source : propertiesIn(container.dynamicProperties())) {
    bool isThere = false;
    for (const auto& property : propertiesIn(&list)) {
      // All properties declared alike are updated, not just the first, and become shared even if
      // they were not.
      if (!property->isDeclaredAs(*source)) continue;
      property->setShared(true);
      // Keeps a binding only to what lies outside the container; other bindings without a table
      // leave null.
      assignDynamicPropertyValue(*source, *property);
      isThere = true;
    }
    if (!isThere) addMissing(list, sharedClone(*source));
  }
}

void mergeRow(ObservableList& list, const Object& row) {
  // Starts with all fields of the row; what the list already has is struck off below.
  std::vector<Name> missing = row.keys();
  for (const auto& property : propertiesIn(&list)) {
    const Name field = property->name();
    // A field this row lacks becomes empty text, so that no value of an earlier row remains. With
    // id and name in the list and id and price in the row, name is emptied and price added.
    property->setValue(row.hasMember(field) ? row.get(field) : Value(""));
    std::erase(missing, field);
  }
  for (Name field : missing) list.addItem(queryProperty(field.text(), row.get(field)));
}

Value rowAt(const Value& rows, int index) {
  const auto* list = rows.as<ObservableList>();
  // An index out of range or rows that are no list give an empty value, which callers recognise by
  // isObject().
  return list && index >= 0 && index < list->length() ? list->getItemAt(index) : Value();
}

}  // namespace

Ref<Object> getInitialItemRenderer(IModelContainer* container, const Value& rows, RowKind kind) {
  const auto renderer = make<KvScalableAbsoluteLayoutPanel>();
  renderer->setPercentWidth(100);
  renderer->setPercentHeight(100);
  renderer->setLimitActions(true);
  renderer->setStyle("backgroundAlpha"_n, 0);
  if (container)
    for (const auto& property : propertiesIn(container->dynamicProperties()))
      renderer->dynamicProperties()->addItem(sharedClone(*property));

  const Value first = rowAt(rows, 0);
  // Without a first row there are no fields to go by, and the panel keeps just the container's
  // properties.
  if (!first.isObject()) return renderer;
  const auto queried = make<SarvikParentedCollection>();
  auto fields = first.object()->keys();
  // Sorted by text, so that the order of the properties does not depend on that of the row's keys.
  std::ranges::sort(fields, {}, &Name::text);
  for (Name field : fields) queried->addItem(queryProperty(field.text(), first.object()->get(field)));
  if (kind == RowKind::TreeNode) {
    // Placeholders for the state of a tree node, which is not among the row's fields: false for
    // the three flags and 0 for the level.
    for (const char* state : {"selected", "expanded", "hasChildren"})
      queried->addItem(queryProperty(state, false, "boolean"));
    queried->addItem(queryProperty("level", 0, "number"));
  }
  renderer->setQueryProperties(queried);
  return renderer;
}

void updateProperties(IRepeaterChildRenderer& renderer, IModelContainer* container, const Value& rows,
                      int row) {
  // A missing list or container skips this half only; the row is still merged below.
  if (const Ref<ObservableList> list = renderer.dynamicProperties(); list && container)
    mergeContainer(*list, *container);
  const Value fields = rowAt(rows, row);
  if (!fields.isObject()) return;
  // Made only once there is a row to put in; an existing list is kept and merged into.
  if (!renderer.queryProperties()) renderer.setQueryProperties(make<SarvikParentedCollection>());
  mergeRow(*renderer.queryProperties(), *fields.object());
}

}  // namespace sarvik::ModelContainerUtil
