/*
 * Checks chart axes mostly through whole documents: showChart builds a chart from markup, the test
 * changes the live objects that find returns by id, and labelsOf gives the drawn labels as one
 * string joined by bars. Date folding and the choice of an interval's unit need no chart, so they
 * run tables of cases against a bare axis and a plain function. Charts of histories load their
 * data over time, so a test that reloads one has to wait before it reads labels.
 */
#include "charts/axes/data_interval.h"
#include "charts/axes/kv_axis_renderers.h"
#include "charts/axes/kv_category_axis.h"
#include "charts/axes/kv_date_time_axis.h"
#include "charts/axes/kv_number_axes.h"
#include "charts/categories/category_axis.h"
#include "charts/categories/chart_category_vo.h"
#include "charts/widgets/kv_column_chart.h"
#include "dashboards/charts/chart_widget_test.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/values/value_series.h"

namespace sarvik {
namespace {

using ChartAxes = ChartWidgetTest;

// With a minimum of 0, an interval of 1,000,000 and a largest value of 2e6, the ticks fall on 0,
// 1,000,000 and 2,000,000. The minMax mode then leaves the first and the last.
TEST_F(ChartAxes, OfNumbersGroupThousandsAndCanShowOnlyTheirEnds) {
  showChart("KvLineChart", {},
            plot(series("KvLineSeries", "a", {10, 2e6}), linear,
                 R"(<charthelpers:KvLinearAxis kvAssignedMinimum="0" assignedInterval="1000000"/>)"));
  auto& axis = find<KvLinearAxis>("up");
  axis.setUseThousandsFormatting(true);
  EXPECT_EQ(labelsOf("upRenderer"), "0|1,000,000|2,000,000");
  EXPECT_FALSE(find("upRenderer").flag("canDropLabels", true));
  axis.setLabelsMode("minMax");
  EXPECT_TRUE(find("upRenderer").flag("canDropLabels"));
  // Saving and showing again proves that the label mode and the minimum are written to the
  // document. The checks below look objects up by id again instead of using the earlier reference.
  show(save());
  EXPECT_EQ(labelsOf("upRenderer"), "0|2,000,000");
  EXPECT_EQ(read("up.kvAssignedMinimum").toNumber(), 0);
  EXPECT_TRUE(read("up.isReplacable").toBoolean());

  // Turning on autoAdjust through the inspector also clears the assigned minimum. Cleared means
  // NaN, which equals nothing, not even itself, hence isnan.
  PropertyInspectorAdapter::instance().validateAndCommitProperty(read("up").object(), "autoAdjust", true);
  EXPECT_TRUE(std::isnan(read("up.kvAssignedMinimum").toNumber()));
}

TEST_F(ChartAxes, KnowTheirRenderer) {
  showChart("KvLineChart", {}, plot({}, "<charthelpers:KvCategoryAxis />", linear));
  auto& renderer = find<KvAxisRenderer>("upRenderer");
  // The Ref keeps the replaced axis alive, so that its parent can still be read after the renderer
  // lets go of it.
  const Ref<KvLinearAxis> old = &find<KvLinearAxis>("up");
  const auto fresh = make<KvLogAxis>();
  renderer.setAxis(fresh);
  EXPECT_EQ(old->parent(), nullptr);
  EXPECT_EQ(fresh->parent(), &renderer);
  EXPECT_TRUE(renderer.showTicks());
  const auto second = make<KvAxisRenderer>();
  // The same renderer showed ticks while it was alone; placed second in the list, it no longer
  // does.
  find<CartesianChart>("plot").setVerticalAxisRenderers(make<List>(std::vector<Value>{second, &renderer}));
  EXPECT_FALSE(renderer.showTicks());
  EXPECT_TRUE(find<KvCategoryAxis>("across").categories()) << "the binder adds to it";
  EXPECT_EQ(findCategoryAxisNoneValue(find<ChartBase>("plot")), read("across").object());
}

// Each mode keeps the parts of a date below its period and replaces the rest with fixed ones, so
// that dates of different periods lie over each other. 28 February 2024 is a Wednesday, and in
// week mode it lands on 4 August 2010, a Wednesday too. An unknown mode such as fortnight folds
// like hour. Cases with a null text skip the label check.
TEST_F(ChartAxes, FoldDatesOntoOnePeriod) {
  const auto axis = make<KvDateTimeAxis>();
  const Date wednesday = dateOf({2024, 2, 28, 14, 30, 5, 250});
  const struct {
    const char* mode;
    Calendar folded;
    const char* shown;
  } cases[] = {{"none", {2024, 2, 28, 14, 30, 5, 250}, "2/28/24 14:30:05"},
               {"year", {2000, 2, 28, 14, 30, 5, 250}, "2/28 14:30:05"},
               {"month", {2000, 1, 28, 14, 30, 5, 250}, "28 14:30:05"},
               {"week", {2010, 8, 4, 14, 30, 5, 250}, "Wed 14:30:05"},
               {"day", {2000, 1, 1, 14, 30, 5, 250}, nullptr},
               {"hour", {2000, 1, 1, 0, 30, 5, 250}, nullptr},
               {"fortnight", {2000, 1, 1, 0, 30, 5, 250}, nullptr}};
  for (const auto& [mode, folded, shown] : cases) {
    axis->setCompareMode(mode);
    EXPECT_EQ(axis->numberOf(wednesday), dateOf(folded).time) << mode;
    if (shown) EXPECT_EQ(axis->formatForScreen(wednesday), shown);
  }
  // A plain number is not taken for a date and gives NaN.
  EXPECT_TRUE(std::isnan(axis->numberOf(5)));
}

// Folded months all lie on January 2000, whose first Sunday is the 2nd. Weeks counted from the
// calendar would give 2, 9, 16, but the labels must run 1, 8, 15, 22. Just the start is compared,
// because last month can have 28 to 31 days.
TEST_F(ChartAxes, CountTheWeeksOfFoldedMonthsFromTheFirst) {
  showHistory("KvLineChart", "KvLineSeries");
  find("wrapper").setWidth(250);
  find<KvDateTimeAxis>("across").setCompareMode("month");
  auto& history = find<SarvikValueSeries>("history");
  history.setInterval("oneDay");
  history.setDateRange("lastMonth");
  history.reloadSeries();
  wait(3000);
  EXPECT_TRUE(labelsOf("acrossRenderer").startsWith("1|8|15|22")) << qPrintable(labelsOf("acrossRenderer"));
}

TEST_F(ChartAxes, OfTimeFollowTheirHistories) {
  showHistory("KvColumnChart", "KvColumnSeries");
  auto& axis = find<KvDateTimeAxis>("across");
  // The number and the unit are joined into one text, so 2 and hours read as 2hours.
  EXPECT_EQ(QString::number(axis.sarvikDataInterval()) + axis.sarvikDataUnits(), "2hours");
  EXPECT_TRUE(find<KvColumnChart>("plot").historic());
  EXPECT_FALSE(axis.isReplacable());
  axis.setDateFormat("server");
  // The format set on the axis must reach the history that it shows.
  EXPECT_EQ(find<SarvikValueSeries>("history").dateFormat(), "server");

  axis.setCompareMode("day");
  axis.setSarvikLabelUnits("hours");
  // The bars on both sides make 18 match as a whole label, not as part of another.
  EXPECT_TRUE(labelsOf("acrossRenderer").contains("|18|")) << qPrintable(labelsOf("acrossRenderer"));
  EXPECT_FALSE(find<KvColumnChart>("plot").enableHorizontalZoom());
}

// The cases fix a month at 30 days and a year at 365: 90 days are 3 months, and 360 days are still
// 12 months because they fall short of a year. Half a minute is 30,000 ms and comes out as 30
// seconds.
TEST(AxisInterval, TakesTheLargestUnitThatFits) {
  constexpr double minute = 60'000;
  const struct {
    double minutes;
    const char* unit;
    double count;
  } cases[] = {{15, "minutes", 15},      {120, "hours", 2},        {1440, "days", 1},
               {7 * 1440, "weeks", 1},   {90 * 1440, "months", 3}, {360 * 1440, "months", 12},
               {365 * 1440, "years", 1}, {0.5, "seconds", 30}};
  for (const auto& [minutes, unit, count] : cases) {
    const AxisInterval interval = axisInterval(minutes * minute);
    EXPECT_EQ(interval.unit, unit) << minutes;
    EXPECT_EQ(interval.count, count) << minutes;
  }
}

TEST_F(ChartAxes, SortCategoriesByTheFirstSeriesAndTellTheirPaths) {
  QString categories, values;
  for (const auto& [meter, node] :
       {std::pair("Tenant101", "Tenant101"), {"Nowhere", "X"}, {"Main", "Main$20Supply"}}) {
    categories += QString(R"(<chartHelpersutil:ChartCategoryVO displayName="%1" secondDisplayName="%1!"
        tooltip="At %1" nodeOrd="slot:/Meters/%2"/>)")
                      .arg(meter, node);
    // Nowhere gets a category but no value, which gives the sorting below an item without a
    // number.
    if (meter[0] != 'N')
      values +=
          "<datatypes:SarvikValue>" + point(QString("/Meters/") + node, "Power") + "</datatypes:SarvikValue>";
  }
  showChart(
      "KvColumnChart", {},
      plot(R"(<charthelpers:KvColumnSeries id="now" dataProvider="{values}" xField="categoryID" yField="value"
                     horizontalAxis="{across}" verticalAxis="{up}"/>)",
           R"(<charthelpers:KvCategoryAxis categoryField="categoryID"><charthelpers:dataProvider>
                    <mx:ArrayCollection>)" +
               categories + "</mx:ArrayCollection></charthelpers:dataProvider></charthelpers:KvCategoryAxis>",
           linear),
      R"(<datatypes:SarvikValueCollection id="values">)" + values + "</datatypes:SarvikValueCollection>");
  EXPECT_EQ(labelsOf("acrossRenderer"), "Tenant101|Nowhere|Main");
  find<KvColumnChart>("plot").setSeriesSortType("descending");
  EXPECT_EQ(labelsOf("acrossRenderer"), "Main|Tenant101|Nowhere") << "those without a number come last";
  // Ascending is not the reverse of descending: Nowhere stays last both ways.
  find<KvColumnChart>("plot").setSeriesSortType("ascending");
  EXPECT_EQ(labelsOf("acrossRenderer"), "Tenant101|Main|Nowhere");

