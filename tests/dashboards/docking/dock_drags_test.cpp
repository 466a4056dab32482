/*
 * Drags tabs, panels and components of other canvases over a docking layout and checks where they
 * end up. Results are compared as text: H stands for a row, V for a column, and letters written
 * together are tabs of one panel, so H(ABC V(D E)) is a panel with three tabs beside a column of
 * two panels. A drag runs through press, move and release, and the layout is read only after a
 * wait, because the panels take time to land. DockManager is a single shared instance that carries
 * the drag between these steps.
 */
#include "dashboards/docking/docking_test.h"
#include "docking/contracts/idock_into.h"
#include "docking/dragging/dock_manager.h"
#include "docking/geometry/base_hint.h"

namespace sarvik {

using DockDrags = DockingTest;

TEST_F(DockDrags, AFingerRearrangesTheLayoutWhichIsWrittenAndReadAgain) {
  using Point = std::function<QPointF()>;
  // The points are functions because each case builds the dashboard anew, and a position is only
  // valid for the panels that stand at that moment.
  const Point tabA = [&] { return at(tabOf("A"), 0.3, 0.5); }, west = [&] { return gripOf(find("west")); },
              north = [&] { return gripOf(find("north")); };
  const auto on = [&](const char* id, double x, double y) {
    return Point([=, this] { return at(find(id), x, y); });
  };
  // Where the finger lands decides the result. On the north panel, 0.8 of the width puts the tab
  // beside that panel, 0.97 is close enough to the edge to mean the whole column, and the middle
  // means nothing. A height of 0.03 falls on the title and joins the tabs.
  const struct {
    const char* what;
    Point from, to;
    const char* layout;
  } cases[] = {
      {"a tab behind its neighbour", tabA, [&] { return at(tabOf("B"), 0.6, 0.5); }, "H(BAC V(D E))"},
      {"a tab on a title", tabA, on("south", 0.1, 0.03), "H(BC V(D EA))"},
      {"a tab beside its own panel", tabA, on("west", 0.5, 0.8), "H(V(BC A) V(D E))"},
      {"a tab beside one panel", tabA, on("north", 0.8, 0.5), "H(BC V(H(D A) E))"},
      {"a tab beside the whole column", tabA, on("north", 0.97, 0.5), "H(BC V(D E) A)"},
      {"a tab under everything", tabA, on("west", 0.5, 0.98), "V(H(BC V(D E)) A)"},
      {"a panel between two", west, on("south", 0.5, 0.2), "V(D ABC E)"},
      {"a panel before a tab", north, [&] { return at(tabOf("C"), 0.2, 0.5); }, "H(ABDC E)"},
      {"a panel on a title", west, on("south", 0.1, 0.03), "V(D EABC)"},
      {"the middle takes nothing", tabA, on("north", 0.5, 0.5), "H(ABC V(D E))"},
      {"a panel is not put beside itself", north, on("north", 0.2, 0.5), "H(ABC V(D E))"},
      {"only the selected tab is dragged", [&] { return at(tabOf("B"), 0.3, 0.5); }, on("north", 0.8, 0.5),
       "H(ABC V(D E))"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    showThreePanels();
    drag(each.from(), each.to());
    // Saved while the panels are still moving: what is written must already be the final layout,
    // as the reading further down proves.
    const QString whileLanding = save();
    // A tap during the landing must not disturb it.
    tap(at(stage(), 0.3, 0.3));
    wait(1500);
    EXPECT_EQ(layout(), each.layout);
    // The places after the landing are kept, to be compared with those that the saved layout gives
    // when it is read.
    std::vector<QRectF> places;
    for (const char* tab : {"A", "D", "E"}) places.push_back(rectOf(panelOf(tab)));

    show(whileLanding);
    EXPECT_EQ(layout(), each.layout);
    for (size_t i = 0; const char* tab : {"A", "D", "E"}) {
      EXPECT_TRUE(panelOf(tab).visible()) << tab;
      EXPECT_EQ(rectOf(panelOf(tab)), places[i++]) << tab;
    }
  }
}

TEST_F(DockDrags, KeepTheGroundBetweenThePanels) {
  showThreePanels();
  // The colour is set on the outermost box. The first drag puts a new box around it, and the new
  // one has to show the same ground.
  static_cast<Component*>(find("west").parent())->setStyle("backgroundColor"_n, 0x102030);
  const auto ground = [&] {
    return static_cast<Component*>(stage().getChildAt(0))->color("backgroundColor"_n);
  };
  drag(at(tabOf("A"), 0.3, 0.5), at(find("west"), 0.5, 0.98));
  wait(1500);
  EXPECT_EQ(layout(), "V(H(BC V(D E)) A)");
  EXPECT_EQ(ground(), 0x102030u);
  // This leaves a single panel and no box in the layout. The next split makes a new box, which
  // still has to come out in the old colour.
  for (const char* closed : {"A", "D", "E"}) panelOf(closed).handleClose();
  wait(1500);
  EXPECT_EQ(layout(), "BC");
  drag(at(tabOf("B"), 0.3, 0.5), at(find("west"), 0.9, 0.5));
  wait(1500);
  EXPECT_EQ(layout(), "H(C B)");
  EXPECT_EQ(ground(), 0x102030u);
}

TEST_F(DockDrags, SpanOnlySomeRowsOfALongColumn) {
  show(document(box(u'V', panel("a", "AB") + panel("c", "C") + panel("d", "D") + panel("e", "E"))));
  touch(Touch::Pressed, at(tabOf("A"), 0.3, 0.5));
  touch(Touch::Moved, at(find("d"), 0.12, 0.7));
  // At this point the hint spans D and E but not C, so A is to stand beside these two rows only.
  const QRectF rows = rectOf(find("d")) | rectOf(find("e"));
  EXPECT_EQ(rectOf(*DockManager::instance().dockHint()), DockHelper::partAt(rows, DockPosition::Left));
  touch(Touch::Released, at(find("d"), 0.12, 0.7));
  wait(1000);
  EXPECT_EQ(layout(), "V(B C H(A V(D E)))");
  // A gets a quarter of the row: 1280 less a gap of 10, divided by four.
  EXPECT_NEAR(panelOf("A").width(), 1270 / 4.0, 1);
}

TEST_F(DockDrags, KeepToTheOptions) {
  const struct {
    const char* attributes;
    double x, y;
  } refused[] = {{R"(dockId="other")", 0.1, 0.03}, {R"(allowSeparate="false")", 0.8, 0.5}};
  for (const auto& each : refused) {
    showThreePanels(each.attributes);
    drag(at(tabOf("A"), 0.3, 0.5), at(find("south"), each.x, each.y));
    wait(1000);
    // The two options refuse different things. With another dockId, A still leaves its panel but
    // ends up alone instead of joining E; without permission to separate, all three tabs stay
    // together.
    EXPECT_EQ(tabsOf("A").numChildren(), each.x < 0.5 ? 1 : 3) << each.attributes;
    EXPECT_EQ(tabsOf("E").numChildren(), 1) << each.attributes;
  }
  showThreePanels(R"(isMainPanel="true")");
  // The target is now the main panel, and a panel dropped on its left part changes nothing.
  drag(gripOf(find("north")), at(find("west"), 0.2, 0.5));
  wait(1000);
  EXPECT_EQ(layout(), "H(ABC V(D E))");
}

TEST_F(DockDrags, TheMouseStartsAfterFivePixelsAndCopiesWithControl) {
  using Action = PointerInput::Action;
  showThreePanels(R"(backgroundColor="0x102030" headerHeight="40")");
  const QPointF tab = at(tabOf("A"), 0.2, 0.5), goal = at(find("north"), 0.8, 0.5);
  mouse(Action::Press, tab);
  // Exactly five pixels are not yet a drag; the sixth starts it. There the cursor forbids a drop,
  // because the tab is still over its own panel.
  mouse(Action::Move, tab + QPointF(5, 0));
  EXPECT_FALSE(DockManager::instance().isDocking());
  mouse(Action::Move, tab + QPointF(6, 0));
  EXPECT_EQ(Cursors::shape(), Qt::ForbiddenCursor);
  mouse(Action::Move, goal);
  EXPECT_EQ(Cursors::shape(), Qt::DragMoveCursor);
  // Control is held from here until the release, so A appears beside D and also stays where it
  // was.
  mouse(Action::Move, goal + QPointF(1, 0), true);
  EXPECT_EQ(Cursors::shape(), Qt::DragCopyCursor);
  mouse(Action::Release, goal + QPointF(1, 0), true);
  wait(1000);
  EXPECT_EQ(layout(), "H(ABC V(H(D A) E))");
  EXPECT_EQ(Cursors::shape(), std::nullopt);
  // Child 0 is the north panel and child 1 the one made by the drop, which has to inherit the look
  // of the panel that the tab came from.
  const auto& added = static_cast<Component&>(*DockHelper::containerOf(find("north"))->getChildAt(1));
  EXPECT_EQ(added.color("backgroundColor"_n), 0x102030u);
  EXPECT_EQ(added.number("headerHeight"_n), 40);
}

TEST_F(DockDrags, EndWithoutADropWhenTheyAreBrokenOff) {
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"Escape", [&] { press(KeyCode::Escape); }},
      {"a cancelled touch", [&] { Display::instance().touch({.points = {}, .cancelled = true}); }},
      {"a lost window", [&] { Display::instance().activate(false); }},
      {"another dashboard", [&] { showThreePanels(); }},
  };
  for (const auto& [what, end] : ends) {
    SCOPED_TRACE(what);
    showThreePanels();
    // The goal is computed before the drag ends, because one of the ends replaces the dashboard.
    const QPointF goal = at(find("north"), 0.8, 0.5);
    touch(Touch::Pressed, gripOf(find("west")));
    touch(Touch::Moved, goal);
    ASSERT_TRUE(DockManager::instance().isDocking());
    end();
    EXPECT_FALSE(DockManager::instance().isDocking());
    // The late release must not drop anything, and neither a hint nor a cursor may be left behind.
    touch(Touch::Released, goal);
    wait(1000);
    EXPECT_EQ(layout(), "H(ABC V(D E))");
    EXPECT_TRUE(Stage::instance().layer(Stage::Layer::PopUps).children().content.empty());
    EXPECT_EQ(Cursors::shape(), std::nullopt);
  }
}

