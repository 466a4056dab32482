/*
 * Checks how tables gather changes, compute columns, store and copy their content, poll queries
 * and feed a chart series. Tables are built from short texts, changed, and then given time through
 * a manual clock, since changes are announced and columns computed in frames and not at once. The
 * fixture writes each "changed" event as a line of text, and settle advances the clock and hands
 * over the lines heard since its last call. The series tests stand apart from the fixture and make
 * their own clock and table.
 */
#include <gtest/gtest.h>

#include "core/clock.h"
#include "core/frames.h"
#include "live/values/time_value_pair.h"
#include "sheets/model/table_data.h"
#include "sheets/values/table_value_series.h"

namespace sarvik {
namespace {

using Type = KvTableColumn::Type;

// Rows are given as "a,b;c,d".
Ref<KvTableData> tableOf(const QStringList& columns, const QString& rows) {
  // Cells are stored as text, which is why A + A on "7" gives "77" in a later test. A field that a
  // row lacks becomes empty text, and a semicolon at the end adds no row.
  std::vector<Value> records;
  for (const QString& line : rows.split(u';', Qt::SkipEmptyParts)) {
    const auto record = make<Record>();
    for (int i = 0; i < columns.size(); ++i) record->set(columns[i], line.section(u',', i, i));
    records.emplace_back(record);
  }
  const auto table = make<KvTableData>();
  table->addBlankSheet()->assign(make<List>(records), KvTableColumn::listOf(columns));
  return table;
}

QString cells(const KvTableSheet& sheet, Name column) {
  QStringList texts;
  for (const Value& row : sheet.rows()->toArray()) texts += row.object()->get(column).toText();
  return texts.join(u',');
}

QString names(const ObservableList& columns) {
  return columns.toText().remove("Column: ");
}

// The column joins the sheet before it gets its script. The pointer returned does not own the
// column; the sheet's list keeps it alive.
KvTableColumn* addFormula(KvTableSheet& sheet, const QString& name, const QString& script) {
  const auto column = make<KvTableColumn>(name, Type::Formula);
  sheet.columns()->addItem(column);
  column->setScript(script);
  return column;
}

KvTableColumn* addBinding(KvTableSheet& sheet, const QString& name, KvTableData* source,
                          const QString& from) {
  const auto column = make<KvTableColumn>(name, Type::Binding);
  sheet.columns()->addItem(column);
  column->setSourceTable(source);
  column->setSourceColumn(from);
  return column;
}

// Writes down the calls in their order: F for a forced poll, p for a plain one, c for a commit.
class CountingQuery : public TableQueryBase {
 public:
  bool poll(bool force) override {
    polls += force ? "F" : "p";
    return false;
  }
  void commitProperties() override { polls += "c"; }
  QString polls;
};

struct TableTest : testing::Test {
  TableTest() {
    // Lets the events of building the table pass before the listener is added, so that a test
    // hears just its own changes.
    settle();
    table->addEventListener("changed"_n, Listener(nullptr, [this](Event& event) {
                              auto& change = static_cast<TableChangeEvent&>(event);
                              // The text is sheet, kind of change, row range and columns, as in
                              // "#0 8 -1..-1 A=2,0 B=1". A star stands for an event without a list
                              // of columns.
                              QString columns = change.cols() ? "" : "*";
                              if (change.cols())
                                for (const auto& [name, marker] : change.cols()->members())
                                  columns += name.text() + "=" + marker.toText() + " ";
                              heard += QString("#%1 %2 %3..%4 %5")
                                           .arg(change.sheetid())
                                           .arg(change.changeType())
                                           .arg(change.rowStart())
                                           .arg(change.rowEnd())
                                           .arg(columns)
                                           .trimmed();
                            }));
  }
  QString settle() {
    clock.advance(200);
    return std::exchange(heard, {}).join(" | ");
  }