  for (const Ref<Node>& child : find("acrossRenderer").children().above)
    if (auto* label = dynamic_cast<ChartLabel*>(child.get()); label && label->text() == u"Main") {
      // The label is tapped just inside its corner to bring up its tooltip. The text goes into the
      // variable that held the markup, so the check below fails if no label matched.
      tap(label->localToGlobal({8, 8}));
      categories = label->toolTip();
    }
  EXPECT_EQ(categories, "At Main");
  find<KvCategoryAxis>("across").setUseSecondDisplayName(true);
  EXPECT_EQ(labelsOf("acrossRenderer"), "Tenant101!|Main!|Nowhere!");

  auto& category = find<ChartCategoryVO>("across.dataProvider.0");
  category.ctx()->setCurrentFullNavOrd("slot:/Meters");
  category.setInternalID("x");
  // Relative to slot:/Meters the ord shrinks to slot:Tenant101, while the category's ID keeps the
  // full path and adds the internal ID after a hash.
  category.relativize();
  EXPECT_EQ(category.nodeOrd(), "slot:Tenant101");
  EXPECT_EQ(category.categoryID(), "slot:/Meters/Tenant101#x");
  category.unrelativize();
  // The ord is touched only when the node ord operation is asked for. The ord was made absolute
  // again first, so the result is a full path.
  EXPECT_FALSE(category.findAndReplace("Tenant101", "Main", FIND_REPLACE_OPERATION_DATA));
  EXPECT_TRUE(category.findAndReplace("Tenant101", "Main", FIND_REPLACE_OPERATION_NODE_ORD));
  EXPECT_EQ(category.nodeOrd(), "slot:/Meters/Main");
}

}  // namespace
}  // namespace sarvik
