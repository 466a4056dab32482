/*
 * Drives a data grid by taps and drags and compares the texts of its header and rows with one
 * expected line. Rows come from readings, the fixture shows them in a grid of fixed size, and
 * shown runs a frame before it reads the cells, so changes are laid out first. Positions in the
 * tests follow from that size: with two columns each is 150 wide, the header lies at y 1 to 21 and
 * the first row at 21 to 41.
 */
#include "../stage_test.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/grid/data_grid_item_renderer.h"
#include "toolkit/grid/kv_skined_data_grid.h"

namespace sarvik {
namespace {

// The room name is made from the length before the row is added, so rows are called R0, R1 and so
// on in the order given. This tells them apart after sorting.
Ref<ObservableList> readings(std::initializer_list<Value> values) {
  auto rows = make<ObservableList>();
  for (const Value& value : values)
    rows->addItem(Record::of({{"room"_n, "R" + QString::number(rows->length())}, {"value"_n, value}}));
  return rows;
}

// Inside its border it is 300 wide; the header and each row are 20 high.
class Grids : public StageTest {
 protected:
  Grids() {
    grid->setWidth(302);
    grid->setHeight(202);
    grid->setRowHeight(20);
    grid->setHeaderHeight(20);
    show(grid);
  }
  // Walks over all columns and skips those without a text cell, since the cast gives null for a
  // missing one.
  static QString textsOf(const ListRow& row) {
    QStringList texts;
    for (int column = 0; column < row.cellCount(); ++column)
      if (auto* cell = dynamic_cast<DataGridItemRenderer*>(row.cell(column)))
        texts += cell->textField().text();
    return texts.join(' ');
  }
  QString shown() {
    frame();
    QStringList lines{textsOf(*grid->header())};
    for (const Ref<ListRow>& row : grid->rows()) lines += textsOf(*row);
    return lines.join(", ");
  }
  void drag(QPointF from, QPointF to) {
    touch(TouchPoint::State::Pressed, from);
    touch(TouchPoint::State::Moved, (from + to) / 2);
    touch(TouchPoint::State::Moved, to);
    clock.advance(100);
    touch(TouchPoint::State::Released, to);
    frame();
  }

  Ref<KvSkinedDataGrid> grid = make<KvSkinedDataGrid>();
};

// Number texts sort by value, so "9" comes before "10", and the selection moves with its row from
// index 0 to 1. The second tap turns the order round, and the refilled rows take it on, with R0
// ahead of R5 at the equal value 2.
TEST_F(Grids, AHeaderSortsAndTheSortOutlastsARefill) {
  grid->setDataProvider(readings({"10", "9", "100"}));
  EXPECT_EQ(shown(), "room value, R0 10, R1 9, R2 100");
  grid->setSelectedIndex(0);
  tap({200, 10});
  EXPECT_EQ(shown(), "room value, R1 9, R0 10, R2 100");
  EXPECT_EQ(grid->selectedIndex(), 1);
  tap({200, 10});
  grid->setDataProvider(readings({2, "", 30, -1, nullptr, 2}));
  EXPECT_EQ(shown(), "room value, R4 , R1 , R2 30, R0 2, R5 2, R3 -1") << "an empty cell is no 0";

  grid->addEventListener("headerRelease"_n, Listener(grid, [](Event& event) { event.preventDefault(); }));
  tap({50, 10});
  EXPECT_EQ(grid->sortedColumn(), grid->columnList()[1]);
}

TEST_F(Grids, HeadersAreDraggedToAnotherPlaceAndWidth) {
  grid->setDataProvider(readings({2, 1}));
  frame();
  QStringList heard;
  note(grid, heard, {"headerShift", "headerRelease"});
  drag({200, 10}, {40, 10});
  EXPECT_EQ(shown(), "value room, 2 R0, 1 R1");
  // The border between the columns is at 1 + 150 = 151, and 60 to the right makes the first one
  // 210 wide. Neither drag may end as a headerRelease.
  drag({151, 10}, {211, 10});
  EXPECT_EQ(grid->columnList()[0]->width(), 210);
  EXPECT_EQ(heard, QStringList{"headerShift"});
}

TEST_F(Grids, LockedColumnsStayAndOnlyThoseInViewHaveCells) {
  GridColumns columns;
  auto row = make<List>();
  for (int index = 0; index < 500; ++index) {
    columns.push_back(make<DataGridColumn>(QString::number(index)));
    row->add(index * 2);
  }
  grid->setHorizontalScrollPolicy("auto");
  grid->setLockedColumnCount(1);
  grid->setColumns(listOf(columns));
  grid->setDataProvider(make<List>(std::vector<Value>{row}));
  // With columns 100 wide, column 42 starts at 1 + 4200 - 4050 = 151. Column 40 would end at 51,
  // wholly behind the locked one, and column 44 would start at 351, outside the grid.
  grid->setHorizontalScrollPosition(4050);
  EXPECT_EQ(shown(), "0 41 42 43, 0 82 84 86");
  EXPECT_EQ(grid->rows()[0]->cell(42)->localToGlobal({}).x(), 151);
  EXPECT_EQ(grid->header()->cell(42)->localToGlobal({}).x(), 151);
}

TEST_F(Grids, ADoublePressEditsWhereASingleOneMustNot) {
  const Ref<ObservableList> rows = readings({5});
  grid->setDataProvider(rows);
  grid->setEditable(true);
  grid->setDoubleClickToEditEnable(true);
  frame();
  tap({200, 30});
  EXPECT_EQ(grid->selectedIndex(), 0);
  EXPECT_FALSE(grid->itemEditor());
  tap({200, 30});
  ASSERT_TRUE(grid->itemEditor());
  grid->itemEditor()->setText("7.5");
  grid->endEdit(true);
  // The editor was given text, but the record is compared with a number.
  EXPECT_TRUE(same(rows->getItemAt(0).object()->get("value"_n), Value(7.5)));
  EXPECT_EQ(shown(), "room value, R0 7.5");
}

}  // namespace
}  // namespace sarvik
