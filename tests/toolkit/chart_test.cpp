/*
 * Tests charts, the number columns beneath them and the drawing of their graphs, by label texts,
 * item places, events and painted pixels. Most tests turn rows into series with seriesOf, put them
 * into a new chart with showChart, change data or styles, and run a frame or advance the clock
 * before they look. The fixture turns every message of the error hook into a failure, so those
 * tests also fail on errors that their own checks would miss. The tests of KeyColumn, NumberColumn
 * and Graphs do without a stage.
 */
#include <QRandomGenerator>

#include "stage_test.h"
#include "toolkit/charts/axes/category_axis.h"
#include "toolkit/charts/axes/date_time_axis.h"
#include "toolkit/charts/axes/linear_axis.h"
#include "toolkit/charts/axes/log_axis.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/charts/legend/legend.h"
#include "toolkit/charts/radar/radar_chart.h"
#include "toolkit/charts/radar/radar_series.h"
#include "toolkit/charts/series/column_series.h"
#include "toolkit/charts/series/line_series.h"
#include "toolkit/charts/series/plot_series.h"
#include "toolkit/charts/series/stacked_series.h"
#include "toolkit/charts/space/cartesian_chart_3d.h"
#include "toolkit/charts/space/pie_chart_3d.h"
#include "toolkit/charts/space/series_3d.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/controls/text/tool_tip.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/painting/painting.h"

namespace sarvik {
namespace {

using Rows = std::vector<std::pair<Value, Value>>;
// Times are milliseconds since 1970, so hours are multiplied with anHour before they are added to
// newYear.
constexpr double anHour = 3600000, newYear = 1767225600000, endless = std::numeric_limits<double>::infinity();

Value rowOf(const Value& x, const Value& y) {
  return Record::of({{"x", x}, {"y", y}});
}

Ref<ObservableList> dataOf(const Rows& rows) {
  std::vector<Value> items;
  for (const auto& [x, y] : rows) items.push_back(rowOf(x, y));
  return make<ObservableList>(std::move(items));
}

// Lets the same rows serve upright and lying series: the first number of a pair is the position,
// the second the value. For bars the fields are swapped, so {0, 3} is a bar at height 0 that is 3
// long.
template <class Kind>
Ref<Kind> seriesOf(const Rows& rows) {
  auto series = make<Kind>();
  const bool isBar = series->stacks() == CartesianSeries::Stacks::AsBars;
  series->setXField(isBar ? "y" : "x");
  series->setYField(isBar ? "x" : "y");
  series->setDataProvider(dataOf(rows));
  return series;
}

// The bottoms and tops of the samples, and the extremes of ever longer stretches of them.
std::vector<double> stackOf(Series& series) {
  const PlottedData& data = dynamic_cast<CartesianSeries&>(series).plotted();
  std::vector<double> numbers;
  for (const NumberColumn* column : {&data.bottoms(), &data.tops()})
    for (size_t i = 0; i < column->size(); ++i) {
      // Each stretch runs from half the position up to and including the sample: for sample 4 it
      // covers 2, 3 and 4.
      const NumberColumn::Extremes extremes = column->extremes({i / 2, i + 1});
      // A gap is NaN, which equals nothing, not even itself. As infinity it lets two stacks with
      // the same gaps compare equal.
      numbers.insert(numbers.end(),
                     {std::isnan((*column)[i]) ? endless : (*column)[i], extremes.lowest, extremes.highest});
    }
  return numbers;
}

class Charts : public StageTest {
 protected:
  // The hook is global, so the one from before is kept and put back by the destructor. Otherwise
  // later tests would call into this fixture's.
  Charts()
      : hookBefore_(setErrorHook([](const QString& message) { ADD_FAILURE() << qPrintable(message); })) {}
  ~Charts() override { setErrorHook(hookBefore_); }

  // Each call takes the chart before it off the stage. The pointer returned holds no reference, so
  // do not use it after the next call.
  template <class Kind>
  Kind* showChart(std::vector<Value> series, Axis* horizontal = nullptr, Axis* vertical = nullptr) {
    Application::instance().removeAllChildren();
    auto chart = make<Kind>();
    chart->setWidth(400);
    chart->setHeight(300);
    chart->setShowDataTips(true);
    chart->setSeries(make<List>(std::move(series)));
    // Kinds that do not derive from AxisChart ignore the axes handed in. For the others a null
    // axis is passed on, too.
    if constexpr (std::derived_from<Kind, AxisChart>) {
      chart->setHorizontalAxis(horizontal);
      chart->setVerticalAxis(vertical);
    }
    return show(chart);
  }

