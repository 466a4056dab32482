/*
 * Checks how two kinds of history table turn several time series into rows by time, with one
 * column for each series. The series are built in memory with predictable samples, so a whole
 * screen of text can be compared line by line. Selection, dragged headers, paging and changes to
 * the data provider are tried on a table that is already showing. The last two tests go through a
 * stored document and through the wrapper's binding instead.
 */
#include "canvas/wrapper/component_container.h"
#include "grid_test.h"
#include "live/values/time_value_pair.h"
#include "runtime/texts/globalization.h"
#include "tables/histories/kv_history_table.h"
#include "tables/histories/kv_history_table2.h"

namespace sarvik {
namespace {

// The base is a multiple of 60,000 ms, so whole numbers fall on full minutes: minute(5) is
// 1,700,000,340,000.
Date minute(double number) {
  return {1'700'000'040'000 + number * 60'000};
}

QString timeText(double number) {
  return SarvikGlobalization::formatDateTimeShort(minute(number));
}

// A series that asks nobody: each sample is the node's name and its place in the list.
Ref<SarvikValueSeries> historyOf(const QString& node, const std::vector<double>& minutes) {
  const auto series = make<SarvikValueSeries>();
  series->setEnabled(false);
  const auto definition = make<SarvikDataDefinition>();
  definition->setNavOrd("slot:/" + node);
  definition->setName("P.1");
  series->setDataDefinition(definition);
  series->setDisplayName(node);
  // The length is read before the sample is added, so node A gets A0, A1, A2 and so on.
  for (const double each : minutes)
    series->series()->addItem(make<SarvikTimeValuePair>(
        minute(each), minute(each), node + QString::number(series->series()->length()), series));
  return series;
}

class HistoryTables : public GridTest {
 protected:
  // The provider is set only after the document is shown, so the table has to build its columns
  // from a change at run time.
  template <class Table>
  Table& showTable(std::vector<Value> series, const QString& attributes = {}) {
    showPlaced("<components:" + Table::staticClass().shortName() +
               R"( id="table" width="100%" height="100%" )" + attributes + "/>");
    auto& table = find<Table>("table");
    table.set("dataProvider"_n, make<ObservableList>(std::move(series)));
    frame();
    return table;
  }
  void dragHeader(const DataGrid& grid, int from, int to) {
    drag(centerOf(*grid.header()->cell(from)), centerOf(*grid.header()->cell(to)));
  }
};

// The third series has the same node and point as the first and must still get its own column. Of
// A's two samples at minute 5, the first, A1, is shown and there is no second row. The sample of
// the third series that has no time gets no row either.
TEST_F(HistoryTables, MergeByTimeAndKeepTwoHistoriesOfOnePointApart) {
  const Ref<SarvikValueSeries> again = historyOf("A", {10, unset});
  again->setDisplayName("A again");
  const auto& table = showTable<KvHistoryTable>({historyOf("A", {0, 5, 5}), historyOf("B", {5, 10}), again});
  EXPECT_EQ(linesOf(table), (QStringList{"Date|A|B|A again", timeText(0) + "|A0||", timeText(5) + "|A1|B0|",
                                         timeText(10) + "||B1|A0"}));

  again->series()->addItem(make<SarvikTimeValuePair>(minute(11), minute(11), "new", again));
  // Without a display name the header is made up of the node and the definition's name, here A and
  // P.1.
  again->setDisplayName("");
  EXPECT_EQ(linesOf(table).first(), "Date|A|B|A-P.1");
  EXPECT_EQ(linesOf(table).last(), timeText(11) + "|||new");

  const Ref<SarvikValueSeries> ofTable = historyOf("A", {0});
  ofTable->setDataDefinition(nullptr);
  EXPECT_EQ(linesOf(showTable<KvHistoryTable>({ofTable})).last(), timeText(0) + "|A0") << "without any name";
}

// Both calls share one series, so the second table starts with minutes 1, 2, 3. In the first table
// index 1 is minute 1, which stays selected when minute 0 goes. In the second, index 1 is minute
// 2, which stays selected when minute 1 goes.
TEST_F(HistoryTables, TheSelectionStaysAtItsTimeWhileSamplesComeAndGo) {
  const Ref<SarvikValueSeries> series = historyOf("A", {0, 1, 2, 3});
  const auto selectedAfterOneHasGone = [&](DataGrid& grid) {
    grid.setSelectedIndex(1);
    series->series()->removeItemAt(0);
    frame();
    frame();
    return labelOf(grid.selectedItem(), "formattedTimestamp");
  };
  EXPECT_EQ(selectedAfterOneHasGone(showTable<KvHistoryTable>({series})), timeText(1));
  EXPECT_EQ(selectedAfterOneHasGone(*showTable<KvHistoryTable2>({series}).dataGrid()), timeText(2));
}

TEST_F(HistoryTables, ADraggedHeaderMovesItsSeriesButNotBeforeTheTime) {
  const auto& table = showTable<KvHistoryTable>({historyOf("A", {0}), historyOf("B", {0})});
  // A drop on the time column changes nothing, while the next drag, onto the first series, swaps
  // the two.
  dragHeader(table, 2, 0);
  EXPECT_EQ(linesOf(table), (QStringList{"Date|A|B", timeText(0) + "|A0|B0"}));
  dragHeader(table, 2, 1);
  EXPECT_EQ(linesOf(table), (QStringList{"Date|B|A", timeText(0) + "|B0|A0"}));
}

TEST_F(HistoryTables, PagesInBothDirections) {
  std::vector<Value> series;
  for (const char* node : {"A", "B", "C", "D", "E"}) series.push_back(historyOf(node, {0, 1, 2, 3, 4, 5, 6}));
  auto& table = showTable<KvHistoryTable2>(series, R"(visibleNumberOfColumns="2" visibleNumberOfRows="5")");
  const DataGrid& grid = *table.dataGrid();
  // Five series at two a page make three pages, and seven rows at five a page make two.
  EXPECT_EQ(std::pair(table.columnsNumPages(), table.rowsNumPages()), std::pair(3, 2));
  // The field name joins the node's ord and the definition's name, with the dot replaced: slot:/E
  // and P.1 give slot:/EP_1.
  EXPECT_EQ(table.getColumnByDataProvider(series[4].as<SarvikValueSeries>())->dataField(), "slot:/EP_1");

  // The middle of the horizontal slider is page 2 of 3, with C and D. The lower end of the
  // vertical one is the last page, which holds just minutes 5 and 6.
  tap(centerOf(*table.hSlider()));
  tap(table.vSlider()->localToGlobal({20, table.vSlider()->height() - 10}));
  EXPECT_EQ(linesOf(grid), (QStringList{"Date|C|D", timeText(5) + "|C5|D5", timeText(6) + "|C6|D6"}));
  EXPECT_EQ(table.hSliderLabel()->text(), "Columns (3-4)");
  EXPECT_EQ(table.vSliderLabel()->text(), timeText(5) + " - " + timeText(6));

  dragHeader(grid, 2, 1);
  EXPECT_EQ(linesOf(grid)[1], timeText(5) + "|D5|C5");
  // The drag also reorders the provider itself. Header 1 on this page stands for index 2, where D
  // now lies.
  EXPECT_TRUE(same(table.dataProvider()->getItemAt(2), series[3]));

  table.dataProvider()->setItemAt(historyOf("F", {6}), 3);
  EXPECT_EQ(linesOf(grid), (QStringList{"Date|D|F", timeText(5) + "|D5|", timeText(6) + "|D6|F0"}));
  table.setVisibleNumberOfColumns(5);
  EXPECT_EQ(linesOf(grid)[0], "Date|A|B|D|F");
  table.setDataProvider(nullptr);
  EXPECT_EQ(linesOf(grid), QStringList{"Date"});
  // An empty page counts from 1 to 0.
  EXPECT_EQ(table.hSliderLabel()->text(), "Columns (1-0)");
}

TEST_F(HistoryTables, TheSampleShowsAWeekAndSurvivesSaving) {
  open("file:!kvml/log.kvml");
  for (const char* round : {"as written", "saved and read again"}) {
    SCOPED_TRACE(round);
    // Looked up again in each round, because the document is shown anew at the end of the loop.
    const auto& table = find<KvHistoryTable2>("log");
    ASSERT_TRUE(waitUntil([&] { return table.rowsNumPages() >= 7; }));
    const QStringList lines = linesOf(*table.dataGrid());
    EXPECT_EQ(lines[0], "Date|Outdoor air|Supply air|Return air|Fan speed");
    EXPECT_EQ(lines[1].count("°C"), 3);
    EXPECT_EQ(table.dataGrid()->rowHeight(), 44);
    const QString markup = save();
    EXPECT_LT(markup.size(), 15'000) << "rows are not stored";
    show(markup);
  }
}

TEST_F(HistoryTables, TheBinderAddsAndRemovesColumns) {
  showPlaced(R"(<components:KvHistoryTable2 id="table" width="100%" height="100%"/>)");
  auto& wrapper = find<SarvikComponentContainer>("wrapper");
  // Kept in a variable because the same series is needed for the removal and for the check after
  // it.
  const Ref<SarvikValueSeries> first = historyOf("A", {});
  wrapper.addSarvikValueBinding(first);
  wrapper.addSarvikValueBinding(historyOf("B", {}));
  EXPECT_EQ(linesOf(find<DataGrid>("table.dataGrid")), QStringList{"Date|A-P.1|B-P.1"});
  wrapper.removeDataSeries(first);
  EXPECT_EQ(linesOf(find<DataGrid>("table.dataGrid")), QStringList{"Date|B-P.1"});
  EXPECT_FALSE(first->enabled());
}

}  // namespace
}  // namespace sarvik
