/*
 * Feeds markup to a stage and checks the objects, bindings, events and errors that come of it. The
 * fixture sets the markup, moves a hand-driven clock on until sliced reading and postponed
 * bindings have run, and keeps the event names in the order heard; tests then look objects up by
 * id. Two tests run both at once and in slices and must end the same. Others count living objects
 * or time work on 20,000 elements.
 */
#include <gtest/gtest.h>

#include "core/list.h"
#include "core/time_slice.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "kvml/kvml_events.h"
#include "kvml/kvml_runtime_manager.h"
#include "kvml/markup/kvml_deserializer.h"
#include "kvml/markup/unknown_component_renderer.h"
#include "kvml/stage_container.h"
#include "kvml/test_components.h"
#include "slowness.h"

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

// Reads at once unless a test asks for slices. The stage is declared last and so destroyed first,
// while the clock and the list its listeners write to still exist.
class Document : public testing::Test {
 protected:
  Document() {
    registerTestNamespace();
    stage->setAsync(false);
    for (const char* type :
         {"KVML_DESERIALIZATION_START", "KVML_DESERIALIZATION_END", "deserializationComplete"})
      stage->addEventListener(type,
                              Listener(nullptr, [this](Event& event) { heard.push_back(nameOf(event)); }));
  }
  // Plain events give their type, object events their id. A test cannot foresee a generated id, so
  // it becomes "made up"; the golden document yields one, for the label without an id.
  static std::string nameOf(Event& event) {
    const auto* made = dynamic_cast<KVMLDeserializationEvent*>(&event);
    if (!made) return event.type().text().toStdString();
    return made->id().startsWith("___generated_id") ? "made up" : made->id().toStdString();
  }
  template <class T = TestLabel>
  T& object(const char* id) {
    return dynamic_cast<T&>(*stage->get(id).object());
  }
  // The list is emptied first because reading at once sends its events from within setMxml. The
  // time that passes afterwards lets slices and postponed bindings finish.
  void show(const QString& markup) {
    heard.clear();
    stage->setMxml(markup);
    clock.advance(1000);
  }

  ManualClock clock;
  std::vector<std::string> heard;
  Ref<StageContainer> stage = make<StageContainer>();
};

// Read at once and in slices: the same order, the same objects.
class EitherWay : public Document, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(Document, EitherWay, testing::Bool());

TEST_P(EitherWay, BecomesBoundObjectsInOrder) {
  stage->setAsync(GetParam());
  stage->runtime()->setMinAsyncSize(0);
  show(golden);
  ASSERT_EQ(stage->renderError(), QString());
  // The two series come first although they stand near the end, and children come before their
  // parent: page, stack, then root as the last. Neither title nor late is heard, since no object
  // exists for them yet.
  EXPECT_EQ(heard,
            (std::vector<std::string>{"KVML_DESERIALIZATION_START", "series", "stroke", "first", "page",
                                      "stack", "second", "made up", "root", "KVML_DESERIALIZATION_END"}));
  EXPECT_EQ(stage->runtime()->getAllComponentIds(),
            (std::vector<QString>{"series", "stroke", "first", "page", "stack", "second", "root"}));

  auto& root = object<TestCanvas>("root");
  EXPECT_EQ(root.parent(), stage.get());
  EXPECT_EQ(root.percentWidth(), 50);
  // These are first, stack, second and the label without an id. The title element only describes a
  // part, and the series are not visual.
  EXPECT_EQ(root.numChildren(), 4);
  root.setTitle(make<TestLabel>());  // made late, by the parent; the document has described it
  EXPECT_EQ(root.title()->text(), "merged");
  EXPECT_EQ(object("first").getStyle("color"_n).toNumber(), 0xFF0000);
  EXPECT_EQ(stage->runtime()->deserializationResult()->script, "var a = 1 < 2;");

  const auto& items = dynamic_cast<List&>(*object("second").data().object());
  ASSERT_EQ(items.size(), 3u);
  EXPECT_EQ(items[0].kind(), Value::Kind::Text);
  EXPECT_EQ(items[1].kind(), Value::Kind::Int);
  EXPECT_EQ(items[2].as<TestSeries>()->field(), "a");

  EXPECT_EQ(object("first").text(), "two");
  // The expression names a whole object, so the property holds that very object, even though its
  // element comes later in the document.
  EXPECT_EQ(object<TestSeries>("series").stroke(), &object<TestSeries>("stroke"));
  // No time passes before the checks: the change must reach both targets within setText.
  object("second").setText("changed");
  EXPECT_EQ(object("first").text(), "changed");
  EXPECT_EQ(object<TestSeries>("stroke").field(), "changed");
}

