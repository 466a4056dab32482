/*
 * Shows live-value instruments on three cards: dials, bars with scales, and text indicators. The
 * gauges are looked up at run time by element name, so most of their classes are not included
 * here. Each fill function lays out lines in its card and passes addGauge a name, a size and a
 * list of settings. The list is applied in order, and what it cannot carry is set afterwards on
 * the gauge that addGauge returns.
 */
#include "core/class_info.h"
#include "core/record.h"
#include "page.h"
#include "toolkit/gauges/circular/circular_logarithmic_scale.h"
#include "toolkit/gauges/numeric_gauge.h"

namespace sarvik::gallery {

namespace {

using Settings = std::vector<std::pair<Name, Value>>;

// By its element, as a document would place it. What is no property is a style.
Component* addGauge(Box& line, const char* element, QSizeF size, const Settings& settings) {
  // The first class that lists the element wins, so the order of ClassInfo::all() decides when two
  // classes share a name.
  for (const ClassInfo* type : ClassInfo::all()) {
    if (std::ranges::count(type->elements(), QLatin1String(element), &Element::name) == 0) continue;
    // This reference is dropped on return. From then on the gauge lives through its place in the
    // box, and the returned pointer is good for as long as that lasts.
    const Ref<Object> made = type->create();
    auto& gauge = dynamic_cast<Component&>(*made);
    gauge.setPercentWidth(100);
    gauge.setPercentHeight(100);
    // A name that set() turns down goes on as a style, so a misspelt property is not caught here.
    for (const auto& [name, value] : settings)
      if (!gauge.set(name, value)) gauge.setStyle(name, value);
    // The gauge fills a box of fixed size, so the size given is that of its place in the line.
    Box* place = line.add(make<Box>());
    place->setWidth(size.width());
    place->setHeight(size.height());
    place->addChild(&gauge);
    return &gauge;
  }
  // With no match nothing has been added to the line. A caller that uses the result must name a
  // registered element.
  return nullptr;
}

// Both lists are filled in step: the item at index 1 has the value 50 and the fill at index 1 is
// 0x2F80D8. Each call makes new lists, so no two dials are handed the same ones.
Settings threeNeedles() {
  const auto items = make<List>(), fills = make<List>();
  for (const auto& [value, color] : {std::pair(22, 0xFF6B4Au), {50, 0x2F80D8u}, {81, 0xF0932Bu}}) {
    items->add(Record::of({{"value", value}}));
    fills->add(make<SolidColor>(color));
  }
  return {{"dataProvider", items},
          {"fills", fills},
          {"indicatorLabelFunction", nullptr},
          {"scaleLabelFontScale", 14},
          {"dataLabelFontScale", 22}};
}

void fillDials(Box& card) {
  Box& round = addLine(card);
  for (const char* dial : {"KvBlackCircularGauge", "KvWhiteCircularGauge", "ConnectionGauge"})
    addGauge(round, dial, {172, 172}, threeNeedles());
  addGauge(round, "PelmetGauge", {172, 172},
           {{"value", 62}, {"percentLabelFontSize", 18}, {"liveDragging", true}});
  Box& others = addLine(card);
  addGauge(others, "KvBlackSemiCircularGauge", {240, 140}, threeNeedles());
  addGauge(others, "SimpleSemiCircularGauge", {240, 140}, {{"value", 75}});
  addGauge(others, "SimpleCircularGauge", {140, 140}, {{"value", 40}});
  addGauge(others, "PxAnalogMeter", {140, 140}, {});
  // The maximum is set before the value, so 300 meets a range that already reaches 10000. On a
  // linear scale from zero it would stand at 3 percent.
  const Settings decades{
      {"scale", make<CircularLogarithmicScale>()}, {"maximum", 10000}, {"value", 300}, {"showTrack", false}};
  // This goes into the first line although the second is already filled: the parent decides the
  // place, not the order of calls. The card's note counts on it being last there.
  auto& knob = dynamic_cast<NumericGauge&>(*addGauge(round, "SimpleCircularGauge", {172, 172}, decades));
  knob.valueRenderer()->setEditable(true);
  knob.valueRenderer()->setMouseMode("area");
  knob.valueRenderer()->setLiveDragging(true);
}

void fillBars(Box& card) {
  const Settings full{{"value", 64}, {"useDefaultBorder", true}, {"showLabels", true}, {"showTrack", true}};
  Box& upright = addLine(card);
  addGauge(upright, "KvBlackVerticalGauge", {70, 200}, {{"value", 30}});
  addGauge(upright, "KvBlackVerticalGauge", {90, 200}, full);
  addGauge(upright, "SimpleVerticalGauge", {90, 200}, {{"value", 50}});
  addGauge(upright, "PxBargraph", {90, 200}, {});
  // Built once, so both scales are handed the same two fill objects.
  const Settings inked{{"majorTickFill", make<SolidColor>(0x24303C)},
                       {"minorTickFill", make<SolidColor>(0x7D8B96)},
                       {"majorTickCount", 6},
                       {"scaleLabelFontScale", 16}};
  addGauge(upright, "KvGaugeScale", {200, 200}, inked);
  addGauge(upright, "KvRectGaugeScale", {200, 80}, inked);
  Box& lying = addLine(card);
  addGauge(lying, "KvBlackHorizontalGauge", {360, 80}, full);
  addGauge(lying, "SimpleHorizontalGauge", {360, 80}, {{"value", 85}});
}

void fillTexts(Box& card) {
  Box& line = addLine(card);
  addGauge(line, "NumericIndicator", {170, 56}, {{"text", "-1234.5"}, {"numChars", 6}, {"charHeight", 34}});
  addGauge(line, "KvAlphaNumericIndicator14", {200, 56}, {{"text", "21.5 \u00b0C"}, {"numChars", 6}});
  // Eleven characters for numChars 8, which gives the overflow policy something to do.
  addGauge(line, "KvAlphaNumericIndicator35", {240, 56},
           {{"text", "Night purge"}, {"numChars", 8}, {"overflowPolicy", "rotate"}});
  addGauge(line, "KvTextIndicator", {160, 56}, {{"text", "145 kW"}});
}

const Page gaugesPage(55, "Gauges", "Instruments for live values", [](Box& page) {
  fillDials(addCard(page, QStringLiteral("Dials"),
                    QStringLiteral("Tap a needle to read its value; drag the last two of the first row")));
  fillBars(addCard(page, QStringLiteral("Bars and scales")));
  fillTexts(addCard(page, QStringLiteral("Indicators")));
});

}  // namespace

}  // namespace sarvik::gallery
