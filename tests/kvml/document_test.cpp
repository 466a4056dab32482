#include <gtest/gtest.h>

#include "core/list.h"
#include "kvml/kvml_events.h"
#include "kvml/stage_container.h"
#include "kvml/test_components.h"

namespace sarvik {

// Nested objects, two prefixes, a stack that creates late, bindings forward and back, a child that describes
// a part of its parent, a root object that a binding alone gives an id.
static const QString golden = QStringLiteral(R"(<test:Canvas xmlns:test="urn:test"
    xmlns:m="http://www.orvalt.com/kvml/mx" id="root" width="50%">
  <test:Label id="first" text="{second.text}" color="#FF0000"/>
  <test:Label id="title" text="merged"/>
  <test:Stack id="stack">
    <test:Canvas id="page">
      <test:Label id="late" text="{second.text}"/>
    </test:Canvas>
  </test:Stack>
  <test:Label id="second" text="two">
    <test:data><m:Array><m:String>7</m:String><m:int>7</m:int><test:Series field="a"/></m:Array></test:data>
  </test:Label>
  <test:Label size="{second.size}"/>
  <test:Series id="series" stroke="{stroke}"/>
  <test:Series id="stroke" field="{second.text}"/>
  <test:Script><![CDATA[var a = 1 < 2;]]></test:Script>
</test:Canvas>)");

class Document : public testing::Test {
 protected:
  Document() {
    registerTestNamespace();
    for (const char* type :
         {"KVML_DESERIALIZATION_START", "KVML_DESERIALIZATION_END", "deserializationComplete"})
      stage->addEventListener(type,
                              Listener(nullptr, [this](Event& event) { heard.push_back(nameOf(event)); }));
  }
  static std::string nameOf(Event& event) {
    const auto* made = dynamic_cast<KVMLDeserializationEvent*>(&event);
    return (made ? made->id() : event.type().text()).toStdString();
  }
  template <class T = TestLabel>
  T& object(const char* id) {
    return dynamic_cast<T&>(*stage->get(id).object());
  }

  std::vector<std::string> heard;
  ManualClock clock;
  Ref<StageContainer> stage = make<StageContainer>();
};

TEST_F(Document, BecomesObjectsInOrder) {
  stage->setAsync(false);
  stage->setMxml(golden);
  ASSERT_EQ(stage->renderError(), QString());
  EXPECT_EQ(heard,
            (std::vector<std::string>{"KVML_DESERIALIZATION_START", "series", "stroke", "first", "page",
                                      "stack", "second", "made up", "root", "KVML_DESERIALIZATION_END"}));
}

}  // namespace sarvik