// The stack holds back the content of its page, so page exists without children and the binding
// for late is kept as awaited.
TEST_F(Document, CreatesContentLateAndBindsItThen) {
  show(golden);
  auto& page = object<TestCanvas>("page");
  EXPECT_EQ(page.numChildren(), 0);
  EXPECT_TRUE(stage->runtime()->bindings().isAwaited("late"));

  object<TestStack>("stack").createAllChildren();
  ASSERT_EQ(page.numChildren(), 1);
  // The new label still has its default text; its binding is carried out only when the clock moves
  // on.
  EXPECT_EQ(object("late").text(), "");
  clock.advance(100);
  EXPECT_EQ(object("late").text(), "two");
  EXPECT_FALSE(stage->runtime()->bindings().isAwaited("late"));

  const CreateAtOnce atOnce;
  show(golden);
  EXPECT_EQ(object<TestCanvas>("page").numChildren(), 1);
}

// The first round creates whatever is made once and kept, so the count after it is a fair base.
// The second adds late content and a binding made in code, and both must go with the document.
TEST_F(Document, LeavesNothingBehind) {
  show(golden);
  show(QString());
  const size_t before = Object::liveCount();
  show(golden);
  object<TestStack>("stack").createAllChildren();
  KVMLBindingUtils::bindProperty(&object("first"), "size"_n, &object("second"), "size"_n);
  show(QString());
  EXPECT_EQ(Object::liveCount(), before) << Object::liveReport().toStdString();
  EXPECT_EQ(stage->numChildren(), 0);
  EXPECT_TRUE(stage->keys().empty());
}

// The second writing is compared with the first, not with the source text, so layout may differ
// but nothing may drift from one round to the next.
TEST_F(Document, IsWrittenBackAsItWasRead) {
  show(golden);
  const QString written = stage->runtime()->serialize();
  ASSERT_EQ(stage->runtime()->lastSerialiserError(), QString());
  show(written);
  ASSERT_EQ(stage->renderError(), QString());
  EXPECT_EQ(stage->runtime()->serialize(), written);
  EXPECT_EQ(object("first").text(), "two");
}

// The id leads to the later twin. The earlier one is reached as child 0, and its binding to
// root.name still works, so a binding belongs to its element and not to the id.
TEST_F(Document, BindsEachOfTwoElementsThatShareAnId) {
  show(R"(<t:Canvas xmlns:t="urn:test" id="root"><t:Label id="twin" text="{root.name}"/>
      <t:Label id="twin" text="{other.text}"/><t:Label id="other" text="second"/></t:Canvas>)");
  auto& root = object<TestCanvas>("root");
  root.setName("first");
  EXPECT_EQ(dynamic_cast<TestLabel&>(*root.getChildAt(0)).text(), "first");
  EXPECT_EQ(object("twin").text(), "second");
}

// Ids of documents never touch the members of the stage or of a parent, and go with their document.
TEST_F(Document, MayUseAnyIds) {
  show(R"(<t:Canvas xmlns:t="urn:test" id="width"><t:Label id="move"/><t:Label id="label"/>
      <t:Label id="parent" visible="false"/></t:Canvas>)");
  EXPECT_TRUE(stage->visible());
  EXPECT_EQ(dynamic_cast<Container&>(*stage->getChildAt(0)).numChildren(), 3);
  // The name still gives the stage's own number, so the object with that id is looked for in the
  // runtime's internal document.
  EXPECT_TRUE(stage->get("width"_n).isNumber());
  EXPECT_NE(stage->runtime()->internalDocument().find("width"), nullptr);
  show(QString());
  EXPECT_TRUE(stage->runtime()->getAllComponentIds().empty());
}