  // Goes through both child lists of a node, depth first, with a label ahead of those inside it.
  // The expected texts depend on this order.
  static std::vector<ChartLabel*> labelsIn(const Node& node) {
    std::vector<ChartLabel*> labels;
    for (const auto* list : {&node.children().content, &node.children().above})
      for (const Ref<Node>& child : *list) {
        if (auto* label = dynamic_cast<ChartLabel*>(child.get())) labels.push_back(label);
        for (ChartLabel* label : labelsIn(*child)) labels.push_back(label);
      }
    return labels;
  }
  // Takes labels whose direct parent is an axis renderer, which leaves out those that series put
  // at their items. Titles of axes are among them.
  static QString labelsOf(const ChartBase& chart, bool vertical) {
    QStringList texts;
    for (ChartLabel* label : labelsIn(chart))
      if (auto* renderer = dynamic_cast<AxisRenderer*>(label->parent());
          renderer && renderer->vertical() == vertical)
        texts += label->text();
    return texts.join(u'|');
  }
  // Readable means here that the text lies within the chart's 400 by 300 and touches no other
  // text. Each label is compared with those before it, so every pair is checked once.
  static void expectReadableLabels(const ChartBase& chart) {
    std::vector<QRectF> places;
    for (ChartLabel* label : labelsIn(chart)) {
      const Node& field = *label->children().above.front();
      // Three units are cut from each side before comparing, so the edges of two fields may
      // overlap a little. A turned label counts with the upright box around it.
      const QRectF place = field.toStage().mapRect(QRectF(QPointF(), field.ownSize()).adjusted(3, 3, -3, -3));
      EXPECT_TRUE(chart.toStage().mapRect(QRectF(0, 0, 400, 300)).contains(place))
          << qPrintable(label->text());
      for (const QRectF& other : places) EXPECT_FALSE(place.intersects(other)) << qPrintable(label->text());
      places.push_back(place);
    }
  }

  QImage picture() {
    frame();
    QImage image(400, 300, QImage::Format_RGB32);
    Painting::instance().paint(image, 1, true);
    return image;
  }
  // Looks for blue at the place of a data point. Grey, black and white have as much red as blue
  // and never pass, so grid lines and text are not taken for the series; a series in a colour
  // without much blue would not be found.
  bool isDrawnAt(const CartesianSeries& series, QPointF numbers, const QImage& image) const {
    const QPointF at = series.localToGlobal(series.dataToLocal(numbers));
    const QColor color = image.pixelColor(int(at.x()), int(at.y()));
    return color.blue() > color.red() + 40;
  }
  // The position counts the items as the series keeps them, which can differ from the index of the
  // row in the data.
  static QPointF placeOf(Series& series, int position) {
    const Ref<ChartItem> item = series.itemAt(position);
    return series.localToGlobal({item->x(), item->y()});
  }
  // Null while no tip is shown, since the cast passes a null on. Tests use this to see that a tip
  // is gone.
  static ToolTip* tip() {
    return dynamic_cast<ToolTip*>(Stage::instance().layer(Stage::Layer::ToolTips).chromeByName("dataTip"));
  }

