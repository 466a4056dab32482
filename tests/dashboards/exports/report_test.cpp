/*
 * Makes PDF reports of dashboards, from the button with its settings dialog or straight from the
 * generator, and reads the pages back as text with pdftotext. Most tests compare the dashboard
 * before and after, because a report brings tabs to the front and has to put things back.
 * showDocks builds the large example with two docked panels; its page count and page order are
 * what several tests rely on. The others show small dashboards for one trait each, such as
 * filters, scrolling, included dashboards or an early end.
 */
#include "dashboards/exports/export_test.h"
#include "dialogs/exports/pdf/pdf_generator.h"
#include "docking/panels/dockable_panel.h"
#include "environment/preferences/local_settings.h"
#include "toolkit/choices/color_picker.h"
#include "toolkit/choices/combo_box.h"
#include "toolkit/filters/blur_filter.h"
#include "toolkit/filters/drop_shadow_filter.h"

namespace sarvik {
namespace {

using namespace markup;

class Reports : public ExportTest {
 protected:
  // The local settings are one shared instance, so each test begins with new PDF settings and not
  // with those that an earlier test confirmed.
  Reports() { SarvikLocalSettings::instance().setPdfSettings(make<PdfSettingsModel>()); }

  // pdftotext puts a form feed after each page, so two pages read "A\fB\f" and split into A, B and
  // an empty piece, which is removed. Runs of blanks shrink to one, so the expected texts need not
  // follow the layout.
  static QStringList pagesOf(const QString& file) {
    QStringList pages = outputOf("pdftotext", {"-layout", file, "-"}).split(u'\f');
    pages.removeLast();
    for (QString& page : pages) page = page.simplified();
    return pages;
  }

  static QString canvasTab(const QString& label, const QString& components) {
    return "<components:SarvikComponentContainer label='" + label +
           "'><absoluteLayout:KvAbsoluteLayoutContainer width='100%' height='100%'>"
           "<absoluteLayout:KvAbsoluteLayoutPanel>" +
           components +
           "</absoluteLayout:KvAbsoluteLayoutPanel></absoluteLayout:KvAbsoluteLayoutContainer>"
           "</components:SarvikComponentContainer>";
  }

  // Two panels with tabs of every kind. The first shows its second tab.
  void showDocks() {
    // Each room is a group of two values. In the printed table the group name stands before its
    // values.
    const auto group = [](const QString& room) {
      return "<datatypes:SarvikValueCollection groupName='" + room + "'>" +
             provider("SarvikValue", "/Floors/Floor07/" + room + "/Temperature") +
             provider("SarvikValue", "/Floors/Floor07/" + room + "/Humidity") +
             "</datatypes:SarvikValueCollection>";
    };
    // Half an hour over one day gives about 48 readings for each of the two series, which is too
    // many rows for a single page.
    const QString range = "dateRange='yesterday' interval='thirtyMinutes' ";
    host.setValue("/AHU1/SupplyTemp", "17.5");
    show(document(
        R"(<dockable:DockableHDividedBox width="100%" height="100%">
        <dockable:DockablePanel id="first" width="50%" height="100%"><dockable:DockableTabNavigator id="tabs">)" +
        canvasTab("Far", placedValue("far", {1500, 300, 200, 30}, "/AHU1/SupplyTemp")) +
        canvasTab("Near", actionButton("report", "ExportPdfAction")) +
        R"(<components:SarvikComponentContainer label="Empty"/>
        <components:SarvikComponentContainer label="Web"><components:IFrame/></components:SarvikComponentContainer>
        </dockable:DockableTabNavigator></dockable:DockablePanel>
        <dockable:DockablePanel width="50%" height="100%"><dockable:DockableTabNavigator>)" +
        wrapper("id='points' label='Points'", group("Room0701") + group("Room0702"),
                "<components:KvValueList dataProvider='{points.sarvikDataProviders}'/>") +
        wrapper("label='No rows'", "", "<components:KvHistoryTable/>") +
        wrapper(
            "id='log' label='Log'",
            provider("SarvikValueSeries", "/AHU1/SupplyTemp", range + "assignedDisplayName='Inside'") +
                provider("SarvikValueSeries", "/AHU1/OutdoorTemp", range + "assignedDisplayName='Outside'"),
            "<components:KvHistoryTable id='rows' dataProvider='{log.sarvikDataProviders}'/>") +
        "</dockable:DockableTabNavigator></dockable:DockablePanel></dockable:DockableHDividedBox>"));
    // The report button is on tab 1, so that tab has to be in front before it can be tapped. The
    // tab "Far" is then hidden, and the report has to fetch it.
    find("tabs").set("selectedIndex"_n, 1);
    wait(2000);
  }
};

