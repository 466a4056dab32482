/*
 * Checks which rows a tree shows as branches open, close and change their data, also while rows
 * are still sliding. The fixture holds a small plant with nested chillers beside a plain leaf, and
 * shown writes the visible rows with one '>' for each level below the top. Taps and keys start a
 * slide that runs on the test's clock, so a test either advances it to the end or looks at the
 * rows halfway. The children lists are shared with the records, which lets a test change them
 * behind the tree's back.
 */
#include "toolkit/tree/tree.h"

#include <QRandomGenerator>

#include "../stage_test.h"
#include "core/xml.h"
#include "toolkit/input/keyboard.h"
#include "toolkit/tree/loading_icon.h"
#include "toolkit/tree/tree_item_renderer.h"

namespace sarvik {
namespace {

Ref<Record> branch(const char* label, std::vector<Value> children) {
  return Record::of({{"label"_n, label}, {"children"_n, make<ObservableList>(std::move(children))}});
}

class Trees : public StageTest {
 protected:
  Trees() {
    tree->setWidth(200);
    tree->setHeight(200);
    tree->setRowHeight(20);
    tree->setDataProvider(make<List>(std::vector<Value>{plant, "Lobby"}));
    show(tree);
  }
  QString shown() {
    frame();
    QStringList lines;
    for (const Ref<ListRow>& row : tree->rows())
      lines += QString(tree->depthOf(row->index()) - 1, u'>') +
               dynamic_cast<TreeItemRenderer&>(*row->cell(0)).textField().text();
    return lines.join(' ');
  }