TEST_F(DockDrags, TheArrowsLeadIntoANestedCanvasAndOutAgain) {
  const QString nested = R"(<dockable:DockablePanel width="100%" height="100%">
      <components:SarvikComponentContainer label="N"><dockable:DockableCanvas id="inner" width="100%" height="100%"
      backgroundColor="0xFFFFFF"/></components:SarvikComponentContainer></dockable:DockablePanel>)";
  show(document(box(u'H', panel("west", "AB") + nested)));
  DockManager& manager = DockManager::instance();
  touch(Touch::Pressed, at(tabOf("A"), 0.3, 0.5));
  touch(Touch::Moved, centerOf(find("inner")));
  // Up chooses the outer canvas and Down the nested one, while the finger stays where it is. Going
  // round twice shows that the choice can be repeated.
  for (const auto& [key, canvas] : {std::pair<int, Node*>{KeyCode::Up, &stage()},
                                    {KeyCode::Down, &find("inner")},
                                    {KeyCode::Up, &stage()},
                                    {KeyCode::Down, &find("inner")}}) {
    press(key);
    EXPECT_EQ(manager.currentCanvas(), canvas);
  }
  touch(Touch::Released, centerOf(find("inner")));
  wait(1000);
  EXPECT_EQ(layout(), "H(B N)");
  // The nested canvas was empty, so A fills it completely. The layout text covers only the outer
  // canvas and therefore lacks A.
  EXPECT_EQ(rectOf(panelOf("A")), rectOf(find("inner")));
}

