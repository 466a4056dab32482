/*
 * Feeds a table into the paging widget and checks which rows it gives out as the page, the page
 * size and the sheet change. Inputs and outputs are records, and the outputs follow a little
 * later, so each look at them comes after a wait. The last test uses the same paging in the plant
 * drawing, before and after saving.
 */
#include "dashboards/media/media_test.h"
#include "sheets/model/table_data.h"

namespace sarvik {
namespace {

class Paging : public MediaTest {
 protected:
  static QString columnOf(const Value& table, Name column) {
    QStringList cells;
    for (const Value& row : table.as<KvTableData>()->sheet(0)->rows()->toArray())
      cells << row.object()->get(column).toText();
    return cells.join(u' ');
  }
  void giveRows(int count) {
    const auto rows = make<List>();
    // Each cell holds the index of its row, so the text of a page tells exactly which rows it has.
    for (int row = 0; row < count; ++row) rows->add(Record::of({{"n"_n, row}}));
    const auto table = make<KvTableData>();
    table->setColumns(make<List>(std::vector<Value>{make<KvTableColumn>("n", KvTableColumn::Type::Number)}));
    table->setRows(rows);
    record("inputTable").setValue(table);
  }
  QString page() {
    wait(100);
    return record("pageNumber").value().toText() + " of " + record("totalPages").value().toText() + ": " +
           columnOf(record("outputTable").value(), "n"_n);
  }
};

TEST_F(Paging, TurnsWithinItsPagesAndTakesAnyNumber) {
  showWidget("page", recordMarkup("rowNumber", "2"));
  giveRows(5);
  EXPECT_EQ(page(), "0 of 3: 0 1");
  // Each step starts from the state the one before has left. Five rows by two make three pages,
  // the last with row 4 alone. With four rows a page only two pages remain, but the page number
  // stays 2 and the output is empty until prevPageTrg leads back to 1. An unset size gives no
  // pages, a huge one a single page.
  const std::tuple<const char*, Value, const char*> steps[] = {{"prevPageTrg", true, "0 of 3: 0 1"},
                                                               {"nextPageTrg", true, "1 of 3: 2 3"},
                                                               {"lastPageTrg", true, "2 of 3: 4"},
                                                               {"nextPageTrg", true, "2 of 3: 4"},
                                                               {"rowNumber", 4, "2 of 2: "},
                                                               {"prevPageTrg", true, "1 of 2: 4"},
                                                               {"pageNumber", -1e300, "-1e+300 of 2: "},
                                                               {"firstPageTrg", true, "0 of 2: 0 1 2 3"},
                                                               {"rowNumber", unset, "0 of 0: "},
                                                               {"rowNumber", 1e300, "0 of 1: 0 1 2 3 4"}};
  for (const auto& [property, value, expected] : steps) {
    record(property).setValue(value);
    EXPECT_EQ(page(), expected) << property;
  }

  int updates = 0;
  media().addEventListener("onUpdate"_n, Listener(nullptr, [&](Event&) { ++updates; }));
  // The first missing sheet empties the output and counts as one update; the second finds it empty
  // already and adds none.
  for (double missing : {0.5, 1.0}) {
    record("sheetId").setValue(missing);
    wait(100);
    EXPECT_EQ(record("totalRows").value().toInt(), 0);
    EXPECT_EQ(updates, 1) << "an output that stays empty is no news";
  }
  record("sheetId").setValue(0);
  record("rowNumber").setValue(3);
  wait(100);
  EXPECT_EQ(updates, 2) << "the writes of one frame make one update";
}

TEST_F(Paging, LeadsThroughTheLinksOfThePlantDrawingAlsoAfterSaving) {
  open("file:!kvml/chilled-water.kvml");
  // The second round starts from the page saved in the first and turns once more, hence the other
  // links.
  for (const char* links : {"Docked panels Chillers Trends", "Meters Cost of power"}) {
    wait(500);
    EXPECT_EQ(read("linkCountLabel.text").toText(), "8");
    EXPECT_EQ(find("more").alpha(), 1);
    tap("laterLinks");
    wait(100);
    EXPECT_LT(find("more").alpha(), 1) << "the widget's event fades them in";
    EXPECT_TRUE(find("earlierLinks").enabled());
    show(save());
    wait(100);
    EXPECT_EQ(columnOf(read("shownLinks.value"), "title"_n), links);
  }
}

}  // namespace
}  // namespace sarvik
