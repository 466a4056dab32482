#include <QRegularExpression>

#include "charts/zoom/cartesian_chart_zoomer.h"
#include "dashboards/charts/chart_widget_test.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"

namespace sarvik {
namespace {

struct ChartZoom : ChartWidgetTest {
  void showLine(const QString& attributes = {}) {
    showChart("KvLineChart", attributes,
              plot(series("KvLineSeries", "a", {0, 40, 100, 30, 20, 60, 10, 0, 50, 70, 90}), linear,
                   R"(<charthelpers:KvLinearAxis minimum="-100"/>)"));
  }
  QString bounds(const QString& axis) {
    wait(100);
    const auto& found = find<NumericAxis>(axis);
    return QString("%1 %2").arg(found.assignedMinimum(), 0, 'f', 0).arg(found.assignedMaximum(), 0, 'f', 0);
  }
};

TEST_F(ChartZoom, ADragNarrowsOneDirectionAndATapRestoresBoth) {
  showLine();
  drag(inPlot(0.6, 0.5), inPlot(0.2, 0.55));
  EXPECT_EQ(bounds("across"), "2 6");
  EXPECT_EQ(bounds("up"), "-100 nan");
  const double top = find<NumericAxis>("up").maximum();
  drag(inPlot(0.5, 0.001), inPlot(0.5, 0.5));
  EXPECT_NEAR(find<NumericAxis>("up").assignedMinimum(), (top - 100) / 2, 1);
  drag(inPlot(0.25, 0.5), inPlot(0.5, 0.5));
  EXPECT_EQ(bounds("across"), "3 4");

  drag(inPlot(0.5, 0.5), inPlot(0.5, 0.5) + QPointF(6, 3));
  EXPECT_EQ(bounds("across"), "nan nan") << "a finger that rolls has tapped";
  EXPECT_EQ(bounds("up"), "-100 nan") << "a fixed bound stays fixed";
}

TEST_F(ChartZoom, IsCancelledBySwitchesKeysAndItsEvent) {
  showLine(R"(enableVerticalZoom="false")");
  drag(inPlot(0.2, 0.5), inPlot(0.6, 0.5));
  drag(inPlot(0.5, 0.2), inPlot(0.5, 0.7));
  EXPECT_EQ(bounds("up"), "-100 nan");

  touch(TouchPoint::State::Pressed, inPlot(0.2, 0.5));
  touch(TouchPoint::State::Moved, inPlot(0.4, 0.5));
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
  EXPECT_LT(line.itemCount(), samples / 2 + 1);
  tap(inPlot(0.5, 0.5));
  EXPECT_EQ(find<SarvikValueSeries>("history").dateRange(), "yesterday");
  EXPECT_TRUE(waitUntil([&] { return line.itemCount() == samples; }));
}

TEST_F(ChartZoom, IsNotSavedAndGivesWayToAnotherPeriod) {
  showHistory("KvLineChart", "KvLineSeries");
  auto& history = find<SarvikValueSeries>("history");
  drag(inPlot(0.2, 0.5), inPlot(0.8, 0.5));
  const QString zoomed = history.dateRange(), across = bounds("across"), saved = save();
  EXPECT_TRUE(saved.contains(R"(dateRange="yesterday")"));
  EXPECT_FALSE(saved.contains("minimum="));
  EXPECT_EQ(history.dateRange() + bounds("across"), zoomed + across);

  history.setDateRange("today");
  history.reloadSeries();
  wait(3000);
  EXPECT_EQ(bounds("across"), "nan nan");
  tap(inPlot(0.5, 0.5));
  EXPECT_EQ(history.dateRange(), "today");
}

TEST_F(ChartZoom, OfTwoChartsOfOneHistoryLeadsBackToItsRange) {
  const QString chart = R"(<components:SarvikComponentContainer y="%1" width="600" height="300">
      <components:KvLineChart id="plot" width="100%" height="100%">)" +
                        plot(R"(<charthelpers:KvLineSeries id="power" dataProvider="{history.series}"
        xField="timestamp" yField="value" horizontalAxis="{across}" verticalAxis="{up}"/>)",
                             "<charthelpers:KvDateTimeAxis />", linear) +
                        "</components:KvLineChart></components:SarvikComponentContainer>";
  QString second = chart.arg(300);
  for (const QString id : {"plot", "power", "across", "up"})
    second.replace(QRegularExpression(R"(\b)" + id + R"(\b)"), id + '2');
  show(document(R"(<mx:Canvas width="100%" height="100%"><components:SarvikComponentContainer>
      <components:sarvikDataProviders><datatypes:SarvikParentedCollection>
      <datatypes:SarvikValueSeries id="history" dateRange="yesterday" interval="twoHours">)" +
                point("/Meters/Main$20Supply", "Power") +
                R"(</datatypes:SarvikValueSeries></datatypes:SarvikParentedCollection>
      </components:sarvikDataProviders></components:SarvikComponentContainer>)" +
                chart.arg(0) + second + "</mx:Canvas>"));
  wait(3000);
  for (const char* id : {"plot", "plot2"}) {
    drag(centerOf(find(id)) - QPointF(100, 0), centerOf(find(id)) + QPointF(100, 0));
    EXPECT_TRUE(find<SarvikValueSeries>("history").dateRange().contains(u';')) << id;
    wait(3000);
  }
  tap(centerOf(find("plot2")));
  EXPECT_EQ(find<SarvikValueSeries>("history").dateRange(), "yesterday");
}

TEST_F(ChartZoom, AsksForTheBandAlsoWhereTheClockOfTheServerIsShown) {
  showHistory("KvLineChart", "KvLineSeries");
  auto& history = find<SarvikValueSeries>("history");
  for (const Value& item : history.series()->toArray()) {
    auto* sample = item.as<SarvikTimeValuePair>();
    sample->setServerTimeStamp({sample->localTimeStamp().time - 6 * 3'600'000});
  }
  find<NumericAxis>("across").set("dateFormat", "server");
  wait(100);
  drag(inPlot(0.25, 0.5), inPlot(0.75, 0.5));
  const QDateTime first = QDateTime::fromString(history.dateRange().section(u';', 0, 0), Qt::ISODate);
  EXPECT_NEAR(double(first.toMSecsSinceEpoch()) - find<NumericAxis>("across").minimum(), 6 * 3'600'000, 1000);
}

TEST_F(ChartZoom, LeavesTheTimeOfColumnsAlone) {
  showHistory("KvColumnChart", "KvColumnSeries");
  drag(inPlot(0.2, 0.5), inPlot(0.8, 0.5));
  EXPECT_EQ(bounds("across"), "nan nan");
  drag(inPlot(0.5, 0.2), inPlot(0.5, 0.7));
  EXPECT_NE(bounds("up"), "nan nan");
}

}  // namespace
}  // namespace sarvik
