#include <gtest/gtest.h>

#include "behaviours/maps/property_value.h"
#include "behaviours/maps/typed_maps.h"
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/properties/property_values.h"
#include "canvas/repeaters/item_renderers.h"
#include "dashboard/metadata/property_descriptor.h"
#include "dashboard/walks/object_path.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "sheets/model/table_data.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {
namespace {

using namespace ModelContainerUtil;
using Group = KvScalableAbsoluteLayoutPanel;

Ref<DynamicProperty> property(const char* name, const Value& value, const char* type = "string") {
  return make<DynamicProperty>(name, type, "string", value);
}

QString listed(const Ref<ObservableList>& properties) {
  QStringList names;
  for (const Value& item : properties->toArray()) {
    const auto* property = item.as<DynamicProperty>();
    names += property->name() + '=' + property->value().toText() + (property->shared() ? "*" : "");
  }
  return names.join(' ');
}

Value rows(std::initializer_list<MemberMap::Entry> fields) {
  return make<ObservableList>(std::vector<Value>{Record::of(fields)});
}

void add(Group& container, const Ref<DynamicProperty>& property) {
  container.dynamicProperties()->addItem(property);
}

TEST(ModelContainer, BeginsRenderersWithItsPropertiesAndARow) {
  auto tree = make<Group>();
  add(*tree, property("speed", 5));
  add(*tree, property("heading", nullptr, "DynamicPropertyGroupEditor"));
  const Ref<Object> made =
      getInitialItemRenderer(tree, rows({{"b", 1}, {"a", 2}, {"C", 3}}), RowKind::TreeNode);
  const auto& renderer = dynamic_cast<Group&>(*made);
  EXPECT_EQ(renderer.percentWidth(), 100);
  EXPECT_EQ(listed(renderer.dynamicProperties()), "speed=5* heading=null");
  EXPECT_EQ(listed(renderer.queryProperties()),
            "C=3 a=2 b=1 selected=false expanded=false hasChildren=false level=0");
  const Ref<Object> bare = getInitialItemRenderer(tree, make<ObservableList>());
  EXPECT_FALSE(dynamic_cast<Group&>(*bare).queryProperties());
}

TEST(ModelContainer, MergesIntoRenderers) {
  auto container = make<Group>();
  for (const auto& one :
       {property("a", 1), property("g", 0, "LogicGroup"), property("b", 2), property("there", 3)})
    add(*container, one);
  auto renderer = make<Group>();
  add(*renderer, property("there", 0));
  updateProperties(*renderer, container, rows({{"x", 1}, {"c", 2}}));
  EXPECT_EQ(listed(renderer->dynamicProperties()), "there=3* a=1* b=2* g=0*");
  EXPECT_EQ(listed(renderer->queryProperties()), "x=1 c=2");
  updateProperties(*renderer, container, rows({{"c", 3}, {"d", 4}}));
  EXPECT_EQ(listed(renderer->queryProperties()), "x= c=3 d=4");
  updateProperties(*renderer, nullptr, rows({{"c", 5}}), 1);
  EXPECT_EQ(listed(renderer->queryProperties()), "x= c=3 d=4") << "there is no such row";
}

TEST(ModelContainer, PushesValuesIntoTheFirstPropertyOfThatName) {
  auto container = make<Group>();
  const auto other = property("speed", 0, "number"), second = property("speed", 0),
             source = property("speed", 7);
  add(*container, other);
  add(*container, second);
  updateDynamicProperty(source, container, false);
  EXPECT_EQ(other->value().toNumber() + second->value().toNumber(), 0) << "the first is of another type";
  other->setType("string");
  updateDynamicProperty(source, container);
  EXPECT_EQ(other->value().toNumber(), 0) << "it isn't shared";
  other->setShared(true);
  updateDynamicProperty(source, container);
  EXPECT_EQ(other->value().toNumber(), 7);
}

TEST(ModelContainer, CopiesFollowATableUntilTheyGetAnotherValue) {
  ManualClock clock;
  const auto table = make<KvTableData>(), next = make<KvTableData>();
  const auto source = property("t", table, "TableDataEditor"), copy = source->clone();
  EXPECT_EQ(table->parent(), source.get());
  source->setValue(next);
  EXPECT_FALSE(table->parent());
  EXPECT_EQ(copy->value().object(), next);
  copy->setValue("own");
  source->setValue(table);
  EXPECT_EQ(copy->value().toText(), "own");
}

TEST(ModelContainer, PropertiesDescribeThemselvesAndReplaceInOrds) {
  const auto address = property("address", "", "URLOrdBrowserEditor");
  EXPECT_EQ(address->descriptor()->enumeration(), "*");
  address->setName("link");
  address->setDisplayType("");
  EXPECT_EQ(address->descriptor()->name(), "link");
  EXPECT_FALSE(make<DynamicProperty>()->descriptor());

  const auto ord = property("ord", "slot:/a/a", "ComponentOrdEditor");
  EXPECT_TRUE(ord->findAndReplace("/a", "/b", FIND_REPLACE_OPERATION_NODE_ORD));
  EXPECT_EQ(ord->value().toText(), "slot:/b/a");
}

// A container with a widget, whose property `speed` reads a series through a map and drives the widget
// through another.
class Copied : public testing::Test {
 protected:
  struct Side {
    Ref<Group> container = make<Group>();
    Ref<Group> widget = container->add(make<Group>());
    Ref<Label> label = widget->add(make<Label>());
    Ref<DynamicProperty> speed = property("speed", nullptr);
    Side() { add(*container, speed); }
  };
  static void read(DynamicProperty& property, Label& label, Group& home) {
    auto map = make<StringMap>();
    map->setMappingMethod("value");
    home.addMap(make<PropertyValue>(&label, "tabIndex"), *map);
    KVMLBindingUtils::bindProperty(&property, "value"_n, map, "value"_n);
  }