TEST_F(Reports, EachTabHasItsPagesAndTablesFlowOverThem) {
  showDocks();
  const QString before = save();
  tap("report");
  answer("OK");
  const QString file = saveFile();
  const QStringList pages = pagesOf(file);

  // Far, Near and Points take one page each, and the long table of Log takes the rest. The tabs
  // Empty, Web and No rows have nothing to print and get no page.
  ASSERT_EQ(pages.size(), 6) << qPrintable(pages.join('\n'));
  for (int page = 0; page < 6; ++page)
    EXPECT_TRUE(pages[page].endsWith(QString("Page %1 of 6").arg(page + 1)));
  EXPECT_TRUE(pages[0].startsWith("Far 17.5")) << qPrintable(pages[0]);  // beyond the screen, and the page
  EXPECT_TRUE(pages[1].startsWith("Near report"));
  EXPECT_TRUE(pages[2].contains(QRegularExpression(
      R"(^Points Name Property Value Room0701 Room temperature \S+ \S+ °C Humidity \S+ \d+ % Room0702 Room)")))
      << qPrintable(pages[2]);
  EXPECT_TRUE(pages[3].startsWith("Log Date Time Property Value"));
  // The column heads are repeated where the table goes on, without the title of the tab.
  EXPECT_TRUE(pages[4].startsWith("Date Time Property Value"));
  // Each series is named as often as the provider has entries, so no row is lost or printed twice
  // at a page break.
  for (const char* series : {"Inside", "Outside"})
    EXPECT_EQ(pages.join(' ').count(series), read("rows.dataProvider.length").toNumber());

  EXPECT_EQ(save(), before);
  // The label in the hidden tab still follows the host, so the report has not cut it off from its
  // value.
  host.setValue("/AHU1/SupplyTemp", "19.5");
  EXPECT_TRUE(waitUntil([&] { return read("far.text").toText().startsWith("19.5"); }));
}

TEST_F(Reports, TheEnergySampleIsTextAndShapesAndLooksTheSameAfterwards) {
  host.setTime(qint64(wallTime()));
  open("file:!kvml/energy.kvml");
  wait(5000);
  // The cut starts at 190 and is 610 high, so it reaches the lower edge of the 800 pixel stage and
  // leaves out the strip above the charts.
  const auto charts = [&] { return picture().copy(0, 190, 1280, 610); };
  const QImage before = charts();
  tap("asReport");
  answer("OK");
  const QString file = saveFile();
  EXPECT_EQ(files.saved.back().name, "A year of energy.pdf");
  const QStringList pages = pagesOf(file);
  ASSERT_EQ(pages.size(), 1);
  for (const QString& text : {QString("Outdoor temperature"), read("power.text").toText()})
    EXPECT_TRUE(pages[0].contains(text)) << qPrintable(pages[0]);
  // Charts painted as a bitmap would appear in the file as an image object.
  EXPECT_FALSE(files.saved.back().bytes.contains("/Subtype /Image"));
  EXPECT_TRUE(files.saved.back().bytes.contains("/PageLayout /SinglePage"));
  EXPECT_TRUE(charts() == before);
}

