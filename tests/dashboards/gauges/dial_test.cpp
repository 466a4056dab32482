/*
 * Checks the round gauges from their markup down to the pixels: the angles of the needles, the
 * labels, the legend, selection, editing and saving. Values arrive in three ways, as a plain value
 * attribute, as rows of a data provider or as live points of the fake host, and end as one needle
 * per item in valueRenderers. Needles glide to their place and many changes take effect with the
 * next frame, so the tests wait or call frame() before they read. Saving and showing the result
 * again proves that a setting is part of the document.
 */
#include "canvas/wrapper/component_container.h"
#include "dashboard/relativization/display_names.h"
#include "dashboards/gauges/gauge_test.h"
#include "gauges/dials/connection_gauge.h"
#include "gauges/dials/multiple_numeric_circular_gauge.h"
#include "inspector/facade/property_inspector_manager.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/definitions/boolean_data_definition.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/value.h"

namespace sarvik {
namespace {

class Dials : public GaugeTest {
 protected:
  MultipleNumericCircularGauge& dial(const QString& id = "g") {
    return find<MultipleNumericCircularGauge>(id);
  }
  double angle(int needle, const QString& id = "g") const {
    return number(QStringLiteral("%1.valueRenderers.%2.angle").arg(id).arg(needle));
  }
  // A point halfway along the needle, in stage coordinates, for taps and for reading its colour.
  QPointF onNeedle(int position, const QString& id = "g") {
    const auto& needle =
        find<CircularValueRenderer>(QStringLiteral("%1.valueRenderers.%2").arg(id).arg(position));
    return needle.localToGlobal(pointAt(needle.origin(), needle.angle(), needle.getRadius() / 2));
  }
  // Returns the list that the gauge is using, so that a test can add and remove rows while it is
  // shown. The wait lets the needles finish their glide.
  Ref<ObservableList> giveRows(std::initializer_list<Value> values) {
    auto rows = make<ObservableList>();
    for (const Value& value : values) rows->addItem(Record::of({{"value", value}}));
    dial().setIndicatorLabelFunction({});
    dial().setDataProvider(rows);
    wait(600);
    return rows;
  }
  // The members come before the gauge inside the same container, where the gauge's attributes can
  // bind to them by id.
  void showWrapped(const QString& attributes, const QString& members = {}) {
    show(storedDashboard(R"(<components:SarvikComponentContainer id="box" width="300" height="300">)" +
                         members + R"(<components:KvBlackCircularGauge id="g" width="100%" height="100%" )" +
                         attributes + "/></components:SarvikComponentContainer>"));
  }
  static QString providers(const QString& point) {
    return "<components:sarvikDataProviders><mx:ArrayCollection>" + pointMarkup(point) +
           "</mx:ArrayCollection></components:sarvikDataProviders>";
  }
  static QString pointMarkup(const QString& point) {
    return QStringLiteral(R"(<datatypes:SarvikValue id="point"><datatypes:dataDefinition>
        <datatypes:SarvikNumericDataDefinition navOrd="slot:/AHU1" data="slot:/AHU1/%1"/>
        </datatypes:dataDefinition></datatypes:SarvikValue>)")
        .arg(point);
  }
};

TEST_F(Dials, PointAtTheirValues) {
  // The angles for 0, 50 and 100. They fall as the value rises: from 210 to -30 is 240 degrees, so
  // 50 lies at 210 - 120 = 90, straight up.
  const std::pair<const char*, std::array<double, 3>> skins[] = {{"KvWhiteCircularGauge", {210, 90, -30}},
                                                                 {"KvBlackSemiCircularGauge", {180, 90, 0}},
                                                                 {"ConnectionGauge", {230, 90, -50}}};
  for (const auto& [skin, angles] : skins) {
    showGauge(QStringLiteral("components:") + skin);
    // Text that is a number counts as one. Values beyond the scale stop at its ends, and a word or
    // null rests at the minimum.
    giveRows({0, "50", 100, -1e300, 1e300, "word", nullptr});
    const double expected[] = {angles[0], angles[1], angles[2], angles[0], angles[2], angles[0], angles[0]};
    for (int i = 0; i < 7; ++i) EXPECT_DOUBLE_EQ(angle(i), expected[i]) << skin << " needle " << i;
  }
}

TEST_F(Dials, GlideRepaintAndRest) {
  showGauge("components:KvBlackCircularGauge", R"(value="0")");
  EXPECT_EQ(angle(0), 210) << "the first value shows at once";
  // The needle rests at 210 degrees, away from this point, so this is the colour of the bare face.
  const uint32_t face = pixel(150, 100);
  write("value", 50);
  // About halfway in time the needle should be near the middle between 210 and 90, which is 150.
  // The tolerance leaves room for the easing and for the frame that is hit.
  wait(270);
  EXPECT_NEAR(number("g.valueRenderers.0.transitionAngle"), 150, 30);
  picture();
  wait(400);
  // NaN means that no glide is under way.
  EXPECT_TRUE(std::isnan(number("g.valueRenderers.0.transitionAngle")));
  EXPECT_EQ(pixel(150, 100), 0xFF6B4A);
  write("value", 0);
  wait(700);
  // The needle has left this point again, and the face must be painted over the place where it
  // was.
  EXPECT_EQ(pixel(150, 100), face);
  wait(100);
  const uint64_t frames = Frames::instance().count();
  // Ten seconds pass without a new frame, so a gauge at rest costs no drawing.
  clock.advance(10'000);
  EXPECT_EQ(Frames::instance().count(), frames);
}

TEST_F(Dials, ShowAPlainValueAsTheirFirstItem) {
  showGauge("components:KvBlackCircularGauge", R"(units="kPa" labelPrefixText="Duct")");
  EXPECT_EQ(text("g.valueLabel.text"), "Duct");
  write("value", 1234.5);
  frame();
  EXPECT_EQ(text("g.valueLabel.text"), "Duct\n1,234.5 kPa");
  EXPECT_EQ(text("g.legendData.0.label"), "User");
  write("units", "bar");
  frame();
  EXPECT_EQ(text("g.valueLabel.text"), "Duct\n1,234.5 bar");
  show(save());
  EXPECT_EQ(text("g.valueLabel.text"), "Duct\n1,234.5 bar");
  // The item made from the plain value must not be saved as well, or there would be two needles
  // after loading.
  EXPECT_EQ(number("g.valueRenderers.length"), 1);
  // Without a value there is no needle at all, rather than one at the minimum, and the prefix is
  // left alone in the label.
  write("value", unset);
  frame();
  EXPECT_EQ(number("g.valueRenderers.length"), 0);
  EXPECT_EQ(text("g.valueLabel.text"), "Duct");
}

TEST_F(Dials, KeepSelectionAndColoursByPosition) {
  showGauge("components:KvBlackCircularGauge");
  dial().setStyle("fills"_n,
                  make<List>(std::vector<Value>{make<SolidColor>(0x0000FF), make<SolidColor>(0x00FF00)}));
  dial().setStyle("selectedFill"_n, make<SolidColor>(0xFF00FF));
  const Ref<ObservableList> rows = giveRows({10, 50, 90});
  const auto colourOf = [&](int needle) {
    return pixel(int(onNeedle(needle).x()), int(onNeedle(needle).y()));
  };
  // The first needle is selected from the start and shows the selected fill. The third takes the
  // first colour again, as there are just two fills and 2 % 2 = 0.
  EXPECT_EQ(std::to_array({colourOf(0), colourOf(1), colourOf(2)}),
            std::to_array({0xFF00FFu, 0x00FF00u, 0x0000FFu}));
  EXPECT_EQ(number("g.legendData.0.fill.color"), 0x0000FF) << "the legend never shows the selection";

  // This needle stands upright at 90 degrees, so 8 pixels sideways is a tap beside its axis, which
  // still has to hit it.
  tap(onNeedle(1) + QPointF(8, 0));
  frame();
  EXPECT_EQ(text("g.valueLabel.text"), "50");
  EXPECT_EQ(std::to_array({colourOf(0), colourOf(1)}), std::to_array({0x0000FFu, 0xFF00FFu}));

  // The colour is set on the first position and not on its row, so the row added in front takes it
  // over. The selection stays with its row: 50 moves from index 1 to 2.
  find("g.valueRenderers.0").setStyle("fill"_n, make<SolidColor>(0x123456));
  rows->addItemAt(Record::of({{"value", 30}}), 0);
  frame();
  EXPECT_EQ(dial().selectedIndex(), 2);
  EXPECT_EQ(number("g.legendData.0.fill.color"), 0x123456);
  // This removes the selected row itself, the 50, and the selection falls back to the first, which
  // is now 30.
  rows->removeItemAt(2);
  frame();
  EXPECT_EQ(text("g.valueLabel.text"), "30");
  // Three rows are left, so index 3 is out of range and becomes -1, no selection.
  dial().setSelectedIndex(3);
  frame();
  EXPECT_EQ(dial().selectedIndex(), -1);

  // Before editing, the fill is offered together with the gauge's own predefined list, the same
  // object and not a copy.
  const Value offered =
      PropertyInspectorManager::instance().processBeforeEdit(&find("g.valueRenderers.0"), "fill");
  EXPECT_EQ(offered.object()->get("fills").object(), dial().getStyle("predefinedFill").object());
}

// The form speaks of a start, a range and a number of ticks, while the gauge stores ends and
// intervals, so one edit can move several values.
TEST_F(Dials, EditRangeAndTicksInTheTermsOfTheForm) {
  struct Case {
    std::vector<std::pair<const char*, double>> edits;
    std::array<double, 6> expected;  // minimum, maximum, the intervals, the track
  };
  // A new start keeps the range: 20 gives 20 to 120, and the track moves along to 70. A new range
  // keeps the number of ticks: 200 over 10 intervals is 20. The ticks include both ends, so 12 of
  // them make 11 intervals, and a range of 110 then gives 10. A single tick still leaves one
  // interval. A range of 0 becomes 1, and a track end of 0 becomes 1e-7, which the tolerance of
  // 1e-9 can tell from 0.
  const Case cases[] = {
      {{{"startValue", 20}}, {20, 120, 10, 10.0 / 3, 70, 120}},
      {{{"valueRange", 200}}, {0, 200, 20, 20.0 / 3, 100, 200}},
      {{{"valueRange", 0}}, {0, 1, 0.1, 0.1 / 3, 0.5, 1}},
      {{{"majorTicksCount", 1}}, {0, 100, 100, 100.0 / 3, 50, 100}},
      {{{"majorTicksCount", 12}, {"valueRange", 110}}, {0, 110, 10, 10.0 / 3, 55, 110}},
      {{{"startValue", -120}}, {-120, -20, 10, 10.0 / 3, -70, -20}},
      {{{"trackMaximum", 0}}, {0, 100, 10, 10.0 / 3, 50, 1e-7}},
  };
  for (const auto& [edits, expected] : cases) {
    showGauge("components:KvBlackCircularGauge");
    for (const auto& [name, value] : edits)
      PropertyInspectorManager::instance().validateAndCommitProperty(
          &dial(), Name(QStringLiteral("CircularForm2_") + name), value);
    show(save());
    const char* paths[] = {"scale.minimum",           "scale.maximum", "scale.majorTickInterval",
                           "scale.minorTickInterval", "track.minimum", "track.maximum"};
    for (size_t i = 0; i < expected.size(); ++i)
      EXPECT_NEAR(number(QStringLiteral("g.") + paths[i]), expected[i], 1e-9)
          << edits.back().first << ' ' << paths[i];
  }
}

TEST_F(Dials, TintTheirFaceAndFitTheirLabels) {
  showGauge("components:KvBlackCircularGauge",
            R"(majorTickInterval="25" skinColor="0xFF0000" value="0" scaleColor="0" color="0x00FF00")");
  EXPECT_EQ(tickLabels(), "0 25 50 75 100");
  EXPECT_EQ(qRed(pixel(150, 110)), 255);
  // Taken once and used again below: the new size and colour must reach this same label.
  const auto& label = find<Label>("g.scaleRenderer.labels.0");
  EXPECT_EQ(label.textField().format().size, 11);
  EXPECT_EQ(label.textField().format().color, 0x00FF00) << "a scaleColor of 0 is none";
  dial().setStyle("skinColor", 0);
  dial().setStyle("scaleColor", 0x0000FF);
  write("scaleLabelFontScale", 20);
  wait(100);
  EXPECT_LT(qRed(pixel(150, 110)), 60);
  EXPECT_EQ(label.textField().format().size, 24);
  EXPECT_EQ(label.textField().format().color, 0x0000FF);
}

TEST_F(Dials, TurnABindingToALiveValueIntoANeedle) {
  // The host must have the value before the dashboard is shown and starts to read it.
  host.setValue("/AHU1/SupplySetpoint", "17");
  const QString point = pointMarkup("SupplySetpoint");
  showWrapped(R"(value="{point.value}")", "<components:sarvikDataProviders><mx:ArrayCollection>" + point +
                                              "</mx:ArrayCollection></components:sarvikDataProviders>");
  wait(1000);
  // The binding on value is gone, because the gauge has taken the point itself as an item. That is
  // how the label gets the point's unit and decimals.
  EXPECT_FALSE(KVMLBindingUtils::getBindingDescriptor(&dial(), "value"));
  EXPECT_FALSE(read("box.showLegend").toBoolean());
  EXPECT_EQ(number("g.valueRenderers.length"), 1);
  EXPECT_EQ(text("g.valueLabel.text"), "17.0 \u00b0C");

  // Here the binding leads to a map and not directly to a point, so the gauge receives a bare
  // number without a unit.
  showWrapped(
      R"(value="{map.value}")",
      R"(<components:sarvikDataBindings><datatypes:SarvikParentedCollection><datatypes:NumberMap id="map" mappingMethod="value"><datatypes:sarvikValue>)" +
          point +
          "</datatypes:sarvikValue></datatypes:NumberMap></datatypes:SarvikParentedCollection></"
          "components:sarvikDataBindings>");
  wait(1000);
  EXPECT_EQ(text("g.valueLabel.text"), "17") << "any other binding shows its number";
}

TEST_F(Dials, AreBoundAndUnboundByTheirWrapper) {
  showWrapped({});
  auto& box = find<SarvikComponentContainer>("box");
  const auto valueOf = [](const Ref<SarvikDataDefinition>& definition) {
    auto value = make<SarvikValue>();
    value->setDataDefinition(definition);
    return value;
  };
  // A boolean point cannot move a needle, so the wrapper refuses it.
  EXPECT_FALSE(box.addSarvikValueBinding(valueOf(make<SarvikBooleanDataDefinition>())));
  std::vector<Ref<SarvikValue>> values;
  for (int i = 0; i < 3; ++i)
    EXPECT_TRUE(box.addSarvikValueBinding(values.emplace_back(valueOf(make<SarvikNumericDataDefinition>()))));
  EXPECT_EQ(values[0]->assignedDisplayName(), "%nodeName%-%formatedName%");
  // Removes a series and returns how many needles remain after the next frame.
  const auto needlesAfter = [&](const Value& removed) {
    box.removeDataSeries(removed);
    frame();
    return number("g.valueRenderers.length");
  };
  // An index out of range removes nothing, while one written as text works like a number. A series
  // can also be named by its value object.
  EXPECT_EQ(needlesAfter(Record::of({{"index", 7}})), 3);
  EXPECT_EQ(needlesAfter(Record::of({{"index", "1"}})), 2);
  EXPECT_FALSE(values[1]->enabled());
  EXPECT_EQ(needlesAfter(values[0]), 1);
  EXPECT_EQ(needlesAfter(values[0]), 1) << "a stranger does not clear the last value";
  // One value remains, so the gauge is still bound to the wrapper's providers. The binding is
  // taken away together with the last one.
  EXPECT_TRUE(save().contains(R"(dataProvider="{box.sarvikDataProviders}")"));
  EXPECT_EQ(needlesAfter(values[2]), 0);
  EXPECT_FALSE(KVMLBindingUtils::getBindingDescriptor(&dial(), "dataProvider"));
}

TEST_F(Dials, DoNotWaitForGoodForAPointThatIsGone) {
  // The minimum of -50 keeps the two cases apart: on a scale from -50 to 100 a 0 would stand at
  // 210 - 240 * 50 / 150 = 130 degrees, not at 210.
  showWrapped(R"(dataProvider="{box.sarvikDataProviders}" minimum="-50")", providers("Gone"));
  // Long enough for the gauge to stop expecting a first value from the point.
  wait(11'000);
  EXPECT_EQ(text("point.status"), "stale");
  EXPECT_EQ(angle(0), 210) << "not at a 0 that nobody measured";
  // Two pictures taken 300 ms apart are equal, so nothing on the gauge is moving.
  const QImage before = picture();
  wait(300);
  EXPECT_EQ(picture(), before) << "no busy indicator turns";
}

TEST_F(Dials, KeepAnOverlongValueOnTheirFace) {
  showGauge("components:KvBlackCircularGauge", R"(value="3.4e38")");
  wait(600);
  const TextField& field = find<Label>("g.valueLabel.labelRenderer").textField();
  // The field is measured on the stage, so any scaling of the label is counted.
  EXPECT_TRUE(QRectF(20, 0, 260, 300).contains(field.toStage().mapRect(QRectF(QPointF(), field.ownSize()))));
}

TEST_F(Dials, NameTheirNeedlesAnewAndHandThemToAReplacement) {
  show(document(R"(<dockable:DockablePanel id="panel" width="100%" height="100%" isMainPanel="true">
      <dockable:DockableTabNavigator width="100%" height="100%">
      <components:SarvikComponentContainer id="box" label="Air">)" +
                providers("SupplyTemp") + R"(
      <components:KvBlackCircularGauge id="g" dataProvider="{box.sarvikDataProviders}" width="100%" height="100%"/>
      </components:SarvikComponentContainer></dockable:DockableTabNavigator></dockable:DockablePanel>)"));
  wait(1000);
  // The new name joins the node and the point's name with a hyphen, the pattern that the wrapper
  // gives to the values it binds.
  RelativizationHelper::resetDisplayNames(&find<Container>("panel"), "slot:/AHU1");
  wait(100);
  EXPECT_EQ(text("g.legendData.0.label"), "AHU1-Supply air temperature (\u00b0C)");

  auto& box = find<SarvikComponentContainer>("box");
  const Ref<Container> successor = box.replaceChart(ConnectionGauge::staticClass().qualifiedName());
  ASSERT_TRUE(successor);
  // A weak reference does not keep the new gauge alive, so finding it after the wait shows that
  // the dashboard holds it.
  const WeakRef<Node> widget = static_cast<SarvikComponentContainer&>(*successor).chart();
  // A value that changes after the exchange must reach the new gauge, which shows that the point
  // came along and is still followed.
  host.setValue("/AHU1/SupplyTemp", "11");
  wait(6000);
  auto* replacement = dynamic_cast<ConnectionGauge*>(widget.get());
  ASSERT_TRUE(replacement);
  EXPECT_EQ(replacement->legendData()->size(), 1u);
  EXPECT_EQ(replacement->valueLabel()->text(), "11.0 \u00b0C");
}

TEST_F(Dials, OfTheSampleFollowTheHostAndSurviveSaving) {
  // The values are chosen to be told apart: 15 puts the return needle straight up, and 10 is
  // recognized as the supply in the label after saving.
  host.setValue("/AHU1/SupplyTemp", "10");
  host.setValue("/AHU1/ReturnTemp", "15");
  host.setValue("/AHU1/OutdoorTemp", "35");
  host.setValue("/AHU1/FanSpeed", "80");
  host.setValue("/Chillers/Chiller1/Power", "123.4");
  open("file:!kvml/instruments.kvml");
  wait(1000);
  EXPECT_EQ(angle(1, "air"), 90);
  EXPECT_EQ(text("fan.valueLabel.labelRenderer.text"), "80 %");
  EXPECT_EQ(text("power.text"), "123.4 kW");
  EXPECT_EQ(text("air.legendData.2.label"), "Supply");
  EXPECT_GT(number("airBox.kvLegend.height"), 10);
  EXPECT_FALSE(read("filterBox.kvLegend.visible").toBoolean());

  // The weak reference empties if the gauge gives up this list for a new one, which is checked
  // after the value has changed.
  const WeakRef<List> legend = dial("air").legendData().get();
  // The tip exists as soon as the needle is pressed but appears after a delay, and its text
  // follows the live value while the finger stays down.
  touch(TouchPoint::State::Pressed, onNeedle(1, "air"));
  ASSERT_TRUE(dial("air").dataTip());
  EXPECT_FALSE(dial("air").dataTip()->visible());
  host.setValue("/AHU1/ReturnTemp", "20.1");
  EXPECT_TRUE(waitUntil([&] { return dial("air").dataTip()->text().contains("<i>20.1 \u00b0C</i>"); }));
  wait(600);
  EXPECT_TRUE(dial("air").dataTip()->visible());
  EXPECT_TRUE(legend) << "a new value does not rebuild the legend";
  touch(TouchPoint::State::Released, onNeedle(1, "air"));
  // A short tap leaves no tip, but selects the supply needle. Its 10.0 in the label after loading
  // shows that the selection was saved.
  tap(onNeedle(2, "air"));
  EXPECT_FALSE(dial("air").dataTip());

  find("air.valueRenderers.1").setStyle("fill"_n, make<SolidColor>(0x123456));
  show(save());
  wait(1000);
  EXPECT_EQ(text("air.valueLabel.text"), "10.0 \u00b0C");
  EXPECT_EQ(number("air.legendData.1.fill.color"), 0x123456);
  EXPECT_EQ(number("air.CircularForm2_color1"), 0x35A26B);
  EXPECT_EQ(number("fan.track.minimum"), 70);
}

}  // namespace
}  // namespace sarvik
