/*
 * Checks single Px widgets by what they draw, where they lie and which events they send. Most
 * tests show a short piece of markup, act on it by touch, by a property or by a host value, let
 * time pass, and then read rectangles, pixels or the inner control that a widget wraps. The
 * fixture adds helpers for markup and pictures, and a list of heard events that belongs to one
 * test. The expected rectangles rest on a view of 400 by 300, so a change of that size changes
 * many numbers here.
 */
#include "dashboards/graphics/graphic_test.h"
#include "gauges/station/px_analog_meter.h"
#include "live/ords/relativizable_data_item.h"
#include "px/animator/kv_frame_animator.h"
#include "px/buttons/px_toggle_button.h"
#include "px/panes/nesting/px_report_pane.h"
#include "px/panes/nesting/px_tabbed_pane.h"
#include "px/slider/px_slider.h"
#include "px/tables/px_table.h"
#include "px/weather/px_current_weather_view.h"
#include "px/weather/px_weather_state.h"

namespace sarvik {

namespace {

// The event list is filled by listeners that hold the fixture's address, so a source is recorded
// only while its test runs.
struct PxWidgets : GraphicTest {
  // The view size gives the pane a natural size, which a parent can then keep or stretch.
  static QString sized(const char* name, int width, int height) {
    return QStringLiteral("<CanvasPane name='%1' viewSize='%2,%3'/>").arg(name).arg(width).arg(height);
  }
  // Repeats in a row are joined, so the result does not depend on how many moves a drag consists
  // of: press, drag, drag, release is heard as press, drag, release.
  void record(Object& source, std::initializer_list<Name> events) {
    for (Name type : events)
      source.addEventListener(type, Listener(nullptr, [this](Event& event) {
                                if (heard.isEmpty() || heard.last() != event.type().text())
                                  heard += event.type().text();
                              }));
  }
  // The colour is both the file name and the fill, so a pixel tells which file was loaded.
  void serveColor(const QString& color) {
    host.setFile("px/" + color + ".svg",
                 "<svg xmlns='http://www.w3.org/2000/svg' width='20' height='20'><rect "
                 "width='20' height='20' fill='" +
                     color.toUtf8() + "'/></svg>");
  }

