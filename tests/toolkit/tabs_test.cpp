/*
 * Checks a navigator with tabs: switching, placing and measuring, pages without a tab, closing,
 * editing labels, and a crowded bar of its own. The fixture builds navigators from a string of
 * labels and turns their state back into short strings, so a test can compare whole rows of tabs
 * at once. Taps and keys go through the stage, and most changes are read after a frame. Times
 * matter for closing and editing, where the tests advance the clock.
 */
#include "stage_test.h"
#include "toolkit/controls/tabs/positioned_tab_navigator.h"
#include "toolkit/controls/tabs/tab_event.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/input/keyboard.h"

namespace sarvik {
namespace {

// Its pages get their content when they are first selected.
class NavigatorOnDemand : public PositionedTabNavigator {
 protected:
  // The test for children makes sure that a page is filled once, however often it is selected. The
  // cast is not checked, so the pages must be containers, as makeNavigator makes them.
  void instantiateSelectedChild() override {
    auto* page = dynamic_cast<Container*>(selectedChild());
    if (page->numChildren() == 0) page->add(make<Button>())->setLabel(page->label());
  }
};

class TabsTest : public StageTest {
 protected:
  // Labels are split at spaces, so a label cannot contain one. The width of 300 is a default that
  // some tests change.
  template <class T = PositionedTabNavigator>
  Ref<T> makeNavigator(const QString& labels) {
    auto navigator = make<T>();
    navigator->setWidth(300);
    for (const QString& label : labels.split(' ')) {
      auto page = make<Container>();
      page->setLabel(label);
      navigator->add(page);
    }
    return navigator;
  }
  // Lists every visible page, so a page that failed to hide would show up in the result.
  static QString shownPage(const ViewStack& stack) {
    QStringList shown;
    for (Node* page : stack.getChildren())
      if (page->visible()) shown += static_cast<Container*>(page)->label();
    return shown.join(' ');
  }
  // The selected tab stands in brackets and invisible tabs are left out, as in "a [b] c".
  static QString tabs(const PositionedTabBar& bar) {
    QStringList shown;
    for (int i = 0; i < bar.numChildren(); ++i)
      if (const PositionedTab* tab = bar.getTabAt(i); tab->visible())
        shown += tab->selected() ? "[" + tab->label() + "]" : tab->label();
    return shown.join(' ');
  }
  void key(int code) {
    KeyInput input;
    input.code = code;
    keyboard.handle(input);
    frame();
  }

