/*
 * Runs chart widgets on a stage and checks what surrounds the drawing of data: the plot area they
 * report, dragging in the editor, turning and zooming in space, numbers read from texts, and what
 * survives saving. Objects are reached by their ids through find and read, where plot is the chart
 * and wrapper the container around it. Showing what save returns makes a round trip through the
 * markup, so objects are looked up again after it.
 */
#include <QScopeGuard>

#include "charts/space/kv_charts_3d.h"
#include "charts/widgets/kv_line_charts.h"
#include "charts/widgets/kv_radar_chart.h"
#include "dashboard/walks/tree_walk.h"
#include "dashboards/charts/chart_widget_test.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "runtime/objects/list_items.h"

namespace sarvik {
namespace {

using ChartWidgets = ChartWidgetTest;

TEST_F(ChartWidgets, TellWhereTheyPlot) {
  showChart("KvLineChart", {}, plot(series("KvLineSeries", "a", {1, 2}), linear, linear));
  const QRectF region = find<ChartBase>("plot").dataRegion();
  EXPECT_EQ(read("plot.plottedAreaX").toNumber(), region.x() + 40);
  EXPECT_EQ(read("plot.plottedAreaHeight").toNumber(), region.height());
  find("wrapper").setY(100);
  wait(100);
  // The region is the chart's own, while the reported place includes that of the wrapper, so
  // moving the wrapper down to 100 adds 100.
  EXPECT_EQ(read("plot.plottedAreaY").toNumber(), region.y() + 100);
}

TEST_F(ChartWidgets, LetOnlyTheEditorDragTheirItems) {
  for (const auto& [type, kind] :
       {std::pair("KvColumnChart", "KvColumnSeries"), {"KvLineChart", "KvLineSeries"}}) {
    showChart(type, {}, plot(series(kind, "a", {1, 2, 3}), linear, linear));
    auto& chart = find<ChartBase>("plot");
    EXPECT_FALSE(chart.dragEnabled());
    // The tap selects an item while still in view mode; the drag image further down is made from
    // that selection.
    tap(placeOf("a", 1));
    ApplicationMode::name = "edit";
    // The mode is shared by the whole program, so it is put back even when the assertion below
    // leaves the test early.
    const auto restore = qScopeGuard([] { ApplicationMode::name = "view"; });
    EXPECT_TRUE(chart.dragEnabled());
    ASSERT_TRUE(chart.selectedChartItem()) << type;
    Component* image = chart.addChrome(chart.createDragImage());
    // The size is measured during validation, so the image has to be on the stage and validated
    // before its width is read.
    image->validateNow();
    // Lines are dragged as a whole, so the image is as wide as the series. Columns are dragged one
    // by one, and the image reaches to the right edge of the selected one.
    EXPECT_NEAR(image->measuredWidth(),
                chart.isA(*ClassInfo::find("KvLineChart")) ? find("a").width()
                                                           : chart.selectedChartItem()->bounds().right(),
                1);
  }
}

TEST_F(ChartWidgets, OfBarsKeepTheDirectionOfTheirGrid) {
  showChart("KvBarChart", {}, {});
  // The change is committed through the inspector, as an editor would do it, and has to be in the
  // saved markup.
  PropertyInspectorAdapter::instance().validateAndCommitProperty(&find("plot.backgroundElements.0"),
                                                                 "direction", "both");
  show(save());
  EXPECT_EQ(find("plot.backgroundElements.0").text("direction"), "both");
}

TEST_F(ChartWidgets, InSpaceAreTurnedByAFinger) {
  showChart("KvLineChart3D", {}, {});
  drag({300, 200}, {350, 225});
  show(save());
  // The finger moves 50 across and 25 down: the way across goes into elevationAngle, the way down
  // into rotationAngle.
  EXPECT_EQ(read("plot.elevationAngle").toNumber(), 50);
  EXPECT_EQ(read("plot.rotationAngle").toNumber(), 25);
  for (const double delta : {30, 1, 1, 0}) {
    const auto wheel = make<PointerEvent>("mouseWheel"_n, true, true);
    wheel->delta = delta;
    find("plot").dispatchEvent(*wheel);
  }
  // The size of a turn does not count: 30 adds as much as 1, and 0 adds nothing, so 1 + 3 x 0.1 =
  // 1.3. Sums of 0.1 are not exact, hence the tolerant comparison.
  EXPECT_DOUBLE_EQ(read("plot.zoom").toNumber(), 1.3);
}

TEST_F(ChartWidgets, OfRadarsReadNumbersOutOfTexts) {
  const auto radar = make<KvRadarChart>();
  radar->setRadialAxis(make<KvLinearAxis>());
  EXPECT_EQ(radar->radialAxis()->numberOf("  12.5 kW"), 12.5);
  // A text without a number gives NaN, which is not equal even to itself and so needs isnan.
  EXPECT_TRUE(std::isnan(radar->radialAxis()->numberOf("n/a")));
}

TEST_F(ChartWidgets, OfTheSamplesLookTheSameAfterSaving) {
  for (const char* sample : {"trends", "tenants", "perspective", "warmth"}) {
    open(QString("file:!kvml/%1.kvml").arg(sample));
    wait(3000);
    // One text per series with its chart, name, item count and color, so that two states can be
    // compared as lists. An empty series fails here already.
    const auto shape = [&] {
      QStringList all;
      for (ChartBase* chart : traverseAllChildren<ChartBase>(&stage()))
        for (const Ref<Series>& series : chart->allSeries()) {
          EXPECT_GT(series->itemCount(), 0) << qPrintable(chart->id());
          all << QString("%1 %2 %3 %4")
                     .arg(chart->id(), series->displayName())
                     .arg(series->itemCount())
                     .arg(series->mainColor());
        }
      return all;
    };
    const QStringList before = shape();
    // The copy has pixels of its own, which later drawing cannot change.
    const QImage first = picture().copy();
    show(save());
    wait(3000);
    EXPECT_EQ(shape(), before);
    // Pixels are compared only for trends and for samples without any series; the others may
    // differ while their shape stays the same.
    if (sample == QStringLiteral("trends") || before.isEmpty())
      EXPECT_TRUE(picture() == first) << "nothing in it is live";
  }
}

TEST_F(ChartWidgetTest, LinesCastAShadowOnlyUnderASkinnedTheme) {
  showChart("KvLineChart", {}, {});
  EXPECT_EQ(itemCount(find<ChartBase>("plot").seriesFilters()), 0);
  const auto skinned = make<KvLineChart>();
  // The style is in place before the chart joins the wrapper.
  skinned->setStyle("isKvSkinedStyle", true);
  find<Container>("wrapper").addChild(skinned);
  wait(100);
  EXPECT_EQ(itemCount(skinned->seriesFilters()), 1);
}

}  // namespace
}  // namespace sarvik