namespace {

// A canvas that lets its components go, and takes them only if it is told to.
class FreeCanvas : public Container, public IAbsoluteCanvas {
 public:
  bool enableDockLowerLevel() const override { return true; }
  bool enableDockHigherLevel() const override { return true; }
  Ref<Component> cloneComponent(Component&, Container*, const DraggedGroup&) override { return make<VBox>(); }
  void removeComponent(Component& component) override { removeChild(&component); }
  Ref<Component> moveComponent(Component& component, Container*, const DraggedGroup&) override {
    // The reference is taken before the removal, since the parent may hold the last one and the
    // component would be destroyed with it.
    const Ref<Component> kept = &component;
    removeComponent(component);
    return kept;
  }
  void placeComponent(QPointF, Component& component, PointerEvent*, const DraggedGroup&, Container*,
                      int) override {
    // With `places` off the component is dropped silently and has no parent, which is how a canvas
    // that does not accept it behaves.
    if (places) addChild(&component);
  }
  bool places = true;
};

// A tab that does not take a component at once but offers a canvas of its own for it, and records
// which component the drag was carried on with.
class CanvasTab : public VBox, public IDockInto {
 public:
  bool allowDockIn(Component*) const override { return true; }
  void liveDockIn(Component* child, PointerEvent*) override { carriedOn = child; }
  Container* createDockCanvas() override { return canvas; }
  bool instantDockin() const override { return false; }
  QRectF getDockRect() const override { return {localToGlobal({}), ownSize()}; }
  bool allowLiveDockin(Component*) const override { return true; }
  FreeCanvas* canvas = add(make<FreeCanvas>());
  Component* carriedOn = nullptr;
};

}  // namespace

