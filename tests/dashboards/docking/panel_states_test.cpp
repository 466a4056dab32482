/*
 * Takes panels through being maximized, floated, collapsed, closed and printed, and checks the
 * tree, the geometry and the saved document after it. Most tests start from "H(ABC V(D E))" and
 * compare layout() after a gesture or a direct call; a "-" marks the place where content that is
 * shown elsewhere came from. Several tests save and show the document again, so the same
 * expectations cover the live tree and what is written. Changes of state take time, hence the
 * waits before a layout is read.
 */
#include "dashboards/docking/docking_test.h"
#include "docking/panels/panel_events.h"
#include "docking/selection/selection_manager.h"
#include "platform/printing.h"
#include "toolkit/input/input_events.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

using PanelStates = DockingTest;

TEST_F(PanelStates, MaximizingCoversTheCanvasUntilItIsRestored) {
  showThreePanels();
  const auto ear = make<Object>();
  QList<uint32_t> states;
  Stage::instance().addEventListener("panelMaximizedStateChanged"_n, Listener(ear, [&](Event& event) {
                                       states += dynamic_cast<PanelStateChangedEvent&>(event).panelState();
                                     }));
  doubleTap(gripOf(find("north")));
  EXPECT_EQ(layout(), "H(ABC V(- E)) max:D");
  EXPECT_EQ(rectOf(panelOf("D")), rectOf(stage()));
  EXPECT_EQ(panelOf("D").title(), "D");
  // The docked tree stays on the stage behind the maximized panel and is only made transparent.
  EXPECT_EQ(stage().getChildAt(0)->alpha(), 0);
  // The docked panel still answers for D, although D now sits in the other panel.
  EXPECT_EQ(find<ClosablePanel>("north").currentTabChild(), &find("D"));
  EXPECT_TRUE(SelectionManager::instance().hidedByMaxmizedPanel(&find("E")));
  EXPECT_FALSE(SelectionManager::instance().hidedByMaxmizedPanel(&find("D")));

  // D is still maximized here; the next layout shows it back in its place before ABC takes over.
  find<DockablePanel>("west").maximizePanel();
  wait(1000);
  EXPECT_EQ(layout(), "H(- V(D E)) max:ABC");
  // On a maximized panel the close button puts the content back and closes nothing.
  useTool(panelOf("A"), &ClosablePanel::closeButton);
  EXPECT_EQ(layout(), "H(ABC V(D E))");
  EXPECT_EQ(stage().getChildAt(0)->alpha(), 1);
  // Two reports for each of the two panels: D goes up and returns when ABC replaces it, then ABC
  // goes up and returns by its button.
  EXPECT_EQ(states, (QList<uint32_t>{1, 2, 1, 2}));
  EXPECT_FALSE(SelectionManager::instance().hidedByMaxmizedPanel(&find("E")));
}

TEST_F(PanelStates, OneMaximizedPanelShowsSeveralInTurn) {
  showThreePanels();
  tabsOf("A").setSelectedIndex(2);
  auto* shown = stage().add(make<MaximuPanel>());
  // The result is the tab that was selected before the move, C at index 2, while the maximized
  // panel begins with A.
  EXPECT_EQ(find<DockablePanel>("west").moveToMaxPanel(*shown), 2);
  EXPECT_EQ(shown->currentTabChild(), &find("A"));
  // Moving a second panel in sends ABC home without a call for it.
  find<DockablePanel>("north").moveToMaxPanel(*shown);
  EXPECT_EQ(layout(), "H(ABC V(- E)) max:D");
  // origin() is now north, the source of the latest content, so adding the content there docks it
  // again.
  shown->origin()->addChild(shown->mainChild());
  EXPECT_EQ(layout(), "H(ABC V(D E))");
}

TEST_F(PanelStates, AFloatingPanelIsMovedAndResizedByAFinger) {
  showThreePanels(R"(showFloatButton="true")");
  const QRectF docked = rectOf(find("west"));
  // With showFloatButton set, this button floats the panel where it would otherwise maximize it.
  useTool(panelOf("A"), &ClosablePanel::maxButton);
  EXPECT_EQ(layout(), "H(- V(D E)) float:ABC");
  EXPECT_EQ(find("north").width(), 1280);
  auto& floating = panelOf<FloatPanel>("A");
  const QRectF start = rectOf(floating);

  drag(gripOf(floating), gripOf(floating) + QPointF(200, 40));
  EXPECT_EQ(rectOf(floating), start.translated(200, 40));
  // The corner can be caught 12 outside the panel. The size follows the distance of the drag, so
  // the offset doesn't enter the result.
  const QPointF corner = rectOf(floating).bottomRight() + QPointF(12, 12);
  drag(corner, corner + QPointF(50, -30));
  EXPECT_EQ(rectOf(floating), start.translated(200, 40).adjusted(0, 0, 50, -30));
  // The target lies above and left of the panel's own corner; the size stops at 100 by 100 and the
  // top left corner stays put.
  drag(rectOf(floating).bottomRight(), {5, 5});
  EXPECT_EQ(rectOf(floating), QRectF(start.topLeft() + QPointF(200, 40), QSizeF(100, 100)));
  drag(rectOf(floating).bottomRight(), rectOf(floating).bottomRight() + QPointF(300, 100));
  // The grip is 16 below the top edge, so a finger at y = 2 would put the panel at -14; it stops
  // at 0.
  drag(gripOf(floating), {600, 2});
  EXPECT_EQ(floating.y(), 0);

  useTool(floating, &ClosablePanel::minButton);
  EXPECT_EQ(layout(), "H(ABC V(D E))");
  EXPECT_NEAR(find("west").width(), docked.width(), 4);
}

