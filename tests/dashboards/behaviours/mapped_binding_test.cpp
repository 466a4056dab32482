/*
 * Checks how bindings that run through a data map are made, moved and ended. A map sits in a
 * container, reads one source and feeds any number of labels. The tests remove these bindings from
 * either end and look at whether the map leaves the container with them. Further tests cover
 * bindings that set objects and the text a gauge takes from a mapped label.
 */
#include "behaviours/maps/property_value.h"
#include "behaviours/maps/typed_maps.h"
#include "canvas/properties/dynamic_property.h"
#include "canvas/wrapper/component_container.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboards/dashboard_test.h"
#include "gauges/parts/gauge_label_renderer.h"
#include "live/values/value.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {
namespace {

class MappedBinding : public DashboardTest {
 protected:
  // A map in the container that reads the source, and labels that follow it.
  Ref<NumberMap> map(const Ref<IMapValue>& source, std::initializer_list<Label*> labels) {
    auto map = make<NumberMap>();
    map->setMappingMethod("value");
    container->addMap(source, *map);
    for (Label* label : labels) SarvikBindingUtils::bindProperty(label, "text"_n, map, "value"_n);
    return map;
  }
  bool isBound(Label* label) { return SarvikBindingUtils::getBindingDescriptor(label, "text"_n); }

  Ref<SarvikComponentContainer> container = make<SarvikComponentContainer>();
  Ref<Label> first = make<Label>(), second = make<Label>();
  Ref<DynamicProperty> source = make<DynamicProperty>();
};

TEST_F(MappedBinding, TakesItsMapAlong) {
  const auto both = map(make<PropertyValue>(source, "name"_n), {first, second});
  EXPECT_TRUE(SarvikBindingUtils::removeMappedBinding(first, "text"_n));
  EXPECT_EQ(container->sarvikDataBindings()->length(), 1) << "the other label still follows it";
  EXPECT_TRUE(SarvikBindingUtils::removeMappedBinding(second, "text"_n));
  // The last follower takes the map with it, and a container without maps has no list at all, not
  // an empty one.
  EXPECT_FALSE(container->sarvikDataBindings());
  EXPECT_FALSE(both->parent());

  SarvikBindingUtils::bindProperty(first, "text"_n, source, "name"_n);
  // A direct binding is left alone and the answer is false.
  EXPECT_FALSE(SarvikBindingUtils::removeMappedBinding(first, "text"_n));
  EXPECT_TRUE(isBound(first)) << "no map, no change";
  const auto alone = make<NumberMap>();
  SarvikBindingUtils::bindProperty(first, "text"_n, alone, "value"_n);
  // This map belongs to no container, so there is nothing to take out and the answer is false
  // again. The binding is ended nevertheless, so false does not mean that nothing changed.
  EXPECT_FALSE(SarvikBindingUtils::removeMappedBinding(first, "text"_n));
  EXPECT_FALSE(isBound(first));
}

TEST_F(MappedBinding, EndsWithWhatItsMapReads) {
  map(make<PropertyValue>(source, "name"_n), {first, second});
  auto holder = make<DynamicProperty>();
  // The map reads the source, and the holder merely has that source as its value. Cleaning up the
  // holder must therefore reach the objects it holds.
  holder->setValue(source);
  SarvikBindingUtils::cleanupExternalMappedBindings(holder);
  EXPECT_FALSE(isBound(first) || isBound(second));
  EXPECT_FALSE(container->sarvikDataBindings());
}

TEST_F(MappedBinding, SetsObjectsOnce) {
  auto holder = make<DynamicProperty>(), held = make<DynamicProperty>();
  SarvikBindingUtils::checkSetBinding(holder, "value"_n, held);
  const Ref<BindingHandle> binding = SarvikBindingUtils::getBindingDescriptor(holder, "value"_n);
  // Overwrites the value by hand while the binding stays. Checking the same object again must
  // neither renew the binding nor write the value, so it remains null.
  holder->setValue(nullptr);
  SarvikBindingUtils::checkSetBinding(holder, "value"_n, held);
  EXPECT_EQ(SarvikBindingUtils::getBindingDescriptor(holder, "value"_n), binding);
  EXPECT_FALSE(holder->value().object());
  SarvikBindingUtils::checkSetBinding(holder, "value"_n, source);
  EXPECT_EQ(holder->value().object(), source.get());
  // Null ends the binding but leaves the last value in place.
  SarvikBindingUtils::checkSetBinding(holder, "value"_n, nullptr);
  EXPECT_FALSE(SarvikBindingUtils::getBindingDescriptor(holder, "value"_n));
  EXPECT_EQ(holder->value().object(), source.get());

  SarvikBindingUtils::bindProperty(first, "text"_n, source, "name"_n);
  source->setName("f");
  // The binding moves to the other property. The text keeps its "f", and later changes reach only
  // the tool tip. A second move finds nothing bound to the text.
  EXPECT_TRUE(SarvikBindingUtils::changeBindingTargetProperty(first, "text"_n, "toolTip"_n));
  source->setName("g");
  EXPECT_EQ(first->toolTip() + first->text(), "gf");
  EXPECT_FALSE(SarvikBindingUtils::changeBindingTargetProperty(first, "text"_n, "toolTip"_n));
}

TEST_F(MappedBinding, FormatsTheLabelOfAGauge) {
  auto value = make<SarvikValue>();
  value->setFormatedValue("42 kW");
  // Without a map behind the label, the plain text comes back as it was given.
  EXPECT_EQ(formatGaugeLabel(*first, "42"), "42");
  map(value, {first});
  // Binds the label's value to the map that already feeds its text, found through the existing
  // binding.
  SarvikBindingUtils::bindProperty(
      first, "value"_n, SarvikBindingUtils::getBindingDescriptor(first, "text"_n)->source(), "value"_n);
  EXPECT_EQ(formatGaugeLabel(*first, "42"), "42 kW");
  // An empty text and "off" both give an empty label, even though a formatted value is at hand.
  for (const char* none : {"", "off"}) EXPECT_EQ(formatGaugeLabel(*first, none), "");
}

}  // namespace
}  // namespace sarvik
