/*
 * Tests reading and writing of the Zinc text format: cells, whole grids, records shared between
 * grids, and commits. Grids are built straight from text, without a server, and contentOf() turns
 * them into one line that is easy to compare. A faulty text does not throw; the grid carries the
 * error instead.
 */
#include <gtest/gtest.h>

#include "connectors/skyspark/zinc_encoder.h"
#include "connectors/skyspark/zinc_record.h"
#include "connectors/skyspark/zinc_times.h"

namespace sarvik {
namespace {

// Supplies the version line, so that a test only writes the columns and rows. Rows with an id
// share their records with other grids of the same host.
SGrid gridOf(const QString& lines, const QString& host = {}) {
  return SGrid(host, "ver:\"2.0\"\n" + lines);
}

// "a=1 b=x | a=2", or the error.
QString contentOf(const SGrid& grid) {
  QStringList rows;
  for (const Ref<SRecord>& row : grid.rows) {
    QStringList cells;
    for (const SMeta& column : grid.cols)
      if (row->getProp(column.name)) cells += column.name.text() + '=' + row->getPropString(column.name);
    rows += cells.join(' ');
  }
  return grid.error.isNull() ? rows.join(" | ") : grid.error;
}

TEST(ZincReader, ReadsEveryKindOfValue) {
  const struct {
    QString cell, text, display, zinc;
  } cases[] = {
      {"12.5kW", "12.5", "12.5 kW", "12.5kW"},
      {"-1_0.5e1", "-105", "-105", "-1_0.5e1"},
      {"+75°F", "75", "75 °F", "+75°F"},
      {"5E3", "5000", "5000", "5E3"},
      {"0.3752e-7", "3.752e-8", "3.752e-8", "0.3752e-7"},
      {"100$", "100", "100", "100$"},
      {"abc", "0", "0 abc", "abc"},
      {"-INF", "-Infinity", "-Infinity", "-INF"},
      {"M", "true", "O", "M"},
      {"N", "", "", "N"},
      {"F", "false", "false", "F"},
      {R"("a,\"\u00e9\/\q\n\\")", "a,\"é/\\q\n\\", "a,\"é/\\q\n\\", R"("a,\"é/\\q\n\\")"},
      {"`http://h/a,b`", "http://h/a,b", "http://h/a,b", "`http://h/a,b`"},
      {"C(37.5,-77.4)", "37.5,-77.4", "37.5,-77.4", "C(37.5,-77.4)"},
      {R"(@abc "Main")", "abc", "Main", "@abc"},
      {R"(1a2b3c4d-5e6f7a8b "Main" a b:1)", "1a2b3c4d-5e6f7a8b", "Main",
       R"(@1a2b3c4d-5e6f7a8b "Main" a:M b:1)"},
      {"2011-06-07T09:51:27Z UTC", "2011-06-07T09:51:27Z", "2011-06-07T09:51:27Z", "2011-06-07T09:51:27Z"}};
  for (const auto& [cell, text, display, zinc] : cases) {
    // A second cell follows each value, so a value that took too much or too little of the line
    // would spoil b. Commas inside strings, addresses and coordinates must not end the cell.
    const SGrid grid = gridOf("a,b\n" + cell + ",1\n");
    ASSERT_EQ(contentOf(grid), "a=" + text + " b=1") << qPrintable(cell);
    EXPECT_EQ(grid.rows[0]->cells().find("a")->disp(), display);
    EXPECT_EQ(grid.rows[0]->cells().find("a")->toZinc(), zinc);
  }
  for (const char* time :
       {"2011-06-07T09:51:27.142-04:00", "2011-06-07T19:21:27.142+05:30", "2011-06-07T13:51:27.142Z"})
    EXPECT_EQ(SDateTime::encodeDate(SDateTime(time).value().date()), "2011-06-07T13:51:27.142Z") << time;
}

TEST(ZincReader, TakesOrRefusesTheShapesOfAGrid) {
  const std::pair<QString, QString> cases[] = {
      {"a,b\n,5\n1\n2,\n\n", "b=5 | a=1 | a=2"},
      {"a,b\n1, 2\n3,4", "a=1"},
      {"a,b\n", ""},
      {"spark,periods,z\nM,\"BAACAAAxA\",1", "spark=true periods=BAACAAAxA periods_decoded=64 2,0 49 z=1"},
      {"a,b\n1,2,3", "more cells than columns"},
      {"a \n1", "invalid ID"},
      {"", "invalid ID"},
      {"a\n\"cut", "unterminated string literal"},
      {"a\n\"\\u12\"", "Unexpected end of input.  Expecting 4 hex digits after \\u."}};
  for (const auto& [lines, content] : cases)
    EXPECT_EQ(contentOf(gridOf(lines)), content) << qPrintable(lines);
  EXPECT_EQ(SGrid({}, "<html>").error, "invalid format");
  EXPECT_EQ(SGrid({}, "ver:\"2.0\"\r\na\r\n").error, "invalid ID");
  EXPECT_EQ(SGrid({}, "ver:\"2.0\" err dis:\"Not found\"\nempty\n").error, "Not found");
}

TEST(ZincReader, GridsOfAHostShareRecordsWhoseCellsCanBecomeEmpty) {
  const SGrid first = gridOf("id,a,b\n@p,1,2", "plant");
  const SGrid second = gridOf("id,a,c\n@p,,3\n@p,4,5", "plant");
  // The first row with this id takes over the record of the earlier grid. The second row of the
  // same grid gets one of its own, as its different content below shows.
  EXPECT_EQ(second.rows[0], first.rows[0]);
  // The empty cell of the second grid has removed a from the shared record. It has no column b, so
  // b kept its 2, and c is not shown because the first grid lacks that column.
  EXPECT_EQ(contentOf(first), "id=p b=2");
  EXPECT_EQ(contentOf(second), "id=p c=3 | id=p a=4 c=5");
  EXPECT_NE(gridOf("id\n@p", "office").rows[0], first.rows[0]);
  EXPECT_EQ(RecordMananger::getInstance("office").getRecord("p"), nullptr) << "nobody holds it";
}

TEST(ZincEncoder, WritesCommits) {
  // The id is left out when a record is added, but leads the line in an update. A value that is
  // undefined is written as N, a marker as M and a tag to be removed as R.
  const ZincEncoder::Tags tags = {{"id", ZincValue(std::make_shared<SRef>("p"))},
                                  {"dis", Value("A's $\x1f")},
                                  {"area", Value(qInf())},
                                  {"at", Value(Date{3})},
                                  {"gone", Value()}};
  const QString values = R"("A\'s \$\u001f",INF,1970-01-01T00:00:00.003Z,N,M)";
  EXPECT_EQ(ZincEncoder::encodeCommitAdd(tags, {"site"}),
            "ver:\"1.0\" commit:\"add\"\ndis,area,at,gone,site\n" + values + "\n");
  EXPECT_EQ(ZincEncoder::encodeCommitUpdate(tags, {"site"}, {"old"}),
            "ver:\"1.0\" commit:\"update\"\nid,dis,area,at,gone,site,old\n@p," + values + ",R\n");
}

}  // namespace
}  // namespace sarvik
