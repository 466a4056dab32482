/*
 * Writes the default paints of charts and gauges into the style sheet. The constructor derives
 * lists of fills and strokes from the series colours, and setStyles() spreads them over the
 * selectors through setSeriesStyles() and setFills(). setChartStyles() is the way in: it lets a
 * configured class do the work and otherwise uses a short-lived ChartSylesDefault.
 */
#include "viewer/looks/chart_syles_default.h"

#include "core/factory.h"
#include "core/record.h"
#include "toolkit/charts/renderers/series_colors.h"
#include "toolkit/charts/renderers/shape_renderers.h"
#include "toolkit/painting/paints.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

namespace {

// Makes one paint for each series colour and keeps their order, so that the same position in two
// such lists means the same colour.
template <class Paint>
Ref<List> eachColor(Paint paint) {
  auto list = make<List>();
  for (uint32_t color : seriesColors) list->add(paint(color));
  return list;
}

Ref<List> solidFills(double alpha = 1) {
  return eachColor([=](uint32_t color) { return make<SolidColor>(color, alpha); });
}

Ref<List> strokes(double weight, double alpha = 1, double lighter = 0) {
  return eachColor([=](uint32_t color) { return make<Stroke>(brightness(color, lighter), weight, alpha); });
}

Ref<List> gradientFills() {
  return eachColor([](uint32_t color) {
    auto gradient = make<LinearGradient>();
    gradient->setAngle(90);
    // The gradient goes from the colour with its brightness changed by 18, at ratio 0, to the
    // plain colour at ratio 1.
    gradient->setEntries(make<List>(std::vector<Value>{make<GradientEntry>(brightness(color, 18), 0.0),
                                                       make<GradientEntry>(color, 1.0)}));
    return gradient;
  });
}

Ref<List> fillsOf(std::initializer_list<uint32_t> colors) {
  auto list = make<List>();
  for (uint32_t color : colors) list->add(make<SolidColor>(color));
  return list;
}

void setSheetStyle(const QString& selector, Name style, const Value& value) {
  StyleSheet::instance().declaration(selector).setStyle(style, value);
}

// A chart gives its series the style names "LineChartSeriesFill0" and so on, by their positions.
void setSeriesStyles(const QString& chart, std::initializer_list<std::pair<Name, const List*>> lists,
                     const Value& offered = {}) {
  // Each pair adds one style to the numbered rules, so "LineChartSeriesFill0" ends up with the
  // first fill, the first stroke and the first line stroke. The names are written again for each
  // pair and those of the last stand, which is why the lists need the same length. Here they have
  // it, as they all come from eachColor().
  for (const auto& [style, list] : lists) {
    const auto names = make<List>();
    for (size_t i = 0; i < list->size(); ++i) {
      const QString name = chart + "SeriesFill" + QString::number(i);
      // The rule's selector takes a dot, as it stands for a style name; the list of names below
      // holds it without one.
      setSheetStyle(u'.' + name, style, (*list)[i]);
      names->add(name);
    }
    setSheetStyle(chart, "chartSeriesStyles"_n, names);
  }
  // Without an offer the chart's "predefinedFill" stays as it is, as for "RadarLineSeries".
  if (!offered.isUndefined()) setSheetStyle(chart, "predefinedFill"_n, offered);
}

// What is drawn by default and what the inspector offers are the same list here.
void setFills(const QString& selector, const Ref<List>& fills) {
  setSheetStyle(selector, "fills"_n, fills);
  setSheetStyle(selector, "predefinedFill"_n, fills);
}

// Builds a new list and leaves both sources unchanged, since they are shared with other selectors.
Ref<List> followedBy(const List& first, const List& second) {
  auto list = make<List>(first.items());
  for (const Value& item : second) list->add(item);
  return list;
}

}  // namespace

// Area fills have an alpha of 0.45, so that areas lying behind others still show through. The
// invisible strokes have neither weight nor alpha, yet there is one for each colour, so that they
// can be paired with the fills by position.
ChartSylesDefault::ChartSylesDefault()
    : pieSeriesFills(solidFills()),
      columnSeriesFills(solidFills()),
      barSeriesFills(solidFills()),
      areaSeriesFills(solidFills(0.45)),
      colorFills(solidFills()),
      colorGradientFills(gradientFills()),
      blackNeedleFills(fillsOf({0xFF6B4A, 0xB9C5D0})),
      whiteNeedleFills(fillsOf({0xD23B2E, 0x16232E})),
      colorStrokes(strokes(1.5)),
      brightLineColorStrokes(strokes(2)),
      lineColorStrokes(strokes(1, 1, -25)),
      invisibleStrokes(strokes(0, 0)) {}

