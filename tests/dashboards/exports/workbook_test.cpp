/*
 * Exports dashboards as Excel workbooks and reads them back with a Python script, so that sheets,
 * headers, texts, numbers and dates are judged by another program. sheetsOf turns each sheet into
 * a list with its name first and its rows after it, which is why row numbers in the checks begin
 * at 1. Most tests tap a button and go through saveFile. The last one uses the generator alone, to
 * try names and sizes at the limits of the format.
 */
#include <QDateTime>

#include "dashboards/exports/export_test.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "platform/workbook.h"
#include "sheets/model/table_data.h"

namespace sarvik {
namespace {

using namespace markup;

class Workbooks : public ExportTest {
 protected:
  using Sheets = QList<QStringList>;

  // For each sheet its name and its rows. Texts stand in quotes, and headers have a "#" in front.
  static Sheets sheetsOf(const QString& file) {
    // Dates are stored as fractions of a day and may come back a hair too early, so half a second
    // is added before the rest is cut off: 11:59:59.9999 becomes 12:00:00. Quotes tell a text such
    // as =1+1 from a formula, and bold cells count as headers. Empty cells at the end of a row are
    // dropped, so a row without its last value ends earlier.
    const char* reader = R"(
import datetime, openpyxl, sys
def text(cell):
    if cell.value is None: return ''
    if cell.is_date: return str((cell.value + datetime.timedelta(seconds=0.5)).replace(microsecond=0))
    if cell.data_type == 's': return ('#' if cell.font.b else '') + '"' + cell.value + '"'
    return str(cell.value)
for sheet in openpyxl.load_workbook(sys.argv[1]):
    print('\n'.join([sheet.title] + ['|'.join(map(text, row)).rstrip('|') for row in sheet.rows]), end='\f')
)";
    Sheets sheets;
    // A form feed follows each sheet, so the empty piece after the last one is skipped.
    for (const QString& sheet :
         outputOf("/usr/bin/python3", {"-c", reader, file}).split(u'\f', Qt::SkipEmptyParts))
      sheets += sheet.split(u'\n');
    return sheets;
  }

  static QStringList namesOf(const Sheets& sheets) {
    QStringList names;
    for (const QStringList& sheet : sheets) names += sheet[0];
    return names;
  }

