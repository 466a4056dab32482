/*
 * Checks bindings that run from a source through a number map into a label, and what becomes of
 * the map when they end. The fixture's map() adds the map to the container's data bindings and
 * binds each label's text to the map's value. Tests then remove, replace or move bindings and look
 * at the label's binding descriptor and the length of the container's list. The last one formats a
 * gauge label from such a binding.
 */
#include <gtest/gtest.h>

#include "dashboard/charts/gauge_label.h"
#include "dashboard/dashboard_parts.h"
#include "dashboard/documents/binding_utils.h"
#include "kvml/test_components.h"

namespace sarvik {
namespace {

using namespace parts;

class MappedBinding : public testing::Test {
 protected:
  // A map in the container that reads the source, and labels that follow it.
  Ref<NumberMap> map(const Ref<IMapValue>& source, std::initializer_list<TestLabel*> labels) {
    auto map = make<NumberMap>(source);
    container->addMap(source, *map);
    for (TestLabel* label : labels) SarvikBindingUtils::bindProperty(label, "text"_n, map, "value"_n);
    return map;
  }
  bool isBound(TestLabel* label) { return SarvikBindingUtils::getBindingDescriptor(label, "text"_n); }

  Ref<SarvikComponentContainer> container = make<SarvikComponentContainer>();
  Ref<TestLabel> first = make<TestLabel>(), second = make<TestLabel>();
  Ref<TestSeries> source = make<TestSeries>();
};

TEST_F(MappedBinding, TakesItsMapAlong) {
  const auto both = map(make<PropertyValue>(source, "field"), {first, second});
  EXPECT_TRUE(SarvikBindingUtils::removeMappedBinding(first, "text"_n));
  EXPECT_EQ(container->sarvikDataBindings()->length(), 1) << "the other label still follows it";
  EXPECT_TRUE(SarvikBindingUtils::removeMappedBinding(second, "text"_n));
  EXPECT_EQ(container->sarvikDataBindings()->length(), 0);
  EXPECT_FALSE(both->parent());

  SarvikBindingUtils::bindProperty(first, "text"_n, source, "field"_n);
  // A direct binding isn't a mapped one: the call says false and leaves it in place.
  EXPECT_FALSE(SarvikBindingUtils::removeMappedBinding(first, "text"_n));
  EXPECT_TRUE(isBound(first)) << "no map, no change";
  const auto alone = make<NumberMap>(make<SarvikValue>());
  SarvikBindingUtils::bindProperty(first, "text"_n, alone, "value"_n);
  // Here the map lies in no container: the call says false again, yet the binding is gone.
  EXPECT_FALSE(SarvikBindingUtils::removeMappedBinding(first, "text"_n));
  EXPECT_FALSE(isBound(first));
}

TEST_F(MappedBinding, EndsWithWhatItsMapReads) {
  map(make<PropertyValue>(source, "field"), {first, second});
  auto holder = make<TestSeries>();
  // The holder reaches the source through its stroke, which is enough for the cleanup to find the
  // map that reads it.
  holder->setStroke(source);
  SarvikBindingUtils::cleanupExternalMappedBindings(holder);
  EXPECT_FALSE(isBound(first) || isBound(second));
  EXPECT_EQ(container->sarvikDataBindings()->length(), 0);
}

TEST_F(MappedBinding, SetsObjectsOnce) {
  auto series = make<TestSeries>(), stroke = make<TestSeries>();
  SarvikBindingUtils::checkSetBinding(series, "stroke"_n, stroke);
  const Ref<BindingHandle> binding = SarvikBindingUtils::getBindingDescriptor(series, "stroke"_n);
  // Clearing the value by hand would make a second write visible: binding the same source again
  // keeps the handle and leaves stroke null.
  series->setStroke(nullptr);
  SarvikBindingUtils::checkSetBinding(series, "stroke"_n, stroke);
  EXPECT_EQ(SarvikBindingUtils::getBindingDescriptor(series, "stroke"_n), binding);
  EXPECT_FALSE(series->stroke());
  SarvikBindingUtils::checkSetBinding(series, "stroke"_n, source);
  EXPECT_EQ(series->stroke(), source);
  // A null source ends the binding but leaves the last value standing.
  SarvikBindingUtils::checkSetBinding(series, "stroke"_n, nullptr);
  EXPECT_FALSE(SarvikBindingUtils::getBindingDescriptor(series, "stroke"_n));
  EXPECT_EQ(series->stroke(), source);

  SarvikBindingUtils::bindProperty(first, "text"_n, source, "field"_n);
  source->setField("f");
  EXPECT_TRUE(SarvikBindingUtils::changeBindingTargetProperty(first, "text"_n, "data"_n));
  source->setField("g");
  // Data got g after the move, while text kept f from before it.
  EXPECT_EQ(first->data().toText() + first->text(), "gf");
  EXPECT_FALSE(SarvikBindingUtils::changeBindingTargetProperty(first, "text"_n, "data"_n));
}

TEST_F(MappedBinding, FormatsTheLabelOfAGauge) {
  auto value = make<SarvikValue>();
  value->setFormatedValue("42 kW");
  EXPECT_EQ(formatGaugeLabel(*first, "42"), "42");
  map(value, {first});
  // Binds the gauge's value to the same source as its text, so that both lead to the map over 42
  // kW.
  SarvikBindingUtils::bindProperty(
      first, "value"_n, SarvikBindingUtils::getBindingDescriptor(first, "text"_n)->source(), "value"_n);
  EXPECT_EQ(formatGaugeLabel(*first, "42"), "42 kW");
  for (const char* none : {"", "off"}) EXPECT_EQ(formatGaugeLabel(*first, none), "");
}

}  // namespace
}  // namespace sarvik