TEST_F(PanelStates, AFloatingPanelStaysOnAScreenThatIsTurned) {
  showThreePanels();
  find<DockablePanel>("south").floatPanel();
  frame();
  // The stage shrinks from 1280 to 600 in width, so a panel that kept a place further right would
  // be out of reach.
  resize({600, 1000});
  wait(100);
  EXPECT_TRUE(QRectF(0, 0, 600, 1000).contains(rectOf(panelOf("E"))));
}

TEST_F(PanelStates, AStripRestoresToItsSizeAlsoFromADocument) {
  // The second round goes through a saved document, so the old size, options and styles must be
  // written with the strip.
  for (const bool isReadAgain : {false, true}) {
    showThreePanels(R"(labelEditable="false" headerHeight="50" fontSize="20")");
    // Moves the divider away from the middle, so that a restore to equal halves would not pass.
    drag({640, 300}, {440, 300});
    const double width = find("west").width();
    useTool(panelOf("A"), &ClosablePanel::minButton);
    useTool(panelOf("D"), &ClosablePanel::minButton);
    if (isReadAgain) show(save());
    EXPECT_FALSE(panelOf<CollapsedPanel>("A").oldProperty()->options.allowEditLabel);
    EXPECT_EQ(layout(), "H(strip:ABC V(strip:D E))");
    EXPECT_EQ(rectOf(panelOf("A")).size(), QSizeF(34, 800));
    // 1280 less the 34 of the other strip is 1246; the last 10 belong to neither panel.
    EXPECT_EQ(rectOf(panelOf("D")).size(), QSizeF(1236, 33));
    EXPECT_FALSE(tabsOf("A").visible());

    tap(centerOf(panelOf("A").closeButton()));
    wait(600);
    EXPECT_EQ(layout(), "H(strip:ABC V(strip:D E))") << "the first touch only brings the buttons out";
    // Both ways back are used: the button for the left strip and a double tap for the upper one.
    tap(centerOf(panelOf("A").minButton()));
    doubleTap(gripOf(panelOf("D")));
    EXPECT_EQ(layout(), "H(ABC V(D E))");
    EXPECT_NEAR(panelOf("A").width(), width, 4);
    // Half of the 800 that remain after the gap of 10: (800 - 10) / 2 = 395.
    EXPECT_NEAR(panelOf("D").height(), 395, 4);
    EXPECT_EQ(panelOf("A").title(), "A");
    EXPECT_FALSE(panelOf("A").options().allowEditLabel);
    EXPECT_EQ(&panelOf("A"), &find("west")) << "what refers to it finds it";
    // 50 and 20 from the attributes above, so both styles came back.
    EXPECT_EQ(panelOf("A").getStyle("headerHeight"_n).toInt() + panelOf("A").getStyle("fontSize"_n).toInt(),
              70);
    EXPECT_TRUE(tabsOf("A").visible());
  }
}

TEST_F(PanelStates, AStripNeverStandsAlone) {
  show(document(box(u'H', panel("west", "A") + panel("east", "B"))));
  useTool(panelOf("A"), &ClosablePanel::minButton);
  useTool(panelOf("B"), &ClosablePanel::closeButton);
  // The strip has opened to fill the stage, and the box that held the two panels is gone from the
  // tree as well.
  EXPECT_EQ(layout(), "A");
  EXPECT_EQ(rectOf(panelOf("A")), rectOf(stage()));
}

TEST_F(PanelStates, SavingSaysSoWhenEveryPanelIsClosed) {
  showThreePanels();
  for (const char* tab : {"A", "D", "E"}) {
    // Closing by A takes B and C along, so three calls empty the stage.
    panelOf(tab).handleClose();
    wait(500);
  }
  EXPECT_THROW(save(), Error);
  EXPECT_TRUE(stage().runtime()->lastSerialiserError().contains("nothing to save"));
}

