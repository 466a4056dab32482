/*
 * Shows a table filled from a CSV file on the test host and checks what is read, what is written
 * back and when. Each test puts a file in place with showFile, changes the query or the sheet, and
 * compares the file on the host with the text expected. The waits matter: a wait of 0 lets the
 * next step overtake a load or a save that has not happened yet.
 */
#include "core/census.h"
#include "dashboards/queries/query_test.h"
#include "logged_notices.h"

namespace sarvik {
namespace {

struct CsvQuery : TableQueryTest {
  void showFile(const QByteArray& content, const QString& attributes = {}) {
    host.setFile("data/list.csv", content);
    // The default value holds a comma, so a new row is written back correctly only if its cell is
    // quoted.
    showQuery(R"(<datatypes:CsvTableQuery path="file:!data/list.csv" )" + attributes + R"(>
        <datatypes:defaultColumnValues><mx:ArrayCollection>
          <datatypes:DefaultColumnValue columnName="name" value="New, one"/>
        </mx:ArrayCollection></datatypes:defaultColumnValues></datatypes:CsvTableQuery>)");
    // The first load is over by now, so the tests count only the requests that follow.
    host.resetCounts();
  }
  QByteArray file() const { return host.file("data/list.csv"); }
  bool isSaved() const { return read(queryPath + ".saved").toBoolean(); }
  int uploads() const { return int(std::ranges::count(host.log(), "POST", &host::Request::method)); }
};

TEST_F(CsvQuery, OddFilesAreReadAndWrittenBackWithAllTheirCells) {
  // The byte order mark is a literal of its own, because the "1" after it would otherwise be read
  // as a further hex digit.
  showFile(
      "\xEF\xBB\xBF"
      "1st,a b,,row,x,x\r\n\" é\",\"say \"\"hi\"\"\",3,4,5,6,,\n\nshort");
  // "row" is the sheet's own column, so the file's becomes row_1. The empty third heading is named
  // v2, counted from 0, and the two x are numbered.
  EXPECT_EQ(columns(), "row,_1st,a_b,v2,row_1,x_1,x_2");
  EXPECT_FALSE(sheet().readOnly());
  set("save", true);
  EXPECT_TRUE(isSaved());
  // Surplus empty cells are dropped, while the blank line and the short one are filled up to six
  // cells.
  EXPECT_EQ(file(), "_1st,a_b,v2,row_1,x_1,x_2\n\" é\",\"say \"\"hi\"\"\",3,4,5,6\n,,,,,\nshort,,,,,\n");
}

TEST_F(CsvQuery, LeavesNoTimerRunningWhenItGoes) {
  const auto timersAfter = [this](const QString& attributes) {
    showFile("name\nA\n", attributes);
    clear();
    wait(70'000);
    // Other calls may be pending anyway, so the count with a polling interval is compared with the
    // count without one.
    return census::pendingCalls();
  };
  const size_t usual = timersAfter(R"(interval="0")");
  EXPECT_EQ(timersAfter(R"(interval="900")"), usual);
}

TEST_F(CsvQuery, EditsAreSavedOnceAndBeforeAnyReload) {
  showFile("name,power\nA,1\nB,2\n", R"(saveOnChange="true")");
  const auto twice = make<KvTableColumn>("twice", KvTableColumn::Type::Formula);
  sheet().columns()->addItem(twice);
  twice->setScript("power * 2");
  set("update", true);
  EXPECT_EQ(uploads(), 0) << "neither a load nor a formula is an edit";
  // Five edits, each 500 ms after the last, must end in a single upload that holds the last value,
  // 7. The formula column is not written.
  for (int power = 3; power < 8; ++power) {
    sheet().setCell(0, "power", power);
    wait(500);
  }
  wait(1000);
  EXPECT_EQ(uploads(), 1);
  EXPECT_EQ(file(), "name,power\nA,7\nB,2\n");

  set("addRow", true, 0);
  set("update", true);
  EXPECT_EQ(cells("name"), "A,B,New, one") << "a reload while the save waits";
  set("update", true, 0);
  set("rowIndexToRemove", 1, 0);
  set("removeRow", true);
  EXPECT_EQ(file(), "name,power\nA,7\n\"New, one\",\n") << "an edit while a load runs";
  set("clearRows", true, 0);
  clear();
  wait(1000);
  // Leaving must write the waiting edit instead of dropping it.
  EXPECT_EQ(file(), "name,power\n") << "an edit just before the dashboard is left";
}

TEST_F(CsvQuery, AFailedReadKeepsTheSheetAndNeverReachesTheFile) {
  showFile("name\nA\n", R"(saveOnChange="true")");
  // An answer may also arrive whole and still be no table: empty, or with a quote that is never
  // closed.
  const Trouble troubles[] = {{.kind = Trouble::Kind::Cut},
                              {.kind = Trouble::Kind::Status},
                              {.kind = Trouble::Kind::Content},
                              {.kind = Trouble::Kind::Content, .content = ""},
                              {.kind = Trouble::Kind::Content, .content = "name\n\"open\nB\n"}};
  for (const Trouble& trouble : troubles) {
    host.setTrouble(trouble);
    set("update", true);
    host.clearTrouble();
    EXPECT_EQ(cells("name"), "A");
    EXPECT_FALSE(isSaved());
    set("addRow", true);
    set("save", true);
    // The host works again, but the sheet does not stem from a complete read, so even a save on
    // request must not replace the file.
    EXPECT_EQ(file(), "name\nA\n");
    set("update", true);
    // A good read makes the sheet writable again. It also drops the added row, since the next
    // round expects only "A".
    EXPECT_TRUE(isSaved());
  }
  host.setTrouble({.kind = Trouble::Kind::Status});
  set("save", true);
  EXPECT_FALSE(isSaved());
}

TEST_F(CsvQuery, WhatWasNotReadExactlyIsShownButNotWrittenBackAndTheUserHearsOfIt) {
  // A byte that is not UTF-8, quotes inside unquoted cells, and a row longer than the header. The
  // letter C is written as \x43 because it would otherwise count as a hex digit of the byte
  // before.
  for (const char* content :
       {"name,unit\nA,\xB0\x43\n", "name,size\nA,12\" pipe\nB,6\" pipe\n", "name\nA,without a header\n"}) {
    showFile(content, R"(saveOnChange="true")");
    EXPECT_EQ(cells("name"), "A");
    // Made after the load, so it counts only notices that come from then on.
    struct : LoggedNotices {
      void notify(const QString&, const QString&, Kind, double) override { ++count; }
      int count = 0;
    } heard;
    set("addRow", true);
    EXPECT_EQ(file(), content);
    EXPECT_FALSE(isSaved());
    EXPECT_EQ(heard.count, 1);
  }
}

TEST_F(CsvQuery, RowsReachAnotherFileOnlyOnRequest) {
  showFile("name\nA\n", R"(saveOnChange="true")");
  sheet().setCell(0, "name", "B");
  set("path", "file:!data/copy.csv", 0);
  set("addRow", true);
  // The edit made before the path changed still goes to the old file; the row added afterwards
  // does not.
  EXPECT_EQ(file(), "name\nB\n");
  EXPECT_TRUE(host.file("data/copy.csv").isNull());
  set("save", true);
  EXPECT_EQ(host.file("data/copy.csv"), "name\nB\n\"New, one\"\n");
}

}  // namespace
}  // namespace sarvik
