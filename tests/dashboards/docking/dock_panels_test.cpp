/*
 * Checks docking panels apart from moving them by drag: titles, tools, tabs, the sharing of room,
 * selection, insertion by code and the fade between tabs. Most tests build three panels, act on
 * them by finger or by call, and compare the layout as text or the rectangles in pixels. Tools
 * appear and fade with time, so the waits between taps are part of what is tested.
 * SelectionManager and the switch of the cross fade are shared by the whole program, and a test
 * that sets them puts them back.
 */
#include "dashboards/docking/docking_test.h"
#include "docking/boxes/closable_box.h"
#include "docking/dragging/dock_manager.h"
#include "docking/selection/selection_manager.h"
#include "docking/strategies/panel_insertion.h"
#include "docking/tabs/tab_nav_cross_fade.h"

namespace sarvik {

using DockPanels = DockingTest;

TEST_F(DockPanels, TheMainPanelGivesItsWholeAreaToTheDashboard) {
  show(document(panel("main", "A", R"(frameless="true" isMainPanel="true" paddingTop="12")")));
  EXPECT_EQ(rectOf(find("A")), rectOf(stage()));
  // The top edge is where a title would react to a double tap. This panel has none, so nothing may
  // change.
  doubleTap({700, 1});
  EXPECT_EQ(layout(), "A");
  EXPECT_FALSE(panelOf("A").titleHBox().stage());
}

TEST_F(DockPanels, TheTitleFollowsTheTabsAndIsEditedInPlace) {
  showThreePanels();
  tap(centerOf(tabOf("B")));
  EXPECT_EQ(read("west.title").toText(), "B");
  // Double taps 16 pixels below the top of the panel, on its title, and types. A line break in
  // `keys` ends the edit; without one, the next touch elsewhere does.
  const auto rename = [&](const char* id, const char* keys) {
    doubleTap(at(find(id), 0.1, 0) + QPointF(0, 16));
    type(keys);
  };
  rename("west", "Plant\n");
  tap(centerOf(tabOf("C")));
  // A title that was typed stays when another tab is chosen, whereas before it followed the tab.
  EXPECT_EQ(read("west.title").toText(), "Plant");
  rename("north", "Alarms");
  tap(centerOf(find("south")));
  EXPECT_EQ(layout(), "H(ABC V(Alarms E))") << "the only tab takes the title";

  // The listener vetoes the change, so the old title stays and the field remains open for another
  // try.
  find("south").addEventListener("titleChanging"_n,
                                 Listener(nullptr, [](Event& event) { event.preventDefault(); }));
  rename("south", "Energy\n");
  EXPECT_EQ(read("south.title").toText(), "E");
  EXPECT_TRUE(panelOf("E").titleTextField().visible());

  // An empty title makes the panel follow its selected tab again, which is C. With true as second
  // argument the tab itself is renamed, so ABC becomes ABX.
  panelOf("A").changeTitle("");
  EXPECT_EQ(read("west.title").toText(), "C");
  panelOf("A").changeTitle("X", true);
  EXPECT_EQ(layout(), "H(ABX V(Alarms E))");
}

TEST_F(DockPanels, ToolsComeWithTheFirstTouchAndAreHitByTheSecond) {
  showThreePanels();
  ClosablePanel& north = panelOf("D");
  // This is where the close button appears once the tools are out. The first tap there may only
  // bring them out, and the second round shows that this holds again after they have gone.
  const QPointF close = rectOf(north).topRight() + QPointF(-18, 30);
  for (int round = 0; round < 2; ++round) {
    tap(close);
    wait(600);
    EXPECT_EQ(north.titleHBox().alpha(), 1);
    tap(centerOf(find("west")));
    wait(600);
    EXPECT_FALSE(north.titleHBox().stage());
  }
  tap(close);
  wait(600);
  tap(close);
  EXPECT_EQ(layout(), "H(ABC E)");
  // E takes the full height of the column. Its left edge is 635 for the west panel plus the gap of
  // 10.
  EXPECT_EQ(rectOf(find("south")), QRectF(645, 0, 635, 800));

  useTool(panelOf("E"), &ClosablePanel::closeButton);
  EXPECT_FALSE(panelOf("A").maxButton().visible()) << "outside a divided box";
}

TEST_F(DockPanels, ADoubleTapNeverHitsTheToolsThatItBringsOut) {
  showThreePanels();
  // At 250 ms apart, two taps still count as a double tap, but the tools have time to appear under
  // the second.
  const auto slowDoubleTap = [this](QPointF point) {
    tap(point);
    wait(250);
    tap(point);
    wait(1000);
  };
  useTool(panelOf("A"), &ClosablePanel::minButton);
  tap(centerOf(find("south")));
  wait(1000);
  // The double tap opens the minimized panel again, although its second tap lands on the close
  // button.
  slowDoubleTap(centerOf(panelOf("A").closeButton()));
  EXPECT_EQ(layout(), "H(ABC V(D E))");
  slowDoubleTap(rectOf(find("north")).topRight() + QPointF(-18, 16));
  EXPECT_EQ(layout(), "H(ABC V(- E)) max:D");
}

TEST_F(DockPanels, TheMenuButtonShowsOnlyForATabWithAMenu) {
  struct WithMenu : ClosableVBox {
    Ref<Menu> getMenu() override { return make<Menu>(); }
  };
  showThreePanels();
  ClosablePanel& north = panelOf("D");
  tap(gripOf(north));
  wait(600);
  EXPECT_FALSE(north.menuButton().visible());
  DockManager::addSiblingTab(find<Container>("D"), *make<WithMenu>(), "M");
  frame();
  EXPECT_TRUE(north.menuButton().visible());
  // The option outweighs the menu: the button goes even though the tab has one.
  north.setShowMenuButton(false);
  EXPECT_FALSE(north.menuButton().visible());
}

TEST_F(DockPanels, EscapeEndsTheEditOfATitle) {
  showThreePanels();
  doubleTap(rectOf(find("north")).topLeft() + QPointF(40, 16));
  type("Lifts");
  // Escape keeps what was typed and does not bring back the old title.
  press(KeyCode::Escape);
  EXPECT_EQ(panelOf("D").title(), "Lifts");
}

TEST_F(DockPanels, ADarkHeaderGetsALightTitle) {
  showThreePanels(R"(headerColors="0x202830")");
  EXPECT_EQ(panelOf("A").titleBar().color("color"_n), 0xFFFFFFu);
  // The attribute reaches only the first panel, so D serves as the comparison.
  EXPECT_NE(panelOf("D").titleBar().color("color"_n), 0xFFFFFFu);
}

TEST_F(DockPanels, TabsAreClosedUnlessTheyRefuse) {
  struct Stubborn : ClosableVBox {
    bool closeTab() override { return false; }
  };
  showThreePanels();
  const auto stubborn = make<Stubborn>();
  EXPECT_EQ(DockManager::addSiblingTab(find<Container>("A"), *stubborn, "S"), &panelOf("A"));
  frame();
  // The new tab stands first, so index 1 is A and index 0 the one that refuses. Going downwards
  // keeps index 0 valid after A has been closed.
  for (int index : {1, 0}) {
    const PositionedTab& tab = *tabsOf("B").getTabAt(index);
    tap(at(tab, 0.2, 0.5));
    wait(500);
    tap(tab.localToGlobal(tab.closeButtonArea().center()));
  }
  EXPECT_EQ(layout(), "H(SBC V(D E))");
  // Removal by code works even on a tab that refuses to be closed. D is the only tab of its panel,
  // so the panel goes too.
  DockManager::removeSiblingTab(*stubborn);
  DockManager::removeSiblingTab(find<Container>("D"));
  wait(100);
  EXPECT_EQ(layout(), "H(BC E)");
}

TEST_F(DockPanels, AClosedPanelLetsGoOfItsTabs) {
  showThreePanels();
  // A weak reference tells whether the page is really released and not just taken off the screen.
  const WeakRef<Node> tab = &find("A");
  useTool(panelOf("A"), &ClosablePanel::closeButton);
  wait(2000);
  EXPECT_EQ(layout(), "V(D E)");
  EXPECT_TRUE(tab.expired()) << "its values would go on asking the host";
}

TEST_F(DockPanels, WhatLeavesTheLayoutComesBackWithItsShare) {
  showThreePanels();
  // Moves the divider 200 pixels to the left, so the west panel shrinks from 635 to 435. That is
  // the width it must return to once the column beside it has come back.
  drag({640, 300}, {440, 300});
  const auto include = [&](const QString& tabs, bool included) {
    for (const QChar tab : tabs) find(tab).setIncludeInLayout(included);
    wait(100);
  };
  include("AC", false);
  EXPECT_EQ(read("west.title").toText(), "B");
  EXPECT_FALSE(tabsOf("A").tabVisible());
  include("DE", false);
  EXPECT_EQ(find("west").width(), 1280);
  include("E", true);
  EXPECT_NEAR(find("west").width(), 435, 4) << "shares are whole numbers";
  EXPECT_EQ(find("south").height(), 800);
  EXPECT_TRUE(find("E").visible());
}

TEST_F(DockPanels, TheRoomOfAPanelThatGoesIsSharedAsItIsWhenOpenedAgain) {
  show(document(box(u'V', panel("a", "A") + panel("b", "B") + panel("c", "C"))));
  drag({640, 265}, {640, 95});
  drag({640, 535}, {640, 295});
  show(save());
  // The part that A has of the height shared with B. When C goes, both grow in this proportion
  // within 800 less one gap, and reading the saved layout must give the same.
  const double part = find("a").height() / (find("a").height() + find("b").height());
  useTool(panelOf("C"), &ClosablePanel::closeButton);
  EXPECT_NEAR(find("a").height(), part * 790, 2);
  show(save());
  EXPECT_NEAR(find("a").height(), part * 790, 2);

  drag({640, find("b").y() - 5}, {640, 0});
  ASSERT_EQ(find("a").height(), 0);
  useTool(panelOf("B"), &ClosablePanel::minButton);
  // A has no share left, yet it gets all that the gap and the minimized B leave of the 800.
  EXPECT_EQ(find("a").height(), 757) << "nothing else can take it";
}

TEST_F(DockPanels, TheFirstPressOnTheSelectionCanvasOnlySelects) {
  using Action = PointerInput::Action;
  showThreePanels(R"(borderColor="0x112233")");
  const QString before = save();
  SelectionManager& selection = SelectionManager::instance();
  selection.setSelectionArea(&stage());
  const auto ear = make<Object>();
  int selects = 0, presses = 0;
  stage().addEventListener("select"_n, Listener(ear, [&](Event&) { ++selects; }));
  find("A").addEventListener("mouseDown"_n, Listener(ear, [&](Event&) { ++presses; }));
  // The first press selects the panel and is kept from A; the second reaches A and does not select
  // again.
  for (const int reached : {0, 1}) {
    mouse(Action::Press, centerOf(*find<Container>("A").getChildAt(0)));
    mouse(Action::Release, centerOf(*find<Container>("A").getChildAt(0)));
    EXPECT_EQ(presses, reached);
    EXPECT_EQ(selects, 1);
  }
  EXPECT_EQ(DockManager::selection().child, &find("A"));
  EXPECT_EQ(picture().pixel(0, 400), 0xFF009DFF);
  // The highlighted border is not written into the dashboard.
  EXPECT_EQ(save(), before);

  selection.select(&panelOf("D"));
  frame();
  EXPECT_EQ(picture().pixel(0, 400), 0xFF112233);
  panelOf("D").handleClose();
  EXPECT_EQ(selection.selectedPanel(), nullptr);
  // One for the press, one for selecting D by code, and one for closing D, which empties the
  // selection.
  EXPECT_EQ(selects, 3);
  selection.setSelectionArea(nullptr);
}

TEST_F(DockPanels, CodePutsPanelsAtTheSidesOfTheWholeLayout) {
  const std::pair<DockPosition, const char*> cases[] = {{DockPosition::Right, "H(ABC V(D E) N)"},
                                                        {DockPosition::Top, "V(N H(ABC V(D E)))"}};
  for (const auto& [side, expected] : cases) {
    showThreePanels();
    auto tab = make<VBox>();
    tab->setLabel("N");
    fastInsert(*make<DockablePanel>(tab), &stage(), side);
    wait(100);
    EXPECT_EQ(layout(), expected);
    // The new panel must get real room and not just a strip at the edge.
    EXPECT_GT(std::min(tab->width(), tab->height()), 300);
  }
}

TEST_F(DockPanels, ACrossFadeShowsThePageThatLeftOverTheNewOne) {
  showThreePanels();
  const auto fade = make<TabNavCrossFade>();
  find("A").setStyle("hideEffect"_n, fade);
  find("B").setStyle("showEffect"_n, fade);
  find("A").setStyle("backgroundColor"_n, 0);
  find("A").setStyle("backgroundAlpha"_n, 1);
  frame();
  TabNavCrossFade::enabled = true;
  tabsOf("A").setSelectedIndex(1);
  wait(200);
  // The switch is static and goes off at once; the fade that has begun still runs to its end.
  TabNavCrossFade::enabled = false;
  // Half way between the black page that leaves and the white one beneath, red is about 128. The
  // margin allows for timing.
  EXPECT_NEAR(qRed(picture().pixel(100, 700)), 128, 40);
  wait(500);
  EXPECT_EQ(qRed(picture().pixel(100, 700)), 255);
}

TEST(DockGeometry, AFloatingPanelGetsAModestRectangleInsideTheCanvas) {
  // The docked rectangle keeps its centre at (250, 400) and its shape, but gets half the area: 500
  // divided by the square root of two is 353.55.
  const QRectF half = DockHelper::improvePopupRect({0, 0, 500, 800}, {1000, 800});
  EXPECT_EQ(half.topLeft(), QPointF(73, 117));
  EXPECT_NEAR(half.width(), 353.55, 0.01);
  EXPECT_NEAR(half.height(), 565.69, 0.01);
  // A tiny or empty rectangle is raised to a thirtieth of the canvas's area and moved at least 29
  // pixels away from each edge.
  for (const QRectF& docked : {QRectF(990, 790, 10, 10), QRectF(0, 0, 0, 0)}) {
    const QRectF small = DockHelper::improvePopupRect(docked, {1000, 800});
    EXPECT_NEAR(small.width() * small.height(), 800'000 / 30.0, 1);
    EXPECT_TRUE(QRectF(29, 29, 942, 742).contains(small));
  }
}

}  // namespace sarvik