  ManualClock clock;
  Ref<KvTableData> table = tableOf({"A", "B"}, "1,x;2,y;3,z");
  KvTableSheet& sheet = *table->sheet(0);
  QStringList heard;
};

TEST_F(TableTest, AnnouncesTheChangesOfAFrameInOneEventASheet) {
  sheet.set("addRow"_n, true);
  EXPECT_EQ(settle(), "#0 8 3..3");
  // There are four rows, so index 7 lies past the end and the last row, 3, is removed instead. The
  // range 3..2, with its end before its start, tells of the removal.
  sheet.setRowIndexToRemove(7);
  sheet.set("removeRow"_n, true);
  EXPECT_EQ(settle(), "#0 8 3..2");
  sheet.setCell(2, "A", 5);
  sheet.setCell(0, "A", 6);
  sheet.setCell(1, "B", 7);
  EXPECT_EQ(settle(), "#0 8 -1..-1 A=2,0 B=1");
  sheet.rows()->removeItemAt(0);
  // The row numbers are right again before any frame has run. The removal itself is not announced
  // apart: it goes into the one event of clearRows.
  EXPECT_EQ(cells(sheet, "row"), "0,1");
  sheet.set("clearRows"_n, true);
  EXPECT_EQ(settle(), "#0 9 -1..-1 *");

  table->addBlankSheet();
  table->addDemoSheet();
  settle();
  // The two sheets behind it move up to places 0 and 1, so these are announced as changed, and
  // place 2 as left empty.
  table->removeItemAt(0);
  EXPECT_EQ(settle(), "#0 3 -1..-1 * | #1 3 -1..-1 * | #2 2 -1..-1 *");
  EXPECT_TRUE(table->getItemAt(2).isNull());
}

TEST_F(TableTest, KeepsWhatAListenerChangesForTheNextFrame) {
  table->addEventListener("changed"_n, Listener(nullptr, [this](Event&) {
                            // The fixture's listener was added first and has noted the event by
                            // now. The size is 1 only at the first event; without this condition
                            // each change would cause another.
                            if (heard.size() == 1) sheet.setCell(1, "B", "again");
                          }));
  sheet.setCell(0, "A", 9);
  EXPECT_EQ(settle(), "#0 8 -1..-1 A=0 | #0 8 -1..-1 B=1");
}

TEST_F(TableTest, ComputesFormulas) {
  // In the toNumber case '1,234.5' is 1234.5, 'on' is 1 and '#FF' is 255; the second argument
  // drops the sign of -A, so 1, 2 and 3 are added. The numericRows case reads the result of the
  // row above, 1, 1 + 2, 3 + 3, so rows must be computed from the top. A formula that fails in one
  // row empties that cell alone, and one that cannot be read empties them all.
  const struct {
    const char *script, *expected;
    bool numeric = false;
  } cases[] = {{"A + B", "1x,2y,3z"},
               {"A + 1", "2,3,4", true},
               {"toNumber(this.A) * rows.length", "3,6,9"},
               {"toNumber(['1,234.5', 'on', '#FF'][row]) + toNumber(-A, true)", "1235.5,3,258"},
               {"toNumber(['', '0x10', 'Infinity'][row])", "0,16,0"},
               {"this['B'].toUpperCase()", "X,Y,Z"},
               {"A + (row ? numericRows[row - 1].F : 0)", "1,3,6", true},
               {"A == 2 ? missing.member : Math.max(A, 2)", "2,,3"},
               {"var twice = A * 2; return twice", "2,4,6"},
               {"A +", ",,"}};
  for (const auto& [script, expected, numeric] : cases) {
    const auto other = tableOf({"A", "B"}, "1,x;2,y;3,z");
    addFormula(*other->sheet(0), "F", script)->setUseNumericFormula(numeric);
    settle();
    EXPECT_EQ(cells(*other->sheet(0), "F"), expected) << script;
  }
}

TEST_F(TableTest, RunsOnlyTheFormulasThatAChangeConcerns) {
  addFormula(sheet, "F1", "A * 2");
  addFormula(sheet, "F2", "F1 + '!'");
  settle();
  // No formula reads B, so the event names B alone. A change of A reaches F2 through F1, and all
  // three come in one event.
  sheet.setCell(0, "B", "q");
  EXPECT_EQ(settle(), "#0 8 -1..-1 B=0");
  sheet.setCell(0, "A", 10);
  EXPECT_EQ(settle(), "#0 12 -1..-1 A=0 F1=true F2=true");
  EXPECT_EQ(cells(sheet, "F2"), "20!,4!,6!");
}

TEST_F(TableTest, CopiesAndJoinsColumnsAndComesToRestWhenTwoTablesReadEachOther) {
  const auto other = tableOf({"K", "V"}, "y,first;y,second");
  addBinding(sheet, "copy", other, "V");
  addBinding(*other->sheet(0), "back", table, "copy");
  KvTableColumn* joined = addBinding(sheet, "joined", other, "V");
  joined->setUseJoin(true);
  joined->setSourceIndex("K");
  joined->setTargetIndex("B");
  settle();
  // A plain binding copies by position, and the third row finds no source. The join looks up B in
  // K instead: only y is there, twice, and the first match wins.
  EXPECT_EQ(cells(sheet, "copy"), "first,second,");
  EXPECT_EQ(cells(sheet, "joined"), ",first,");

  sheet.setCell(0, "B", "y");
  other->sheet(0)->setCell(0, "V", "new");
  settle();
  EXPECT_EQ(cells(sheet, "joined"), "new,new,");
  EXPECT_EQ(cells(*other->sheet(0), "back"), "new,second");
  // The tables read each other, so a copy that announced equal values as changes would never come
  // to rest.
  EXPECT_EQ(settle(), "");
}

TEST_F(TableTest, JoinsOnAKeyThatAFormulaMakesOfNewRows) {
  const auto other = tableOf({"K", "V"}, "p!,first;q!,second");
  addFormula(sheet, "key", "A + '!'");
  KvTableColumn* joined = addBinding(sheet, "joined", other, "V");
  joined->setUseJoin(true);
  joined->setSourceIndex("K");
  joined->setTargetIndex("key");
  settle();
  // Both rows are new, so their keys "q!" and "p!" have to be computed before the join can look
  // them up.
  sheet.setRows(make<List>(std::vector<Value>{Record::of({{"A"_n, "q"}}), Record::of({{"A"_n, "p"}})}));
  settle();
  EXPECT_EQ(cells(sheet, "joined"), "second,first");
}

TEST_F(TableTest, StoresNeitherComputedCellsNorWhatAQueryBrings) {
  addFormula(sheet, "F", "A");
  settle();
  EXPECT_FALSE(sheet.rows2()->getItemAt(0).object()->hasMember("F"));
  sheet.setQuery(make<CountingQuery>());
  sheet.setColumns(KvTableColumn::listOf({"C", "row"}));
  // The formula stays although the new list lacks it. With a query attached, columns2 holds just
  // the formula and rows2 nothing.
  EXPECT_EQ(names(*sheet.columns()), "row,C,row,F");
  EXPECT_EQ(names(*sheet.columns2()), "F");
  EXPECT_FALSE(sheet.rows2());
}

TEST_F(TableTest, MergesByNameAndCopiesWithoutSharingRows) {
  const auto merged = make<KvTableData>();
  merged->addBlankSheet();
  table->addDemoSheet()->setSheetName("demo");
  merged->writeTable(table);
  addFormula(*merged->sheet(0), "F", "A + A");
  // The sheet of the same name takes the new rows and keeps its formula column, so F becomes "7" +
  // "7".
  merged->writeTable(tableOf({"A"}, "7"));
  settle();
  ASSERT_EQ(merged->length(), 2);
  EXPECT_EQ(cells(*merged->sheet(0), "F"), "77");
  EXPECT_TRUE(merged->sheet(1)->readOnly());

  const auto copy = make<KvTableSheet>();
  copy->copyFrom(&sheet);
  // Renaming a column moves the cells in its rows to the new name. If the copy shared its rows,
  // the original would lose A.
  copy->getColumn("A")->rename("Z");
  EXPECT_EQ(cells(*copy, "Z"), "1,2,3");
  EXPECT_EQ(cells(sheet, "A"), "1,2,3");
}

TEST_F(TableTest, PollsAQueryWhileItIsAttached) {
  const auto query = make<CountingQuery>();
  table->setQuery(query);
  query->setInterval(30);
  // The forced poll comes with attaching, the two plain ones after 30 and 60 seconds.
  clock.advance(61'000);
  EXPECT_EQ(query->polls, "Fpp");
  // Two requests before one frame make a single poll and a single commit.
  for (int i = 0; i < 2; ++i) {
    query->setUpdate(true);
    query->invalidateProperties();
  }
  settle();
  EXPECT_FALSE(query->update());
  table->destory();
  clock.advance(300'000);
  EXPECT_EQ(query->polls, "Fpppc");
}

Ref<TableValueSeries> seriesOf(const Ref<KvTableData>& table, const char* xKind) {
  const auto series = make<TableValueSeries>();
  // The field "1st x" has to find the column "_st_x": characters that a name cannot have there
  // become underscores.
  series->setXField("1st x");
  series->setYField("y");
  series->setXAxisType(xKind);
  series->setYAxisType("LinearAxis");
  series->setTable(table);
  Frames::instance().run();
  return series;
}

TEST(TableValueSeries, MakesASampleOfEachReadableRowAndFollowsOnlyItsOwnColumns) {
  ManualClock clock;
  const auto table = tableOf({"_st_x", "y", "note"}, "Room 12,12,a;5,n/a,b;abc,7,c");
  const auto series = seriesOf(table, "LinearAxis");
  const auto samples = [&] {
    QStringList texts;
    for (const Value& item : series->series()->toArray())
      if (auto* sample = item.as<SarvikTimeValuePair>())
        texts += sample->row() + ':' + sample->xvalue().toText() + '=' + sample->value().toText();
    return texts.join(u' ');
  };
  // Row 1 is left out because its y is no number. An unreadable x does not leave a row out but
  // becomes NaN, and "Room 12" is read as 12.
  EXPECT_EQ(samples(), "0:12=12 2:NaN=7");

  clock.advance(100);
  int refills = 0;
  series->addEventListener("getTrendReturn"_n, Listener(nullptr, [&](Event&) { ++refills; }));
  table->sheet(0)->setCell(0, "note"_n, "z");
  clock.advance(100);
  EXPECT_EQ(refills, 0);
  table->sheet(0)->setCell(1, "y"_n, "9");
  table->sheet(0)->setCell(2, "_st_x"_n, "6");
  clock.advance(100);
  EXPECT_EQ(refills, 1);
  EXPECT_EQ(samples(), "0:12=12 1:5=9 2:6=7");
  series->setSheetid(4);
  clock.advance(100);
  EXPECT_EQ(samples(), "");
}

TEST(TableValueSeries, GuessesItsIntervalAndLeavesOutRowsWithoutADate) {
  ManualClock clock;
  // A gap of 18 minutes matches no named interval, and times that fall give none either; both
  // leave the text empty but keep their samples.
  const struct {
    const char* times;
    const char* interval;
    int samples;
  } cases[] = {{"10:00 10:15", "fifteenMinutes", 2},
               {"10:00 10:03 11:00", "oneHour", 3},
               {"10:00 10:18", "", 2},
               {"11:00 10:00", "", 2},
               {"- 10:00 10:05", "fiveMinutes", 2}};
  for (const auto& [times, interval, count] : cases) {
    QString rows;
    for (const QString& time : QString(times).split(u' '))
      rows += time == "-" ? ",1;" : QString("2024-03-04T%1:00Z,1;").arg(time);
    const auto series = seriesOf(tableOf({"_st_x", "y"}, rows), "DateTimeAxis");
    EXPECT_EQ(series->interval(), interval) << times;
    EXPECT_EQ(series->series()->length(), count) << times;
  }
}

}  // namespace
}  // namespace sarvik