TEST_F(Reports, OnlyWhatAFilterChangesBecomesAPicture) {
  show(
      document("<mx:Canvas width='100%' height='100%'><mx:Label id='card' text='Shadowed'/>"
               "<mx:Label id='fog' text='Blurred' y='60'/></mx:Canvas>"));
  find("card").setFilters({make<DropShadowFilter>()});
  find("fog").setFilters({make<BlurFilter>()});
  make<PDFGenerator>(stage(), make<PdfSettingsModel>())->start();
  const QString file = saveFile();
  // The shadowed label is still text, as only its shadow becomes a picture. The blurred label is a
  // picture as a whole, so its word can't be found.
  EXPECT_EQ(pagesOf(file), QStringList("Shadowed Page 1 of 1"));
  // Counts the rows of type "image" on page 1, one for each filter. Transparency masks have a type
  // of their own in this list and are not counted.
  EXPECT_EQ(outputOf("pdfimages", {"-list", file}).count(QRegularExpression(R"(\n +1 +\d+ image )")), 2);
}

TEST_F(Reports, NoSampleIsChangedByItsReport) {
  host.setTime(qint64(wallTime()));
  const QString navigation = host.file("kvml/demo.nav");
  // The samples come from the navigation file, so one added there is covered without a change
  // here. The raw string needs a delimiter because the pattern itself contains a bracket followed
  // by a quote.
  for (const auto& match : QRegularExpression(R"re(ord="(file:[^"]+\.kvml)")re").globalMatch(navigation)) {
    // Names the sample in the message of a failure inside the loop.
    SCOPED_TRACE(qPrintable(match.captured(1)));
    open(match.captured(1));
    wait(2000);
    const QString before = save();
    const auto settings = make<PdfSettingsModel>();
    settings->setOrientation("Landscape");
    settings->setShowLogo(true);
    make<PDFGenerator>(stage(), settings)->start();
    const QString file = saveFile();
    EXPECT_TRUE(pagesOf(file).value(0).contains("Page 1 of"));
    EXPECT_EQ(save().toStdString(), before.toStdString());
  }
}

TEST_F(Reports, SettingsAreKeptByOkAloneAndShapeThePage) {
  showDocks();
  tap("report");
  answer("Landscape");
  tap(centerOf(*inDialog<ColorPicker>().at(0)));
  press(KeyCode::Escape);  // closes the swatches alone
  answer("Cancel");
  tap("report");
  // Landscape was chosen before the Cancel, so Portrait shows that nothing of it was kept.
  EXPECT_TRUE(button("Portrait").selected());
  answer("Single Bitmap");
  answer("Show Logo");
  inDialog<ComboBox>().at(0)->setSelectedIndex(0);
  answer("OK");
  const QString file = saveFile();
  // Upright A3 is 842 x 1191 points, so this page lies on its side, although Landscape was chosen
  // only in the cancelled dialog.
  EXPECT_TRUE(outputOf("pdfinfo", {file}).contains("1191 x 842 pts"));
  const QStringList pages = pagesOf(file);
  ASSERT_EQ(pages.size(), 1);
  // pdftotext finds words from both panels on the one page, so the texts can still be searched.
  for (const char* text : {"report", "Room0701", "Sarvik"}) EXPECT_TRUE(pages[0].contains(text)) << text;

  tap("report");
  EXPECT_TRUE(button("Single Bitmap").selected() && button("Show Logo").selected());
  EXPECT_EQ(inDialog<ComboBox>().at(0)->text(), "A3");
  answer("Cancel");
}

TEST_F(Reports, PanelsAreReportedWhereverTheyAre) {
  for (const auto move :
       {&DockablePanel::maximizePanel, &DockablePanel::floatPanel, &DockablePanel::minimizePanel}) {
    // The dashboard is built anew in each round, as the panel was moved in the one before.
    showDocks();
    (find<DockablePanel>("first").*move)();
    wait(2000);
    make<PDFGenerator>(stage(), make<PdfSettingsModel>())->start();
    const QStringList pages = pagesOf(saveFile());
    // The count and the order of the pages are those of the docked panels, wherever the first
    // panel is now.
    ASSERT_EQ(pages.size(), 6);
    EXPECT_TRUE(pages[0].startsWith("Far 17.5") && pages[1].startsWith("Near report"))
        << qPrintable(pages[0]);
    wait(2000);
  }
}

TEST_F(Reports, AnIncludedDashboardReportsItselfOrTheWhole) {
  host.setFile("kvml/inner.kvml", storedDashboard(actionButton("self", "ExportPdfAction selfOnly='true'") +
                                                  actionButton("whole", "ExportPdfAction", 100))
                                      .toUtf8());
  show(storedDashboard(R"(<components:SarvikComponentContainer y="200" width="400" height="200">
      <components:KVMLInclude ord="file:!kvml/inner.kvml" width="100%" height="100%"/>
      </components:SarvikComponentContainer>)" +
                       actionButton("outer", "ExportPdfAction")));
  wait(1000);
  // The included buttons start at x 0 and 100, so 40 and 140 hit one each, and 225 lies just below
  // the container's top at 200. The first has selfOnly and leaves out the word "outer". The second
  // reports the whole, though it sits in the included dashboard.
  for (const auto& [x, text] :
       {std::pair{40, "self whole Page 1 of 1"}, {140, "outer self whole Page 1 of 1"}}) {
    tap(QPointF(x, 225));
    answer("OK");
    EXPECT_EQ(pagesOf(saveFile()), QStringList(text));
  }
}

TEST_F(Reports, WithoutPanelsTheWholeIsOnePageAndStaysScrolled) {
  show(
      document("<mx:Canvas id='sheet' width='100%' height='100%'><mx:Label text='Top' y='60'/>"
               "<mx:Label text='Bottom' y='1200'/>" +
               actionButton("report", "ExportPdfAction").replace("y=\"0\"", "y=\"400\"") + "</mx:Canvas>"));
  // Scrolled by 300, the label at 60 is out of sight and the button at 400 stands at 100, where it
  // can be tapped. The page has to begin with "Top" all the same.
  find<Container>("sheet").setVerticalScrollPosition(300);
  wait(100);
  tap("report");
  answer("OK");
  EXPECT_TRUE(pagesOf(saveFile()).value(0).startsWith("Top report"));
  EXPECT_EQ(find<Container>("sheet").verticalScrollPosition(), 300);
}

TEST_F(Reports, HoweverItEndsEarlyTheDashboardIsFreeAgain) {
  // Enter confirms the settings. The index going from 1 to 0 shows that the report has reached the
  // first tab and is under way, so what follows interrupts it in the middle.
  const auto startAndHalt = [&] {
    tap("report");
    press(KeyCode::Enter);
    ASSERT_TRUE(waitUntil([&] { return read("tabs.selectedIndex").toNumber() == 0; }));
  };
  showDocks();
  startAndHalt();
  // The user ends this one, so no message appears, and the tab that was in front returns.
  press(KeyCode::Escape);
  wait(2000);
  EXPECT_EQ(dialogTitle(), "");
  EXPECT_EQ(read("tabs.selectedIndex").toNumber(), 1);

  startAndHalt();
  // Now the dashboard goes away during the report. The user did not ask for this end, so it is
  // told, and no file comes of it.
  EXPECT_EQ(clear(), QStringList());
  wait(2000);
  EXPECT_EQ(dialogTitle(), "Nothing was exported");
  answer("OK");
  EXPECT_TRUE(files.saved.empty());
}

TEST_F(Reports, AFileThatCannotBeWrittenStaysOnOffer) {
  show(storedDashboard(actionButton("report", "ExportPdfAction")));
  tap("report");
  answer("OK");
  // The fake lists a file as saved even if it reports an error, which is why saveFile works here
  // and the second try makes two entries. The dialog has to stay open after the error, or the last
  // Save would find no button.
  files.saveError = "No space left";
  saveFile();
  EXPECT_TRUE(dialogText().contains("No space left"));
  files.saveError = QString();
  answer("Save");
  EXPECT_EQ(files.saved.size(), 2u);
}

}  // namespace
}  // namespace sarvik