void ChartSylesDefault::setStyles() const {
  setFlatChartStyles();
  setDeepChartStyles();
  setSheetStyle("DataGrid", "predefinedFill"_n, areaSeriesFills);
  setGaugeStyles();
  setSheetStyle("KvLegend", "fontSize"_n, 10);
  setSheetStyle("KvLegend", "fontWeight"_n, "bold");
}

void ChartSylesDefault::setFlatChartStyles() const {
  setFills("PieSeries", pieSeriesFills);
  setSeriesStyles(
      "LineChart",
      {{"fill"_n, columnSeriesFills}, {"stroke"_n, colorStrokes}, {"lineStroke"_n, brightLineColorStrokes}},
      columnSeriesFills);
  setSheetStyle("LineSeries", "itemRenderer"_n, make<ClassFactory>(CircleItemRenderer::staticClass()));
  // With a radius of 0 the circles at the points have no size until a document sets another
  // radius.
  setSheetStyle("LineSeries", "radius"_n, 0);
  const auto axisStyles = make<Record>();
  for (Name line : {"axisStroke"_n, "tickStroke"_n, "minorTickStroke"_n})
    axisStyles->set(line, make<Stroke>(0xBBCCDD, 0.5, 0.5));
  setSheetStyle("KvAxisRenderer", "stylesToOverride"_n, axisStyles);
  setSeriesStyles("AreaChart", {{"areaFill"_n, areaSeriesFills}, {"areaStroke"_n, colorStrokes}},
                  areaSeriesFills);
  setSeriesStyles(
      "BarChart",
      {{"fill"_n, barSeriesFills}, {"stroke"_n, invisibleStrokes}, {"lineStroke"_n, brightLineColorStrokes}},
      barSeriesFills);
  // The names of a column chart carry line and area styles too, so that a line or an area among
  // the columns finds its colours.
  setSeriesStyles("ColumnChart",
                  {{"fill"_n, columnSeriesFills},
                   {"stroke"_n, invisibleStrokes},
                   {"lineStroke"_n, brightLineColorStrokes},
                   {"areaFill"_n, areaSeriesFills},
                   {"areaStroke"_n, colorStrokes}},
                  columnSeriesFills);
  setSeriesStyles("RadarChart", {{"areaFill"_n, areaSeriesFills}, {"lineStroke"_n, colorStrokes}},
                  areaSeriesFills);
  // These names belong to the series' own selector and come without an offer of fills.
  setSeriesStyles("RadarLineSeries", {{"areaFill"_n, areaSeriesFills}, {"lineStroke"_n, colorStrokes}});
}

void ChartSylesDefault::setDeepChartStyles() const {
  setSeriesStyles(
      "LineChart3D",
      {{"fill"_n, colorGradientFills}, {"stroke"_n, colorStrokes}, {"lineStroke"_n, lineColorStrokes}},
      colorGradientFills);
  setSeriesStyles("AreaChart3D", {{"fill"_n, areaSeriesFills}, {"stroke"_n, colorStrokes}}, areaSeriesFills);
  for (const char* chart : {"BarChart3D", "ColumnChart3D"})
    setSeriesStyles(chart, {{"fill"_n, colorGradientFills}, {"stroke"_n, colorStrokes}}, colorGradientFills);
  setFills("PieSeries3D", colorFills);
  // A black line of weight 1 separates the slices.
  setSheetStyle("PieSeries3D", "stroke"_n, make<Stroke>(0, 1));
}

void ChartSylesDefault::setGaugeStyles() const {
  // The needle colours come first and the bar colours follow. On the black gauges, positions 0 and
  // 1 are the two needle fills, and position 2 is the first series colour.
  const Ref<List> onBlack = followedBy(*blackNeedleFills, *barSeriesFills);
  for (const char* gauge : {"KvBlackSemiCircularGauge", "KvBlackCircularGauge", "ConnectionGauge"})
    setFills(gauge, onBlack);
  setFills("KvWhiteCircularGauge", followedBy(*whiteNeedleFills, *barSeriesFills));
}

void setChartStyles() {
  // Each stage may come out empty: no such declaration, no factory or no object. In those cases,
  // and when the object has no "setStyles", the defaults are written, so the charts are not left
  // without colours.
  const StyleDeclaration* configured = StyleSheet::instance().find("ChartStylesClass");
  const Ref<IFactory> factory = configured ? toFactory(configured->getStyle("chartStylesClass"_n)) : nullptr;
  const Ref<Object> styles = factory ? factory->newInstance() : nullptr;
  if (styles && styles->hasMember("setStyles"_n))
    styles->call("setStyles"_n);
  else
    ChartSylesDefault().setStyles();
}

}  // namespace sarvik
