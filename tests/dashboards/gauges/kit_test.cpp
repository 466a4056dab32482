/*
 * Drives the gauge kit by touch and by script, and checks how positions turn into values and
 * values into ticks. A finger placed on the dial goes through the value renderer, which shows the
 * new place and hands the value to the gauge, at once or on release depending on its edit
 * settings. The later tests exchange the scale or give ticks, labels and colours outright.
 */
#include "dashboards/gauges/gauge_test.h"
#include "toolkit/gauges/circular/circular_scale.h"
#include "toolkit/gauges/numeric_gauge.h"

namespace sarvik {
namespace {

class GaugeKit : public GaugeTest {
 protected:
  ValueRenderer& renderer() const { return find<ValueRenderer>("g.valueRenderer"); }
  // Expects a gauge of 300 by 300, whose centre is (150, 150). Angles count counter-clockwise from
  // the right, so the default dial runs from 210 for 0 to -30 for 100, and an angle gives (210 -
  // angle) / 240 * 100: 90 is 50 and 30 is 75.
  QPointF onDial(double angle) const { return pointAt(find("g").localToGlobal({150, 150}), angle, 90); }
  void finger(TouchPoint::State state, QPointF at) {
    touch(state, at);
    // Lets each touch take effect before the next one or a check follows.
    wait(40);
  }
};

TEST_F(GaugeKit, AnEditableNeedleFollowsTheFinger) {
  using enum TouchPoint::State;
  showGauge("varnix:SimpleCircularGauge", R"(value="50")");
  int changes = 0;
  find("g").addEventListener("change"_n, Listener(nullptr, [&](Event&) { ++changes; }));
  drag(onDial(90), onDial(30));
  EXPECT_EQ(number("g.value"), 50);

  renderer().setEditable(true);
  drag(onDial(150), onDial(30));  // beside it
  EXPECT_EQ(number("g.value"), 50);
  finger(Pressed, onDial(90));
  finger(Moved, onDial(31));
  // While the finger is down, only the needle moves; the gauge keeps 50 until the release, which
  // raises a single change.
  EXPECT_EQ(renderer().shownFraction(), 0.75);
  EXPECT_EQ(number("g.value"), 50);
  finger(Released, onDial(31));
  EXPECT_EQ(number("g.value"), 75);
  EXPECT_EQ(changes, 1);

  renderer().setMouseMode("area");
  renderer().setEditMode("continuous");
  renderer().setLiveDragging(true);
  finger(Pressed, onDial(207));
  // In continuous mode the value is not rounded: (210 - 207) / 240 * 100 = 1.25. In the mode
  // before, 31 degrees came out as 75.
  EXPECT_NEAR(number("g.value"), 1.25, 1e-6);
  // Both angles lie in the gap below the dial, whose middle is 270. The nearer end wins: 260 gives
  // 0 and 280 gives 100.
  for (const auto& [angle, end] : {std::pair(260, 0), std::pair(280, 100)}) {
    finger(Moved, onDial(angle));
    EXPECT_EQ(number("g.value"), end);
  }
  finger(Released, onDial(280));
  // One change from the first drag and three from live dragging, for 1.25, 0 and 100. The release
  // at the same place adds none.
  EXPECT_EQ(changes, 4);
}

TEST_F(GaugeKit, TheNeedleOfAnItemStaysOnItsValueWhateverTheDocumentSays) {
  showGauge("components:KvBlackCircularGauge", R"(value="50")", {300, 300},
            R"(<components:valueRenderers><mx:Array>
                 <components:KvNeedleRenderer editable="true" mouseMode="area" percentRadius="43"/>
               </mx:Array></components:valueRenderers>)");
  // Area mode would let a touch anywhere on the dial move the needle, so this drag shows that the
  // editable attribute has no effect here.
  drag(onDial(90), onDial(30));
  EXPECT_EQ(find<ValueRenderer>("g.valueRenderers.0").shownFraction(), 0.5);
}

TEST_F(GaugeKit, AnEditableBarIsSetAlongItsDirection) {
  showGauge("varnix:SimpleVerticalGauge", {}, {100, 300});
  renderer().setEditable(true);
  renderer().setMouseMode("area");
  // A quarter down from the top is three quarters up from the bottom, hence 75.
  tap(renderer().localToGlobal({renderer().width() / 2, renderer().height() / 4}));
  EXPECT_EQ(number("g.value"), 75);
}

TEST_F(GaugeKit, ALogarithmicScaleGivesEachDecadeTheSameRoomAndIsSaved) {
  showGauge("varnix:SimpleCircularGauge", R"(maximum="10000" value="100")", {300, 300},
            "<varnix:scale><varnix:CircularLogarithmicScale/></varnix:scale>");
  // Everything below is checked on the reloaded gauge, so the scale has to survive saving.
  show(save());
  EXPECT_EQ(tickLabels(), "1 10 100 1000 10000");
  // From 1 to 10000 are four decades. The value 100 is two of them, so the needle stands halfway;
  // three quarters of the way is 1000.
  EXPECT_NEAR(number("g.valueRenderer.angle"), 90, 1e-9);
  renderer().setEditable(true);
  drag(onDial(90), onDial(30));
  EXPECT_EQ(number("g.value"), 1000);

  // A negative maximum leaves no decade to divide, so no tick label remains.
  write("maximum"_n, -5);
  frame();
  EXPECT_EQ(tickLabels(), "");

  showGauge("components:KvGaugeScale", R"(minimum="0.0001" maximum="1" value="0.01")", {300, 300},
            "<components:scale><varnix:CircularLogarithmicScale/></components:scale>");
  EXPECT_EQ(tickLabels(), "0.0001 0.001 0.01 0.1 1");
  EXPECT_NEAR(number("g.valueAngle"), -90, 1e-9);

  showGauge("varnix:SimpleCircularGauge", R"(maximum="1000")");
  write("scale"_n, ClassInfo::find("CircularLogarithmicScale")->create());
  frame();
  EXPECT_EQ(tickLabels(), "1 10 100 1000") << "given while it is shown";
}

TEST_F(GaugeKit, TicksLabelsAndColoursCanBeGivenOutright) {
  showGauge("varnix:SimpleCircularGauge");
  Object& ticks = find<Object>("g.scaleRenderer");
  ticks.call("setScale"_n, {-10, 30, 5});
  wait(100);
  // Five labels from -10 to 30, which makes steps of 10.
  EXPECT_EQ(tickLabels(), "-10 0 10 20 30");
  ticks.call("setLabels"_n, {Record::of({{"maximum"_n, 2500},
                                         {"shown"_n, 3},
                                         {"precision"_n, 1},
                                         {"scaling"_n, "K"},
                                         {"units"_n, "h"},
                                         {"color"_n, 0x123456},
                                         {"bold"_n, true}})});
  wait(100);
  // These are three labels, each with a blank before its unit. The middle one is 1250, which
  // becomes 1.25K and is rounded up to 1.3K.
  EXPECT_EQ(tickLabels(), "0.0K h 1.3K h 2.5K h");
  EXPECT_EQ(number("g.scaleRenderer.labels.2.color"), 0x123456);
  EXPECT_EQ(text("g.scaleRenderer.labels.2.fontWeight"), "bold");

  // Colours and bounds take turns in the list, so its five items describe three colours.
  find<Object>("g.track").call("setColors"_n,
                               {make<List>(std::vector<Value>{0xFF00, 9, 0xFFFF00, 27, 0xFF0000})});
  EXPECT_EQ(number("g.track.gradientEntries.1.ratio"), 0.25);
  EXPECT_EQ(number("g.track.gradientEntries.2.color"), 0xFF0000);
}

}  // namespace
}  // namespace sarvik