  ManualClock clock;
  Side old, copy;
};

TEST_F(Copied, PropertiesFollowWhatStandsInTheSamePlace) {
  EXPECT_EQ(getInternalObjectPath(*old.container, *old.label), "[0].[0]");
  EXPECT_TRUE(getInternalObjectPath(*old.container, *copy.label).isNull());
  EXPECT_EQ(findObjectByPath(copy.container, "[0].[0]").object(), copy.label);
  for (const char* nowhere : {"", "[1]", "[0].[0].data.x", "[0]..[0]"})
    EXPECT_TRUE(findObjectByPath(copy.container, nowhere).isNull()) << nowhere;

  old.label->setTabIndex(5);
  copy.label->setTabIndex(6);
  read(*old.speed, *old.label, *old.container);
  assignDynamicPropertyValueOnCopy(*old.speed, *copy.speed, *copy.container);
  EXPECT_EQ(copy.speed->value().toNumber(), 6);
  EXPECT_EQ(copy.container->sarvikDataBindings()->length(), 1);
  EXPECT_TRUE(old.speed->clone()->value().isNone()) << "a plain copy has nothing to do with the inside";
}

TEST_F(Copied, PropertiesFollowTheSameObjectOutside) {
  const Side outside;
  outside.label->setTabIndex(7);
  read(*old.speed, *outside.label, *old.container);
  assignDynamicPropertyValueOnCopy(*old.speed, *copy.speed, *copy.container);
  EXPECT_EQ(copy.speed->value().toNumber(), 7);
  EXPECT_EQ(old.speed->clone()->value().toNumber(), 7);
}

TEST_F(Copied, PropertiesDriveWhatStandsInTheSamePlace) {
  old.speed->setValue(5);
  copy.speed->setValue(6);
  auto map = make<StringMap>();
  map->setMappingMethod("value");
  old.widget->addMap(make<PropertyValue>(old.speed, "value"), *map);
  KVMLBindingUtils::bindProperty(old.label, "text"_n, map, "value"_n);
  rebindSimilarInternalObjectsOnNewContainer(*old.speed, *copy.speed, *copy.container);
  EXPECT_EQ(old.label->text() + copy.label->text(), "56");
  EXPECT_EQ(copy.widget->sarvikDataBindings()->length(), 1);
}

}  // namespace
}  // namespace sarvik
