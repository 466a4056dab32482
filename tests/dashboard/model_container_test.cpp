/*
 * Checks how dynamic properties travel: from a container into the renderers of its rows, from one
 * property into another of the same name, and from a container to its copy. The renderer tests
 * compare whole property lists as text made by listed(). The Copied fixture instead builds two
 * equal trees, binds properties in the old one, and checks that the copy gets its own maps and
 * bindings to the matching objects.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/record.h"
#include "dashboard/dashboard_parts.h"
#include "dashboard/model_containers/item_renderers.h"
#include "dashboard/model_containers/object_path.h"
#include "dashboard/model_containers/property_values.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "kvml/test_components.h"

namespace sarvik {
namespace {

using namespace parts;
using namespace ModelContainerUtil;

// The group that renderers are.
class KvScalableAbsoluteLayoutPanel : public SarvikComponentContainer, public IRepeaterChildRenderer {
  KV_OBJECT(KvScalableAbsoluteLayoutPanel)

 public:
  Ref<ObservableList> queryProperties() const override { return query_; }
  void setQueryProperties(const Ref<ObservableList>& properties) override { query_ = properties; }
  void setRepeaterData(IEditableRepeaterData*) override {}
  Value repeaterChildData() const override { return {}; }
  void setRepeaterChildData(const Value&) override {}
  IFactory* factory() const override { return nullptr; }
  void setFactory(IFactory*) override {}
  Value data() const override { return {}; }
  void setData(const Value&) override {}

 private:
  Ref<ObservableList> query_;
};
// Registered under its class name; getInitialItemRenderer returns such an object though the test
// doesn't hand it one.
KV_REGISTER(KvScalableAbsoluteLayoutPanel, SarvikComponentContainer, "test");

class KvTreeContainer : public SarvikComponentContainer {
  KV_OBJECT(KvTreeContainer)
};
KV_REGISTER(KvTreeContainer, SarvikComponentContainer, "test");

// Writes each property as name=value, with a star when it is shared, so order, value and flag are
// checked in one string, such as speed=5*.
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

void add(SarvikComponentContainer& container, const Ref<DynamicProperty>& property) {
  container.dynamicProperties()->addItem(property);
}

TEST(ModelContainer, BeginsRenderersWithItsPropertiesAndARow) {
  auto tree = make<KvTreeContainer>();
  add(*tree, property("speed", 5));
  add(*tree, property("heading", nullptr, "DynamicPropertyGroupEditor"));
  const Ref<Object> made = getInitialItemRenderer(tree, rows({{"b", 1}, {"a", 2}, {"C", 3}}));
  const auto& renderer = dynamic_cast<KvScalableAbsoluteLayoutPanel&>(*made);
  EXPECT_EQ(renderer.percentWidth(), 100);
  EXPECT_EQ(listed(renderer.dynamicProperties()), "speed=5* heading=null");
  // The row's fields come sorted, capitals first (C, a, b), followed by the four fields of a tree
  // row.
  EXPECT_EQ(listed(renderer.queryProperties()),
            "C=3 a=2 b=1 selected=false expanded=false hasChildren=false level=0");
  // Without a row there are no fields to take, and the list is null rather than empty.
  const Ref<Object> bare = getInitialItemRenderer(tree, make<ObservableList>());
  EXPECT_FALSE(dynamic_cast<KvScalableAbsoluteLayoutPanel&>(*bare).queryProperties());
}

TEST(ModelContainer, MergesIntoRenderers) {
  auto container = make<SarvikComponentContainer>();
  for (const auto& one :
       {property("a", 1), property("g", 0, "LogicGroup"), property("b", 2), property("there", 3)})
    add(*container, one);
  auto renderer = make<KvScalableAbsoluteLayoutPanel>();
  add(*renderer, property("there", 0));
  updateProperties(*renderer, container, rows({{"x", 1}, {"c", 2}}));
  // An existing property keeps its place and takes the new value; new ones follow, with the
  // LogicGroup g moved behind b.
  EXPECT_EQ(listed(renderer->dynamicProperties()), "there=3* a=1* b=2* g=0*");
  EXPECT_EQ(listed(renderer->queryProperties()), "x=1 c=2");
  updateProperties(*renderer, container, rows({{"c", 3}, {"d", 4}}));
  // Fields missing from the new row stay with an empty value: x is blanked, c goes from 2 to 3, d
  // is appended.
  EXPECT_EQ(listed(renderer->queryProperties()), "x= c=3 d=4");
  updateProperties(*renderer, nullptr, rows({{"c", 5}}), 1);
  EXPECT_EQ(listed(renderer->queryProperties()), "x= c=3 d=4") << "there is no such row";
}

TEST(ModelContainer, PushesValuesIntoTheFirstPropertyOfThatName) {
  auto container = make<SarvikComponentContainer>();
  const auto other = property("speed", 0, "number"), second = property("speed", 0),
             source = property("speed", 7);
  add(*container, other);
  add(*container, second);
  // The search ends at the first property named speed. Its type, number, differs from the
  // source's, and the second one isn't tried although it has the same default type as the source.
  updateDynamicProperty(source, container, false);
  EXPECT_EQ(other->value().toNumber() + second->value().toNumber(), 0) << "the first is of another type";
  other->setType("string");
  updateDynamicProperty(source, container);
  EXPECT_EQ(other->value().toNumber(), 0) << "it isn't shared";
  other->setShared(true);
  updateDynamicProperty(source, container);
  EXPECT_EQ(other->value().toNumber(), 7);
}

// A container with a widget, whose property `speed` reads a series through a map and drives the widget
// through another.
class Copied : public testing::Test {
 protected:
  struct Side {
    // The initializers of widget and label each use the member before them, so this declaration
    // order must stay.
    Ref<SarvikComponentContainer> container = make<SarvikComponentContainer>();
    Ref<SarvikComponentContainer> widget = container->add(make<SarvikComponentContainer>());
    Ref<TestLabel> label = widget->add(make<TestLabel>());
    Ref<DynamicProperty> speed = property("speed", nullptr);
    Side() { add(*container, speed); }
  };
  // Makes the property follow the label's size through a map that is held by home.
  static void read(DynamicProperty& property, TestLabel& label, SarvikComponentContainer& home) {
    auto map = make<NumberMap>(make<PropertyValue>(&label, "size"));
    home.addMap(map->sarvikValue(), *map);
    KVMLBindingUtils::bindProperty(&property, "value"_n, map, "value"_n);
  }

  StoredMembersOfTests stored;
  Side old, copy;
};

TEST_F(Copied, PropertiesFollowWhatStandsInTheSamePlace) {
  // Each step is a child index: the container's first child, then the first child of that.
  EXPECT_EQ(getInternalObjectPath(*old.container, *old.label), "[0].[0]");
  EXPECT_TRUE(getInternalObjectPath(*old.container, *copy.label).isNull());
  EXPECT_EQ(findObjectByPath(copy.container, "[0].[0]").object(), copy.label);
  for (const char* nowhere : {"", "[1]", "[0].[0].data.x", "[0]..[0]"})
    EXPECT_TRUE(findObjectByPath(copy.container, nowhere).isNull()) << nowhere;

  old.label->setSize(5);
  copy.label->setSize(6);
  read(*old.speed, *old.label, *old.container);
  // The old map reads the label at [0].[0], so the copy gets a map on its own label there and
  // shows 6, not 5.
  assignDynamicPropertyValueOnCopy(*old.speed, *copy.speed, *copy.container);
  EXPECT_EQ(copy.speed->value().toNumber(), 6);
  EXPECT_EQ(copy.container->sarvikDataBindings()->length(), 1);
  EXPECT_TRUE(dynamic_cast<DynamicProperty&>(*old.speed->clone(nullptr)).value().isNone())
      << "a plain copy has nothing to do with the inside";
}

TEST_F(Copied, PropertiesFollowTheSameObjectOutside) {
  const Side outside;
  outside.label->setSize(7);
  read(*old.speed, *outside.label, *old.container);
  assignDynamicPropertyValueOnCopy(*old.speed, *copy.speed, *copy.container);
  // The label lies outside the old container and has no counterpart in the copy, so both read the
  // same 7.
  EXPECT_EQ(copy.speed->value().toNumber(), 7);
  EXPECT_EQ(dynamic_cast<DynamicProperty&>(*old.speed->clone(nullptr)).value().toNumber(), 7);
}

TEST_F(Copied, PropertiesDriveWhatStandsInTheSamePlace) {
  old.speed->setValue(5);
  copy.speed->setValue(6);
  auto map = make<NumberMap>(make<PropertyValue>(old.speed, "value"));
  old.widget->addMap(map->sarvikValue(), *map);
  KVMLBindingUtils::bindProperty(old.label, "text"_n, map, "value"_n);
  // Now the binding lies on the label and the map in its widget. The copy's label gets 6 through a
  // new map in the copy's widget, while the old label keeps 5.
  rebindSimilarInternalObjectsOnNewContainer(*old.speed, *copy.speed, *copy.container);
  EXPECT_EQ(old.label->text() + copy.label->text(), "56");
  EXPECT_EQ(copy.widget->sarvikDataBindings()->length(), 1);
}

}  // namespace
}  // namespace sarvik
