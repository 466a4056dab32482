#include "dashboard/walks/target_labels.h"

#include <gtest/gtest.h>

#include "canvas/properties/dynamic_property.h"
#include "canvas/wrapper/component_container.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {
namespace {

TEST(TargetLabels, NameTheWidgetOrContainer) {
  auto outer = make<SarvikComponentContainer>(), bare = make<SarvikComponentContainer>();
  outer->setLabel("Boiler");
  for (const auto& container : {outer, bare}) {
    container->add(make<Label>())->setName("Label1");
    container->setChart(container->getChildAt(0));
  }
  TransformProxy* proxy = outer->transformProxy();
  const auto speed = make<DynamicProperty>("speed", "string", "string", 5), plain = speed->clone();
  outer->dynamicProperties()->addItem(speed);
  bare->dynamicProperties()->addItem(plain);
  const auto record = Record::of({{"label", "L"}, {"name", "N"}});

  const struct {
    Object* object;
    const char* label;
    const char* name;
    const char* labelOrName;
  } cases[] = {{nullptr, "", "", ""},
               {outer, "Boiler", "Label1", "Boiler"},
               {bare, "", "Label1", "Label1"},
               {proxy, "Boiler", "Label1", "Boiler"},
               {speed, "Boiler", "Label1", "Boiler"},
               {plain, "", "Label1", "Label1"},
               {outer->getChildAt(0), "Boiler", "Label1", "Boiler"},
               {record, "L", "N", "L"}};
  for (const auto& [object, label, name, labelOrName] : cases) {
    EXPECT_EQ(getTargetLabel(object), label);
    EXPECT_EQ(getTargetName(object), name);
    EXPECT_EQ(getTargetLabel(object, true), labelOrName);
  }
  EXPECT_EQ(getFieldName(speed, "value"), "speed");
  EXPECT_EQ(getFieldName(speed, "type"), "type");
  EXPECT_EQ(getFieldName(outer, "value"), "value");

  EXPECT_EQ(createLabel(*Record::of({{"uicomponent", outer}})), "Boiler");
  EXPECT_EQ(createLabel(*Record::of({{"uicomponent", bare}})), "Label1");
  EXPECT_EQ(createLabel(*Record::of({{"uicomponent", make<Label>()}})), "Label");
}

}  // namespace
}  // namespace sarvik