TEST_F(PanelStates, ADocumentHoldsTheDockedLayoutAndNothingThatWasClosed) {
  // Looked up at each use, because every case shows a new document and a reference kept from the
  // last one would be stale.
  const auto north = [&]() -> DockablePanel& { return find<DockablePanel>("north"); };
  const struct {
    const char* what;
    std::function<void()> change;
    const char* layout;
  } cases[] = {
      {"maximized", [&] { north().maximizePanel(); }, "H(ABC V(D E))"},
      {"a whole column floats",
       [&] {
         north().floatPanel();
         find<DockablePanel>("south").floatPanel();
       },
       "H(ABC V(D E))"},
      {"closed while floating",
       [&] {
         north().floatPanel();
         panelOf("D").handleClose();
       },
       "H(ABC E)"},
      {"the last tab went while maximized",
       [&] {
         north().maximizePanel();
         wait(1000);
         // The panel's only tab goes while it is shown elsewhere, so the docked place it left must
         // go too.
         tabsOf("D").removeChild(&find("D"));
       },
       "H(ABC E)"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    showThreePanels();
    each.change();
    wait(1000);
    show(save());
    EXPECT_EQ(layout(), each.layout);
    EXPECT_GT(find("E").width(), 300);
    // Maximizing makes the docked tree transparent; if that were saved, some parent of E would
    // still be hidden here.
    for (Node* node = &find("E"); node; node = node->parent())
      EXPECT_TRUE(node->visible() && node->alpha() == 1) << node->describe().toStdString();
  }
}

TEST_F(PanelStates, SavingWhileAPanelFloatsKeepsTheShares) {
  for (const QStringList& floating :
       {QStringList{"west"}, QStringList{"north", "south"}, QStringList{"north", "south", "west"}}) {
    showThreePanels();
    // Both dividers leave the middle, so shares that were reset to equal ones would be noticed.
    drag({640, 300}, {440, 300});
    drag({900, 400}, {900, 200});
    const double width = find("west").width(), height = find("north").height();
    for (const QString& panel : floating) {
      find<DockablePanel>(panel).floatPanel();
      wait(1000);
    }
    // Saved before anything docks again, so the shares must come from what the floating panels
    // remember.
    const QString saved = save();
    for (const char* tab : {"A", "D", "E"})
      if (auto* panel = dynamic_cast<FloatPanel*>(&panelOf(tab))) useTool(*panel, &ClosablePanel::minButton);
    // The first pass reads the live tree; the show() at its end opens the saved document for the
    // second pass.
    for (const char* after : {"docked again", "opened again"}) {
      EXPECT_NEAR(find("west").width(), width, 8) << after << ' ' << floating.join(' ').toStdString();
      EXPECT_NEAR(find("north").height(), height, 8) << after << ' ' << floating.join(' ').toStdString();
      show(saved);
    }
  }
}

namespace {

// Answers the question where to print with its own job for as long as it lives, so no dialog
// appears. With works set to false, addPage() still keeps the picture but reports a failure.
struct FakePrinter {
  struct Job : PrintJob {
    QSizeF pageSize() const override { return {200, 300}; }
    bool addPage(const QImage& picture) override {
      pages.push_back(picture);
      return works;
    }
    bool send() override { return isSent = true; }
    std::vector<QImage> pages;
    bool works = true, isSent = false;
  };
  // The installed function holds this object's address, so the former one must be back before the
  // object goes.
  ~FakePrinter() { askWhereToPrint.install(before); }

  std::shared_ptr<Job> job = std::make_shared<Job>();
  decltype(askWhereToPrint)::Body before =
      askWhereToPrint.install([this](Object*, const OnPrintConfirmed& confirmed) { confirmed(job); });
};

}  // namespace

TEST_F(PanelStates, PrintingGivesTheContentBackWhateverBecomesOfTheJob) {
  for (const bool works : {true, false}) {
    FakePrinter printer;
    printer.job->works = works;
    showThreePanels();
    find("D").setStyle("backgroundColor"_n, 0x336699);
    find("D").setStyle("backgroundAlpha"_n, 1);
    panelOf("D").print();
    wait(100);
    EXPECT_EQ(layout(), "H(ABC V(D E))");
    // A job whose page was refused is never sent.
    EXPECT_EQ(printer.job->isSent, works);
    EXPECT_EQ(PopUps::topmostModal() == nullptr, works) << "a failure is told";
    if (!works) press(KeyCode::Enter);
    ASSERT_EQ(printer.job->pages.size(), 1u);
    const QImage& page = printer.job->pages.front();
    // The page size is 200 by 300, so the picture must have the ratio 2 to 3.
    EXPECT_EQ(page.width() * 3, page.height() * 2);
    EXPECT_EQ(page.pixel(page.width() - 20, page.height() - 20), 0xFF336699);
  }
}

}  // namespace sarvik
