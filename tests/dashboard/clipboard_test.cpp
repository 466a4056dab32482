/*
 * Tests copies of containers: item renderers made by duplicateContainer(), copy() and paste()
 * through the clipboard, and the rewriting of hosts in renderers already on a dashboard. The
 * clipboard and the stage are shared by all tests, so the fixture puts a document on the stage and
 * takes it off again. Documents writes the markup that the clipboard holds. Time is a ManualClock,
 * which the fixture moves on by hand.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/clock.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/clipboard/markup_template.h"
#include "dashboard/contracts/irenderer_container.h"
#include "dashboard/dashboard_parts.h"
#include "dashboard/relativization/renderer_hosts.h"
#include "kvml/kvml_runtime_manager.h"
#include "kvml/test_components.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

using namespace parts;

// Writes the one kind of container that these tests copy.
class Documents : public ClipboardDocuments {
 public:
  // With async off, the children exist as soon as the markup is set, without waiting for the
  // clock.
  Ref<StageContainer> createStage(IKVMLRuntime*) override {
    const auto stage = make<StageContainer>();
    stage->setAsync(false);
    return stage;
  }
  Ref<StageContainer> shownDashboard() override { return nullptr; }
  QString writeDashboard(IKVMLRuntime&) override { return {}; }
  Ref<StageContainer> openLocalDashboard(const QString&, const QString&) override { return nullptr; }
  // Writes host and ord just as the point holds them, so a full host in the result was put there
  // by the caller. The casts to references throw std::bad_cast for any other kind of container or
  // point.
  QString writeContainer(IKVMLRuntime&, Container& container) override {
    const auto& point = dynamic_cast<Point&>(*dynamic_cast<parts::Wrapper&>(container).point());
    return QStringLiteral(
               R"(<t:Widget xmlns:t="urn:test"><t:point><t:Point host="%1" ord="%2"/></t:point></t:Widget>)")
        .arg(point.host(), point.ord());
  }
};

class Clipboard : public testing::Test {
 protected:
  Clipboard() {
    registerTestNamespace();
    clipboardDocuments.install(std::make_unique<Documents>);
    // The document goes on the stage before it gets its markup, and the advance at the end lets
    // delayed work of its creation finish.
    Stage::instance().layer(Stage::Layer::Application).addChrome(Ref<Container>(document));
    document->setAsync(false);
    document->setMxml(R"(<t:Canvas id="root" xmlns:t="urn:test"><t:Label id="___generated_id7" text="seven"/>
      <t:Label id="named" text="name"/></t:Canvas>)");
    clock.advance(200);
  }
  ~Clipboard() override {
    document->clearStage();
    Stage::instance().layer(Stage::Layer::Application).removeChrome(document);
    // Runs what is still waiting on the clock, so that no delayed call of one test reaches the
    // next.
    clock.advance(10'000);
  }
  // Throws std::bad_cast when the object with this id is not a T, which fails the test at once.
  template <class T = TestLabel>
  T& label(const char* id) {
    return dynamic_cast<T&>(*document->get(id).object());
  }
  static QString text(const Ref<Container>& copy, int child) {
    return dynamic_cast<TestLabel&>(*copy->getChildAt(child)).text();
  }

  // Declared first and therefore destroyed last: the document is released while this clock still
  // exists.
  ManualClock clock;
  SarvikClipboard& clipboard = SarvikClipboard::instance();
  Ref<StageContainer> document = make<StageContainer>();
};

// An item renderer: bound to objects around it, and within itself by an id that every copy needs anew.
const QString renderer = QStringLiteral(R"(<t:Canvas xmlns:t="urn:test">
  <t:Label text="{___generated_id7.text}"/>
  <t:Label text="{named.text}"/>
  <t:Label text="{___generated_id8.field}"/>
  <t:Stack><t:Label id="page"/></t:Stack>
  <t:Series id="___generated_id8" field="own"/>
</t:Canvas>)");

TEST_F(Clipboard, CopiesFindTheDocumentInWhichTheyAreShown) {
  const Ref<Container> first = clipboard.duplicateContainer(renderer);
  const Ref<Container> second = clipboard.duplicateContainer(renderer);
  ASSERT_TRUE(first && second);
  // Child 2 is bound to the Series inside the copy, so it has its text before the copy is shown.
  // Children 0 and 1 name objects of the document and must wait.
  EXPECT_EQ(text(first, 2), "own") << "what lies inside is bound at once";
  EXPECT_EQ(dynamic_cast<TestStack&>(*first->getChildAt(3)).numChildren(), 1) << "and created at once";
  // The copies are shown in the reverse order of their making, so neither can depend on being the
  // latest one.
  for (const auto& copy : {second, first}) {
    label<TestCanvas>("root").addChild(copy);
    EXPECT_EQ(text(copy, 0), "seven");
    EXPECT_EQ(text(copy, 1), "name");
    // Once shown, the content of a copy belongs to the runtime of the document around it.
    EXPECT_EQ(document->runtime(), KVMLRuntimeManager::instance().getRuntimeForObject(copy->getChildAt(2)));
  }
  label("___generated_id7").setText("8");
  label("named").setText("other");
  // Changes in the document reach both copies, "8" and "other", while the inner binding still
  // gives "own".
  for (const auto& copy : {first, second})
    EXPECT_EQ(text(copy, 0) + text(copy, 1) + text(copy, 2), "8otherown");
}

TEST_F(Clipboard, LeavesNothingOfACopyThatNobodyShows) {
  // The first copy is made before counting, so that whatever is kept for later copies is already
  // included in the count.
  clipboard.duplicateContainer(renderer);
  const size_t before = Object::liveCount();
  Ref<Container> copy = clipboard.duplicateContainer(renderer);
  copy = nullptr;
  EXPECT_EQ(Object::liveCount(), before) << Object::liveReport().toStdString();
}

TEST_F(Clipboard, RenewsOnlyIdsThatTheMarkupDeclares) {
  // id1 is declared by the element, while id2 is merely referred to and must keep its name to find
  // its object outside.
  const QString markup =
      QStringLiteral(R"(<a id="___generated_id1" b="{___generated_id1.x}" c="{___generated_id2}"/>)");
  MarkupTemplate copied(markup);
  const QString first = copied.withNewIds()->toMarkup(), second = copied.withNewIds()->toMarkup();
  // The closing quote is part of the search, so a new id that merely begins with the same
  // characters does not match.
  EXPECT_FALSE(first.contains("___generated_id1\""));
  EXPECT_TRUE(first.contains("{___generated_id2}"));
  // The left side cuts out the text between the first two quotes, which is the new id. The right
  // side takes what stands between the first brace and the following dot. Both must be renamed
  // alike or the binding would lose its target.
  EXPECT_EQ(first.section('"', 1, 1), first.section('{', 1, 1).section('.', 0, 0));
  EXPECT_NE(first, second);
}

TEST_F(Clipboard, CopiesServersInFullAndLeavesTheOriginalAlone) {
  document->setMxml(R"(<t:Canvas id="root" xmlns:t="urn:test"><t:Widget id="widget"><t:point>
      <t:Point ord="slot:/a"/></t:point></t:Widget></t:Canvas>)");
  auto& widget = label<parts::Wrapper>("widget");
  clipboard.copy(widget);
  // The point in the document has no host, so copy() has to fill in "server" for the markup
  // without touching the widget itself.
  EXPECT_TRUE(clipboard.kvml().contains("host=\"server\""));
  EXPECT_EQ(dynamic_cast<Point&>(*widget.point()).host(), "");
  EXPECT_EQ(clipboard.lastCopiedInstance(), &widget);

  const Ref<Component> pasted = clipboard.paste(&label<TestCanvas>("root"));
  const auto& point = dynamic_cast<Point&>(*dynamic_cast<parts::Wrapper&>(*pasted).point());
  // Pasting into a document of the same host turns "server" back into an empty host.
  EXPECT_EQ(point.host(), "") << "the host of its document";
  EXPECT_EQ(point.ord(), "slot:/a");

  // Unlike copy(), this leaves the host empty, as the widget has it.
  EXPECT_TRUE(clipboard.getContainerXML(widget).contains("host=\"\""));
  EXPECT_FALSE(clipboard.isEmpty());
  // This wrapper has no point. Copying it must clear the clipboard, not leave the earlier widget
  // there to be pasted by mistake.
  clipboard.copy(*make<parts::Wrapper>());
  EXPECT_TRUE(clipboard.isEmpty());
  EXPECT_FALSE(clipboard.paste());
}

// Merely keeps the renderer it is given, so a test can read back what was rewritten. The other
// methods of the interface do nothing or return null.
class Repeater : public Container, public IRendererContainer {
  KV_OBJECT(Repeater)

 public:
  Value kvItemRenderer() const override { return markup_; }
  void setKvItemRenderer(const Value& markup) override { markup_ = markup; }
  Ref<Object> getInitialItemRenderer() override { return nullptr; }
  Ref<List> childRenderers() const override { return nullptr; }
  void updateProperties(IRepeaterChildRenderer&, int) override {}

 private:
  Value markup_;
};
KV_REGISTER(Repeater, Container, "test").element("test", "Repeater");

TEST_F(Clipboard, RewritesTheServersOfItemRenderers) {
  auto& root = label<TestCanvas>("root");
  auto repeater = root.add(make<Repeater>());
  repeater->setKvItemRenderer(
      R"(<t:Widget xmlns:t="urn:test"><t:point><t:Point host="server" ord="a"/></t:point></t:Widget>)");
  // A second repeater without a renderer has nothing to rewrite and must not stop the walk through
  // the root.
  root.add(make<Repeater>());
  // Remembers the content of the clipboard, which the rewriting below must leave as it was.
  const QString held = clipboard.kvml();
  fixRenderersHosts(root);
  EXPECT_TRUE(repeater->kvItemRenderer().toText().contains(R"(host="" ord="a")"));
  EXPECT_EQ(clipboard.kvml(), held) << "the user's copy is none of its business";
  // Rewriting raises a modal alert. It has to be answered here, or it would stay open on the
  // shared stage.
  auto* alert = dynamic_cast<Alert*>(PopUps::topmostModal());
  ASSERT_TRUE(alert);
  alert->answer(Alert::Answer::Ok);
}

TEST_F(Clipboard, FailsLoudlyAndStaysUsable) {
  // The tag is never closed, so parsing fails in the middle of making the copy.
  EXPECT_ANY_THROW(clipboard.duplicateContainer("<t:Canvas"));
  // The mode for creating at once must end even when an exception leaves the call, or it would
  // also govern whatever is created later.
  EXPECT_FALSE(CreateAtOnce::isActive());
  const Ref<Container> copy = clipboard.duplicateContainer(renderer);
  EXPECT_TRUE(copy);
}

}  // namespace
}  // namespace sarvik