// Each case starts with the golden document on the stage, so a failure must also clear what was
// there before. The end event still comes last, and the stage goes on returning the refused
// markup.
TEST_F(Document, FailsWithAClearErrorAndACleanStage) {
  const auto inCanvas = [](const QString& content) {
    return QStringLiteral(
               R"(<t:Canvas xmlns:t="urn:test" xmlns:m="http://www.orvalt.com/kvml/mx">%1</t:Canvas>)")
        .arg(content);
  };
  const std::pair<QString, QString> cases[] = {
      {"<t:Canvas", "Line 1: "},
      {"<!DOCTYPE a [<!ENTITY b 'c'>]><a>&b;</a>", "Document types are not allowed"},
      {"<Canvas/>", "Unknown namespace ''"},
      {R"(<t:Series xmlns:t="urn:test"/>)", "The root element 'Series' is no visual component"},
      {inCanvas("<m:Application/>"), "Unknown node"},
      {inCanvas("<m:XML/>"), "Unknown node"},
      {inCanvas("\n<t:Label>\n<t:data/></t:Label>\n<t:Nothing/>"), "Line 4: Unknown node 'urn:test:Nothing'"},
      {inCanvas("<t:Canvas><t:Series/></t:Canvas>"),
       "Invalid property 'Series' for class '[class TestCanvas]'"},
      {inCanvas("<t:Canvas><t:Script/></t:Canvas>"), "Script element can only be defined inside root"},
      {inCanvas("<t:Series><t:Label/></t:Series>"), "Node 'Label' should not be a child of 'Series'"},
      {inCanvas(R"(<t:Label showEffect="Explode"/>)"), "'showEffect' is not a valid effect"},
      {inCanvas(R"(<t:Canvas title="x"/>)"),
       "Could not extract string value. Unknown type 'test::TestLabel'"},
      {inCanvas(R"(<m:String id="s">a</m:String><t:Label text="{s.length}"/>)"),
       "Binding to a primitive type"},
      {inCanvas(QString("<t:Canvas>").repeated(2000)), "nested too deeply"},
  };
  for (const auto& [markup, error] : cases) {
    SCOPED_TRACE(markup.left(200).toStdString());
    show(golden);
    show(markup);
    EXPECT_TRUE(stage->renderError().contains(error)) << stage->renderError().toStdString();
    EXPECT_EQ(heard.back(), "KVML_DESERIALIZATION_END");
    EXPECT_EQ(stage->numChildren(), 0);
    EXPECT_TRUE(stage->runtime()->getAllComponentIds().empty());
    EXPECT_EQ(stage->mxml(), markup);
  }
}

// The text rules differ by place, and documents rely on it.
TEST_F(Document, ConvertsTextsByTheirPlace) {
  show(R"(<t:Canvas xmlns:t="urn:test" xmlns:m="http://www.orvalt.com/kvml/mx">
    <t:Label id="a" size="12px" data="1e3" text="{a|b}" color="#10" margin="5" width="50%" shades="[#FFF, 5]"
        change="x" unknown="y"/>
    <t:Label id="b" size="abc" data="0x10" color="0x10" shades="#FFF" visible="TRUE"><t:data>true</t:data></t:Label>
    <m:Object id="c" one="1" yes="true" text="1."><inner xmlns="x">2</inner></m:Object>
    <m:Boolean id="d">TRUE</m:Boolean>
    <m:String id="e"/>
    <t:Series>a remark</t:Series>
  </t:Canvas>)");
  ASSERT_EQ(stage->renderError(), QString());
  auto& a = object("a");
  // The leading number counts and the unit is dropped; "abc" has no number and gives NaN below.
  EXPECT_EQ(a.size(), 12);
  EXPECT_EQ(a.data().kind(), Value::Kind::Number);
  EXPECT_EQ(a.text(), "{a|b}");
  // Digits after # are hexadecimal, just as after 0x, so #10 and 0x10 both give 16. A color of
  // three digits is widened: #FFF becomes 0xFFFFFF.
  EXPECT_EQ(a.getStyle("color"_n).toNumber(), 16);
  EXPECT_EQ(a.getStyle("margin"_n).kind(), Value::Kind::Text);
  EXPECT_EQ(a.percentWidth(), 50);
  EXPECT_EQ(a.colors("shades"_n), (std::vector<uint32_t>{0xFFFFFF, 5}));
  auto& b = object("b");
  EXPECT_TRUE(std::isnan(b.size()));
  // The data element wins over the data attribute of the same label.
  EXPECT_EQ(b.data().kind(), Value::Kind::Boolean);
  EXPECT_EQ(b.getStyle("color"_n).toNumber(), 16);
  EXPECT_EQ(b.colors("shades"_n), std::vector<uint32_t>{0xFFFFFF});
  // As an attribute TRUE counts as false, while the same text in an m:Boolean element gives true.
  EXPECT_FALSE(b.visible());
  const Value c = stage->get("c"_n);
  // Members of an m:Object take their kind from the text: "1" is a number and "true" a boolean,
  // but "1." stays text.
  EXPECT_EQ(c.object()->get("one"_n).kind(), Value::Kind::Number);
  EXPECT_EQ(c.object()->get("yes"_n).kind(), Value::Kind::Boolean);
  EXPECT_EQ(c.object()->get("text"_n).kind(), Value::Kind::Text);
  EXPECT_EQ(c.object()->get("inner"_n).toNumber(), 2);
  EXPECT_TRUE(stage->get("d"_n).toBoolean());
  EXPECT_TRUE(same(stage->get("e"_n), Value("")));
}

TEST_F(Document, KeepsAPlaceForUnknownElements) {
  auto reader = make<KVMLDeserializer>();
  reader->setIgnoreUnmappedClasses(true);
  stage->setDeserializer(reader);
  std::vector<QString> told;
  const Listener listener(stage.get(), [&](Event& event) {
    told.push_back(dynamic_cast<UnknownMarkupEvent&>(event).elementName());
  });
  // The dispatcher outlives this test and the listener writes to a local list, so it is removed
  // before the first check that can leave the test early.
  KvEventDispatcher::instance().addEventListener("unknownMarkup"_n, listener);
  show(
      R"(<t:Canvas xmlns:t="urn:test" id="root"><t:Label/><x:Foreign xmlns:x="urn:x" x="10" width="50%"><x:a/></x:Foreign>
      <t:Label/></t:Canvas>)");
  KvEventDispatcher::instance().removeEventListener("unknownMarkup"_n, listener);
  ASSERT_EQ(object<TestCanvas>("root").numChildren(), 3);
  // The placeholder keeps the middle place among the children. It takes x but not the percent
  // width, and the nested element survives as markup without an event of its own.
  auto& placeholder = dynamic_cast<UnknownComponentRenderer&>(*object<TestCanvas>("root").getChildAt(1));
  EXPECT_EQ(placeholder.x(), 10);
  EXPECT_TRUE(std::isnan(placeholder.percentWidth()));
  EXPECT_TRUE(placeholder.markup().contains("<x:a")) << placeholder.markup().toStdString();
  EXPECT_EQ(told, std::vector<QString>{"Foreign"});
}

// The second document arrives before the clock has moved, when the first has started but finished
// no object. The first still gets its end event, ahead of the second start.
TEST_F(Document, StopsReadingWhenTheStageIsCleared) {
  stage->setAsync(true);
  stage->runtime()->setMinAsyncSize(0);
  heard.clear();
  stage->setMxml(golden);
  stage->setMxml(R"(<t:Label xmlns:t="urn:test" id="other"/>)");
  clock.advance(1000);
  EXPECT_EQ(heard,
            (std::vector<std::string>{"KVML_DESERIALIZATION_START", "KVML_DESERIALIZATION_END",
                                      "KVML_DESERIALIZATION_START", "other", "KVML_DESERIALIZATION_END"}));

  show(R"(<t:Canvas xmlns:t="urn:test"><t:Label/><t:Nothing/></t:Canvas>)");
  EXPECT_EQ(stage->renderError(), "Line 1: Unknown node 'urn:test:Nothing'");
  EXPECT_EQ(stage->numChildren(), 0);
}

// For each event type the listener once replaces the document and once gives up the test's
// reference to the stage, both while the event is being sent.
TEST_P(EitherWay, GivesWayToWhatAListenerDoes) {
  Frames::instance().run();  // what earlier tests have left for later
  clock.advance(1000);
  const size_t living = Object::liveCount();
  for (const char* type : {"KVML_DESERIALIZATION_START", "KVML_DESERIALIZATION_PROGRESS",
                           "deserializationComplete", "KVML_DESERIALIZATION_END"})
    for (const bool drops : {false, true}) {
      // Progress is not reported when reading at once, so the listener would never act and the
      // check below would fail.
      if (!GetParam() && QString(type).endsWith("PROGRESS")) continue;
      SCOPED_TRACE(type);
      auto own = make<StageContainer>();
      own->runtime()->setAsync(GetParam());
      own->runtime()->setMinAsyncSize(0);
      int open = 0;
      bool acted = false;
      own->addEventListener("KVML_DESERIALIZATION_START", Listener(nullptr, [&](Event&) { ++open; }));
      own->addEventListener("KVML_DESERIALIZATION_END", Listener(nullptr, [&](Event&) { --open; }));
      own->addEventListener(type, Listener(nullptr, [&](Event&) {
                              // Setting markup here sends the same events again; without this
                              // guard the listener would set off itself endlessly.
                              if (std::exchange(acted, true)) return;
                              if (drops)
                                own = nullptr;
                              else
                                own->setMxml(R"(<t:Label xmlns:t="urn:test" id="other"/>)");
                            }));
      own->setMxml(golden);
      clock.advance(1000);
      ASSERT_TRUE(acted);
      if (drops) continue;
      EXPECT_EQ(own->numChildren(), 1);
      EXPECT_EQ(own->runtime()->getAllComponentIds(), std::vector<QString>{"other"});
      EXPECT_EQ(own->renderError(), QString());
      EXPECT_EQ(open, 0) << "each start has its end";
    }
  EXPECT_EQ(Object::liveCount(), living);
}

// The part is green before it is handed over, and the document's red must replace it.
TEST_F(Document, MergesStylesOverThoseOfThePart) {
  show(R"(<t:Canvas xmlns:t="urn:test" id="root"><t:Label id="title" color="#FF0000"/></t:Canvas>)");
  const auto part = make<TestLabel>();
  part->setStyle("color"_n, 0x00FF00);
  object<TestCanvas>("root").setTitle(part);
  EXPECT_EQ(part->color("color"_n), 0xFF0000u);
}

// The series has no id and is no child of the canvas, so clearing can come upon it only through
// the member that holds it.
TEST_F(Document, EndsTheBindingsOfObjectsThatOnlyASearchFinds) {
  show(R"(<t:Canvas xmlns:t="urn:test" id="root"/>)");
  const auto series = make<TestSeries>(), source = make<TestSeries>();
  object<TestCanvas>("root").setSeries(series);
  KVMLBindingUtils::bindProperty(series, "field"_n, source, "field"_n);
  stage->clearStage();
  EXPECT_FALSE(KVMLBindingUtils::isBindingSource(source));
}

// Each of these took many seconds when it was quadratic.
TEST_F(Document, CopesWithGreatNumbers) {
  constexpr int count = 20'000;
  const auto isQuick = [](const std::function<void()>& work) {
    const TimeSlice slice(2000 * slowness);
    work();
    return !slice.isOver();
  };
  const auto times = [](const QString& pattern) {
    QString text;
    for (int i = 0; i < count; ++i) text += pattern.arg(i);
    return R"(<t:Canvas xmlns:t="urn:test" xmlns:m="http://www.orvalt.com/kvml/mx" id="root">)" + text +
           "</t:Canvas>";
  };

  show(times(R"(<t:Series id="s%1" field="{late%1.field}"/>)"));
  // One name arrives per round while up to 20,000 bindings wait. Going through all that still wait
  // each time would take about 200 million steps.
  EXPECT_TRUE(isQuick([&] {
    for (int i = 0; i < count; ++i) {
      stage->set(QString("late%1").arg(i), Record::of({{"field", "found"}}));
      stage->runtime()->bindings().update();
    }
  })) << "bindings that wait";
  EXPECT_EQ(object<TestSeries>("s7").field(), "found");

  auto& manager = KVMLRuntimeManager::instance();
  manager.unregisterRuntime(stage->runtime(), true);
  manager.registerRuntime(stage->runtime());
  // After the runtime has left and returned, each object is looked up once. A search of the whole
  // stage for each would be quadratic.
  EXPECT_TRUE(isQuick([&] {
    for (int i = 0; i < count; ++i)
      ASSERT_EQ(manager.getRuntimeForObject(stage->get(QString("s%1").arg(i)).object()), stage->runtime());
  })) << "lookups after an absence";

  const auto source = make<StageContainer>();
  const auto target = make<Record>();
  // All bindings share one source and one target, so an event has to reach its own binding without
  // a walk through the others.
  EXPECT_TRUE(isQuick([&] {
    for (int i = 0; i < count; ++i) {
      const Name name = QString("m%1").arg(i);
      KVMLBindingUtils::bindProperty(target, name, source, name);
      source->dispatchEvent(*make<PropertyChangeEvent>(source, name, Value(), Value()));
    }
    KVMLBindingUtils::removeBindingsFor(target);
  })) << "many members of one source and of one target";

  show(times(R"(<t:Label size="%1"/>)"));
  EXPECT_TRUE(isQuick([&] { object<TestCanvas>("root").removeAllChildren(); }));
}

}  // namespace sarvik
