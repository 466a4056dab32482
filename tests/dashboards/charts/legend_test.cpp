/*
 * Checks the legend that a wrapper adds to its chart: what it lists, how it looks, and how it
 * answers to touches. Charts come from the fixture's markup helpers, and the legend is reached as
 * "wrapper.kvLegend". It follows the chart with a delay, so tests wait after a change before they
 * read it. Tapping an item switches the alpha of its series between 0 and 1, which is apart from
 * the series' visible flag.
 */
#include "charts/legend/kv_legend.h"
#include "dashboards/charts/chart_widget_test.h"

namespace sarvik {
namespace {

struct ChartLegend : ChartWidgetTest {
  // Looked up at each call, since the items may have been replaced by a refresh or a reload.
  const std::vector<Ref<LegendItem>>& items() { return find<KvLegend>("wrapper.kvLegend").legend()->items(); }
  QString labels() {
    // The labels are joined without a separator, so tests use names of one letter.
    QString all;
    for (const Ref<LegendItem>& item : items()) all += item->label();
    return all;
  }
  QString alphas() { return QString("%1 %2").arg(find("a").alpha()).arg(find("b").alpha()); }
};

TEST_F(ChartLegend, ListsTheVisibleSeriesOnceTheChartRests) {
  showChart("KvColumnChart", {},
            plot("<charthelpers:KvColumnSet><charthelpers:series><mx:Array>" +
                     series("KvColumnSeries", "a", {1}) + series("KvColumnSeries", "b", {2}) +
                     "</mx:Array></charthelpers:series></charthelpers:KvColumnSet>" +
                     series("KvLineSeries", "c", {3}),
                 linear, linear));
  // The set itself has no entry; its two members are listed like the line.
  EXPECT_EQ(labels(), "abc");
  find("b").setVisible(false);
  wait(400);
  // The second change starts the delay anew. The next check comes 800 after hiding "b" but 400
  // after this, and still finds the old labels; 200 later both changes show at once.
  find<Series>("c").setDisplayName("d");
  wait(400);
  EXPECT_EQ(labels(), "abc");
  wait(200);
  EXPECT_EQ(labels(), "ad");
  show(save());
  wait(1000);
  EXPECT_EQ(labels(), "ad");
  // The chart and one legend: loading must not add a second legend to the saved one.
  EXPECT_EQ(find<Container>("wrapper").numChildren(), 2) << "the stored legend serves";
}

TEST_F(ChartLegend, HasTheTextOfItsChartUnlessItHasOne) {
  showChart("KvLineChart", R"(fontSize="20" color="0xE6EDF3")",
            plot(series("KvLineSeries", "a", {1}), linear, linear));
  EXPECT_EQ(items()[0]->number("fontSize"), 20);
  EXPECT_EQ(items()[0]->color("color"), 0xE6EDF3u) << "readable on a dark ground too";
  // A style set on the legend itself wins over the size 20 taken from the chart.
  find("wrapper.kvLegend").setStyle("fontSize", 9);
  EXPECT_EQ(items()[0]->number("fontSize"), 9);
}

TEST_F(ChartLegend, ComesWithZoomingAlsoToAPlainChart) {
  show(document(R"(<components:SarvikComponentContainer id="wrapper" width="600" height="400">
      <mx:LineChart id="plot" width="100%" height="100%"><mx:series><mx:Array>
        <mx:LineSeries displayName="a" xField="x" yField="y">
          <mx:horizontalAxis><mx:LinearAxis id="across"/></mx:horizontalAxis>
          <mx:dataProvider><mx:Array><mx:Object x="0" y="1"/><mx:Object x="100" y="2"/></mx:Array></mx:dataProvider>
        </mx:LineSeries></mx:Array></mx:series></mx:LineChart></components:SarvikComponentContainer>)"));
  wait(1000);
  EXPECT_EQ(labels(), "a");
  // The axis runs from 0 to 100, so a drag from 0.2 to 0.6 of the width ends at 60; the tolerance
  // allows for rounding to pixels.
  drag(inPlot(0.2, 0.5), inPlot(0.6, 0.5));
  EXPECT_NEAR(read("across.maximum").toNumber(), 60, 1);
}

TEST_F(ChartLegend, AFingerHighlightsThenHidesASeries) {
  showChart("KvLineChart", {},
            plot(series("KvLineSeries", "a", {1, 2}) + series("KvLineSeries", "b", {2, 1}), linear, linear));
  const QPointF first = centerOf(*items()[0]);
  // Pressing fades the other series to 0.25. Releasing brings it back to 1 and hides the touched
  // one.
  touch(TouchPoint::State::Pressed, first);
  EXPECT_EQ(alphas(), "1 0.25");
  touch(TouchPoint::State::Released, first);
  EXPECT_EQ(alphas(), "0 1");
  // A series with alpha 0 is still visible by its flag, so it keeps an entry, drawn at half
  // strength.
  find<ChartBase>("plot").refreshLegend();
  wait(1000);
  EXPECT_EQ(items()[0]->alpha(), 0.5);
  // The two taps hit the same place in quick succession and must toggle twice, not pass as one
  // double tap.
  tap(first);
  EXPECT_EQ(alphas(), "1 1");
  tap(first);
  EXPECT_EQ(alphas(), "0 1") << "quick taps count one by one";
}

TEST_F(ChartLegend, ALongOneScrollsAndLeavesItsChartMostOfTheRoom) {
  QString many;
  for (int i = 0; i < 100; ++i) many += series("KvLineSeries", QString("series%1").arg(i), {1, 2});
  showChart("KvLineChart", {}, plot(many, linear, linear));
  // The wrapper is 400 high, so a hundred entries may not take the larger part of it.
  EXPECT_GT(find("plot").height(), 230);
  const QPointF first = centerOf(*items()[0]);
  // The finger is released on the first item's old place after moving up by 60. The list has to
  // follow, and the release must not hide a series.
  drag(first + QPointF(0, 60), first);
  EXPECT_LT(centerOf(*items()[0]).y(), first.y() - 20);
  EXPECT_EQ(find("series0").alpha(), 1) << "it was no tap";
  // The legend's height depends on the wrapper's, so more room lets it grow past 200.
  find("wrapper").setHeight(2000);
  wait(100);
  EXPECT_GT(find("wrapper.kvLegend").height(), 200);
}

TEST_F(ChartLegend, TellsThePathOfAHistory) {
  showHistory("KvAreaChart", "KvAreaSeries");
  // The tip is read after a tap on the item.
  tap(centerOf(*items()[0]));
  EXPECT_TRUE(items()[0]->toolTip().contains("Meters/Main")) << qPrintable(items()[0]->toolTip());
}

}  // namespace
}  // namespace sarvik
