/*
 * Writes values into the records of gauges, bars and a breaker and reads back what they show: the
 * frame of a clip, a text or a pixel. Where a live point is involved, the test sets its value or a
 * failure on the host and waits for the next reading. The tests on the plant drawing also save the
 * document and show it again, to prove that the bindings survive.
 */
#include "dashboards/media/media_test.h"
#include "live/definitions/numeric_data_definition.h"

namespace sarvik {
namespace {

using Indicators = MediaTest;

TEST_F(Indicators, StopOnTheFrameOfTheirValue) {
  // The share of the range picks the frame: -2.5 between -5 and 5 is a quarter, so frame 25.
  // Frames count from 1, which is why 0.4 and an unset value give 1, and a value far above the
  // maximum stops at 100. An equal minimum and maximum give the last frame, a reversed range the
  // first.
  const struct {
    const char *widget, *clip;
    double value, minimum, maximum;
    int frame;
  } cases[] = {{"horizontalBarWidget", "", 50, 0, 100, 50}, {"barVeritcalWidget1", "", 0.4, 0, 100, 1},
               {"tabletWidget", "", 99.5, 0, 100, 100},     {"tabletWidgetYellow", "", 6, 5, 5, 100},
               {"tabletWidgetGreen", "", 7, 10, 0, 1},      {"horizontalTabletWidget", "", unset, 0, 100, 1},
               {"ArrowWidget", "", 1e300, 0, 100, 100},     {"BeakerWidget", "", -2.5, -5, 5, 25},
               {"roundGauge1", "gauge.", 50, 0, 100, 75},   {"HighTechGauge", "", 50, 0, 100, 76},
               {"HighTechGauge", "", 0.1, 0, 100, 2},       {"SmallCircularGauge", "", 12.5, 0, 100, 13}};
  for (const auto& one : cases) {
    showWidget(one.widget);
    record("value").setValue(one.value);
    record("minimum").setValue(one.minimum);
    record("maximum").setValue(one.maximum);
    EXPECT_EQ(inWidget(QString(one.clip) + "currentFrame").toInt(), one.frame) << one.widget;
  }
  // Relies on the last row of the cases, whose gauge is still shown with 12.5.
  EXPECT_EQ(inWidget("valueTxt.text"), "12.5 %");
  // The track has no look for pink: it stays at green, although the property itself takes the new
  // value.
  for (const char* color : {"green", "pink"}) record("trackColor").setValue(color);
  EXPECT_EQ(inWidget("trackRight.currentLabel") + inWidget("trackColor"), "greenpink");

  showWidget("CurveSpectrum", recordMarkup("valueInner", "10") + recordMarkup("valueOuter", "30") +
                                  recordMarkup("maximum", "50"));
  EXPECT_EQ(inWidget("inner.currentFrame") + ' ' + inWidget("outer.currentFrame"), "20 60");
}

TEST_F(Indicators, AreScaledIntoTheirPlaceAndPaintedAgainWithTheirValue) {
  showWidget("horizontalBarWidget", recordMarkup("value", "50"));
  find("w").setWidth(400);
  frame();
  // At 50 of 100 the bar ends near the middle of the widened 400, so 190 is filled and 210 is not.
  const QRgb filled = colorAt({190, 40});
  EXPECT_NE(colorAt({210, 40}), filled);
  record("value").setValue(100);
  EXPECT_EQ(colorAt({380, 40}), filled);
}

TEST_F(Indicators, PaintALongFractionRoundedSoThatTheUnitStays) {
  showWidget("SmallCircularGauge", recordMarkup("value", "63.33"));
  // A deep copy, so that painting the next value cannot change the picture kept for comparison.
  const QImage rounded = picture().copy();
  record("value").setValue(63.3333333333);
  EXPECT_EQ(inWidget("valueTxt.text"), "63.3333333333 %");
  EXPECT_EQ(picture(), rounded);
}

TEST_F(Indicators, ShowNoNumberUntilTheirPointIsRead) {
  host.setValue("/Chillers/Chiller2/Load", "0");
  host.setTrouble({.kind = host::Trouble::Kind::Status, .address = "data.php"});
  const QString map = R"(<components:sarvikDataBindings><datatypes:SarvikParentedCollection>
    <datatypes:NumberMap id="load" mappingMethod="num_num"><datatypes:sarvikValue><datatypes:SarvikValue>
      <datatypes:dataDefinition><datatypes:SarvikNumericDataDefinition navOrd="slot:/Chillers/Chiller2" data="slot:/Chillers/Chiller2/Load"/></datatypes:dataDefinition>
    </datatypes:SarvikValue></datatypes:sarvikValue></datatypes:NumberMap>
  </datatypes:SarvikParentedCollection></components:sarvikDataBindings>)";
  show(storedDashboard(
      placedMedia("SmallCircularGauge.wmod", recordMarkup("value", "{load.value}"), {}, map)));
  wait(12'000);
  // The host's value is 0, so the dash tells a point that has not been read from one that reads
  // zero.
  EXPECT_EQ(inWidget("valueTxt.text"), "– %");
  host.setTrouble({});
  wait(12'000);
  EXPECT_EQ(inWidget("valueTxt.text"), "0 %");

  host.setTrouble({.kind = host::Trouble::Kind::Status, .address = "data.php"});
  const auto power = make<SarvikNumericDataDefinition>();
  power->setNavOrd("slot:/Chillers/Chiller2");
  power->setData("slot:/Chillers/Chiller2/Power");
  // The 0 read from the old point must not stand for the new one, whose reading fails, so the dash
  // returns.
  read("load.sarvikValue").object()->set("dataDefinition", power);
  wait(100);
  EXPECT_EQ(inWidget("valueTxt.text"), "– %") << "the reading of another point";
}

TEST_F(Indicators, TellTheTicksOfTheRoundGauge) {
  showWidget("roundGauge1", recordMarkup("minimum", "-5"));
  record("maximum").setValue(0);
  QStringList ticks;
  // Eleven ticks from -5 to 0 lie 0.5 apart, and halves are rounded up: -4.5 gives -4 and -0.5
  // gives 0.
  for (int tick = 1; tick <= 11; ++tick) ticks += record("tick" + QString::number(tick)).value().toText();
  EXPECT_EQ(ticks.join(u' '), "-5 -4 -4 -3 -3 -2 -2 -1 -1 0 0");
}

TEST_F(Indicators, PlaceABreakerByItsName) {
  showWidget("pmm_breaker");
  // The parts after the second underscore give the poles: one for P_A_3, two for P_A_4_6. Four
  // parts give 0Pole. The widget is shown once for all cases, so their order counts: Spare has no
  // such parts and keeps what P_A_4_6 has set.
  const std::pair<const char*, const char*> cases[] = {{"P_A_3", "1Pole 0 30"},
                                                       {"P_A_4_6", "2Pole 270 30"},
                                                       {"Spare", "2Pole 270 30"},
                                                       {"P_A_x_3_5", "3Pole 0 0"},
                                                       {"P_A_2_4_6_8", "0Pole 270 0"}};
  for (const auto& [name, expected] : cases) {
    record("breakerName").setValue(name);
    EXPECT_EQ(inWidget("brkr.currentLabel") + ' ' + inWidget("brkr.x") + ' ' + inWidget("brkr.y"), expected);
    EXPECT_EQ(inWidget("brkr.txtLabel.text"), name);
  }
}

TEST_F(Indicators, OnThePlantDrawingFollowTheHostAlsoAfterSaving) {
  open("file:!kvml/chilled-water.kvml");
  for (const char* load : {"20", "80"}) {
    host.setValue("/Chillers/Chiller2/Load", load);
    EXPECT_TRUE(
        waitUntil([&] { return read("load2.nestedApplication.currentFrame").toText() == load; }, 120'000));
    EXPECT_EQ(read("drawing.contentWidth").toInt(), 860);
    EXPECT_EQ(read("load2.nestedApplication.title").toText(), "Load");
    show(save());
  }
}

TEST_F(Indicators, ShareThePlantDrawingWithLiveTextAndAnInput) {
  host.setValue("/Chillers/Chiller2/Power", "123");
  open("file:!kvml/chilled-water.kvml");
  show(save());
  EXPECT_TRUE(waitUntil([&] { return read("summary.text").toText().contains("123.0 kW"); }));
  tap(centerOf(find("scaleInput")));
  press(KeyCode::End);
  for (int digit = 0; digit < 4; ++digit) press(KeyCode::Backspace);
  // The x is not taken, so the input ends as 800, and the line break commits it to the bound
  // maximum.
  type("8x00\n");
  wait(100);
  EXPECT_EQ(read("power.nestedApplication.maximum").toNumber(), 800);
}

}  // namespace
}  // namespace sarvik
