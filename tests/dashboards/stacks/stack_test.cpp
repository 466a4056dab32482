/*
 * Checks containers that show one page at a time, and the divided box beside them. The
 * parameterized tests run the same steps on a view stack, a tab navigator and an accordion: pages
 * are built from kept markup when first selected, and saving, replacing, cycling and repeating
 * must work with pages that are not built yet. They load markup, select a page, wait and then read
 * which pages have content. The tests of single kinds look at tabs, headers, dividers and layout
 * instead.
 */
#include "containers/kv_accordion.h"
#include "containers/kv_divided_box.h"
#include "containers/kv_tab_navigator.h"
#include "containers/kv_view_stack.h"
#include "dashboard/documents/deferred_creation.h"
#include "dashboard/relativization/relativization_helper.h"
#include "dashboards/dashboard_test.h"

namespace sarvik {
namespace {

// What the three kinds of stack have in common.
class StackTest : public DashboardTest, public testing::WithParamInterface<const char*> {
 protected:
  // The width of 9 is deliberately unlike that of the stack, so that a page as wide as the stack
  // proves it was stretched. Extra content goes to the last page only, which stays unbuilt until a
  // test selects it.
  static QString pages(const QString& lastContent = {}) {
    QString markup;
    for (int i = 0; i < 3; ++i)
      markup +=
          QString(R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel id="page%1" label="Page %1" width="9">
          <absoluteLayout:KvAbsoluteLayoutPanel name="content">%2</absoluteLayout:KvAbsoluteLayoutPanel>
          </absoluteLayout:KvScalableAbsoluteLayoutPanel>)")
              .arg(i)
              .arg(placedValue(QString("v%1").arg(i), {0, 0, 100, 20}, "/AHU1/SupplySetpoint") +
                   (i == 2 ? lastContent : QString()));
    return markup;
  }

  // The kind of stack comes from the test parameter. What is given as beside becomes a sibling of
  // the stack, so it exists before the later pages do.
  void showStack(const QString& attributes = {}, const QString& content = pages(),
                 const QString& beside = {}) {
    show(storedDashboard(
        QString(R"(<components:%1 id="stack" width="400" height="300" %2>%3</components:%1>%4)")
            .arg(GetParam(), attributes, content, beside)));
  }

  ViewStack& stack() { return find<ViewStack>("stack"); }
  // Maps each page that is not built yet to the descriptors of its children. An entry goes when
  // its page is built or removed.
  PendingPages::Pending& pending() { return dynamic_cast<PendingPages&>(stack()).childDescriptorsMap(); }

  void select(int index) {
    stack().setSelectedIndex(index);
    wait(300);
  }

  // Lists the pages that have content, so "02" means that pages 0 and 2 are built and page 1 is
  // not.
  QString built() {
    QString indexes;
    for (int i = 0; i < 3; ++i)
      if (read(QString("page%1.containerContentNumChildren").arg(i)).toNumber() > 0)
        indexes += QString::number(i);
    return indexes;
  }

