/*
 * Drags, taps and presses keys over the plot of a chart, and checks the bounds which zooming
 * leaves on the axes and the period it asks of the history. The ids across and up stand for the
 * horizontal and the vertical axis, and inPlot takes fractions of the plot, counted from its upper
 * left corner. On plain numbers a drag sets bounds; on a history shown as a line it also rewrites
 * the dateRange of the value series, which a tap has to put back.
 */
#include <QRegularExpression>

#include "charts/zoom/cartesian_chart_zoomer.h"
#include "dashboards/charts/chart_widget_test.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "rig/export_documents.h"

namespace sarvik {
namespace {

struct ChartZoom : ChartWidgetTest {
  // The eleven values stand at 0 to 10, so a fraction of the width times ten is the place: 0.2 is
  // 2 and 0.6 is 6. The vertical axis has a fixed lower bound that zooming must respect.
  void showLine(const QString& attributes = {}) {
    showChart("KvLineChart", attributes,
              plot(series("KvLineSeries", "a", {0, 40, 100, 30, 20, 60, 10, 0, 50, 70, 90}), linear,
                   R"(<charthelpers:KvLinearAxis minimum="-100"/>)"));
  }
  // Rounded to whole numbers, so that small errors of pixels do not count. A bound that is not
  // assigned reads nan.
  QString bounds(const QString& axis) {
    wait(100);
    const auto& found = find<NumericAxis>(axis);
    return QString("%1 %2").arg(found.assignedMinimum(), 0, 'f', 0).arg(found.assignedMaximum(), 0, 'f', 0);
  }
};

TEST_F(ChartZoom, ADragNarrowsOneDirectionAndATapRestoresBoth) {
  showLine();
  // Dragged from right to left and slightly downwards: the longer way decides the direction, and
  // the bounds come out in order.
  drag(inPlot(0.6, 0.5), inPlot(0.2, 0.55));
  EXPECT_EQ(bounds("across"), "2 6");
  EXPECT_EQ(bounds("up"), "-100 nan");
  const double top = find<NumericAxis>("up").maximum();
  drag(inPlot(0.5, 0.001), inPlot(0.5, 0.5));
  // The drag covers the upper half, so the new lower bound lies midway between -100 and the top.
  EXPECT_NEAR(find<NumericAxis>("up").assignedMinimum(), (top - 100) / 2, 1);
  drag(inPlot(0.25, 0.5), inPlot(0.5, 0.5));
  // This zooms within the zoom: of the range 2 to 6 a quarter is 3 and the half is 4.
  EXPECT_EQ(bounds("across"), "3 4");

  drag(inPlot(0.5, 0.5), inPlot(0.5, 0.5) + QPointF(6, 3));
  EXPECT_EQ(bounds("across"), "nan nan") << "a finger that rolls has tapped";
  EXPECT_EQ(bounds("up"), "-100 nan") << "a fixed bound stays fixed";
}

TEST_F(ChartZoom, IsCancelledBySwitchesKeysAndItsEvent) {
  showLine(R"(enableVerticalZoom="false")");
  drag(inPlot(0.2, 0.5), inPlot(0.6, 0.5));
  // Vertical zoom is switched off, so this drag must neither set bounds nor undo those of the drag
  // before, which are checked further down.
  drag(inPlot(0.5, 0.2), inPlot(0.5, 0.7));
  EXPECT_EQ(bounds("up"), "-100 nan");

  touch(TouchPoint::State::Pressed, inPlot(0.2, 0.5));
  touch(TouchPoint::State::Moved, inPlot(0.4, 0.5));
  // The point lies between 0.2 and 0.4 across but near the bottom, far below the finger, so the
  // band has to span the full height.
  const QPoint inBand = inPlot(0.3, 0.95).toPoint();
  EXPECT_NE(picture().pixelColor(inBand), Qt::white);
  press(KeyCode::Escape);
  touch(TouchPoint::State::Released, inPlot(0.4, 0.5));
  EXPECT_EQ(bounds("across"), "2 6") << "neither zoomed nor reset";
  EXPECT_EQ(picture().pixelColor(inBand), Qt::white);

  find("plot").dispatch(CartesianChartZoomer::RESET_EVENT);
  EXPECT_EQ(bounds("across"), "nan nan");
}

TEST_F(ChartZoom, LoadsHistoriesForTheBandAndForTheirOwnRangeAgain) {
  showHistory("KvLineChart", "KvLineSeries");
  auto& line = find<Series>("power");
  const int samples = line.itemCount();
  for (int times = 0; times < 2; ++times) {
    drag(inPlot(0.2, 0.5), inPlot(0.8, 0.5));
    wait(3000);
  }
  EXPECT_TRUE(find<SarvikValueSeries>("history").dateRange().contains(u';'));
  // Two drags over 0.6 of the width leave 0.6 x 0.6 = 0.36 of the period, so less than half of the
  // samples remain.
  EXPECT_LT(line.itemCount(), samples / 2 + 1);
  tap(inPlot(0.5, 0.5));
  // One tap leads back past both zooms to the period of the user, not to the first zoom.
  EXPECT_EQ(find<SarvikValueSeries>("history").dateRange(), "yesterday");
  EXPECT_TRUE(waitUntil([&] { return line.itemCount() == samples; }));
}

TEST_F(ChartZoom, IsNotSavedAndGivesWayToAnotherPeriod) {
  showHistory("KvLineChart", "KvLineSeries");
  auto& history = find<SarvikValueSeries>("history");
  drag(inPlot(0.2, 0.5), inPlot(0.8, 0.5));
  // The period and the bounds are noted before saving, so that the comparison below shows whether
  // save has disturbed them.
  const QString zoomed = history.dateRange(), across = bounds("across"), saved = save();
  EXPECT_TRUE(saved.contains(R"(dateRange="yesterday")"));
  EXPECT_FALSE(saved.contains("minimum="));
  EXPECT_EQ(history.dateRange() + bounds("across"), zoomed + across);

  // A new period chosen during the zoom ends it: the bounds go, and the later tap must not bring
  // yesterday back.
  history.setDateRange("today");
  history.reloadSeries();
  wait(3000);
  EXPECT_EQ(bounds("across"), "nan nan");
  tap(inPlot(0.5, 0.5));
  EXPECT_EQ(history.dateRange(), "today");
}

TEST_F(ChartZoom, OfTwoChartsWithOneHistoryLeadsBackToItsPeriod) {
  const QString first =
      markup::lineChart("air").replace("KvLineChart width", "KvLineChart id=\"first\" width");
  QString second = first;
  // The axes need ids of their own too, as both charts stand in one document and share just the
  // history.
  second.replace("first", "second").replace("airTime", "otherTime").replace("airValue", "otherValue");
  show(storedDashboard(markup::wrapper(R"(width="600" height="300")",
                                       markup::provider("SarvikValueSeries", "/AHU1/SupplyTemp",
                                                        R"(id="air" dateRange="yesterday")"),
                                       first) +
                       markup::wrapper(R"(y="350" width="600" height="300")", {}, second)));
  for (const char* chart : {"first", "second"}) {
    const QPointF middle = centerOf(find(chart));
    drag(middle - QPointF(100, 0), middle + QPointF(100, 0));
    wait(3000);
    EXPECT_TRUE(read("air.dateRange").toText().contains(u';'));
    // Both charts have zoomed the same history by the second round, and yet the saved period must
    // be the original one and not the band of the first.
    EXPECT_TRUE(save().contains(R"(dateRange="yesterday")")) << chart;
  }
  tap("second");
  EXPECT_EQ(read("air.dateRange").toText(), "yesterday");
}

TEST_F(ChartZoom, AsksForTheBandAlsoWhereTheClockOfTheServerIsShown) {
  showHistory("KvLineChart", "KvLineSeries");
  auto& history = find<SarvikValueSeries>("history");
  for (const Value& item : history.series()->toArray()) {
    auto* sample = item.as<SarvikTimeValuePair>();
    // The clock of the server is set six hours behind the local time of each sample.
    sample->setServerTimeStamp({sample->localTimeStamp().time - 6 * 3'600'000});
  }
  find<NumericAxis>("across").set("dateFormat", "server");
  wait(100);
  drag(inPlot(0.25, 0.5), inPlot(0.75, 0.5));
  const QDateTime first = QDateTime::fromString(history.dateRange().section(u';', 0, 0), Qt::ISODate);
  // The axis counts in server time but the history is asked in local time, so the start of the
  // period lies six hours after the lower bound, give or take a second.
  EXPECT_NEAR(double(first.toMSecsSinceEpoch()) - find<NumericAxis>("across").minimum(), 6 * 3'600'000, 1000);
}

TEST_F(ChartZoom, LeavesTheTimeOfColumnsAlone) {
  showHistory("KvColumnChart", "KvColumnSeries");
  drag(inPlot(0.2, 0.5), inPlot(0.8, 0.5));
  // Columns do not zoom along their time, but the vertical drag below still takes effect.
  EXPECT_EQ(bounds("across"), "nan nan");
  drag(inPlot(0.5, 0.2), inPlot(0.5, 0.7));
  EXPECT_NE(bounds("up"), "nan nan");
}

}  // namespace
}  // namespace sarvik