  QStringList heard;
};

TEST_F(PxWidgets, PanesPlaceTheirChildrenByName) {
  // Top takes 20 and bottom 30 of the height of 100, which leaves 50 for the middle row. Left
  // takes 40 and right 10 of the width of 200, so the center gets 150 by 50 and its own layout of
  // 300 by 300 has no effect.
  const QString edges = "<EdgePane layout='0,0,200,100'>" + sized("top", 5, 20) + sized("bottom", 5, 30) +
                        sized("left", 40, 5) + sized("right", 10, 5) +
                        "<Label name='center' layout='0,0,300,300'/></EdgePane>";
  // For the border pane, padding runs top, right, bottom, left: x is 5 + 4 = 9, y is 5 + 1 = 6,
  // the width 100 - 10 - 6 = 84 and the height 50 - 10 - 4 = 36. A split pane halves what the
  // divider leaves: (300 - 20) / 2 = 140, so widget2 starts at 160. The name and not the order
  // picks the side, a child with another name takes no room, and deviderWidth works as well as
  // dividerWidth.
  const std::tuple<QString, const char*, QRectF> cases[] = {
      {"<BorderPane layout='0,0,100,50' margin='5 5 5 5' padding='1 2 3 4'><Label "
       "name='content'/></BorderPane>",
       "content",
       {9, 6, 84, 36}},
      {edges, "bottom", {0, 70, 200, 30}},
      {edges, "right", {190, 20, 10, 50}},
      {edges, "center", {40, 20, 150, 50}},
      {"<LabelPane><Label name='content' text='old'/><Label name='content' visible='false'/></LabelPane>",
       "content",
       {0, 0, 400, 300}},
      {"<ScrollPane layout='0,0,9,9' hpolicy='no'>" + sized("content", 500, 100) + "</ScrollPane>",
       "content",
       {0, 0, 500, 300}},
      {"<SplitPane orientation='vertical' deviderWidth='20'><BorderPane name='widget2'/><BorderPane "
       "name='widget1'/>"
       "<BorderPane name='other'/></SplitPane>",
       "widget2",
       {0, 160, 400, 140}},
      {"<SplitPane dividerWidth='20'><BorderPane name='widget1'/><BorderPane name='widget2'/></SplitPane>",
       "widget2",
       {210, 0, 190, 300}}};
  for (const auto& [markup, name, rect] : cases) {
    showGraphic(markup);
    EXPECT_EQ(rectOf(name), rect) << qPrintable(markup);
    EXPECT_TRUE(widget(name).visible());
  }
}

TEST_F(PxWidgets, AScrollPaneScrollsUnlessItIsToFit) {
  showGraphic("<ScrollPane name='pane'>" + sized("content", 800, 100) + "</ScrollPane>");
  // The content is 800 wide in a view of 400, which leaves 400 to scroll; its height of 100 fits.
  EXPECT_EQ(widget<Container>("pane").maxHorizontalScrollPosition(), 400);
  EXPECT_EQ(widget<Container>("pane").maxVerticalScrollPosition(), 0);
  include().setScaleToFit(true);
  wait(100);
  // Once it is to fit, the content takes the size of the view in both directions, being shrunk in
  // width and stretched in height.
  EXPECT_EQ(rectOf("content"), QRectF(0, 0, 400, 300));
}

TEST_F(PxWidgets, ADividerMovesOnlyIfItMay) {
  for (const QString moveable : {"true", "false"}) {
    showGraphic("<SplitPane moveableDivider='" + moveable +
                "'><BorderPane name='widget1'/><BorderPane name='widget2'/></SplitPane>");
    // The divider is 10 wide by default and starts in the middle, so each side has (400 - 10) / 2
    // = 195. Moving it 100 to the left leaves 95.
    drag({200, 150}, {100, 150});
    wait(100);
    EXPECT_NEAR(rectOf("widget1").width(), moveable == "true" ? 95 : 195, 1);
  }
}

TEST_F(PxWidgets, TabsBearCaptionsAndShowTheirPages) {
  // A caption comes from the label attribute or, in a label pane, from the child named label,
  // while the child named content makes the page.
  showGraphic(R"(<TabbedPane name="tabs" tabPlacement="bottom"><BorderPane label="One"/>
      <LabelPane name="second"><Label name="label" text="Two"/><Label name="content" text="Page"/></LabelPane>
      </TabbedPane>)");
  auto& tabs = widget<PxTabbedPane>("tabs");
  PositionedTab& tab = *static_cast<PositionedTabNavigator*>(tabs.content())->getTabAt(1);
  EXPECT_EQ(tab.label(), "Two");
  // With the tabs at the bottom of a view 300 high, the centre of a tab lies in the last 50.
  EXPECT_GT(centerOf(tab).y(), 250);
  tap(centerOf(tab));
  wait(100);
  EXPECT_EQ(tabs.selectedChild(), &widget("second"));
  EXPECT_EQ(tabs.selectedChild()->owner(), &tabs);
  // An index beyond the last tab is brought back to the last one, here from 5 to 1, when the next
  // frame has run.
  tabs.setSelectedIndex(5);
  frame();
  EXPECT_EQ(tabs.selectedIndex(), 1);
}

TEST_F(PxWidgets, AReportStacksItsBands) {
  showGraphic("<ReportPane name='report' pageNumber='false'>" + sized("body", 100, 50) + "</ReportPane>");
  auto& report = widget<PxReportPane>("report");
  EXPECT_FALSE(report.headerPageLabel()->visible());
  // A margin of 15 on both sides leaves 370 of 400; the same margin lies above the header.
  EXPECT_EQ(report.header()->width(), 370);
  EXPECT_EQ(rectOf("body"), QRectF(15, 15 + report.header()->height(), 100, 50));
  // The footer follows the body directly and does not stick to the bottom of the view.
  EXPECT_EQ(report.footer()->y(), rectOf("body").bottom());
  EXPECT_TRUE(report.footerDateLabel()->text().contains("GMT"));
}

TEST_F(PxWidgets, ASectionHeaderOfItsOwnHeightShowsItsWholeText) {
  showGraphic(
      "<ReportPane><SectionHeader name='head' text='HHH' foreground='red'/><Label "
      "text='Body'/></ReportPane>");
  const QImage shown = picture();
  const QRect head = rectOf("head").toRect();
  bool reachesBelow = false;
  // The row tested lies below the header's own rectangle, so red there means that the text is not
  // cut off at its edge. The mask drops the alpha byte, and only pure red counts, not the blended
  // edge of a letter.
  for (int x = head.left(); x < head.right(); ++x)
    reachesBelow = reachesBelow || (shown.pixel(x, head.bottom() + 2) & 0xFFFFFF) == 0xFF0000;
  EXPECT_TRUE(reachesBelow);
}

TEST_F(PxWidgets, InADashboardPanesKeepTheirChildrenWhenSaved) {
  show(document(R"(<mx:VBox>
      <pxPanes:PxTabbedPane width="300" height="100" tabPlacement="left" selectedIndex="1">
        <pxPanes:PxBorderPane label="One"/>
        <pxPanes:PxBorderPane label="Two" leftMargin="9"><px:PxToggleButton id="on" name="content" selected="true"/></pxPanes:PxBorderPane>
      </pxPanes:PxTabbedPane>
      <pxPanes:PxSplitPane width="300" height="100">
        <px:PxCheckBox name="widget1" text="A"/><px:PxSlider name="widget2" value="20"/>
      </pxPanes:PxSplitPane>
      <pxPanes:PxReportPane width="300" height="80" timestamp="false"/>
      <pxPanes:PxReportPane width="300" height="80" timestamp="false" pageNumber="false"/></mx:VBox>)"));
  wait(500);
  const QImage before = picture();
  // Saving must lose nothing that shows, and saving what was read back must give the same text
  // again. Without the second check, the text could grow with each round and still look the same.
  const QString saved = save();
  show(saved);
  wait(500);
  EXPECT_EQ(picture(), before) << qPrintable(saved);
  EXPECT_EQ(save(), saved);
  // The border skin is made by the pane itself, so neither an attribute nor a child element for it
  // belongs in the saved text.
  EXPECT_FALSE(saved.contains("pxBorderSkin=") || saved.contains(":pxBorderSkin")) << qPrintable(saved);
}

TEST_F(PxWidgets, AToggleFlipsOnlyOnAClick) {
  showGraphic("<ToggleButton name='b' layout='0,0,100,40' font='12pt Arial'/>");
  auto& button = widget<PxToggleButton>("b");
  // The font names no weight, so the button keeps its bold default.
  EXPECT_EQ(button.getStyle("fontWeight"_n).toText(), "bold");
  record(button, {"change"_n, "valueCommit"_n});
  // The finger is lifted at 200, far below the button's height of 40, so this press is not a click
  // and sends neither event.
  drag({50, 20}, {50, 200});
  wait(100);
  EXPECT_EQ(button.phase(), "up");
  EXPECT_EQ(colorAt({10, 10}), 0xCCCCCCu);
  tap(QPointF(50, 20));
  wait(100);
  EXPECT_NEAR(colorAt({10, 10}) & 0xFF, 0x99, 1);
  button.setToggle(false);
  // A mark between the two commits. Without it, record would join the second valueCommit with the
  // first, and the one sent for setToggle would go unheard.
  heard += "off";
  frame();
  EXPECT_EQ(heard.join(' '), "change valueCommit off valueCommit");
}

TEST_F(PxWidgets, ACheckMarkDoesNotBlinkAndADisabledButtonIsNotPressed) {
  showGraphic(
      "<CanvasPane viewSize='400,300'><CheckBox layout='0,0,100,40' selected='true' blink='true'/>"
      "<Button name='b' layout='0,100,100,40' enabled='false'/></CanvasPane>");
  // The point lies on the check mark, and the comparison with a point outside the box makes sure
  // of it; otherwise the later check could pass on bare ground.
  const uint32_t mark = colorAt({4, 16});
  EXPECT_NE(mark, colorAt({200, 16}));
  wait(1000);
  EXPECT_EQ(colorAt({4, 16}), mark);
  touch(TouchPoint::State::Pressed, {50, 120});
  EXPECT_NE(widget<PxButton>("b").phase(), "down");
  touch(TouchPoint::State::Released, {50, 120});
  wait(100);
  EXPECT_EQ(widget<PxButton>("b").phase(), "up");
}

TEST_F(PxWidgets, AnImageButtonKeepsAPictureForAPhaseWithout) {
  serveColor("red");
  serveColor("blue");
  showGraphic(
      R"(<ImageButton name="b" layout="0,0,100,40" normal="file:^px/red.svg" disabled="file:^px/blue.svg"/>)");
  // No picture is given for the pressed phase, so the normal one has to stay. The disabled phase
  // has its own and changes to blue.
  touch(TouchPoint::State::Pressed, {50, 20});
  wait(100);
  EXPECT_EQ(colorAt({50, 20}), 0xFF0000u);
  touch(TouchPoint::State::Released, {50, 20});
  widget("b").setEnabled(false);
  wait(100);
  EXPECT_EQ(colorAt({50, 20}), 0x0000FFu);
}

TEST_F(PxWidgets, AnAnimatorRunsThroughItsFrames) {
  // Image 2 is missing and is passed over, so frame 3 follows 1, in reverse as well. Without a
  // loop the animator stops after its last frame, shown as a dash, and an interval of 0 leaves it
  // on its first frame.
  const std::pair<const char*, const char*> cases[] = {
      {"", "0 1 3 0 1"},
      {"loop='false' lastFrameIndex='1'", "0 1 - - -"},
      {"reverse='true' firstFrameIndex='1' lastFrameIndex='3'", "3 1 3 1 3"},
      {"intervalMillis='0'", "0 0 0 0 0"}};
  for (const auto& [attributes, expected] : cases) {
    show(document("<mx:Canvas id='root'/>"));
    const auto holder = make<StageContainer>();
    // Building at once is needed because the child is fetched right after the markup is set.
    holder->setAsync(false);
    holder->setMxml(document(
        QStringLiteral("<px:KvFrameAnimator image0='a' image1='b' image3='d' %1/>").arg(attributes)));
    // The reference keeps the animator alive while it moves from the holder to the canvas.
    const Ref<KvFrameAnimator> animator = dynamic_cast<KvFrameAnimator*>(holder->getChildAt(0));
    find<Container>("root").addChild(animator);
    // Half an interval of delay puts each sample in the middle of a frame, at 50, 150, 250 ms and
    // so on, away from the moments of change.
    wait(50);
    QStringList shown;
    for (int step = 0; step < 5; ++step) {
      shown += animator->active() ? QString::number(animator->currentFrame()) : "-";
      wait(100);
    }
    EXPECT_EQ(shown.join(' '), expected) << attributes;
  }
}

TEST_F(PxWidgets, ChangedAddressesOfFramesAreLoaded) {
  for (const char* color : {"red", "blue", "lime"}) serveColor(color);
  showGraphic("<ZelAnimator name='a' layout='0,0,40,40'/>");
  auto& animator = widget<KvFrameAnimator>("a");
  // Six empty frames stand before the only picture, so it appears only if empty ones are skipped.
  animator.setFrames(
      make<List>(std::vector<Value>{"", "", "", "", "", "", "https://x/ord?file:^px/red.svg"}));
  wait(500);
  EXPECT_EQ(colorAt({20, 20}), 0xFF0000u);
  EXPECT_TRUE(animator.findAndReplace("red", "blue", FIND_REPLACE_OPERATION_NODE_ORD));
  wait(500);
  EXPECT_EQ(colorAt({20, 20}), 0x0000FFu);
  // The first item already belongs to the seventh frame, since empty addresses offer nothing to
  // make relative.
  animator.getRelativizableDataItems().at(0)->setNavOrd("file:^px/lime.svg");
  wait(500);
  EXPECT_EQ(colorAt({20, 20}), 0x00FF00u);
}

TEST_F(PxWidgets, AMeterShowsNoSampleInPlaceOfItsPoint) {
  showGraphic(R"(<CanvasPane>
    <AnalogMeter name="known"><ValueBinding ord="slot:/AHU1/FanSpeed"><ObjectToString name="value" format="%out.value%"/></ValueBinding></AnalogMeter>
    <AnalogMeter name="gone"><ValueBinding ord="slot:/Gone"><ObjectToString name="value" format="%out.value%"/></ValueBinding></AnalogMeter>
    <AnalogMeter name="unbound"/></CanvasPane>)");
  host.setValue("/AHU1/FanSpeed", "50");
  poll();
  // A point without an answer gets a dash and no needle, while a meter with no binding at all
  // still shows its sample of 50 kW.
  const std::pair<const char*, const char*> labels[] = {{"known", "50"}, {"gone", "–"}, {"unbound", "50 kW"}};
  for (const auto& [name, label] : labels) {
    const NumericGauge& gauge = *widget<PxAnalogMeter>(name).content();
    EXPECT_EQ(gauge.valueLabel()->labelRenderer()->text(), label);
    // The renderer has to be off the stage just where the label is a dash. The std::string makes
    // this a comparison of text and not of pointers.
    EXPECT_EQ(gauge.valueRenderer()->stage() != nullptr, label != std::string("–")) << name;
  }
}

TEST_F(PxWidgets, ASliderTellsOfADragAndKeepsItsValue) {
  showGraphic("<Slider name='s' layout='0,0,214,40' thumbBrush='red' increment='10'/>");
  auto& slider = widget<PxSlider>("s");
  const QPointF thumb = slider.content()->thumbRect().center();
  EXPECT_EQ(colorAt(thumb), 0xFF0000u);
  record(slider, {"thumbPress"_n, "thumbDrag"_n, "thumbRelease"_n, "change"_n});
  // A drag of 62 on a slider 214 wide adds about 30 to the starting 50, and the increment of 10
  // settles it on 80.
  drag(thumb, thumb + QPointF(62, 0));
  wait(500);
  EXPECT_EQ(heard.size(), 4);
  EXPECT_EQ(slider.content()->value(), 80);
  // Only the inner slider has moved. Setting the value to the 50 it already holds must therefore
  // still reach the inner one, and a shortcut for equal values would leave the thumb at 80.
  EXPECT_EQ(slider.value(), 50);
  slider.setValue(50);
  frame();
  EXPECT_EQ(slider.content()->value(), 50);
}

TEST_F(PxWidgets, ASliderShowsNoThumbUntilItsPointHasAnswered) {
  // The trouble has to be in place before the dashboard opens, so that the very first read fails.
  host.setTrouble({.kind = host::Trouble::Kind::Status});
  show(storedDashboard(R"(<components:SarvikComponentContainer id="box" width="214" height="40">
      <components:sarvikDataProviders><datatypes:SarvikParentedCollection><datatypes:SarvikValue id="speed">
      <datatypes:dataDefinition><datatypes:SarvikNumericDataDefinition navOrd="slot:/AHU1"
      data="slot:/AHU1/FanSpeed"/></datatypes:dataDefinition></datatypes:SarvikValue>
      </datatypes:SarvikParentedCollection></components:sarvikDataProviders>
      <px:PxSlider id="s" value="{speed.value}" thumbBrush="red"/></components:SarvikComponentContainer>)"));
  // The place of the thumb is worked out anew at each call, because it moves with the value.
  const auto thumb = [this] {
    const Slider& slider = *find<PxSlider>("s").content();
    return colorAt(slider.localToGlobal(slider.thumbRect().center()));
  };
  wait(1000);
  EXPECT_NE(thumb(), 0xFF0000u);
  host.clearTrouble();
  // Zero is a real answer and has to bring the thumb out, unlike no answer at all.
  host.setValue("/AHU1/FanSpeed", "0");
  wait(30'000);
  EXPECT_EQ(thumb(), 0xFF0000u);
}

TEST_F(PxWidgets, TheWeatherIsAskedForEveryQuarterOfAnHour) {
  host.setValue("/AHU1/OutdoorTemp", "21");
  showGraphic(
      "<CurrentWeatherView name='w'><WbViewBinding ord='slot:/Services/Weather'/></CurrentWeatherView>");
  auto& view = widget<PxCurrentWeatherView>("w");
  EXPECT_EQ(view.stateLabel()->text(), "Partly Cloudy");
  EXPECT_TRUE(view.weatehrIcon()->source().endsWith("mostlySunny64.png"));
  EXPECT_EQ(view.weatehrIcon()->contentWidth(), 64);
  host.setValue("/AHU1/OutdoorTemp", "8");
  // After a minute the old temperature still stands, which shows that the view does not follow the
  // ordinary polls; the new one comes with the next quarter of an hour.
  wait(60'000);
  EXPECT_EQ(view.tempLabel()->text(), "21.0 °C ");
  wait(15 * 60'000);
  EXPECT_EQ(view.tempLabel()->text(), "8.0 °C ");
  EXPECT_FALSE(view.weatherAccessor()->enabled());

  // Case by case lookup: the night flag picks a night icon for a known text, and a text that is
  // not in the table gives unknown.
  EXPECT_EQ(PxWeatherState::getWeatherIcon("a few clouds", "isNight=true"), "nightPartlyCloudy");
  EXPECT_EQ(PxWeatherState::getWeatherIcon("Light Rain Showers", "false"), "unknown");
}

TEST_F(PxWidgets, ABoundTableIsAsHighAsItsResult) {
  showGraphic(
      "<BoundTable name='t'><TableBinding ord='slot:/Meters/Tenant101|bql:select name, unit from "
      "p'/></BoundTable>");
  auto& table = widget<PxBoundTable>("t");
  EXPECT_EQ(table.content()->columnList().at(1)->itemToLabel(table.content()->itemAt(1)), "kWh");
  const double twoRows = table.height();
  // A second request replaces both columns and rows, so the height is measured before it. The
  // table shrinks with the smaller result and leaves nothing to scroll.
  table.sendRequest("slot:/Meters/Water|bql:select name from p");
  wait(1000);
  EXPECT_EQ(table.content()->columnList().size(), 1u);
  EXPECT_LT(table.height(), twoRows);
  EXPECT_EQ(table.content()->get("maxVerticalScrollPosition"_n).toNumber(), 0);
}

}  // namespace

}  // namespace sarvik