  // Notes the selected page once a second, which with a delay of 1 catches each turn once.
  QString nextPages(int count) {
    QString indexes;
    for (int i = 0; i < count; ++i) {
      wait(1000);
      indexes += QString::number(stack().selectedIndex());
    }
    return indexes;
  }
};

INSTANTIATE_TEST_SUITE_P(Kinds, StackTest, testing::Values("KvViewStack", "KvTabNavigator", "KvAccordion"));

TEST_P(StackTest, BuildsAPageWhenItIsFirstSelected) {
  showStack(R"(selectedIndex="1")", pages(), R"(<mx:Label id="echo" text="{v2.text}"/>)");
  // The selectedIndex in the markup does not decide the page that opens, whereas defaultIndex
  // further down does.
  EXPECT_EQ(built(), "0");
  select(2);
  EXPECT_EQ(built(), "02");
  EXPECT_TRUE(waitUntil([&] { return read("echo.text").toText().contains("°"); }))
      << "bindings waited for it";
  EXPECT_GT(find("page2").width(), 390);
  EXPECT_FALSE(find("page0").visible());
  // An index past the last page leaves the selection where it was.
  select(3);
  EXPECT_EQ(stack().selectedIndex(), 2);

  // Adding a child that is already there moves it. Page 1 is the only one not built, so the count
  // is 1 until the page itself is removed.
  stack().addChildAt(&find("page1"), 0);
  EXPECT_EQ(pending().size(), 1u) << "a page that changes its place keeps its markup";
  stack().removeChildAt(0);
  EXPECT_EQ(pending().size(), 0u);

  showStack(R"(defaultIndex="2")");
  EXPECT_EQ(built(), "2");
  createAllChildrenSync(stage());
  EXPECT_EQ(built(), "012");
  showStack(R"(kvCreationPolicy="all")");
  EXPECT_EQ(built(), "012");
}

TEST_P(StackTest, PagesThatWereNeverOpenedSurviveSaving) {
  // Only the markup of the last page names the shared value.
  show(document(QString(R"(<mx:Canvas><datatypes:SarvikValue id="shared"><datatypes:dataDefinition>
      <datatypes:SarvikNumericDataDefinition navOrd="slot:/AHU1" data="slot:/AHU1/SupplySetpoint"/>
      </datatypes:dataDefinition></datatypes:SarvikValue>
      <components:%1 id="stack" width="400" height="300">%2</components:%1></mx:Canvas>)")
                    .arg(GetParam(), pages(R"(<mx:Label id="far" text="{shared.formatedValue}"/>)"))));
  // The second round saves what was loaded from a save, so the markup of unbuilt pages has to
  // survive being written twice.
  for (int round = 0; round < 2; ++round) {
    const QString saved = save();
    EXPECT_EQ(built(), "0") << "saving builds nothing";
    show(saved);
  }
  select(2);
  EXPECT_TRUE(waitUntil([&] { return read("v2.text").toText().contains("°"); }));
  EXPECT_TRUE(waitUntil([&] { return read("far.text").toText().contains("°"); }));
  show(save());
  // Page 2 was selected at the time of saving. The stack hides the other pages itself, and that
  // must not be stored as a property of theirs.
  EXPECT_TRUE(find("page0").visible()) << "it was hidden when it was saved";
  select(2);
  // The two children are the value and the extra label; more would mean that saving had doubled
  // the content.
  EXPECT_EQ(read("page2.containerContentNumChildren").toNumber(), 2);
}

TEST_P(StackTest, ALatePageCatchesUpWithReplacements) {
  for (const bool isSaved : {false, true}) {
    showStack();
    // The order matters: SupplySetpoint becomes ReturnTemp and then MixedTemp. A page built later
    // that applied the two the other way round would stop at ReturnTemp.
    for (auto [from, to] : {std::pair("SupplySetpoint", "ReturnTemp"), {"ReturnTemp", "MixedTemp"}})
      RelativizationHelper::findAndReplace(&find<Container>("panel"), from, to, FIND_REPLACE_OPERATION_DATA);
    if (isSaved) show(save());
    for (int page : {2, 1}) {
      select(page);
      EXPECT_EQ(read(QString("v%1Map.sarvikValue.dataDefinition.data").arg(page)).toText(),
                "slot:/AHU1/MixedTemp")
          << isSaved;
    }
  }
}

TEST_P(StackTest, APageThatFailsKeepsItsMarkupAndHindersNoOther) {
  showStack({}, R"(<mx:Canvas/><mx:Canvas id="bad"><mx:Label text="first"/>
      <mx:Label/></mx:Canvas>
      <mx:Canvas id="good"><mx:Label/></mx:Canvas>)");
  // The reference is used again after the failed build, which works because the failed page keeps
  // its descriptors. The type is put back before saving, so that the markup is written with the
  // real class.
  auto& second = *pending()[&find("bad")]->childDescriptors[1];
  const ClassInfo* label = std::exchange(second.type, &Effect::staticClass());  // which cannot be made
  createAllChildrenSync(stage());
  second.type = label;
  EXPECT_EQ(std::exchange(errors, {}).size(), 1);
  // The first label could be made, but a page that fails halfway is left with no children rather
  // than with some of them.
  EXPECT_EQ(find<Container>("bad").numChildren(), 0);
  select(2);
  EXPECT_EQ(find<Container>("good").numChildren(), 1);
  // Exactly once: the markup is neither lost nor written beside a half-built page.
  EXPECT_EQ(save().count("\"first\""), 1);
}

TEST_P(StackTest, CyclesByItself) {
  // The digits are the pages seen after 1, 2, 3, 4 and 5 seconds. A pendulum turns round at the
  // last page, giving 1, 2, 1, 0, 1. An unknown type, or a delay that is zero, negative or no
  // number, leaves page 0 showing.
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"circle", "1", "12012"},   {"pendulum", "1", "12101"}, {"other", "1", "00000"},
      {"circle", "2.5", "00112"}, {"circle", "0", "00000"},   {"circle", "-1", "00000"},
      {"circle", "NaN", "00000"}};
  for (const auto& [type, delay, expected] : cases) {
    showStack(QString(R"(autocyclingType="%1" autocyclingDelay="%2")").arg(type, delay));
    stack().set("autocyclingEnabled"_n, true);
    // Shifts the samples a little past the turns. With a delay of 2.5 the second turn comes at 5
    // seconds, just when the fifth sample would otherwise be taken.
    wait(100);
    EXPECT_EQ(nextPages(5), expected) << type << " " << delay;
  }