  Sheets exportByFinger(const QString& button = "export") {
    tap(button);
    return sheetsOf(saveFile());
  }
};

TEST_F(Workbooks, HistoriesCurrentValuesAndSingleValuesHaveTheirSheets) {
  host.setValue("/AHU1/SupplyTemp", "17.5");
  host.setValue("/Floors/Floor07/Room0701/Temperature", "21.5");
  host.setValue("/Floors/Floor07/Room0702/Temperature", "22.5");
  host.setValue("/Floors/Floor07/Room0702/Humidity", "40");
  const QString rooms = provider("SarvikValue", "/Floors/Floor07/Room0701/Temperature") +
                        provider("SarvikValue", "/Floors/Floor07/Room0702/Humidity") +
                        provider("SarvikValue", "/Floors/Floor07/Room0702/Temperature");
  // The two series have different intervals, so their times coincide only at full hours. One has a
  // display name that looks like a formula and has to arrive as plain text.
  const QString histories =
      provider("SarvikValueSeries", "/AHU1/SupplyTemp",
               "id='hourly' dateRange='yesterday' interval='oneHour' assignedDisplayName='=1+1'") +
      provider("SarvikValueSeries", "/AHU1/OutdoorTemp",
               "id='fine' dateRange='yesterday' interval='thirtyMinutes'");
  show(storedDashboard(actionButton("export", "ExportExcelAction") +
                       placedValue("supply", {0, 60, 100, 30}, "/AHU1/SupplyTemp") +
                       wrapper("label='Air [1/2]' y='100'", histories + rooms, lineChart("hourly"))));
  const Sheets sheets = exportByFinger();
  EXPECT_EQ(files.saved.back().name, "Sarvik.xlsx");
  // Sheet names can't hold brackets or slashes, so these turn into underscores. Histories and
  // current values of one container go to separate sheets, and the value placed on its own goes to
  // the last.
  ASSERT_EQ(namesOf(sheets), QStringList({"Air _1_2_ (Historic)", "Air _1_2_ (Realtime)", "Misc.."}));

  const auto sample = [&](const QString& path) -> SarvikTimeValuePair& {
    return find<SarvikTimeValuePair>(path);
  };
  // This is the form in which Python prints a date, so the texts can be compared directly.
  const auto timeOf = [&](const QString& path) {
    return QDateTime::fromMSecsSinceEpoch(qint64(sample(path).timestamp().time))
        .toString("yyyy-MM-dd hh:mm:ss");
  };
  const auto numberOf = [&](const QString& path) {
    return QString::number(sample(path).value().toNumber(), 'g', 15);
  };
  // Three entries come before the data: the sheet's name, the row of paths and the headers. After
  // them each reading of the finer series has a row.
  EXPECT_EQ(sheets[0].size(), 3 + read("fine.series.length").toNumber());
  // The row starts with an empty cell, because the first column belongs to the dates.
  EXPECT_EQ(sheets[0][1],
            "|#\"" + read("hourly.path").toText() + "\"|#\"" + read("fine.path").toText() + '"');
  EXPECT_EQ(sheets[0][2], R"(#"Date"|#"=1+1"|#")" + read("fine.displayName").toText() + '"');
  EXPECT_EQ(sheets[0][3],
            timeOf("fine.series.0") + '|' + numberOf("hourly.series.0") + '|' + numberOf("fine.series.0"));
  // The second reading is at half past, where the hourly series has none, so its cell between the
  // two bars is empty.
  EXPECT_EQ(sheets[0][4], timeOf("fine.series.1") + "||" + numberOf("fine.series.1"));

  ASSERT_EQ(sheets[1].size(), 6);
  EXPECT_EQ(sheets[1][1], R"x(#"Full Name"|#"Name"|#"Room temperature (°C)"|#"Humidity (%)")x");
  // Room0701 has no humidity, so its row ends with 21.5. Room0702 has both, and its temperature
  // comes first although its humidity was provided first, because the columns follow the order in
  // which the properties turn up.
  EXPECT_TRUE(sheets[1][2].endsWith(R"(0701"|21.5)") && sheets[1][3].endsWith(R"(0702"|22.5|40)"))
      << qPrintable(sheets[1].join('\n'));
  // There is no quote before the 20 of the year, so the cell holds a real date and not a text.
  EXPECT_TRUE(sheets[1][5].startsWith(R"("Created on"|20)"));
  ASSERT_EQ(sheets[2].size(), 5);
  EXPECT_TRUE(sheets[2][2].endsWith("\"|17.5")) << qPrintable(sheets[2][2]);
}

TEST_F(Workbooks, TheSamplesAreExported) {
  open("file:!kvml/energy.kvml");
  EXPECT_EQ(namesOf(exportByFinger("asWorkbook")),
            QStringList({"Monthly power (Historic)", "Two weeks (Historic)", "Shares (Realtime)", "Misc.."}));

  // The button goes in before the sample's closing tags, which have to match to the blank.
  show(QString(host.file("kvml/points.kvml"))
           .replace(
               "</absoluteLayout:KvAbsoluteLayoutPanel>\n      </absoluteLayout:KvAbsoluteLayoutContainer>",
               actionButton("export", "ExportExcelAction") +
                   "</absoluteLayout:KvAbsoluteLayoutPanel></absoluteLayout:KvAbsoluteLayoutContainer>"));
  const QStringList list = exportByFinger().at(0);
  EXPECT_TRUE(list[1].startsWith(R"(#"Full Name"|#"Name"|#"Temperature"|)")) << qPrintable(list[1]);
  EXPECT_TRUE(list[2].startsWith(R"("Floors/Floor07/Room0701"|"Room 0701"|2)")) << qPrintable(list[2]);
}

TEST_F(Workbooks, IncludedDashboardsCountAsTheActionSays) {
  // The label becomes the first cell of the row, which is how the test tells which dashboard a row
  // came from.
  const auto valueOf = [](const QString& label) {
    return wrapper("y='60' label='" + label + "'", provider("SarvikValue", "/AHU1/SupplyTemp"),
                   "<mx:Label/>");
  };
  host.setFile(
      "kvml/inner.kvml",
      storedDashboard(actionButton("own", "ExportExcelAction exportTarget='thisDashboard'") +
                      actionButton("root", "ExportExcelAction", 100) +
                      actionButton("all", "ExportExcelAction kvmlInclude='true'", 200) + valueOf("Inner"))
          .toUtf8());
  show(storedDashboard(valueOf("Outer") +
                       R"(<components:SarvikComponentContainer y="200" width="400" height="200">
      <components:KVMLInclude ord="file:!kvml/inner.kvml" width="100%" height="100%"/>
      </components:SarvikComponentContainer>)"));
  wait(1000);
  // At 40 the action is limited to its own dashboard. At 140 it takes the root without what is
  // included, and at 240 it takes both, the outer one first.
  for (const auto& [x, expected] : {std::pair{40, "Inner"}, {140, "Outer"}, {240, "Outer Inner"}}) {
    tap(QPointF(x, 225));
    QStringList labels;
    for (const QString& row : sheetsOf(saveFile()).at(0).filter(QRegularExpression("^\"[IO]")))
      labels += row.section(u'"', 1, 1);
    EXPECT_EQ(labels.join(' '), expected);
  }
}

TEST_F(Workbooks, AChartThatIsStillBeingFilledHasAllItsRows) {
  constexpr int count = 10'000;
  show(storedDashboard(actionButton("export", "ExportExcelAction") + R"(
      <components:SarvikComponentContainer id="box" x="0" y="60" width="400" height="300">
        <components:sarvikQueries><mx:ArrayCollection>
          <datatypes:TableQuery sarvikComponentContainer="{box}" nameField="name" valueField="kW"
                                xAxisType="CategoryAxis" yAxisType="LinearAxis"/>
        </mx:ArrayCollection></components:sarvikQueries>
        <components:KvColumnChart width="100%" height="100%"/>
      </components:SarvikComponentContainer>)"));
  const auto rows = make<List>();
  for (int i = 0; i < count; ++i) rows->add(Record::of({{"name", QString("Meter %1").arg(i)}, {"kW", i}}));
  const auto table = make<KvTableData>();
  table->addBlankSheet()->assign(rows, KvTableColumn::listOf({"name", "kW"}));
  // No wait lies between this and the export, so the action starts before the chart has taken in
  // its 10,000 rows and still has to deliver them.
  find<Object>("box.sarvikQueries.0").set("table", table);
  EXPECT_EQ(exportByFinger().at(0).filter("Meter ").size(), count);
}

TEST_F(Workbooks, DataThatNeverComeAreWaitedForAndThenMentioned) {
  show(storedDashboard(actionButton("export", "ExportExcelAction")));
  tap("export");
  awaitFile();
  EXPECT_TRUE(dialogText().contains("The workbook is empty"));
  // A workbook needs at least one sheet, so an empty one gets a sheet that says so.
  EXPECT_EQ(namesOf(sheetsOf(saveFile())), QStringList("No data"));

  show(storedDashboard(actionButton("export", "ExportExcelAction") +
                       placedValue("supply", {0, 60, 100, 30}, "/AHU1/SupplyTemp") +
                       placedValue("missing", {0, 90, 100, 30}, "/AHU9/SupplyTemp")));
  host.setTrouble({.kind = host::Trouble::Kind::Silent, .containing = "GetValue"});
  http.patience = 20;
  // The export is started only once a request is hanging, as that is what it has to wait for.
  ASSERT_TRUE(waitUntil([&] { return find<SarvikValue>("supplyMap.sarvikValue").pollInProgress(); }));
  tap("export");
  EXPECT_TRUE(stage().loadingIndicator());
  // The waiting can be broken off, which also takes the loading indicator away and leaves the
  // stage ready for a second try.
  answer("Cancel");
  EXPECT_FALSE(stage().loadingIndicator());

  const double start = monotonicTime();
  tap("export");
  awaitFile();
  // The export gives up waiting after 30 seconds, here in milliseconds with half a second to
  // spare, and offers what it has with a warning.
  EXPECT_NEAR(monotonicTime() - start, 30'000, 500);
  EXPECT_FALSE(stage().loadingIndicator());
  EXPECT_TRUE(dialogText().contains("may be incomplete"));
  // The value cell is empty, so the row ends after the names. A value of 0 would add "|0".
  EXPECT_EQ(sheetsOf(saveFile())[0][3], R"(|"AHU9"|"AHU9")") << "no reading is not a 0";
}

TEST(WorkbookFiles, SheetNamesAreOnesThatWorkbooksAllow) {
  ExcelSpreadSheetGenerator workbook;
  const QString longName(40, u'x');
  // A sheet name may have 31 characters, and names that differ only in case count as the same. The
  // wish is cut to 27, which leaves four for " (2)". The emoji takes two units, the 27th and 28th,
  // so it goes as a whole and is not split by the cut.
  for (const auto& [wish, name] :
       std::initializer_list<std::pair<QString, QString>>{{"Pump (Realtime)", "Pump (Realtime)"},
                                                          {"PUMP (Realtime)", "PUMP (Realtime) (2)"},
                                                          {"'a[]:*?/\\\n'", "_a_________"},
                                                          {QString(26, u'y') + "😀", QString(26, u'y')},
                                                          {longName, longName.left(27)}})
    EXPECT_EQ(workbook.addSheet(wish).name, name);
  // The long name is taken once already, and these eight take the numbers 2 to 9.
  for (int count = 2; count < 10; ++count) workbook.addSheet(longName);
  // " (10)" needs five characters, so one more is cut from the name: 26 and 5 make 31 again.
  EXPECT_EQ(workbook.addSheet(longName).name, longName.left(26) + " (10)");
  // An xlsx file is a zip archive, and those begin with "PK".
  EXPECT_TRUE(workbook.generateExcel().startsWith("PK"));

  // This adds one row of 20,000 cells. A sheet has room for 16,384 columns, so the generator has
  // to throw and not write a file that can't be opened.
  workbook.addSheet("Wide").rows.emplace_back(20'000);
  EXPECT_THROW(workbook.generateExcel(), Error);
}

}  // namespace
}  // namespace sarvik