 private:
  ErrorHook hookBefore_;
};

TEST_F(Charts, LabelNumbersRoundly) {
  // Bounds are widened to round numbers: 3 to 97 becomes 0 to 100 in steps of 20. When both values
  // are 20 there is no span to divide, and the axis opens to 18 to 22.
  const std::tuple<double, double, const char*> cases[] = {{3, 97, "0|20|40|60|80|100"},
                                                           {0.11, 0.58, "0.1|0.2|0.3|0.4|0.5|0.6"},
                                                           {-42, 41, "-60|-40|-20|0|20|40|60"},
                                                           {20, 20, "18|19|20|21|22"}};
  for (const auto& [low, high, labels] : cases)
    EXPECT_EQ(labelsOf(*showChart<LineChart>({seriesOf<LineSeries>({{0, low}, {1, high}})}), true), labels);
  // The text "97" has to count as a number. The lowest column is 80, yet the labels begin at 0.
  EXPECT_EQ(labelsOf(*showChart<ColumnChart>({seriesOf<ColumnSeries>({{0, 80}, {1, "97"}})}), true),
            "0|20|40|60|80|100");
  // Zero has no logarithm, so it must not pull the axis down. The powers of ten around 0.5 and 700
  // are 0.1 and 1000.
  EXPECT_EQ(labelsOf(*showChart<LineChart>({seriesOf<LineSeries>({{0, 0.5}, {1, 0}, {2, 700}})}, nullptr,
                                           make<LogAxis>()),
                     true),
            "0.1|1|10|100|1000");
}

TEST_F(Charts, LabelTimesAsPeopleCountThem) {
  // The last case is 300 days, which end in late October, so the two-month steps stop at
  // September.
  const std::pair<double, const char*> cases[] = {{1, "00:00|00:10|00:20|00:30|00:40|00:50|01:00"},
                                                  {12, "00:00|02:00|04:00|06:00|08:00|10:00|12:00"},
                                                  {24 * 300, "Jan 2026|Mar 2026|May 2026|Jul 2026|Sep 2026"}};
  for (const auto& [hours, labels] : cases) {
    const auto line = seriesOf<LineSeries>({{Date{newYear}, 1}, {Date{newYear + hours * anHour}, 2}});
    EXPECT_EQ(labelsOf(*showChart<LineChart>({line}, make<DateTimeAxis>()), false), labels);
  }
}

TEST_F(Charts, AnnounceOnlyRealChangesOfBounds) {
  const auto axis = make<LinearAxis>();
  const auto line = seriesOf<LineSeries>({{0, 3}, {1, 97}});
  showChart<LineChart>({line}, nullptr, axis);
  QStringList events;
  note(axis, events, {"minimumChange", "maximumChange"});
  // With 3 to 97 the axis runs from 0 to 100. Adding 50 changes nothing, adding 190 moves only the
  // upper bound to 200, so one event is expected from two new rows.
  for (const int value : {50, 190}) {
    line->data()->addItem(rowOf(value, value));
    frame();
  }
  EXPECT_EQ(events, QStringList{"maximumChange"});
  EXPECT_EQ(axis->maximum(), 200);
}

TEST_F(Charts, KeepEveryPeakAndGapOfALongHistory) {
  Rows rows;
  // The line is 10 high with a single peak at 12,345, a gap between 30,000 and 32,000 and a single
  // dip at 40,000. At 400 pixels about 125 samples share each pixel column, so drawing just some
  // of them could lose the peak or the dip.
  for (int i = 0; i < 50'000; ++i)
    rows.emplace_back(i, i == 12'345 ? 100 : i > 30'000 && i < 32'000 ? unset : 10);
  rows[40'000].second = -50;
  const auto line = seriesOf<LineSeries>(rows);
  showChart<LineChart>({line});
  const QImage image = picture();
  // Probes a little below the peak, and for the dip a little above it, to hit the stroke and not
  // its very tip.
  EXPECT_TRUE(isDrawnAt(*line, {12'345, 98}, image));
  EXPECT_TRUE(isDrawnAt(*line, {40'000, -48}, image));
  EXPECT_TRUE(isDrawnAt(*line, {20'000, 10}, image));
  EXPECT_FALSE(isDrawnAt(*line, {31'000, 10}, image));
  EXPECT_TRUE(line->itemRenderers().empty());
  // The same place in the gap is now bridged.
  line->setInterpolateValues(true);
  EXPECT_TRUE(isDrawnAt(*line, {31'000, 10}, picture()));
}

TEST_F(Charts, ReadOnlyWhatWasAppendedUnlessItIsOutOfOrder) {
  int reads = 0;
  const auto axis = make<LinearAxis>();
  // The parse function passes values through unchanged and counts how often the vertical axis
  // reads one. The count is set back after the first layout, so it covers only what the later
  // changes cost.
  axis->setParseFunction(make<Function>([&](const Arguments& values) {
    ++reads;
    return values[0];
  }));
  const auto line = seriesOf<LineSeries>({{1, 1}, {nullptr, 5}, {2, 2}, {4, 4}});
  showChart<LineChart>({line}, nullptr, axis);
  reads = 0;
  line->data()->addItem(rowOf(5, 5));
  frame();
  EXPECT_EQ(reads, 1);
  line->data()->addItem(rowOf(3, 3));
  frame();
  QList<int> indexes;
  for (int i = 0; i < line->itemCount(); ++i) indexes += line->itemAt(i)->index();
  // The row without an x, index 1, has no item. The late row with x 3 has index 5 and is sorted
  // between x 2 and x 4.
  EXPECT_EQ(indexes, QList({0, 2, 5, 3, 4}));
}

TEST_F(Charts, LetTheirOldestSampleGoWithoutReadingTheOthers) {
  int reads = 0;
  const auto axis = make<LinearAxis>();
  axis->setParseFunction(make<Function>([&](const Arguments& values) {
    ++reads;
    return values[0];
  }));
  // The first value is by far the highest, so the extent has to shrink when this row goes. An
  // extent that only ever grows would keep 1000.
  Rows rows{{0, 1000}};
  for (int i = 1; i < 40; ++i) rows.emplace_back(i, i);
  const auto line = seriesOf<LineSeries>(rows);
  showChart<LineChart>({line}, nullptr, axis);
  reads = 0;
  for (int i = 40; i < 140; ++i) {
    line->data()->addItem(rowOf(i, i));
    line->data()->removeItemAt(0);
    frame();
    ASSERT_EQ(line->itemCount(), 40);
    // Forty rows remain each time: at i = 40 the rows 1 to 40 are left, so the minimum is 1 and
    // the maximum 40.
    ASSERT_EQ(line->extent(Dimension::Vertical).minimum, i - 39);
    ASSERT_EQ(line->extent(Dimension::Vertical).maximum, i);
    ASSERT_EQ(line->itemAt(39)->yValue().toNumber(), i);
  }
  // A hundred rounds may cost two reads each. Reading all forty rows in each round would cost
  // 4000.
  EXPECT_LE(reads, 200);
}

TEST_F(Charts, KeepColumnsBroadBesideAFinerLine) {
  const auto columns = seriesOf<ColumnSeries>({{0, 1}, {10, 2}});
  // The samples of the line are as close as 0.1, those of the columns 10 apart. Columns as wide as
  // the line's step would be about 4 wide.
  showChart<LineChart>({seriesOf<LineSeries>({{0, 1}, {0.1, 1}, {10, 1}}), columns});
  EXPECT_GT(columns->itemAt(0)->bounds().width(), 50);
}

TEST_F(Charts, PutTheColumnOfABegunWeekBesideTheNext) {
  Rows weeks;
  // The first two columns are one day apart, the others seven. Week-wide columns centred on their
  // own dates would overlap at the start, so the first has to move aside, while its xValue keeps
  // the real date.
  for (const double day : {0, 1, 8, 15, 22}) weeks.emplace_back(Date{newYear + day * 24 * anHour}, 10);
  const auto columns = seriesOf<ColumnSeries>(weeks);
  const auto axis = make<DateTimeAxis>();
  axis->setDataUnits("weeks");
  showChart<ColumnChart>({columns}, axis);
  EXPECT_GE(columns->itemAt(0)->bounds().left(), 0);
  EXPECT_LT(columns->itemAt(0)->bounds().right(), columns->itemAt(1)->bounds().left());
  EXPECT_EQ(columns->itemAt(0)->xValue().date().time, newYear);
}

TEST_F(Charts, LoseNoItemOfACrowdThatHasRenderersOfItsOwn) {
  Rows rows;
  // One item in 1500 stands out at 701. With this many items the series makes no renderers in
  // spite of the style, and the item has to appear in the picture all the same.
  for (int i = 0; i < 1500; ++i) rows.emplace_back(i, i == 701 ? 100 : 1);
  const auto points = seriesOf<PlotSeries>(rows);
  points->setStyle("itemRenderer"_n, Label::staticClass());
  showChart<PlotChart>({points});
  EXPECT_TRUE(points->itemRenderers().empty());
  EXPECT_TRUE(isDrawnAt(*points, {701, 100}, picture()));
}

// The line comes first in the list and must still be drawn over the columns. The second probe hits
// the column below the line, which shows that columns do not pass as blue.
TEST_F(Charts, ShowLinesInFrontOfColumns) {
  const auto line = seriesOf<LineSeries>({{0, 5}, {1, 5}, {2, 5}});
  showChart<ColumnChart>({line, seriesOf<ColumnSeries>({{0, 9}, {1, 9}, {2, 9}})});
  EXPECT_TRUE(isDrawnAt(*line, {1, 5}, picture()));
  EXPECT_FALSE(isDrawnAt(*line, {1, 4}, picture()));
}

TEST_F(Charts, KeepTheLabelsOfTwoSeriesApartAndBubblesWithinTheirCategories) {
  std::vector<Value> both;
  for (int i = 0; i < 2; ++i) {
    // Both series have the same long labels at the same heights, which would run into each other
    // if all were placed without regard to the neighbours.
    const auto columns = seriesOf<ColumnSeries>({{0, 1234567}, {1, 1234567}, {2, 1234567}, {3, 4000000}});
    columns->setStyle("labelPosition"_n, "outside");
    both.emplace_back(columns);
  }
  expectReadableLabels(*showChart<ColumnChart>(both));

  const auto low = seriesOf<ColumnSeries>({{0, 123456789}, {1, 123456789}, {2, 123456789}});
  low->setStyle("labelPosition"_n, "outside");
  // Beside the second and third label the other series has columns that are taller, so these
  // labels are dropped. At 0 the neighbour has no height and the label stays.
  showChart<ColumnChart>({low, seriesOf<ColumnSeries>({{0, 0}, {1, 4e8}, {2, 4e8}})});
  EXPECT_EQ(labelsIn(*low).size(), 1u) << "no column runs through a label";

  const auto bubbles = seriesOf<BubbleSeries>({{"a", 1}, {"h", 100}});
  bubbles->setRadiusField("y");
  const auto names = make<CategoryAxis>();
  names->setDataProvider(make<List>(std::vector<Value>{"a", "b", "c", "d", "e", "f", "g", "h"}));
  showChart<BubbleChart>({bubbles}, names);
  // The bubble with the largest value sits in the last of eight categories and must not grow past
  // the right edge, give or take one unit.
  EXPECT_LE(bubbles->itemAt(1)->bounds().right(), bubbles->width() + 1);
}

TEST_F(Charts, CentreTheLabelAboveAWedge) {
  const auto ring = make<PieSeries>();
  ring->setField("y");
  ring->setNameField("x");
  // Four equal wedges are 90 degrees each. Starting at 45, the first ends at 135 and points
  // straight up, so its label is centred at half the width of 400.
  ring->setStartAngle(45);
  ring->setStyle("labelPosition"_n, "outside");
  ring->setDataProvider(dataOf({{"North wing", 1}, {"b", 1}, {"c", 1}, {"d", 1}}));
  showChart<PieChart>({ring});
  const Node& field = *labelsIn(*ring).at(0)->children().above.front();
  EXPECT_NEAR(field.toStage().map(QRectF(QPointF(), field.ownSize()).center()).x(), 200, 3);
}

// The cases hold even steps, repeated keys, a break in the steps, fractions and widely different
// sizes. A plain vector gets the same changes and serves as the measure.
TEST(KeyColumn, KeepsItsKeysInAndOutOfStep) {
  const std::vector<std::vector<double>> cases{
      {5, 7, 9, 11, 13}, {0, 0, 0, 1}, {0, 1, 2, 4, 5}, {0.1, 0.7, 1.3, 1.9}, {1e-9, 1e9, 1e10}};
  for (std::vector<double> expected : cases) {
    KeyColumn keys(expected);
    for (int round = 0; round < 12; ++round) {
      ASSERT_EQ(keys.toVector(), expected);
      EXPECT_EQ(keys.firstFrom(expected.back(), {0, keys.size()}),
                size_t(std::ranges::lower_bound(expected, expected.back()) - expected.begin()));
      // Taken before the keys are dropped, because the vector may be empty afterwards. A step of 2
      // carries on the first case and breaks the step of others.
      const double next = expected.back() + 2;
      // Drops one key in even rounds and two in odd ones while one is added, so the column
      // shrinks, passes through empty and is filled again.
      for (int gone = 0; gone < 1 + round % 2 && !expected.empty(); ++gone) {
        keys.dropFirst();
        expected.erase(expected.begin());
      }
      keys.add(next);
      expected.push_back(next);
    }
  }
}

TEST_F(Charts, SpreadAHistoryEvenlyRoundARadar) {
  const auto hours = seriesOf<RadarLineSeries>(
      {{Date{newYear}, 1}, {Date{newYear + anHour}, 1}, {Date{newYear + 2 * anHour}, 1}});
  showChart<RadarChart>({hours}, make<DateTimeAxis>());
  // Three hours with equal values form a triangle with equal sides. If the circle spanned just
  // first to last, the last item would lie on the first.
  EXPECT_NEAR(QLineF(placeOf(*hours, 2), placeOf(*hours, 0)).length(),
              QLineF(placeOf(*hours, 0), placeOf(*hours, 1)).length(), 1);
}

TEST_F(Charts, ShowTheTitlesOfAxesInSpaceAndOnRadars) {
  const auto titled = [](const char* title) {
    auto axis = make<LinearAxis>();
    axis->setTitle(title);
    return axis;
  };
  const Rows rows{{0, 3}, {10, 97}};
  auto* deep = showChart<LineChart3D>({seriesOf<LineSeries3D>(rows)}, titled("Area"), titled("kW"));
  // The titles must follow their axes at each angle, including none. In space the title is a label
  // of its own after the numbers, while the radar adds it to the topmost number.
  for (const double turn : {20, -60, 0}) {
    deep->setRotationAngle(turn);
    frame();
    EXPECT_TRUE(labelsOf(*deep, true).endsWith("100|kW")) << qPrintable(labelsOf(*deep, true));
    EXPECT_TRUE(labelsOf(*deep, false).endsWith("|Area")) << turn;
    expectReadableLabels(*deep);
  }
  const auto* radar = showChart<RadarChart>({seriesOf<RadarLineSeries>(rows)}, nullptr, titled("kW"));
  EXPECT_TRUE(labelsOf(*radar, true).startsWith("100 kW|"));
}

TEST(NumberColumn, FindsTheExtremesOfAnyStretchWhileItGrows) {
  // The fixed seed makes a failure repeat itself with the same numbers.
  QRandomGenerator random(3);
  NumberColumn column;
  while (column.size() < 9000) {
    for (int i = 0; i < 37; ++i) column.add(i == 5 ? unset : random.generateDouble());
    // The braces matter: this form of minmax returns values, while the one with two arguments
    // would return references to temporaries. When both numbers are equal the stretch is empty,
    // and plus and minus infinity are expected.
    const auto [begin, end] =
        std::minmax({random.bounded(int(column.size())), random.bounded(int(column.size()))});
    double lowest = endless, highest = -endless;
    for (int i = begin; i < end; ++i) {
      // fmin and fmax pass over NaN, so gaps do not count.
      lowest = std::fmin(lowest, column[i]);
      highest = std::fmax(highest, column[i]);
    }
    const NumberColumn::Extremes found = column.extremes({size_t(begin), size_t(end)});
    ASSERT_EQ(std::pair(found.lowest, found.highest), std::pair(lowest, highest));
  }
}

TEST_F(Charts, GiveSlotsToColumnsAndSetsAndStackTheirMembers) {
  const auto alone = seriesOf<ColumnSeries>({{0, 1}}), lower = seriesOf<ColumnSeries>({{0, 30}, {1, 5}});
  const auto upper = seriesOf<ColumnSeries>({{1, -2}, {0, 10}});
  const auto set = make<ColumnSet>();
  set->setType(StackType::Stacked);
  set->setSeries(make<List>(std::vector<Value>{lower, upper}));
  showChart<ColumnChart>({seriesOf<LineSeries>({{0, 1}}), alone, set});
  // The line takes no slot. The single series and the set get one each, 0.1625 to either side of
  // the middle, and both members of the set share theirs.
  EXPECT_DOUBLE_EQ(alone->offset(), -0.1625);
  EXPECT_DOUBLE_EQ(upper->offset(), 0.1625);
  // Items are in the order of x, so the first is the row {0, 10}, stacked on 30. The negative
  // value goes down from zero and not from the 5 of the other series.
  EXPECT_EQ(upper->itemAt(0)->yValue().toNumber(), 40);
  EXPECT_EQ(upper->itemAt(1)->yValue().toNumber(), -2);
  set->setType(StackType::Percent);
  frame();
  // 30 of 40 is 75 percent. Below, hiding this series takes it out of the stack, and the other
  // falls from 40 back to 10.
  EXPECT_EQ(lower->itemAt(0)->yValue().toNumber(), 75);
  lower->setVisible(false);
  set->setType(StackType::Stacked);
  frame();
  EXPECT_EQ(upper->itemAt(0)->yValue().toNumber(), 10);
}

// Changes three series at random and compares the stack their chart keeps up to date with one
// summed from nothing over the same data.
TEST_F(Charts, KeepAStackAsIfItWereSummedAnewWhileSamplesComeAndGo) {
  QRandomGenerator random(1);
  for (const StackType type : {StackType::Stacked, StackType::Percent}) {
    std::vector<Ref<Series>> kept;
    std::array<int, 3> lastKeys{};
    for (size_t i = 0; i < lastKeys.size(); ++i) kept.emplace_back(seriesOf<AreaSeries>({}));
    showChart<AreaChart>({kept.begin(), kept.end()})->setType(type);
    const auto append = [&](int which) {
      lastKeys[which] += random.bounded(3);  // the same key again, the next, or a gap
      kept[which]->data()->addItem(
          rowOf(lastKeys[which], random.bounded(10) == 0 ? unset : random.bounded(100.0) - 30));
    };
    for (int i = 0; i < 900; ++i) append(i % 3);
    for (int round = 0; round < 150; ++round) {
      for (int changes = random.bounded(1, 5); changes > 0; --changes) {
        const int which = random.bounded(3), what = random.bounded(60);
        // Of 60 numbers, 0 shows or hides a series, 1 adds a key far behind the newest, 2 removes
        // from the middle, 3 to 19 drop the oldest sample and the other 40 append one. Rare and
        // costly changes thus mix with the usual moving history.
        if (what == 0) kept[which]->setVisible(!kept[which]->visible());
        if (what == 1) kept[which]->data()->addItem(rowOf(100, 500));
        if (what == 2) kept[which]->data()->removeItemAt(50);
        if (what > 2 && what < 20) kept[which]->data()->removeItemAt(0);
        if (what >= 20) append(which);
      }
      frame();
      std::vector<Ref<Series>> fresh;
      for (const Ref<Series>& series : kept) {
        // The copies share the data list but have plotted numbers of their own, so nothing of the
        // kept sums can leak into the comparison. They are in no chart and get their axes here.
        const auto copy = seriesOf<AreaSeries>({});
        copy->setDataProvider(series->data());
        copy->setVisible(series->visible());
        copy->setHorizontalAxis(make<LinearAxis>());
        copy->setVerticalAxis(make<LinearAxis>());
        fresh.emplace_back(copy);
      }
      stack(fresh, type);
      // Compares for exact equality, so a sum that differs just by rounding fails, too.
      for (size_t i = 0; i < kept.size(); ++i)
        ASSERT_EQ(stackOf(*kept[i]), stackOf(*fresh[i])) << "series " << i << " in round " << round;
    }
  }
}

TEST_F(Charts, LeaveTheOtherSamplesOfAStackAloneWhenOneIsAppended) {
  const auto lower = seriesOf<AreaSeries>({{0, 1}, {1, 1}, {2, 1}});
  const auto upper = seriesOf<AreaSeries>({{0, 2}, {1, 2}, {2, 2}, {3, 2}});
  showChart<AreaChart>({lower, upper})->setType(StackType::Stacked);
  frame();
  upper->plotted().setStacked(1, 1, 77);  // a mark that summing again would wipe out
  lower->data()->addItem(rowOf(3, 5));
  lower->data()->removeItemAt(0);
  frame();
  const NumberColumn& tops = upper->plotted().tops();
  // At key 0 the lower series is gone and 2 is left, at key 1 the mark stays, key 2 keeps 1 + 2 =
  // 3, and key 3 becomes 5 + 2 = 7.
  EXPECT_EQ((std::vector{tops[0], tops[1], tops[2], tops[3]}), (std::vector{2.0, 77.0, 3.0, 7.0}));
}

TEST_F(Charts, ShowTheTipOfATapWithinTheScreenUntilTheNextPress) {
  const auto line = seriesOf<LineSeries>({{0, 0}, {5, 20}, {10, 100}});
  line->setDisplayName("<i>Pump</i> of the western riser");
  auto* chart = showChart<LineChart>({line});
  chart->setSelectionMode(ChartSelectionMode::Single);
  QStringList events;
  note(chart, events, {"change", "itemClick"});
  // Taps beside the item, not on it. It is the last and highest, so a tip placed without regard to
  // the edges could leave the screen.
  tap(placeOf(*line, 2) + QPointF(-12, 12));
  clock.advance(5000);
  ASSERT_TRUE(tip());
  // The display name is shown as plain text, with its tags left as they are.
  EXPECT_EQ(tip()->text(), "<i>Pump</i> of the western riser\n10\n100");
  EXPECT_TRUE(
      QRectF(0, 0, 400, 300).contains(QRectF(tip()->x(), tip()->y(), tip()->width(), tip()->height())));
  EXPECT_EQ(events, QStringList({"change", "itemClick"}));
  tap({100, 40});
  EXPECT_FALSE(tip());

  tap(placeOf(*line, 1));
  ASSERT_TRUE(tip());
  // A tip must also go when its chart is hidden, without another press.
  chart->setVisible(false);
  clock.advance(1000);
  EXPECT_FALSE(tip());
}

TEST_F(Charts, SelectItemsInTheirOrderAndDragThem) {
  const auto columns = seriesOf<ColumnSeries>({{0, 3}, {1, 9}, {2, 5}});
  auto* chart = showChart<ColumnChart>({columns});
  chart->setSelectionMode(ChartSelectionMode::Multiple);
  chart->setDragEnabled(true);
  // Aims 10 below the item's own point, which for these columns lies within the column.
  const auto mouse = [&](PointerInput::Action action, int position, bool control = false) {
    pointer.handle(PointerInput{.action = action,
                                .position = placeOf(*columns, position) + QPointF(0, 10),
                                .buttonDown = action != PointerInput::Action::Release,
                                .modifiers = {.control = control}});
  };
  // With control held the clicks select 2, 1 and 0, and the second click on 1 takes it out again.
  for (const int position : {2, 1, 0, 1}) {
    mouse(PointerInput::Action::Press, position, true);
    mouse(PointerInput::Action::Release, position, true);
  }
  QList<int> dragged;
  chart->addEventListener("dragComplete"_n, Listener(chart, [&](Event& event) {
                            const Value items =
                                static_cast<DragEvent&>(event).dragSource()->dataForFormat("chartitems"_n);
                            for (const Value& item : *items.as<List>())
                              dragged += item.as<ChartItem>()->index();
                          }));
  // Pressing a selected item without control keeps the selection, and moving away starts the drag.
  // The items arrive in the order of the data, 0 before 2, though 2 was selected first.
  mouse(PointerInput::Action::Press, 2);
  mouse(PointerInput::Action::Move, 1);
  mouse(PointerInput::Action::Release, 1);
  EXPECT_EQ(dragged, QList({0, 2}));
}

TEST_F(Charts, FindItemsOfEveryKind) {
  const Rows rows{{0, 3}, {1, 9}, {2, 5}, {3, 7}};
  // Asks the chart for an item at the place where the second one should be, within a distance of
  // 5. A miss gives -1, so it fails with the name of the series and does not crash.
  const auto expectHit = [&](ChartBase* chart) {
    Series& series = *chart->allSeries().front();
    const Ref<HitData> hit = chart->findDataPoint(chart->globalToLocal(placeOf(series, 1)), 5);
    EXPECT_EQ(hit ? hit->id() : -1, 1) << qPrintable(series.classInfo().shortName());
  };
  expectHit(showChart<ColumnChart>({seriesOf<ColumnSeries>(rows)}));
  expectHit(showChart<BarChart>({seriesOf<BarSeries>(rows)}));
  expectHit(showChart<PlotChart>({seriesOf<PlotSeries>(rows)}));
  expectHit(showChart<RadarChart>({seriesOf<RadarLineSeries>(rows)}));
  expectHit(showChart<ColumnChart3D>({seriesOf<ColumnSeries3D>(rows)}));
  expectHit(showChart<LineChart3D>({seriesOf<LineSeries3D>(rows)}));
  const Ref<PieSeries> rings[] = {make<PieSeries>(), make<PieSeries3D>()};
  for (const Ref<PieSeries>& ring : rings) {
    ring->setField("y");
    ring->setDataProvider(dataOf(rows));
  }
  expectHit(showChart<PieChart>({rings[0]}));
  expectHit(showChart<PieChart3D>({rings[1]}));
}

TEST_F(Charts, StayReadableOnBadInput) {
  Rows many, longNames;
  for (int i = 0; i < 10'000; ++i) many.emplace_back(QStringLiteral("Room %1").arg(i), i % 7);
  for (int i = 0; i < 5; ++i) longNames.emplace_back(QString(60, QChar('A' + i)), i + 1);
  // No rows, one row, all zeros, gaps with infinities and a number with a unit, huge beside tiny
  // values, values at the limit of a double's precision, dates far apart or unset, very many
  // categories and very long names.
  const Rows cases[] = {{},
                        {{1, 1}},
                        {{1, 0}, {2, 0}},
                        {{1, unset}, {2, endless}, {unset, 1}, {-endless, "12 kW"}},
                        {{3, 1e300}, {1e300, -1e300}, {2, 1e-300}},
                        {{1, 1e15}, {1 + 1e-15, 1e15 + 1}},
                        {{Date{newYear}, -1}, {Date{0}, 0}, {Date{unset}, 1}},
                        many,
                        longNames};
  for (const Rows& rows : cases) {
    SCOPED_TRACE(&rows - cases);
    const auto categories = make<CategoryAxis>();
    categories->setCategoryField("x");
    categories->setDataProvider(dataOf(rows));
    const auto seconds = make<DateTimeAxis>();
    // With dates from 1970 to 2026 this asks for more than a billion labels. A logarithmic axis
    // cannot reach the -1 set below either.
    seconds->setLabelUnits("seconds");
    const auto throughZero = make<LogAxis>();
    throughZero->setMinimum(-1);
    const auto narrow = make<LinearAxis>();
    narrow->setMinimum(1);
    narrow->setMaximum(1);
    // Adding 1e-30 to 1 gives 1 again, so a loop that steps from label to label by the interval
    // would never end.
    narrow->setInterval(1e-30);
    const auto ring = make<PieSeries>();
    ring->setField("y");
    ring->setNameField("x");
    ring->setStyle("labelPosition"_n, "callout");
    ring->setDataProvider(dataOf(rows));
    // Paints, taps the middle to bring up whatever a tap can, and then checks the labels. The
    // trace names the kind of chart, the outer one the number of the case.
    const auto check = [&](ChartBase* chart) {
      SCOPED_TRACE(qPrintable(chart->classInfo().shortName()));
      picture();
      tap({200, 150});
      expectReadableLabels(*chart);
    };
    check(showChart<LineChart>({seriesOf<LineSeries>(rows)}));
    check(showChart<AreaChart>({seriesOf<AreaSeries>(rows)}, seconds, throughZero));
    check(showChart<ColumnChart>({seriesOf<ColumnSeries>(rows)}, categories, narrow));
    check(showChart<BarChart>({seriesOf<BarSeries>(rows)}, throughZero, categories));
    check(showChart<RadarChart>({seriesOf<RadarColumnSeries>(rows)}, categories));
    check(showChart<AreaChart3D>({seriesOf<AreaSeries3D>(rows)}, categories));
    check(showChart<PieChart>({ring}));
  }
}

TEST_F(Charts, MoveColumnsByTheirDataEffectAndReuseTheirRenderers) {
  const auto columns = seriesOf<ColumnSeries>({{0, 100}, {1, 40}});
  columns->setStyle("itemRenderer"_n, Label::staticClass());
  columns->setStyle("showDataEffect"_n, make<SeriesInterpolate>());
  showChart<ColumnChart>({columns});
  ASSERT_EQ(columns->itemRenderers().size(), 2);
  // The reference keeps the renderer alive after the series has let it go, so its parent can still
  // be asked for at the end.
  const Ref<Component> first = columns->itemRenderers()[0];
  clock.advance(200);
  // Partway through the effect the column of value 100 is neither flat nor at full height. After
  // it, the column fills the series, drawn by the same renderer and not a new one.
  EXPECT_GT(first->height(), 10);
  EXPECT_LT(first->height(), columns->height() - 10);
  clock.advance(1000);
  EXPECT_EQ(first->height(), columns->height());
  EXPECT_EQ(columns->itemRenderers()[0], first);
  columns->setStyle("itemRenderer"_n, nullptr);
  frame();
  EXPECT_FALSE(first->parent());
}

TEST_F(Charts, KeepTheirLegendUpToDate) {
  const auto line = seriesOf<LineSeries>({{0, 1}});
  auto* chart = showChart<LineChart>({line});
  Legend* legend = show(make<Legend>());
  legend->setDataProvider(chart);
  // The series are replaced and the name is set after the legend got its chart, so the legend has
  // to follow both changes.
  chart->setSeries(make<List>(std::vector<Value>{line, seriesOf<AreaSeries>({})}));
  line->setDisplayName("Flow");
  clock.advance(100);
  ASSERT_EQ(legend->items().size(), 2);
  EXPECT_EQ(legend->items()[0]->label(), "Flow");
  EXPECT_EQ(legend->items()[0]->source().get(), line.get());
}

TEST(Graphs, LookLikeStrokedLinesAndDoNotChangeWhenClipped) {
  // Two points share x = 20 and the next is just one further, so the path has an upright and a
  // very steep piece beside flat ones.
  const std::vector<QPointF> points{{5, 50}, {20, 8}, {20, 30}, {21, 90}, {60, 40.3}, {95, 41}};
  const auto paint = [&](bool quickly, const QTransform& transform, std::initializer_list<QRect> parts) {
    Drawing drawing;
    // At an opacity of 0.8, places painted twice come out darker and show in the comparison.
    drawing.lineStyle(2, 0x000000, 0.8);
    if (quickly)
      drawing.graph(points);
    else
      drawing.polyline(points);
    QImage image(100, 100, QImage::Format_RGB32);
    image.fill(Qt::white);
    for (const QRect& part : parts) {
      QPainter painter(&image);
      // The clip is set before the transform, so the parts are pixels of the image, whatever the
      // transform is.
      painter.setClipRect(part);
      painter.setTransform(transform);
      drawing.paint(painter);
    }
    return image;
  };
  const QRect whole(0, 0, 100, 100);
  for (const QTransform& transform : {QTransform(), QTransform::fromScale(0.83, 0.83),
                                      QTransform(-1, 0, 0, 1, 100, 0), QTransform().rotate(10)}) {
    const QImage quick = paint(true, transform, {whole}), stroked = paint(false, transform, {whole});
    // The three parts cover the image without overlap, with seams at x = 21 and y = 41 that cut
    // through the graph. Painted part by part it must be the same to the pixel.
    EXPECT_EQ(quick, paint(true, transform, {{0, 0, 21, 100}, {21, 0, 79, 41}, {21, 41, 79, 59}}));
    int ink = 0, difference = 0;
    for (int y = 0; y < 100; ++y)
      for (int x = 0; x < 100; ++x) {
        ink += 255 - qGray(stroked.pixel(x, y));
        difference += std::abs(qGray(quick.pixel(x, y)) - qGray(stroked.pixel(x, y)));
      }
    // The difference is measured against all the ink of the stroked line: less than a tenth of it,
    // or less than a quarter when the transform rotates. Mirroring and scaling do not count as
    // rotating.
    EXPECT_LT(difference, ink / (transform.isRotating() ? 4 : 10));
  }
}

}  // namespace
}  // namespace sarvik