  showStack();
  stack().set("autocyclingEnabled"_n, true);
  // Holds the stack while it has no parent, since removal from the panel could otherwise destroy
  // it.
  const Ref<ViewStack> kept = &stack();
  auto& panel = find<Container>("panel");
  panel.removeChild(kept);
  wait(1500);
  EXPECT_EQ(kept->selectedIndex(), 0) << "it rests off the stage";
  panel.addChild(kept);
  // The delay starts afresh on return: one second from here brings the next page, whatever passed
  // before.
  wait(1100);
  EXPECT_EQ(kept->selectedIndex(), 1);
}

TEST_P(StackTest, RepeatsItsRendererAsPages) {
  const QString renderer = document(R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel label="Row"/>)");
  showStack();
  stack().set("kvItemRenderer"_n, renderer);
  // Setting the renderer takes the three written pages away at once; new ones come only when the
  // repeater is switched on.
  EXPECT_EQ(stack().numChildren(), 0);
  stack().set("simpleRepeater"_n, true);
  // The count grows, shrinks and grows again, so pages must be both added and taken away.
  for (int count : {4, 2, 5}) {
    stack().set("numRepeaterChildren"_n, count);
    wait(700);
    EXPECT_EQ(stack().numChildren(), count);
    select(count - 1);
    for (int i = 0; i < count; ++i) EXPECT_EQ(stack().getChildAt(i)->visible(), i == count - 1);
  }
}

TEST_P(StackTest, APageThatItsAuthorHidesIsNeverSeenAndComesBackOnlyInItsTurn) {
  // Puts the attribute into all three pages by way of their labels.
  showStack({}, pages().replace(" label=", R"( kvVisible="false" label=)"));
  EXPECT_FALSE(find("page0").visible());
  for (const char* page : {"page0", "page1"}) find(page).set("kvVisible"_n, true);
  EXPECT_TRUE(find("page0").visible());
  EXPECT_FALSE(find("page1").visible()) << "another is selected";
  select(1);
  EXPECT_TRUE(find("page1").visible());
}

class StackKindsTest : public DashboardTest {
 protected:
  // The last argument adds attributes to page b alone, the middle one, so that a test can see it
  // skipped, faded or passed over.
  void showThree(const QString& kind, const QString& attributes, const QString& second = {}) {
    show(storedDashboard(QString(R"(<components:%1 id="it" width="400" height="300" %2>
        <mx:Canvas id="a" label="A" width="100%" height="100%"/><mx:Canvas id="b" label="B" width="100%" height="100%" %3/>
        <mx:Canvas id="c" label="C" width="100%" height="100%"/></components:%1>)")
                             .arg(kind, attributes, second)));
  }
};

TEST_F(StackKindsTest, TabsFollowThePlacementAndTheNavigatorsTextStyles) {
  showThree("KvTabNavigator", R"(tabPosition="rightMiddle" fontSize="17")");
  auto& tabs = find<KvTabNavigator>("it");
  EXPECT_GT(tabs.tabBar().x(), 300);
  tabs.set("tabPlacement"_n, "top");
  tabs.setStyle("color"_n, 0x123456);
  frame();
  EXPECT_EQ(QPointF(tabs.tabBar().x(), tabs.tabBar().y()), QPointF());
  EXPECT_EQ(find("a").y(), tabs.tabBar().height());
  EXPECT_TRUE(tabs.getTabAt(2)->isOwnStyle("color"_n));
  // The tab carries the color as a style of its own, handed on by the navigator.
  EXPECT_EQ(tabs.getTabAt(2)->color("color"_n), 0x123456u);
  const double width = tabs.getTabAt(2)->width();
  tabs.setStyle("fontSize"_n, 34);
  frame();
  EXPECT_GT(tabs.getTabAt(2)->width(), width) << "there is room for the larger label";
  tap(centerOf(*tabs.getTabAt(2)));
  EXPECT_TRUE(find("c").visible());
}

TEST_F(StackKindsTest, APageWithoutATabIsNeverShown) {
  showThree("KvTabNavigator", R"(autocyclingType="pendulum")", R"(includeInLayout="false")");
  auto& tabs = find<KvTabNavigator>("it");
  // Page b has no tab, so asking for it leads to c. The pendulum then goes from c straight back to
  // a.
  tabs.setSelectedIndex(1);
  frame();
  EXPECT_TRUE(find("c").visible());
  tabs.setAutocyclingEnabled(true);
  wait(1100);
  EXPECT_TRUE(find("a").visible());
}