  Keyboard keyboard{Stage::instance()};
};

TEST_F(TabsTest, SwitchPagesThatAreMadeOnDemandByTapAndByKey) {
  // The application must exist before the count, otherwise it would itself look like something
  // left over.
  Application::instance();
  const size_t before = Object::liveCount();
  {
    NavigatorOnDemand* navigator = show(makeNavigator<NavigatorOnDemand>("a b c"));
    auto madePages = [&] {
      QString made;
      for (Node* page : navigator->getChildren())
        if (static_cast<Container*>(page)->numChildren()) made += static_cast<Container*>(page)->label();
      return made;
    };
    EXPECT_EQ(tabs(navigator->tabBar()), "[a] b c");
    EXPECT_EQ(madePages(), "a");
    tap(*navigator->getTabAt(2));
    EXPECT_EQ(shownPage(*navigator), "c");
    EXPECT_EQ(tabs(navigator->tabBar()), "a b [c]");
    // Page b was passed over and stays empty until the keys reach it.
    EXPECT_EQ(madePages(), "ac");
    // The tap has given the navigator the focus, and with it the arrow keys used below.
    EXPECT_EQ(Stage::instance().focus(), navigator);
    key(KeyCode::Left);
    EXPECT_EQ(shownPage(*navigator), "b");
    key(KeyCode::Left);
    key(KeyCode::Left);
    EXPECT_EQ(shownPage(*navigator), "a") << "the first one is the end";
    // The frame after the removal runs before the local names end, and then the number of live
    // objects must be as it was.
    Application::instance().removeChild(navigator);
    frame();
  }
  EXPECT_EQ(Object::liveCount(), before) << qPrintable(Object::liveReport());
}

TEST_F(TabsTest, StandAtTwelvePlacesAndThePagesBesideThem) {
  // Two tabs of 50 overlapping by 2 make a row of 98, and two of 30 overlapping by 1 make a column
  // of 59. In 200 the row is centred at (200 - 98) / 2 = 51, and the column at 70.5, rounded to
  // 71. An offset leads away from the named end, so "topRight" with 10 gives 200 - 98 - 10 = 92.
  // In the centre it is added: 51 + 5 = 56. An unknown position counts as "topLeft".
  const struct {
    const char* position;
    double offset;
    QRectF bar, page;
  } cases[] = {
      {"topLeft", 0, {0, 0, 98, 30}, {1, 40, 198, 159}},
      {"topCenter", 0, {51, 0, 98, 30}, {1, 40, 198, 159}},
      {"topRight", 10, {92, 0, 98, 30}, {1, 40, 198, 159}},
      {"bottomLeft", 10, {10, 170, 98, 30}, {1, 11, 198, 159}},
      {"bottomCenter", 5, {56, 170, 98, 30}, {1, 11, 198, 159}},
      {"bottomRight", 0, {102, 170, 98, 30}, {1, 11, 198, 159}},
      {"leftTop", 7, {0, 7, 50, 59}, {50, 11, 149, 188}},
      {"leftMiddle", 0, {0, 71, 50, 59}, {50, 11, 149, 188}},
      {"leftBottom", 0, {0, 141, 50, 59}, {50, 11, 149, 188}},
      {"rightTop", 0, {150, 0, 50, 59}, {1, 11, 149, 188}},
      {"rightMiddle", 0, {150, 71, 50, 59}, {1, 11, 149, 188}},
      {"rightBottom", 7, {150, 134, 50, 59}, {1, 11, 149, 188}},
      {"elsewhere", 0, {0, 0, 98, 30}, {1, 40, 198, 159}},
  };
  PositionedTabNavigator* navigator = show(makeNavigator("a b"));
  navigator->setStyle("tabWidth"_n, 50);
  navigator->setStyle("tabHeight"_n, 30);
  navigator->setStyle("horizontalGap"_n, -2);
  navigator->setWidth(200);
  navigator->setHeight(200);
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.position);
    navigator->setStyle("tabPosition"_n, expected.position);
    navigator->setStyle("tabOffset"_n, expected.offset);
    frame();
    const PositionedTabBar& bar = navigator->tabBar();
    EXPECT_EQ(QRectF(bar.x(), bar.y(), bar.width(), bar.height()), expected.bar);
    const Component* page = navigator->selectedChild();
    EXPECT_EQ(QRectF(page->localToGlobal({0, 0}), page->ownSize()), expected.page);
  }
}

TEST_F(TabsTest, TakePartInTheMeasuredSize) {
  // The larger of page and tabs decides. Four tabs of 40 with three overlaps of 1 take 157, and
  // the borders add 2: that makes 159, which beats a page of 10 but not one of 180. Across the
  // bar, the 40 of the tabs are added to the page and its edges.
  const struct {
    const char* position;
    QSizeF page, size;
  } cases[] = {{"topLeft", {180, 60}, {182, 60 + 11 + 40}},
               {"leftTop", {150, 200}, {150 + 41, 200 + 12}},
               {"bottomLeft", {10, 10}, {4 * 40 - 3 + 2, 10 + 11 + 40}},
               {"rightTop", {10, 10}, {10 + 41, 4 * 40 - 3 + 2}}};
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.position);
    auto navigator = makeNavigator("a b c d");
    // Takes back the width of 300, so that the navigator is measured by its content.
    navigator->setWidth(unset);
    for (Name style : {"tabWidth"_n, "tabHeight"_n}) navigator->setStyle(style, 40);
    navigator->setStyle("tabPosition"_n, expected.position);
    // The first page is the selected one, so its content is what gets measured.
    Component* content = static_cast<Container*>(navigator->getChildAt(0))->add(make<Component>());
    content->setWidth(expected.page.width());
    content->setHeight(expected.page.height());
    show(navigator);
    EXPECT_EQ(QSizeF(navigator->width(), navigator->height()), expected.size);
    Application::instance().removeChild(navigator);
  }
}

TEST_F(TabsTest, PagesOutOfLayoutHaveNoTab) {
  PositionedTabNavigator* navigator = show(makeNavigator("a b c d"));
  auto include = [&](const QString& labels) {
    for (Node* page : navigator->getChildren())
      static_cast<Container*>(page)->setIncludeInLayout(
          labels.contains(static_cast<Container*>(page)->label()));
    frame();
  };
  // Starts on c, which the first step takes out of the layout.
  navigator->setSelectedIndex(2);
  // The steps build on each other. When the selected page drops out, the first one still included
  // takes over, as b does for a in "bd". A page that comes back does not regain the selection, so
  // b stays selected in the last step.
  const struct {
    const char* included;
    const char* tabs;
  } steps[] = {{"ab", "[a] b"}, {"abd", "[a] b d"}, {"", ""},
               {"ad", "[a] d"}, {"bd", "[b] d"},    {"abcd", "a [b] c d"}};
  for (const auto& step : steps) {
    include(step.included);
    EXPECT_EQ(tabs(navigator->tabBar()), step.tabs);
  }
}

