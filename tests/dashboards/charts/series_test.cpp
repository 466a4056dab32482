/*
 * Checks what the chart's series do beyond plain drawing: effects, strokes, markers, column slots,
 * data tips, pie rings and the calls open to scripts. Most tests show a small chart, change a
 * series by its setters or styles, and then read a style, a text or the colour of a pixel. The
 * setters act on the styles, so styleOf() gives them a moment first. Tips are made from a hit on a
 * sample, without moving a pointer.
 */
#include "charts/series/kv_box_series.h"
#include "charts/series/kv_path_series.h"
#include "charts/series/kv_pie_series.h"
#include "charts/series/kv_sets.h"
#include "charts/tips/data_tips.h"
#include "charts/tips/value_texts.h"
#include "dashboards/charts/chart_widget_test.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"

namespace sarvik {
namespace {

struct ChartSeries : ChartWidgetTest {
  Value styleOf(const QString& series, Name style) {
    // Styles that follow from a setter are read after a short wait, so the series can update.
    wait(100);
    return find(series).getStyle(style);
  }
  QString colorAt(QPointF place) {
    wait(100);
    return picture().pixelColor(place.toPoint()).name();
  }
};

TEST_F(ChartSeries, InstallEffectsByName) {
  showChart("KvColumnChart", {},
            plot(series("KvColumnSeries", "a", {1}) + series("KvLineSeries", "b", {1}), linear, linear));
  EXPECT_TRUE(styleOf("a", "showDataEffect").isNone()) << "not on categories";
  auto& line = find<KvLineSeries>("b");
  // Set before there is an effect; the zoom created later has to take it over.
  line.showEffectProperties()->setVerticalFocus("top");
  line.setShowEffectType("SeriesZoom");
  // Choosing a type installs nothing until effects are enabled.
  EXPECT_TRUE(styleOf("b", "showDataEffect").isNone());
  line.setEnableEffects(true);
  const Ref<SeriesZoom> zoom = styleOf("b", "showDataEffect").as<SeriesZoom>();
  ASSERT_TRUE(zoom);
  // The effect is already installed, and the change must reach that same object.
  line.showEffectProperties()->setDuration(1500);
  EXPECT_EQ(zoom->verticalFocus() + QString::number(zoom->duration()), "top1500");
  // This type does not replace the effect, so the zoom stays; "none" removes it.
  line.setShowEffectType("Fade");
  EXPECT_EQ(styleOf("b", "showDataEffect").object(), zoom);
  line.setShowEffectType("none");
  EXPECT_TRUE(styleOf("b", "showDataEffect").isNone());
}

TEST_F(ChartSeries, EditAStrokeOfTheirOwn) {
  showChart("KvLineChart", {}, plot(series("KvLineSeries", "a", {5, 5}), linear, linear));
  const Ref<Stroke> shared = styleOf("a", "lineStroke").as<Stroke>();
  // The series' own stroke starts with the colour of the shared one, and editing it must leave the
  // shared one as it was.
  auto& own = find<Stroke>("a.kvLineStroke");
  EXPECT_EQ(own.color(), shared->color());
  own.setWeight(8);
  own.setColor(0x112233);
  EXPECT_NE(shared->color(), 0x112233u);
  EXPECT_EQ(logicalParent(own), &find("a"));
  // Both values are 5, so the line is level and the point halfway between the samples lies on it.
  const QPointF middle = (placeOf("a", 0) + placeOf("a", 1)) / 2;
  EXPECT_EQ(colorAt(middle), "#112233");
  show(save());
  wait(1000);
  EXPECT_EQ(colorAt(middle), "#112233");
  // A dash of 2 and a gap of 1000 put the middle into the gap. The point 2 lower is still within
  // the stroke, which is 8 wide.
  find("a").setStyle("dashingPattern", "2 1000");
  EXPECT_EQ(colorAt(middle + QPointF(0, 2)), "#ffffff");
}

TEST_F(ChartSeries, ShowMarkersOfCirclesOrOfMarkup) {
  showChart("KvAreaChart", {},
            plot(series("KvAreaSeries", "a", {1, 3, 2}, R"(radius="0.5")"), linear, linear));
  auto& area = find<KvAreaSeries>("a");
  area.setShowMarkers(true);
  // The radius of 0.5 given in the markup comes out as 1 once markers are shown.
  EXPECT_EQ(styleOf("a", "radius").toNumber(), 1);
  area.setStyle("radius", 10);
  area.setItemRendererType("custom");
  // A custom renderer has nothing to draw with until its markup is set below.
  EXPECT_TRUE(styleOf("a", "itemRenderer").isNone());
  area.setKvItemRenderer(document(R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel>
      <absoluteLayout:KvAbsoluteLayoutPanel name="content" backgroundColor="0x112233" backgroundAlpha="1"/>
      </absoluteLayout:KvScalableAbsoluteLayoutPanel>)"));
  // Saving right after the markup was set would be too early, so the series gets time to take it.
  wait(200);
  show(save());
  wait(1000);
  EXPECT_EQ(colorAt(placeOf("a", 1)), "#112233");
  // Turning markers off drops the custom markup and the renderers made from it, not just the
  // radius.
  find<KvAreaSeries>("a").setShowMarkers(false);
  EXPECT_EQ(styleOf("a", "radius").toNumber(), 0);
  EXPECT_TRUE(read("a.kvItemRenderer").isNull());
  EXPECT_TRUE(find<Series>("a").itemRenderers().empty());
}

TEST_F(ChartSeries, OfColumnsTakeSlotsAndLabels) {
  showChart("KvColumnChart", {},
            plot(series("KvLineSeries", "line", {1}) + series("KvColumnSeries", "a", {1}) +
                     series("KvColumnSeries", "b", {1},
                            R"(kvOffset="0.1" labelPosition="outside" showLabels="true")"),
                 linear, linear));
  // The line takes no slot, so the two columns lie evenly about the middle, apart from the 0.1 by
  // which "b" is moved: with "a" at -0.2, "b" would be at 0.3.
  EXPECT_DOUBLE_EQ(read("a.offset").toNumber(), -(read("b.offset").toNumber() - 0.1));
  // Overlaid columns share one slot, so the offset falls to 0 even for "b" with its kvOffset.
  find("plot").set("type", "overlaid");
  find<KvColumnSeries>("a").setShowLabels(true);
  // Labels go inside by default, while the position given for "b" is kept.
  EXPECT_EQ(styleOf("a", "labelPosition").toText() + styleOf("b", "labelPosition").toText(), "insideoutside");
  EXPECT_EQ(read("b.offset").toNumber(), 0);

  // While a column has no fill of its own, the inspector is offered those that the chart has
  // predefined.
  const Value shown = PropertyInspectorAdapter::instance().processBeforeEdit(&find("a"), "fill");
  EXPECT_EQ(shown.object()->get("fills").object(), find("plot").getStyle("predefinedFill").object());
  EXPECT_FALSE(find<KvColumnSeries>("a").wasRemoved());
  // Taking the series out of the chart must mark it as removed, although it can still be found by
  // its id.
  find<ChartBase>("plot").setSeries(nullptr);
  EXPECT_TRUE(find<KvColumnSeries>("a").wasRemoved());
}

TEST_F(ChartSeries, TellWhatASampleIs) {
  showHistory("KvColumnChart", "KvColumnSeries");
  auto& chart = find<ChartBase>("plot");
  auto& history = find<SarvikValueSeries>("history");
  const auto tip = [&](Series& series) {
    wait(100);
    // Stands in for a pointer on the first sample.
    const auto hit = make<HitData>();
    hit->setChartItem(series.itemAt(0));
    return chart.dataTipText(*hit);
  };
  history.series()->getItemAt(0).as<SarvikTimeValuePair>()->setValue(4.4);
  // The sample was changed in place, so the collection has to be told to notify the chart.
  history.series()->refresh();
  // The reference keeps the series alive while it is moved from the chart into a set.
  const Ref<KvColumnSeries> lower = &find<KvColumnSeries>("power");
  lower->setDisplayName("A <b>");
  // The display name is escaped, so its "<b>" shows as text, and 4.4 is rounded to 4.
  EXPECT_TRUE(tip(*lower).startsWith("<b>A &lt;b&gt;</b><BR/>4 kW\n")) << qPrintable(tip(*lower));
  EXPECT_EQ(columnLabelFunction(history.series()->getItemAt(0)), "4 kW");

  const auto upper = make<KvColumnSeries>();
  // The second series gets the same data and axes, so the stack has 4.4 twice and its top at 8.8.
  for (const Name member : {"dataProvider"_n, "xField"_n, "yField"_n, "horizontalAxis"_n, "verticalAxis"_n})
    upper->set(member, lower->get(member));
  const auto set = make<KvColumnSet>();
  set->setType(StackType::Stacked);
  set->setSeries(make<List>(std::vector<Value>{lower, upper}));
  chart.setSeries(make<List>(std::vector<Value>{set}));
  // By default the tip tells the series' own value and not the sum.
  EXPECT_TRUE(tip(*upper).contains("4 kW")) << qPrintable(tip(*upper));
  history.setAssignedDataTip("%yValue% %name%");
  // In an assigned tip, %yValue% is the top of the stack, 8.8, until the set is told to show real
  // values.
  EXPECT_EQ(tip(*upper), "8.8 Power");
  set->setShowRealValueOnStack(true);
  EXPECT_EQ(tip(*upper), "4.4 Power");
}

TEST_F(ChartSeries, OfPiesAreRingsWithLabelsAndTips) {
  const QString ring = R"(<charthelpers:KvPieSeries id="%1" field="value" dataProvider="{values}"/>)";
  showChart(
      "KvPieChart", R"(innerRadius="0.2" outerRadius="0.8")",
      "<components:series><mx:Array>" + ring.arg("a") + ring.arg("b") + "</mx:Array></components:series>",
      R"(<datatypes:SarvikValueCollection id="values"><datatypes:SarvikValue id="main" displayName="A &lt;1&gt;">)" +
          point("/Meters/Tenant101", "Power") + "</datatypes:SarvikValue></datatypes:SarvikValueCollection>");
  // The two rings share the span from 0.2 to 0.8, 0.3 each, so the outer one reaches from 0.5 to
  // 0.8.
  EXPECT_DOUBLE_EQ(styleOf("b", "innerRadius").toNumber(), 0.5);
  EXPECT_DOUBLE_EQ(read("b.outerRadius").toNumber(), 0.8);
  EXPECT_TRUE(styleOf("a", "showDataEffect").as<SeriesInterpolate>());
  find<KvPieSeries>("b").setShowLabels(true);
  EXPECT_EQ(styleOf("b", "labelPosition").toText(), "callout");

  auto& value = find<SarvikValue>("main");
  // There is one value, so its wedge is the whole pie and its share 100%.
  const Ref<ChartItem> wedge = find<Series>("a").itemAt(0);
  // The pie tip gives the plain value and the two below the formatted one; the radar tip leaves
  // out the display name.
  EXPECT_EQ(formatPieDataTip(*wedge),
            QString("<b>A &lt;1&gt;<BR/>Power (kW):</b> <b> 100%</b><BR/><i>(%1)</i>").arg(value.value()));
  EXPECT_EQ(formatColumnDataTip(*wedge),
            QString("<b>A &lt;1&gt;</b>\n<b>Power</b>\n<i>%1</i>\n").arg(value.formatedValue()));
  EXPECT_EQ(formatRadarDataTip(*wedge), QString("<b>Power</b>\n<i>%1</i>\n").arg(value.formatedValue()));
  // With this flag the assigned name is the template of the whole tip. Of two equal place markers
  // just the first is filled.
  value.setExtendedDisplayNameFlag(true);
  value.setAssignedDisplayName("%name%: %percentValue% of %percentValue%");
  EXPECT_EQ(formatPieDataTip(*wedge), "Power: 100% of %percentValue%");
}

TEST_F(ChartWidgetTest, ASeriesOfAnotherKindTakesNoSizeAlong) {
  showHistory("KvColumnChart", "KvColumnSeries");
  // Another type means another series object, which is therefore found by its place in the chart.
  // NaN means that no width has been set.
  find("power").set("seriesType", "lineSeries");
  EXPECT_TRUE(std::isnan(find("plot.series.0").explicitWidth()));
}

TEST_F(ChartWidgetTest, ScriptsReachLabelsHitsAndWedges) {
  showChart("KvLineChart", {},
            plot(series("KvLineSeries", "a", {0, 4000}), linear,
                 R"(<charthelpers:KvLinearAxis labelsMode="minMax"/>)"));
  // The minMax mode leaves the two ends of the range, 0 and 4000.
  const Value labels = find<Object>("up").call("getLabels", {300}).object()->get("labels");
  ASSERT_EQ(itemCount(labels.object()), 2);
  EXPECT_EQ(textOf(itemAt(labels.object(), 1).object(), "text"), "4000");
  EXPECT_EQ(find<Object>("up").call("customLabelFunction", {1234567}).toText(), "1,234,567");
  const Ref<ChartItem> top = find<Series>("a").itemAt(1);
  // The search starts 2 beside the sample and reaches 3, so it finds it; the id is the sample's
  // index as text.
  const Value hits = find("a").call("findDataPoints", {top->x() - 2, top->y(), 3});
  EXPECT_EQ(textOf(itemAt(hits.object(), 0).object(), "id"), "1");

  showChart("KvPieChart", {}, R"(<components:series><mx:Array><charthelpers:KvPieSeries id="ring" field="y">
      <charthelpers:dataProvider><mx:Array><mx:Object y="1"/><mx:Object y="3"/></mx:Array></charthelpers:dataProvider>
      </charthelpers:KvPieSeries></mx:Array></components:series>)");
  // The second wedge has 3 of 1 + 3 = 4, which is 75 percent.
  EXPECT_EQ(textOf(itemAt(find("ring").call("getRenderData").object(), 1).object(), "percentValue"), "75");
}

}  // namespace
}  // namespace sarvik