TEST_F(StackKindsTest, APageThatFadesIsSavedAsItIsAfterwards) {
  showThree("KvTabNavigator", R"(defaultIndex="1")", R"(hideEffect="Fade")");
  find<ViewStack>("it").setSelectedIndex(2);
  wait(200);
  // Makes sure the fade is still under way, as otherwise the save below would prove nothing.
  ASSERT_LT(find("b").alpha(), 1);
  show(save());
  EXPECT_EQ(find("b").alpha(), 1);
}

TEST_F(StackKindsTest, AnAccordionOpensAPageUnderItsHeaderAlsoWhenInterrupted) {
  showThree("KvAccordion", R"(headerHeight="30" borderStyle="none")");
  auto& accordion = find<KvAccordion>("it");
  // Three headers of 30 in a height of 300 leave 210 for the open page.
  EXPECT_EQ(find("a").height(), 210);
  tap(centerOf(*accordion.getHeaderAt(2)));
  wait(60);
  EXPECT_TRUE(find("a").visible() && find("c").visible());
  // While one page closes and the other opens, the two share the same 210.
  EXPECT_EQ(find("a").height() + find("c").height(), 210);
  accordion.setSelectedIndex(1);
  wait(400);
  EXPECT_FALSE(find("a").visible() || find("c").visible());
  // Page b lies under two headers, at 60, and the third header sits at the bottom, at 300 - 30 =
  // 270. Once a page is removed, two headers remain and the open page gets 240.
  EXPECT_EQ(QPointF(find("b").y(), find("b").height()), QPointF(60, 210));
  EXPECT_EQ(accordion.getHeaderAt(2)->y(), 270);
  accordion.removeChildAt(1);
  wait(400);
  EXPECT_EQ(QPointF(find("c").y(), find("c").height()), QPointF(60, 240));
}

TEST_F(StackKindsTest, AnAccordionWithLightTextHasDarkHeaders) {
  showThree("KvAccordion", R"(color="0xFFFFFF")");
  for (int index : {0, 1}) {
    const Component& header = *find<KvAccordion>("it").getHeaderAt(index);
    const QImage shown = picture().copy(header.toStage().mapRect(QRect(30, 4, 100, 20)));
    int lightest = 0;
    // Goes through the 100 by 20 pixels row by row. The pixel in the upper right corner, clear of
    // the label, stands for the ground, and the text must be at least 100 grey levels lighter.
    for (int i = 0; i < 2000; ++i) lightest = std::max(lightest, qGray(shown.pixel(i % 100, i / 100)));
    EXPECT_GT(lightest, qGray(shown.pixel(99, 0)) + 100) << index;
  }
}

TEST_F(StackKindsTest, DividersAreDraggedOnlyWhileThatIsAllowed) {
  showThree("KvDividedBox", R"(direction="horizontal" dividerDragEnabled="false")");
  // Loads the box from its own save, so that the ban on dragging is shown to be stored as well.
  show(save());
  const auto dragged = [&] {
    const double before = find("a").width();
    const QPointF grip = centerOf(*find<KvDividedBox>("it").getDividerAt(0));
    drag(grip, grip + QPointF(60, 0));
    frame();
    return find("a").width() - before;
  };
  EXPECT_EQ(dragged(), 0);
  const QImage withoutKnobs = picture().copy();
  find<KvDividedBox>("it").setDividerDragEnabled(true);
  frame();
  EXPECT_NE(picture(), withoutKnobs);
  EXPECT_GT(dragged(), 10);
}

using TabNavigatorTest = DashboardTest;

TEST_F(TabNavigatorTest, HasTheSameBaselineWithoutPages) {
  for (const char* styles : {"", R"(fontSize="24")", R"(tabPosition="bottomLeft" tabHeight="40")",
                             R"(tabPosition="rightMiddle")"}) {
    // The two navigators differ only in having a page, so the one without tabs must work out the
    // same baseline from its styles alone.
    show(document(QString(R"(<mx:Canvas><quibbComponents:PositionedTabNavigator id="empty" %1/>
        <quibbComponents:PositionedTabNavigator id="full" %1><mx:Canvas label="A"/>
        </quibbComponents:PositionedTabNavigator></mx:Canvas>)")
                      .arg(QString(R"(width="200" height="100" )") + styles)));
    EXPECT_EQ(read("empty.baselinePosition").toNumber(), read("full.baselinePosition").toNumber()) << styles;
  }
}

}  // namespace
}  // namespace sarvik