TEST_F(TabsTest, AreClosedUnlessSomebodyPreventsIt) {
  PositionedTabNavigator* navigator = show(makeNavigator("a b c"));
  navigator->tabBar().setClosePolicy("on pointer over");
  frame();
  QList<int> asked;
  bool mayClose = false;
  // The event asks first, and the tab is closed unless a listener prevents it.
  navigator->addEventListener("tabClose"_n, Listener(navigator, [&](Event& event) {
                                asked += static_cast<TabEvent&>(event).index();
                                if (!mayClose) event.preventDefault();
                              }));
  const PositionedTab& tab = *navigator->getTabAt(1);
  // Worked out once, while the tab is in its place; the later taps use this point again.
  const QPointF cross = tab.localToGlobal(tab.closeButtonArea().center());
  // The first tap selects b and brings up its close button. The second comes at the same moment of
  // the clock and is not taken as a press on the button.
  tap(cross);
  tap(cross);
  EXPECT_EQ(asked, QList<int>()) << "the button came under the finger";
  EXPECT_EQ(shownPage(*navigator), "b");
  clock.advance(500);
  // Now the button has been there for 500 and the tap asks, but the listener refuses.
  tap(cross);
  EXPECT_EQ(tabs(navigator->tabBar()), "a [b] c");
  mayClose = true;
  tap(tab);
  clock.advance(500);
  tap(cross);
  // The page after the closed one moves up to index 1 and is selected.
  EXPECT_EQ(tabs(navigator->tabBar()), "a [c]");
  EXPECT_EQ(asked, QList<int>({1, 1}));
}

TEST_F(TabsTest, LabelsAreEditedInPlace) {
  PositionedTabNavigator* navigator = show(makeNavigator("a b"));
  navigator->tabBar().setLabelEditEnabled(true);
  frame();
  QStringList notes;
  note(navigator, notes, {"tabUpdated"});
  auto edit = [&](const QString& text, int end) {
    // Two taps with no time between them open the field for the label.
    tap(*navigator->getTabAt(1));
    tap(*navigator->getTabAt(1));
    auto* input = dynamic_cast<TextInput*>(Stage::instance().focus());
    // A failure here leaves only this lambda, and the rest of the test still runs.
    ASSERT_TRUE(input);
    EXPECT_EQ(input->text(), navigator->getTabAt(1)->label());
    input->setText(text);
    key(end);
    EXPECT_EQ(Stage::instance().focus(), navigator);
    // Keeps the taps of the next edit apart from these two.
    clock.advance(1000);
  };
  // Enter takes the new text, Escape drops it, and a blank label is refused even with Enter. So
  // one event is sent for three edits.
  edit("boiler", KeyCode::Enter);
  edit("x", KeyCode::Escape);
  edit(" ", KeyCode::Enter);
  EXPECT_EQ(static_cast<Container*>(navigator->getChildAt(1))->label(), "boiler");
  EXPECT_EQ(tabs(navigator->tabBar()), "a [boiler]");
  EXPECT_EQ(notes, QStringList({"tabUpdated"}));
}

TEST_F(TabsTest, ABarOfAListScrollsToTheSelectedTab) {
  auto bar = make<PositionedTabBar>();
  auto list = make<ObservableList>();
  for (const char* item : {"first", "second", "third", "fourth", "fifth"}) list->addItem(item);
  bar->setDataProvider(list);
  bar->setWidth(200);
  show(bar);
  frame();
  EXPECT_TRUE(bar->isCrowded());
  // Tabs outside the visible part still count as visible, so the whole row is listed.
  EXPECT_EQ(tabs(*bar), "[first] second third fourth fifth");
  bar->setSelectedIndex(4);
  frame();
  const QRectF room = *bar->childrenClip();
  // The bar scrolls until the last tab ends exactly at the right edge of the clip.
  EXPECT_EQ(bar->focusRect().right(), room.right());
  // The removal moves "fifth" from index 4 to 3 and the insertion pushes it back to 4. The
  // selection follows the item through both.
  list->removeItemAt(0);
  list->addItemAt("new", 3);
  frame();
  EXPECT_EQ(tabs(*bar), "second third fourth new [fifth]");
}

}  // namespace
}  // namespace sarvik
