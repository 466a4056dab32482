/*
 * Builds four pages of charts from sample records made on the spot. Each record carries its values
 * under the names of the uses, and the series find their data by the same names. One template
 * creates card, chart and legend; two others call it and add a category axis for floors or a time
 * axis for samples. Pies get a list with one series instead, and the heat map reads a table of its
 * own. The helpers return the chart, so that a page can chain its one special setting.
 */
#include <QRandomGenerator>

#include "charts/heat_map/kv_heat_map.h"
#include "page.h"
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
#include "toolkit/charts/space/cartesian_chart_3d.h"
#include "toolkit/charts/space/pie_chart_3d.h"
#include "toolkit/charts/space/series_3d.h"

namespace sarvik::gallery {

namespace {

using ChartStyles = std::initializer_list<std::pair<Name, Value>>;
// Each entry is a display name and a field name at once. Renaming one means renaming the field in
// both functions that make records, or its series finds no values.
const char* const uses[] = {"Heating", "Cooling", "Light"};

// One record for each floor. The category axis and the slices of the pies take their names from
// the "name" field.
Ref<List> useOfFloors() {
  const auto rows = make<List>();
  const std::tuple<const char*, int, int, int> floors[] = {{"Lobby", 42, 18, 21},   {"Offices", 86, 54, 38},
                                                           {"Data hall", 8, 92, 9}, {"Canteen", 35, 27, 14},
                                                           {"Garage", 12, 4, 26},   {"Roof", 21, 33, 5}};
  for (const auto& [name, heating, cooling, light] : floors)
    rows->add(Record::of({{"name", name}, {"Heating", heating}, {"Cooling", cooling}, {"Light", light}}));
  return rows;
}

// With an outage of the cooling's meter.
Ref<List> useOverTime(int count, double minutes, double noise) {
  // The fixed seed gives the same curves each time the page is filled, so that two pictures of it
  // can be compared.
  QRandomGenerator random(7);
  const auto rows = make<List>();
  for (int i = 0; i < count; ++i) {
    // Runs from 0 up to just under 1, whatever the count, so the waves and the outage keep their
    // place in the chart. Of 192 samples, numbers 106 to 124 have no cooling.
    const double share = double(i) / count;
    // Swings by 45 % around the level, which also shifts the phase, and adds up to half the noise
    // either way. The lowest level, 11, falls to 6.05 at worst; with a noise of 10 it still stays
    // above 1. The logarithmic axis depends on values above zero, so check this sum before raising
    // the noise or lowering a level.
    const auto wave = [&](double level, double turns) {
      return level * (1 + 0.45 * std::sin(share * turns + level)) + (random.generateDouble() - 0.5) * noise;
    };
    // The step is turned from minutes into milliseconds: 15 minutes are 900,000, and 192 such
    // steps make two days. The cooling field is present during the outage but unset, which is not
    // the same as a reading of zero.
    rows->add(Record::of({{"time", Date{1767225600000 + i * minutes * 60000}},
                          {"Heating", wave(62, 12)},
                          {"Cooling", share > 0.55 && share < 0.65 ? unset : wave(31, 17)},
                          {"Light", wave(11, 7)}}));
  }
  return rows;
}

// Makes one series for each of the first uses, in their order, all with the same styles. The key
// names the field that the values are plotted against. The count may not exceed the number of
// uses, as first() does not check it.
template <class Kind>
Ref<List> seriesOfUses(ChartStyles styles = {}, const char* key = "", size_t count = std::size(uses)) {
  const auto all = make<List>();
  for (const char* use : std::span(uses).first(count)) {
    const auto series = make<Kind>();
    const bool isBar = series->stacks() == CartesianSeries::Stacks::AsBars;
    series->setDisplayName(use);
    // Bars lie on their side, so their values run along x and the key goes to y. With the key
    // "time", a line for heating has x "time" and y "Heating".
    series->setXField(isBar ? use : key);
    series->setYField(isBar ? key : use);
    for (const auto& [name, value] : styles) series->setStyle(name, value);
    all->add(series);
  }
  return all;
}

// The legend is given the chart itself as its data, and only after the series are in place. The
// reference returned belongs to a chart that its card holds.
template <class Kind>
Kind& addChart(Box& row, const char* title, const Ref<List>& data, const Ref<List>& series) {
  Box& card = addCard(row, title);
  Kind* chart = card.add(make<Kind>());
  chart->setPercentWidth(100);
  chart->setHeight(212);
  chart->setStyle("fontSize"_n, 11);
  chart->setShowDataTips(true);
  chart->setDataProvider(data);
  chart->setSeries(series);
  Legend* legend = card.add(make<Legend>());
  legend->setPercentWidth(100);
  legend->setDirection("horizontal");
  legend->setStyle("fontSize"_n, 11);
  legend->setDataProvider(chart);
  return *chart;
}

template <class Kind>
Kind& addFloorChart(Box& row, const char* title, const Ref<List>& series) {
  Kind& chart = addChart<Kind>(row, title, useOfFloors(), series);
  const auto floors = make<CategoryAxis>();
  floors->setCategoryField("name");
  // The first series decides for all of them where the floors go: the vertical axis for bars, the
  // horizontal one for columns. The list must not be empty, and its series should share one
  // direction.
  if ((*series)[0].as<CartesianSeries>()->keyDimension() == Dimension::Vertical)
    chart.setVerticalAxis(floors);
  else
    chart.setHorizontalAxis(floors);
  return chart;
}

template <class Kind>
Kind& addTimeChart(Box& row, const char* title, const Ref<List>& data, const Ref<List>& series) {
  Kind& chart = addChart<Kind>(row, title, data, series);
  chart.setHorizontalAxis(make<DateTimeAxis>());
  return chart;
}

// A pie takes a list of series like the other charts, so the single ring is wrapped in one. Its
// slices are the floors, sized by their heating.
template <class Kind>
Ref<List> ringOf(ChartStyles styles) {
  const auto ring = make<Kind>();
  ring->setField("Heating");
  ring->setNameField("name");
  for (const auto& [name, value] : styles) ring->setStyle(name, value);
  return make<List>(std::vector<Value>{ring});
}

void addHeatMap(Box& row) {
  const auto rooms = make<List>();
  const std::tuple<int, int, int> readings[] = {
      {70, 68, 95}, {140, 80, 45}, {205, 70, 30}, {80, 165, 35}, {195, 160, 70}};
  for (const auto& [x, y, warmth] : readings)
    rooms->add(Record::of({{"x", x}, {"y", y}, {"warmth", warmth}}));
  const auto table = make<KvTableData>();
  // The map reads a table rather than a list, so the records become a sheet whose columns bear the
  // field names that are set on the map below.
  table->addBlankSheet()->assign(rooms, KvTableColumn::listOf({"x", "y", "warmth"}));
  KvHeatMap* map = addCard(row, "Heat map").add(make<KvHeatMap>());
  map->setPercentWidth(100);
  map->setHeight(236);
  map->setXField("x");
  map->setYField("y");
  map->setIntensityField("warmth");
  map->setItemRadius(12);
  map->setBlendRadius(55);
  map->setKvGradientArray(make<List>(
      std::vector<Value>{make<GradientEntry>(0x7CB8EC, 0.0, 0.0), make<GradientEntry>(0x7CC4D8, 0.25, 0.6),
                         make<GradientEntry>(0xF6D365, 0.6), make<GradientEntry>(0xDB4F55, 1.0)}));
  map->setTable(table);
}

void fillTrends(Box& page) {
  Box& first = addRow(page);
  const auto power = make<LinearAxis>();
  power->setTitle("kW");
  addTimeChart<LineChart>(first, "Two days, with a gap", useOverTime(192, 15, 2),
                          seriesOfUses<LineSeries>({}, "time"))
      .setVerticalAxis(power);
  // A year of quarter hours: 365 days of 96 samples each.
  addTimeChart<LineChart>(first, "A year of 35,040 samples", useOverTime(35040, 15, 10),
                          seriesOfUses<LineSeries>({}, "time"));
  Box& second = addRow(page);
  addTimeChart<AreaChart>(second, "Stacked areas", useOverTime(60, 1, 3),
                          seriesOfUses<AreaSeries>({}, "time"))
      .setType(StackType::Stacked);
  addTimeChart<LineChart>(second, "Curves on a logarithmic axis", useOverTime(12, 1440, 6),
                          seriesOfUses<LineSeries>({{"form", "curve"}, {"radius", 3.5}}, "time"))
      .setVerticalAxis(make<LogAxis>());
  // A count of 2 leaves out the light.
  addTimeChart<AreaChart>(second, "Steps", useOverTime(24, 60, 6),
                          seriesOfUses<AreaSeries>({{"form", "step"}}, "time", 2));
}

void fillComparisons(Box& page) {
  Box& first = addRow(page);
  addFloorChart<ColumnChart>(first, "Clustered", seriesOfUses<ColumnSeries>());
  addFloorChart<ColumnChart>(first, "Stacked", seriesOfUses<ColumnSeries>({{"labelPosition", "inside"}}))
      .setType(StackType::Stacked);
  addFloorChart<BarChart>(first, "Bars", seriesOfUses<BarSeries>({{"labelPosition", "outside"}}, "", 1));
  Box& second = addRow(page);
  // Thirty-one samples, 1440 minutes apart, give one column for each day. Percent stacking then
  // shows the uses as parts of that day's sum.
  addTimeChart<ColumnChart>(second, "Shares of each day", useOverTime(31, 1440, 8),
                            seriesOfUses<ColumnSeries>({}, "time"))
      .setType(StackType::Percent);
  // Light serves as the key here, so heating and cooling are plotted against it. The count of 2
  // keeps light from also being plotted against itself.
  addChart<PlotChart>(second, "Plot", useOverTime(120, 1, 8), seriesOfUses<PlotSeries>({}, "Light", 2));
  const Ref<List> bubbles = seriesOfUses<BubbleSeries>({{"maxRadius", 30}}, "Light", 2);
  // Both series take their size from the cooling. In the cooling series height and size therefore
  // grow together, with the data hall's 92 as the highest and largest.
  for (const Value& series : *bubbles) series.as<BubbleSeries>()->setRadiusField("Cooling");
  addChart<BubbleChart>(second, "Bubbles", useOfFloors(), bubbles);
}

void fillRoundCharts(Box& page) {
  Box& first = addRow(page);
  addChart<PieChart>(first, "Callouts", useOfFloors(), ringOf<PieSeries>({{"labelPosition", "callout"}}));
  addChart<PieChart>(first, "Inside", useOfFloors(), ringOf<PieSeries>({{"labelPosition", "inside"}}));
  addChart<PieChart>(first, "Ring", useOfFloors(),
                     ringOf<PieSeries>({{"labelPosition", "outside"}, {"innerRadius", 0.55}}));
  Box& second = addRow(page);
  addFloorChart<RadarChart>(second, "Radar", seriesOfUses<RadarLineSeries>());
  addFloorChart<RadarChart>(second, "Radar of columns", seriesOfUses<RadarColumnSeries>());
  addHeatMap(second);
}

void fillChartsInSpace(Box& page) {
  Box& first = addRow(page);
  addFloorChart<ColumnChart3D>(first, "Columns", seriesOfUses<ColumnSeries3D>());
  addFloorChart<BarChart3D>(first, "Stacked bars", seriesOfUses<BarSeries3D>()).setType(StackType::Stacked);
  Box& second = addRow(page);
  addTimeChart<LineChart3D>(second, "Ribbons", useOverTime(24, 60, 2),
                            seriesOfUses<LineSeries3D>({}, "time"));
  const Ref<List> areas = seriesOfUses<AreaSeries3D>({}, "time");
  // Reversed in place before the chart receives the list: light, the lowest curve, now comes first
  // and heating, the highest, last.
  std::ranges::reverse(areas->items());
  addTimeChart<AreaChart3D>(second, "Areas", useOverTime(24, 60, 2), areas);
  addChart<PieChart3D>(second, "Pie", useOfFloors(), ringOf<PieSeries3D>({{"labelPosition", "callout"}}))
      .setElevationAngle(45);
}

// The fill functions are only passed along here. Gallery::show() runs them, anew each time a page
// is opened, so they must not count on anything left from an earlier run.
const Page trendsPage(90, "Trends", "Lines and areas over time", fillTrends);
const Page comparisonsPage(91, "Comparisons", "Columns, bars, plots and bubbles", fillComparisons);
const Page roundChartsPage(92, "Round charts", "Pies, radars and a heat map", fillRoundCharts);
const Page chartsInSpacePage(93, "Charts in space", "Projections that are painted back to front",
                             fillChartsInSpace);

}  // namespace

}  // namespace sarvik::gallery
