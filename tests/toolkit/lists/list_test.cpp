/*
 * Shows lists in a small view, works them by touch, keys and changes to their items, and checks
 * the selection, the scroll position and the rows made. The view holds five rows of 20, so a
 * position on the stage tells which item is hit. Changes to the items reach the list by
 * themselves, while scrolling and new rows are checked after a frame.
 */
#include "../stage_test.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/lists/list_item_renderer.h"
#include "toolkit/lists/list_view.h"
#include "toolkit/lists/tile_list.h"

namespace sarvik {
namespace {

Ref<ObservableList> rooms(int count, const QString& word = "Room") {
  std::vector<Value> items;
  for (int number = 0; number < count; ++number)
    items.push_back(Record::of({{"label"_n, word + ' ' + QString::number(number)}}));
  return make<ObservableList>(std::move(items));
}

class Lists : public StageTest {
 protected:
  // Of the 202x102 the rows get 200x100, which is why the last full row starts at y 80 and ends at
  // 100.
  template <class T = ListView>
  T* showList(const Value& items) {
    auto list = make<T>();
    list->setWidth(202);
    list->setHeight(102);
    list->setRowHeight(20);
    list->setDataProvider(items);
    return show(list);
  }
  // The cast is to a reference, so a cell with another kind of renderer throws and fails the test.
  static QString shownIn(const ListRow& row) {
    return dynamic_cast<ListItemRenderer&>(*row.cell(0)).textField().text();
  }
};

TEST_F(Lists, HaveRowsOnlyForWhatIsInView) {
  ListView* list = showList(rooms(100000));
  // Counted when the first rows exist: scrolling across 100000 items has to reuse them rather than
  // leave more objects behind.
  const size_t objects = Object::liveCount();
  list->scrollToIndex(99999);
  frame();
  EXPECT_LE(list->rows().size(), 6u);
  EXPECT_EQ(shownIn(*list->rows().back()), "Room 99999");
  EXPECT_EQ(list->rows().back()->y(), 80);
  EXPECT_LE(Object::liveCount(), objects);
}

TEST_F(Lists, AFingerSelectsByATapAndScrollsWithASwing) {
  ListView* list = showList(rooms(1000));
  QStringList heard;
  note(list, heard, {"change", "itemClick"});
  tap({50, 50});
  EXPECT_EQ(list->selectedIndex(), 2);
  touch(TouchPoint::State::Pressed, {50, 95});
  // Four moves, to 75, 55, 35 and 15, drag the content by 95 - 15 = 80, one for one. The clock
  // steps give the finger a speed, so the list coasts on after the release. The swing must add no
  // "change" or "itemClick" to those of the tap.
  for (double y = 75; y > 0; y -= 20) {
    clock.advance(16);
    touch(TouchPoint::State::Moved, {50, y});
  }
  touch(TouchPoint::State::Released, {50, 15});
  EXPECT_EQ(list->verticalScrollPosition(), 80);
  clock.advance(1500);
  EXPECT_GT(list->verticalScrollPosition(), 200);
  EXPECT_EQ(heard.join(' '), "change itemClick");
}

TEST_F(Lists, TheSelectionFollowsItsItemAndOutlastsARefill) {
  const Ref<ObservableList> items = rooms(50);
  ListView* list = showList(items);
  list->setSelectedIndex(20);
  // 390 / 20 = 19.5, so row 19 is the first in view, half cut off. That is the row expected at the
  // front after the refill.
  list->setVerticalScrollPosition(390);
  items->removeItemAt(0);
  EXPECT_EQ(list->selectedIndex(), 19);

  // No frame runs between emptying and filling, and the selection comes back at its index, 19,
  // with another item there. A new provider is treated alike. Removing the selected item itself is
  // different and leaves -1.
  items->removeAll();
  items->addAll(rooms(50, "Hall")->toArray());
  frame();
  EXPECT_EQ(list->itemToLabel(list->selectedItem()), "Hall 19");
  list->setDataProvider(rooms(50, "Shop"));
  frame();
  EXPECT_EQ(list->itemToLabel(list->selectedItem()), "Shop 19");
  EXPECT_EQ(list->verticalScrollPosition(), 390);
  EXPECT_EQ(shownIn(*list->rows().front()), "Shop 19");

  list->items().removeItemAt(19);
  EXPECT_EQ(list->selectedIndex(), -1);
}

TEST_F(Lists, ASelectionWaitsForTheItems) {
  ListView* list = showList(nullptr);
  // There is no item 3 yet; the index has to be remembered over a frame until the items arrive.
  list->setSelectedIndex(3);
  frame();
  list->setDataProvider(rooms(5));
  frame();
  EXPECT_EQ(list->itemToLabel(list->selectedItem()), "Room 3");
}

TEST_F(Lists, KeysMoveAndExtendTheSelection) {
  ListView* list = showList(rooms(50));
  list->setAllowMultipleSelection(true);
  tap({50, 30});
  // The tap selected row 1, and two steps with Shift stretch that to 1,2,3. End without Shift
  // leaves one item selected and scrolls to it; rowAt(49) finds a row because it is in view.
  pressKey(KeyCode::Down, {.shift = true});
  pressKey(KeyCode::Down, {.shift = true});
  EXPECT_EQ(list->selectedIndices()->toText(), "1,2,3");
  pressKey(KeyCode::End);
  EXPECT_EQ(list->selectedIndices()->toText(), "49");
  EXPECT_TRUE(list->rowAt(49));
}

TEST_F(Lists, RowsOfVariableHeightTakeThatOfTheirText) {
  const Ref<ObservableList> items = rooms(30);
  // This item is a plain text among records; it is its own label and too long for a single line of
  // 200.
  items->setItemAt(QString("A long text that has to wrap. ").repeated(2), 1);
  ListView* list = showList(items);
  list->setVariableRowHeight(true);
  list->setWordWrap(true);
  frame();
  EXPECT_GT(list->rowAt(1)->height(), list->rowAt(0)->height() + 10);
  EXPECT_EQ(list->rowAt(2)->y(), list->rowAt(1)->y() + list->rowAt(1)->height());
  // The rows above differ in height, yet the last one must end exactly at the bottom of the view.
  list->scrollToIndex(29);
  frame();
  EXPECT_EQ(list->rowAt(29)->y() + list->rowAt(29)->height(), 100);
}

TEST_F(Lists, AnEditWritesTheField) {
  ListView* list = showList(rooms(3));
  list->setEditable(true);
  tap({50, 30});
  ASSERT_TRUE(list->itemEditor());
  list->itemEditor()->setText("Lobby");
  pressKey(KeyCode::Enter);
  EXPECT_FALSE(list->itemEditor());
  EXPECT_EQ(shownIn(*list->rowAt(1)), "Lobby");
}

TEST_F(Lists, TilesFillRowsOrColumns) {
  TileList* tiles = showList<TileList>(rooms(12));
  // By rows there are four tiles of 50 across, so the tap hits row 1, column 2: 4 + 2 = 6. By
  // columns there are five tiles down, and the same spot is 2 * 5 + 1 = 11.
  tap({110, 30});
  EXPECT_EQ(tiles->selectedIndex(), 6);
  tiles->setDirection("vertical");
  frame();
  tap({110, 30});
  EXPECT_EQ(tiles->selectedIndex(), 11);
}

}  // namespace
}  // namespace sarvik
