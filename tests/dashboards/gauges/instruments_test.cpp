/*
 * Shows gauges, scales, text and segment indicators from markup, changes them and checks what they
 * display. A change arrives in one of three ways that need not act alike: as an attribute read
 * with the document, as a direct write, or as a commit through the property inspector. Several
 * tests load again what save() returns, which tells what is stored from what is merely in effect.
 * Where a result depends on layout or drawing after a change, a frame or a wait stands before the
 * check.
 */
#include "dashboards/gauges/gauge_test.h"
#include "gauges/indicators/kv_segment_indicators.h"
#include "gauges/station/px_bargraph.h"
#include "gauges/vector/gauge_event.h"
#include "gauges/vector/pelmet_gauge.h"
#include "inspector/facade/property_inspector_manager.h"

namespace sarvik {
namespace {

class Instruments : public GaugeTest {
 protected:
  // The paddings are zero so that the box offers its whole size to the widget inside. The widget
  // must carry the id "g" if the test looks it up by that name.
  void showWrapped(const QString& widget, QSize size) {
    show(document(
        QStringLiteral(
            R"(<mx:Canvas width="100%" height="100%"><components:SarvikComponentContainer id="box" width="%1" height="%2" paddingLeft="0" paddingRight="0" paddingTop="0" paddingBottom="0">%3</components:SarvikComponentContainer></mx:Canvas>)")
            .arg(size.width())
            .arg(size.height())
            .arg(widget)));
  }
  // Takes the inspector's path, which may convert the value before it reaches the gauge; write()
  // sets the member directly.
  void commit(Name property, const Value& value) {
    PropertyInspectorManager::instance().validateAndCommitProperty(&find("g"), property, value);
  }
  // The value as the inspector would offer it for editing, which can be null although the gauge
  // has a size of its own.
  Value shown(Name property) {
    return PropertyInspectorManager::instance().processBeforeEdit(&find("g"), property);
  }
};

// The default dial runs 240 degrees, from -210 for 0 to 30 for 100. A value beyond the range is
// carried on rather than held: 150 gives -210 + 1.5 * 240 = 150. Counter-clockwise from 30 to 150
// passes through -90 halfway, where clockwise would give 90. Equal start and end angles mean no
// sweep here, and an empty range gives 0.
TEST_F(Instruments, RoundScaleGivesTheAngleOfItsValue) {
  const std::pair<const char*, double> cases[] = {
      {R"(value="0")", -210},
      {R"(value="100")", 30},
      {R"(value="150")", 150},
      {R"(value="50" startAngle="90" endAngle="90")", 90},
      {R"(value="50" startAngle="30" endAngle="150" orientation="cclockwise")", -90},
      {R"(value="5" minimum="5" maximum="5")", 0}};
  for (const auto& [attributes, angle] : cases) {
    showGauge("components:KvGaugeScale", attributes);
    EXPECT_NEAR(number("g.valueAngle"), angle, 1e-9) << attributes;
  }
}

TEST_F(Instruments, RoundScaleKeepsItsOwnTicksUntilOneSettingIsWritten) {
  showGauge("components:KvGaugeScale", R"(trackMinimum="40" trackMaximum="20")");
  // A track maximum below the minimum reads as the minimum, so 20 becomes 40.
  EXPECT_EQ(number("g.trackMaximum"), 40);
  show(save());
  EXPECT_EQ(tickLabels(), "0 10 20 30 40 50 60 70 80 90 100");
  // Writing the value that is already in effect still counts as a setting. From then on the saved
  // scale has ten labels 100/9 apart instead of steps of 10, with the decimals not rounded up:
  // 66.66, not 66.67.
  write("minimum", 0);
  show(save());
  EXPECT_EQ(tickLabels(), "0 11.11 22.22 33.33 44.44 55.55 66.66 77.77 88.88 100");
}

TEST_F(Instruments, StraightScaleFollowsItsWidthAndItsTickArea) {
  showGauge("components:KvRectGaugeScale", R"(value="50" scaleLabelFontScale="20")", {200, 60});
  // The position is the value's share of the width: 50 of 100 on 200 pixels gives 100, and on 400
  // pixels 200.
  EXPECT_EQ(number("g.valuePosition"), 100);
  EXPECT_EQ(find("g.scaleRenderer.labels.0").number("fontSize"), 11);
  // The track starts right below the labels, so its place depends on the height of their text.
  EXPECT_EQ(number("g.track.y"), number("g.scaleRenderer.labels.0.height"));
  write("width", 400);
  wait(100);
  EXPECT_EQ(number("g.valuePosition"), 200);
  EXPECT_EQ(number("g.track.width"), 400);
}

TEST_F(Instruments, BarsFillToTheirValueAndKeepGivenColours) {
  showGauge("components:KvBlackHorizontalGauge", R"(value="50" labelSkinColor="0x336699")", {400, 100});
  find("g").setStyle("barFill", make<SolidColor>(0xFFFF00));
  find("g").setStyle("skinColor", 0x400000);
  wait(100);
  EXPECT_EQ(pixel(1, 1), 0x400000);
  // At value 50 the bar ends somewhere between x 138 and x 150; the two points hold that end from
  // both sides.
  EXPECT_EQ(pixel(138, 40), 0xFFFF00);
  EXPECT_NE(pixel(150, 40), 0xFFFF00);
  EXPECT_EQ(pixel(292, 50), 0x336699);
  // The skin colour 0x400000 has no blue at all, so a strong blue here can only come from
  // something painted over it.
  EXPECT_GT(qBlue(pixel(13, 82)), 150) << "the first tick";
  write("useDefaultBorder", true);
  wait(100);
  EXPECT_EQ(pixel(1, 1), 0xFFFFFF) << "the housing has round corners";
}

// A value that could not be read must look different from a real zero. The minimum of -50 puts
// zero inside the range instead of at its end.
TEST_F(Instruments, ShowAZeroOnlyOnceItWasRead) {
  host.setValue("/AHU1/CoolingValve", "0");
  for (const char* element : {"components:KvBlackVerticalGauge", "varnix:SimpleCircularGauge"}) {
    // The trouble has to be in place before the dashboard is shown, or the first read would
    // already deliver the zero. The pass before has cleared it, so it is set again for each
    // element.
    host.setTrouble({.kind = host::Trouble::Kind::Status, .containing = "CoolingValve"});
    show(document(QStringLiteral(R"(<components:SarvikComponentContainer width="300" height="300">
        <components:sarvikDataProviders><mx:ArrayCollection><datatypes:SarvikValue id="point"><datatypes:dataDefinition>
        <datatypes:SarvikNumericDataDefinition navOrd="slot:/AHU1" data="slot:/AHU1/CoolingValve"/>
        </datatypes:dataDefinition></datatypes:SarvikValue></mx:ArrayCollection></components:sarvikDataProviders>
        <%1 id="g" value="{point.value}" minimum="-50"/></components:SarvikComponentContainer>)")
                      .arg(element)));
    EXPECT_TRUE(read("g.valueRenderer.value").isNone()) << element;
    EXPECT_EQ(text("g.valueLabel.labelRenderer.text"), "\u2013") << element;
    // Once the trouble is gone, ten seconds give the point time to be read again.
    host.setTrouble({});
    wait(10'000);
    EXPECT_EQ(text("g.valueRenderer.value"), "0") << element;
    EXPECT_EQ(text("g.valueLabel.labelRenderer.text"), "0 %") << element;

    find("g.valueRenderer").setVisible(false);
    // A value that arrives makes an empty renderer appear, but it must not bring back one that was
    // hidden on purpose.
    find("g").set("value", 5);
    frame();
    EXPECT_FALSE(find("g.valueRenderer").visible()) << "hidden by a script";
  }
}

// The start value is taken over when the track is first shown. Given before that, 20 becomes the
// track minimum; committed afterwards, it leaves the 70 in place.
TEST_F(Instruments, BarsKnowTheStartOfTheirTrackOnceItWasShown) {
  showGauge("components:KvBlackVerticalGauge", R"(CircularForm2_startValue="20")");
  find("g").setStyle("showTrack", true);
  frame();
  EXPECT_EQ(number("g.trackMinimum"), 20);
  showGauge("components:KvBlackVerticalGauge", R"(showTrack="true")");
  commit("CircularForm2_startValue", 20);
  frame();
  EXPECT_EQ(number("g.trackMinimum"), 70);
  // A track minimum of -20 comes back as 0 once the dashboard is saved and loaded.
  commit("CircularForm2_trackMinimum", -20);
  show(save());
  EXPECT_EQ(number("g.trackMinimum"), 0);
}

// Labels that remain keep equal distances. With startAngle equal to endAngle this gauge makes a
// full turn, so 100 would land on 0 and is left out.
TEST_F(Instruments, ScalesPassOverLabelsEvenlyWhereTheyWouldOverlap) {
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"KvBlackCircularGauge", R"(maximum="1000")", "0 100 200 300 400 500 600 700 800 900 1000"},
      {"KvBlackCircularGauge", R"(maximum="5000")", "0 500 1000 1500 2000 2500 3000 3500 4000 4500 5000"},
      {"KvBlackCircularGauge", R"(startAngle="90" endAngle="90" majorTickInterval="25")", "0 25 50 75"},
      {"KvBlackHorizontalGauge", R"(maximum="2000" showLabels="true")", "0 500 1000 1500 2000"}};
  for (const auto& [gauge, attributes, labels] : cases) {
    showGauge(QStringLiteral("components:") + gauge, attributes,
              {260, QString(gauge).contains("Circ") ? 260 : 70});
    wait(200);
    EXPECT_EQ(tickLabels(), labels) << attributes;
  }
}

TEST_F(Instruments, TextFillsItsArea) {
  showWrapped(R"(<components:KvTextIndicator id="g" text="21.5 kW and more" valign="bottom"/>)", {400, 200});
  const TextField& field = find<Label>("g").textField();
  // The field is scaled by its matrix, so its own size has to be mapped through it to get the area
  // it really covers.
  QRectF covered = field.matrix().mapRect(QRectF(QPointF(), field.ownSize()));
  EXPECT_NEAR(covered.width(), 400, 0.01);
  EXPECT_NEAR(covered.bottom(), 200, 0.01);
  // Null leaves the former text standing.
  write("text", nullptr);
  EXPECT_EQ(text("g.text"), "21.5 kW and more");
  // Without fitting, the text keeps its natural size and the box takes its width from the text,
  // the reverse of the case above.
  write("fitToFullSize", false);
  write("autosize", true);
  wait(100);
  EXPECT_EQ(field.scaleX(), 1);
  EXPECT_EQ(number("box.width"), number("g.measuredWidth"));
}

TEST_F(Instruments, SegmentsFitTheirParent) {
  showWrapped(R"(<components:KvAlphaNumericIndicator14 id="g" text="ON"/>)", {400, 200});
  EXPECT_NEAR(number("g.width"), 380, 1);
  // No character height is set while the size comes from the parent, so the inspector gets null
  // and not the computed height.
  EXPECT_TRUE(shown("indicatorCharHeight").isNull());
  const double before = number("g.scaleX");
  // The text grows from 2 to 22 characters while the width stays near 380, so the scale has to
  // fall to less than half.
  write("text", "A TEXT OF TWENTY CELLS");
  wait(100);
  EXPECT_LT(number("g.scaleX"), before / 2);
  EXPECT_NEAR(number("g.width"), 380, 1);
  // A fixed character height ends the fitting, and the height no longer follows the parent.
  commit("indicatorCharHeight", 10);
  wait(100);
  EXPECT_EQ(number("g.height"), 20);
  EXPECT_EQ(shown("indicatorCharHeight").toNumber(), 10);

  showWrapped(R"(<components:KvAlphaNumericIndicator14 text="ON" width="100%" height="100%"/>)", {500, 60});
  wait(100);
  EXPECT_EQ(find<Container>("box").contentClip().size(), QSizeF(500, 60)) << "no scroll bars";

  show(document(
      R"(<mx:Canvas><mx:VBox><components:KvAlphaNumericIndicator35 id="g"/></mx:VBox></mx:Canvas>)"));
  // The box takes its width from the indicator and the indicator would fit itself to the box. Two
  // seconds leave room for repeated layouts, each of which could shrink it a little more.
  wait(2000);
  EXPECT_EQ(number("g.scaleX"), 1) << "a parent that takes its size from it does not shrink it away";
}

// With three cells, the point of "1.5" shares the cell of the 1, so right alignment leaves one
// blank in front. Without an overflow policy the text is shown whole. Rotation has moved 21000 /
// 5000 = 4 cells by the time of the check; a blank follows the text before it starts again, which
// gives E, blank, A.
TEST_F(Instruments, SegmentsPadCutAndRotate) {
  const std::tuple<const char*, double, const char*> cases[] = {
      {R"(text="1.5" textHorizontalAlign="right")", 0, " 1.5"},
      {R"(text="ABCDE")", 0, "ABCDE"},
      {R"(text="ABCDE" overflowPolicy="truncate")", 0, "ABC"},
      {R"(text="ABCDE" overflowPolicy="rotate" rotationInterval="5000")", 21'000, "E A"}};
  // Inside this loop "shown" is the expected text and hides the method of that name.
  for (const auto& [attributes, time, shown] : cases) {
    showGauge("varnix:AlphaNumericIndicator14", QStringLiteral(R"(numChars="3" )") + attributes);
    wait(time);
    EXPECT_EQ(find<SegmentIndicator>("g").shownCells(), SegmentCells::fourteen().spell(shown)) << attributes;
  }
}

// The needle runs from 20 to 340 degrees and stops at the ends: 500 gives 340. On a logarithmic
// scale from 1 to 1000, the value 10 is one decade of three, so 20 + 320 / 3. A minimum of -5 has
// no logarithm and counts as 1, which puts 10 halfway to 100, at 180.
TEST_F(Instruments, VectorGaugeTurnsValuesIntoAngles) {
  const std::pair<const char*, double> cases[] = {
      {R"(value="50")", 180},
      {R"(value="500")", 340},
      {R"(value="0" startAngle="0")", 45},
      {R"(value="10" valueScale="log" minimum="1" maximum="1000")", 20 + 320.0 / 3},
      {R"(value="10" valueScale="log" minimum="-5" maximum="100")", 180},
      {R"(value="5" minimum="5" maximum="5")", 20}};
  for (const auto& [attributes, angle] : cases) {
    showGauge("lumbrae:PelmetGauge", attributes);
    wait(2000);
    EXPECT_NEAR(find<PelmetGauge>("g").needleAngle(), angle, 1e-9) << attributes;
  }
}

TEST_F(Instruments, VectorGaugeRemembersWhatWasWrittenAndReportsTaps) {
  showGauge("lumbrae:PelmetGauge", R"(value="150" x="100")");
  // Only the value in effect is held to the maximum of 100. The 150 is kept, saved and shown by
  // the label, and takes effect when the maximum rises to 200.
  EXPECT_EQ(number("g.value"), 100);
  show(save());
  auto& gauge = find<PelmetGauge>("g");
  EXPECT_EQ(gauge.valueLabel()->text(), "150");
  write("maximum", 200);
  frame();
  EXPECT_EQ(gauge.value(), 150);

  std::vector<std::pair<double, double>> taps;
  gauge.addEventListener("gaugeClick", Listener(nullptr, [&](Event& event) {
                           const auto& click = dynamic_cast<GaugeEvent&>(event);
                           taps.emplace_back(click.currentValue(), click.value());
                         }));
  // The centre is at (250, 150), so this point lies straight below it, between 340 and 20 degrees,
  // and raises no event.
  tap(QPointF(250, 280));  // in the gap
  tap(QPointF(250, 50));
  // The top is the middle of 0 to 200, so the event carries the gauge's value 150 and the tapped
  // value 100.
  EXPECT_EQ(taps, decltype(taps)({{150, 100}}));
  write("liveDragging", true);
  drag({250, 50}, {150, 150});
  // The finger ends left of the centre, at 90 degrees: (90 - 20) / 320 * 200 = 43.75.
  EXPECT_NEAR(gauge.value(), 43.75, 1e-6);

  EXPECT_EQ(shown("alertValues").toText(), "50,70,100");
  // Alert values are kept as whole numbers, with the fraction cut off and blanks ignored: 100.7
  // becomes 100.
  commit("alertValues", "0, 100.7,200");
  wait(100);
  EXPECT_EQ(shown("alertValues").toText(), "0,100,200");
  EXPECT_GT(qGreen(pixel(122, 150)), 240);
}

TEST_F(Instruments, OfStationGraphicsShowTheirOwnText) {
  showGauge("px:PxBargraph", R"(max="1000" scale="0")", {100, 300});
  EXPECT_EQ(tickLabels("g.vGauge"), "0 100 200 300 400 500 600 700 800 900 1000");
  // The steps build on each other, so their order matters. The label follows the value until a
  // text is given; from then on the text stays, even when the value moves to 80. Hiding the value
  // leaves a single blank, not an empty text.
  const std::tuple<const char*, Value, const char*> steps[] = {{"min", 0, "50 kW"},
                                                               {"value", 70, "70"},
                                                               {"text", "70 kW", "70 kW"},
                                                               {"value", 80, "70 kW"},
                                                               {"valueVisible", false, " "}};
  for (const auto& [member, value, label] : steps) {
    write(member, value);
    frame();
    EXPECT_EQ(text("g.vGauge.valueLabel.labelRenderer.text"), label);
  }
  write("orientation", "Vertical");
  frame();
  // The names run crosswise: "Vertical" shows hGauge and hides vGauge.
  EXPECT_TRUE(find("g.hGauge").visible() && !find("g.vGauge").visible());

  showGauge("px:PxAnalogMeter", R"(min="-50" max="50" value="0" scaleVisible="false")");
  // Zero is the middle of -50 to 50, which is the top of the dial.
  EXPECT_EQ(number("g.content.valueRenderer.angle"), 90);
  EXPECT_EQ(tickLabels("g.content"), "");
}

TEST_F(Instruments, StayCalmOnBadInput) {
  // Among the cases are empty and reversed ranges, a span from -1e308 to 1e308 that overflows a
  // double, and intervals that would ask for millions of ticks. An interval of 0.06 gives about
  // 1667 ticks on 0 to 100, close below the limit checked at the end.
  const std::vector<std::vector<std::pair<Name, Value>>> cases = {
      {{"minimum", 100}},
      {{"minimum", 500}},
      {{"minimum", -1e308}, {"maximum", 1e308}},
      {{"maximum", unset}},
      {{"value", "text"}},
      {{"value", -1e300}},
      {{"majorTickInterval", 1e-4}, {"majorTickCount", 1e6}},
      {{"minorTickInterval", 1e-9}, {"minorTickCount", 1e6}},
      {{"majorTickInterval", 0.06}, {"majorTickCount", 1900}},
      {{"majorTickInterval", -1}, {"minorTickCount", -1}},
      {{"startAngle", 1e300}, {"endAngle", unset}},
      {{"scaleLabelFontScale", 1e300}, {"needlePercentRadius", 1e300}},
      {{"width", 0}}};
  for (const char* element :
       {"components:KvBlackCircularGauge", "components:KvBlackVerticalGauge", "components:KvGaugeScale",
        "components:KvRectGaugeScale", "varnix:SimpleSemiCircularGauge", "lumbrae:PelmetGauge"})
    for (const auto& writes : cases) {
      showGauge(element, R"(value="50" showLabels="true" showTrack="true")", {100, 100});
      // The result of set() is ignored on purpose: a gauge may refuse the value, but it must stay
      // usable.
      for (const auto& [member, value] : writes) find("g").set(member, value);
      wait(2000);
      picture();
      // Counted after the picture was taken. If a further second adds a frame, the gauge keeps
      // asking to be redrawn and never comes to rest.
      const uint64_t frames = Frames::instance().count();
      clock.advance(1000);
      EXPECT_EQ(Frames::instance().count(), frames) << element << ' ' << qPrintable(writes[0].first.text());
      // The cast gives null for elements that are no Gauge, and those skip the tick limit.
      if (const auto* gauge = read("g").as<Gauge>()) EXPECT_LE(gauge->scale()->ticks().size(), 2000);
    }
}

}  // namespace
}  // namespace sarvik