TEST_F(DockDrags, AComponentOutOfACanvasDocksInAfterARestAndIsNeverLost) {
  for (const bool places : {true, false}) {
    showThreePanels();
    auto* from = find<Container>("D").add(make<FreeCanvas>());
    auto* component = from->add(make<VBox>());
    auto tab = make<CanvasTab>();
    tab->canvas->places = places;
    DockManager::addSiblingTab(find<Container>("E"), *tab, "F");
    frame();

    touch(Touch::Pressed, centerOf(find("north")));
    // The drag is started by hand, as a canvas would do it, while the finger is already down.
    ASSERT_TRUE(
        DockManager::instance().addFromAbsolute(*component, *from, *make<PointerEvent>("mouseDown"_n)));
    touch(Touch::Moved, centerOf(*tab));
    wait(900);
    // Counted from this last move, the drag is still going after 900 ms and over after 1100 ms,
    // without the finger being lifted.
    touch(Touch::Moved, centerOf(*tab) + QPointF(1, 0));
    wait(900);
    EXPECT_TRUE(DockManager::instance().isDocking());
    wait(200);
    EXPECT_FALSE(DockManager::instance().isDocking());
    // If the new canvas does not place the component, it has to return to the one it came from.
    EXPECT_EQ(component->parent(), places ? tab->canvas : from);
    EXPECT_EQ(tab->carriedOn, component);
    touch(Touch::Released, centerOf(*tab));
  }
}

TEST_F(DockDrags, ANewChildGoesToTheDefaultPlaceAndShowsWhereverItComesFrom) {
  for (const char* initiator : {"south", "north"}) {  // from below, and with no way up
    showThreePanels();
    auto child = make<VBox>();
    child->setLabel("N");
    // The manager outlives each dashboard, so the canvas of an earlier success is cleared to keep
    // it from influencing the default place.
    DockManager::instance().lastSuccessCanvas = nullptr;
    const QPointF point = centerOf(find(initiator));
    touch(Touch::Pressed, point);
    ASSERT_TRUE(DockManager::instance().addToDock(&find(initiator), *child, &stage(),
                                                  *make<PointerEvent>("mouseDown"_n), make<PanelProperty>()));
    // Released where it was pressed, the child has no target and goes to the left of everything.
    touch(Touch::Released, point);
    wait(300);
    picture();
    // Started from the south, the new panel is still hidden after 300 ms; started from the north,
    // it shows already. Both show at the end.
    EXPECT_EQ(child->parent()->parent()->visible(), initiator == QString("north"));
    wait(600);
    EXPECT_EQ(layout(), "H(N ABC V(D E))");
    EXPECT_TRUE(child->parent()->parent()->visible());
  }
}

}  // namespace sarvik
