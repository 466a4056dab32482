/*
 * Works two sample dashboards by touch, as a user would, and checks both the sheets on the screen
 * and the CSV files on the host. Taps go to fixed places, so the tests depend on the layout of the
 * samples.
 */
#include "dashboards/queries/query_test.h"

namespace sarvik {
namespace {

struct QuerySamples : TableQueryTest {
  // Places are those of the document, on a screen of its size.
  QuerySamples() { resize({1120, 700}); }
  // The line break ends the entry, and the wait leaves time for the save and the reload that
  // follow from it.
  void enter(QPointF cell, const QString& text) {
    tap(cell);
    type(text + '\n');
    wait(2000);
  }
};

TEST_F(QuerySamples, ANewPriceIsSavedAndChangesTheCostOfItsHours) {
  host.setTime(qint64(wallTime()));
  open("file:!kvml/cost.kvml");
  wait(1000);
  EXPECT_EQ(read("power.value.0.rows.3.price").toText(), "0.09");
  enter({1020, 555}, "2");
  EXPECT_TRUE(host.file("data/tariff.csv").startsWith("band,hours,price\nNight,22 to 07,2\n"));
  ASSERT_EQ(read("power.value.0.rows.length").toInt(), 24);
  EXPECT_NEAR(read("power.value.0.rows.3.cost").toNumber(), 2 * read("power.value.0.rows.3.value").toNumber(),
              0.01);
  // Hour 3 lies in the band from 22 to 07 and gets the new price, while hour 17 lies outside it
  // and keeps its own.
  EXPECT_EQ(read("power.value.0.rows.17.price").toText(), "0.27");
  EXPECT_EQ(read("byHour.series.0.dataProvider.3.value").toNumber(),
            read("power.value.0.rows.3.cost").toNumber());
}

TEST_F(QuerySamples, HoursThatAreSortedByTheirCostStaySoAfterAPoll) {
  open("file:!kvml/cost.kvml");
  wait(1000);
  tap(QPointF{450, 125});
  // Fetches the values again, which must not bring the rows back into the order of the hours.
  find<Object>("power.value.0.query").set("update", true);
  wait(2000);
  std::vector<double> costs;
  for (const Value& row : find<ObservableList>("power.value.0.rows").toArray())
    costs.push_back(row.object()->get("cost"_n).toNumber());
  EXPECT_EQ(costs.size(), 24u);
  EXPECT_TRUE(std::ranges::is_sorted(costs));
}

TEST_F(QuerySamples, JobsAreAddedChangedAndRemovedByFinger) {
  open("file:!kvml/jobs.kvml");
  wait(1000);
  tap(QPointF{1150, 750});
  wait(2000);
  EXPECT_EQ(read("jobs.value.0.rows.length").toInt(), 8) << "Remove, while no job is chosen";
  tap("add");
  tap(QPointF{500, 538});
  // The reload comes between opening the cell and typing. The new row exists only in the sheet at
  // that time and must outlive it, together with the open editor.
  find<Object>("jobsFile").set("update", true);
  wait(2000);
  type("Paint the door\n");
  wait(2000);
  EXPECT_TRUE(host.file("data/jobs.csv").endsWith("\n,Paint the door,,,Open\n"))
      << "a reload came while it was typed";
  // Chooses the first job, which is the one that "remove" then takes away.
  tap(QPointF{500, 186});
  tap("remove");
  wait(2000);
  EXPECT_TRUE(host.file("data/jobs.csv").startsWith("plant,job,every,who,state\nAir handler 1,Replace"));
  EXPECT_EQ(read("savedNote.text").toText(), "Saved");

  host.setTrouble({.kind = host::Trouble::Kind::Status, .times = 1});
  tap("add");
  // Only one request fails, yet the note must still tell of it after 20 seconds.
  wait(20'000);
  EXPECT_EQ(read("savedNote.text").toText(), "Not saved");
}

}  // namespace
}  // namespace sarvik