  // The order of these fields matters: chillers must exist before plant takes it in as a child.
  Ref<Record> chillers = branch("Chillers", {"One"});
  Ref<Record> plant = branch("Plant", {chillers, "Boiler"});
  Ref<Tree> tree = make<Tree>();
};

TEST_F(Trees, TheDisclosureIconOpensWithoutSelecting) {
  QStringList heard;
  note(tree, heard, {"itemOpening", "itemOpen", "itemClose", "change"});
  // This point is on the icon of the first row. Opening must not send a change event, and the
  // second tap sends itemOpening too, though it would close the branch.
  tap({10, 10});
  clock.advance(300);
  EXPECT_EQ(shown(), "Plant >Chillers >Boiler Lobby");
  EXPECT_EQ(tree->getParentItem(chillers).object(), plant);
  tree->addEventListener("itemOpening"_n, Listener(tree, [](Event& event) { event.preventDefault(); }));
  tap({10, 10});
  EXPECT_TRUE(tree->isItemOpen(plant));
  EXPECT_EQ(heard.join(' '), "itemOpening itemOpen itemOpening");
}

TEST_F(Trees, ChildrenThatComeLaterAreShownAndTheSelectionStays) {
  tree->expandChildrenOf(plant, true);
  tree->setSelectedItem("Boiler");
  const Ref<ObservableList> units = chillers->get("children"_n).as<ObservableList>();
  // The inner Plant is shown as a row but not unfolded, although the same record is open further
  // up. Unfolding it would never end.
  units->addItem(plant);  // a ring
  EXPECT_EQ(shown(), "Plant >Chillers >>One >>Plant >Boiler Lobby");
  EXPECT_EQ(tree->selectedIndex(), 4);
  units->removeAll();
  tree->expandItem(plant, false);
  // Boiler was selected at index 4, and once its parent is closed it has no row, so the selection
  // becomes -1.
  EXPECT_EQ(shown(), "Plant Lobby");
  EXPECT_EQ(tree->selectedIndex(), -1);
}

TEST_F(Trees, KeysGoInAndOutOfElementsUnderAHiddenRoot) {
  tree->setShowRoot(false);
  tree->setLabelField("@label");
  tree->setDataProvider(Xml::parse(QStringLiteral(R"(<r><a label="A"><b label="B"/></a></r>)")));
  frame();
  tap({100, 10});
  // The first Right opens A and the second steps into its child. Left goes the same way back:
  // first to the parent, then it closes it.
  for (const int key : {KeyCode::Right, KeyCode::Right}) Keyboard(Stage::instance()).handle({.code = key});
  EXPECT_EQ(shown(), "A >B");
  EXPECT_EQ(tree->selectedIndex(), 1);
  for (const int key : {KeyCode::Left, KeyCode::Left}) Keyboard(Stage::instance()).handle({.code = key});
  clock.advance(300);
  EXPECT_EQ(shown(), "A");
}

TEST_F(Trees, RowsSlideAndTakeNoSecondPressMeanwhile) {
  const auto lobbyTop = [this] { return tree->rows().back()->y(); };
  // The first round opens the branch, which takes Lobby from 20 to 60, and the second closes it
  // again. If the tap in the middle counted, the slide would end at the other place.
  for (const double end : {60, 20}) {
    tap({10, 10});
    clock.advance(60);
    EXPECT_EQ(shown(), "Plant >Chillers >Boiler Lobby");
    EXPECT_GT(lobbyTop(), 20);
    EXPECT_LT(lobbyTop(), 60);
    EXPECT_LT(tree->rowAt(2)->alpha(), 1);
    tap({10, 10});
    clock.advance(500);
    EXPECT_EQ(lobbyTop(), end);
    // Row 1 is Chillers after opening and Lobby after closing. Neither may stay faint from the
    // slide.
    EXPECT_EQ(tree->rowAt(1)->alpha(), 1);
  }
  EXPECT_EQ(shown(), "Plant Lobby");
}

// A second tree that is given the same data afterwards tells what must be shown.
TEST_F(Trees, DataMayChangeInTheMiddleOfASlide) {
  const auto top = make<ObservableList>(std::vector<Value>{plant, "Lobby"});
  const std::vector<Ref<ObservableList>> lists{top, plant->get("children"_n).as<ObservableList>(),
                                               chillers->get("children"_n).as<ObservableList>()};
  const auto rowsOf = [](const Tree& one) {
    QStringList lines;
    for (int row = 0; row < one.itemCount(); ++row)
      lines += QString::number(one.depthOf(row)) + one.itemToLabel(one.itemAt(row));
    return lines.join(' ').toStdString();
  };
  // The fixed seed makes each run take the same steps, so a round number in a failure can be found
  // again.
  QRandomGenerator random(1);
  for (int round = 0; round < 100; ++round) {
    tree->setVariableRowHeight(round % 2);
    tree->setDataProvider(top);
    // Earlier rounds may have removed these two, and the toggle below needs them in the data.
    if (top->getItemIndex(plant) < 0) top->addItem(plant);
    if (lists[1]->getItemIndex(chillers) < 0) lists[1]->addItem(chillers);
    tree->toggleByUser(random.bounded(3) ? chillers : plant);
    for (int step = 0; step < 4; ++step) {
      clock.advance(random.bounded(60));
      ObservableList& list = *lists[random.bounded(3)];
      // Of 20 equal chances 11 insert, 4 remove, and one each clears the list, takes the data
      // away, scrolls to the end, sorts or drops the sort.
      const int what = random.bounded(20);
      if (what < 11) list.addItemAt(QString::number(random.generate()), random.bounded(list.length() + 1));
      if (what >= 11 && what < 15 && list.length() > 0) list.removeItemAt(random.bounded(list.length()));
      if (what == 15) list.removeAll();
      if (what == 16) tree->setDataProvider(nullptr);
      if (what == 17) tree->scrollToIndex(tree->itemCount() - 1);
      if (what < 18) continue;
      list.setSort(what == 18 ? std::vector{SortField{.descending = round % 3 == 0}}
                              : std::vector<SortField>());
      list.refresh();
    }
    clock.advance(300);
    const auto fresh = make<Tree>();
    // Open branches are copied before the data is given. If the data was taken away last, both
    // trees are compared without rows.
    for (const Ref<Record>& item : {plant, chillers}) fresh->expandItem(item, tree->isItemOpen(item));
    fresh->setDataProvider(tree->dataProvider());
    ASSERT_EQ(rowsOf(*tree), rowsOf(*fresh)) << round;
    for (const Ref<ListRow>& row : tree->rows()) ASSERT_TRUE(row->visible() && row->alpha() == 1) << round;
  }
}

TEST_F(Trees, SingleChangesLeaveTheOtherRowsAlone) {
  tree->expandChildrenOf(plant, true);
  // Kept to see that the tree goes on with the same list of rows instead of building a new one for
  // each change.
  const ObservableList* rows = &tree->items();
  const Ref<ObservableList> parts = plant->get("children"_n).as<ObservableList>();
  const Ref<ObservableList> units = chillers->get("children"_n).as<ObservableList>();
  tree->setSelectedItem("Boiler");
  parts->addItemAt("Pump", 1);
  parts->addItemAt("Tank", 0);
  units->addItem("Two");
  units->removeItemAt(0);
  parts->addItem(Tree::makePlaceholder());
  EXPECT_EQ(shown(), "Plant >Tank >Chillers >>Two >Pump >Boiler >loading... Lobby");
  EXPECT_EQ(&tree->items(), rows);
  // Boiler began at index 3. Tank and Pump push it to 5, while Two only takes the place of One.
  EXPECT_EQ(tree->selectedIndex(), 5);
  EXPECT_EQ(tree->getParentItem("Two").object(), chillers);
  EXPECT_EQ(tree->itemToIcon(tree->itemAt(6)).classInfo(), &LoadingIcon::staticClass());
  // Two has to go along with its parent.
  parts->removeItem(chillers);
  EXPECT_EQ(shown(), "Plant >Tank >Pump >Boiler >loading... Lobby");
}

}  // namespace
}  // namespace sarvik
