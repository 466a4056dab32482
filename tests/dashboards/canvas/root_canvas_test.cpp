/*
 * Tests the root canvas of a dashboard: how it sizes, scales and aligns its panel, what it reports
 * for bad sizes, and how it behaves off the display, with user preferences and after saving. Most
 * placing tests go through showOn800, which gives the canvas a fixed 800 by 800 area, and then
 * compare shownPanel with a rectangle worked out from the attributes.
 */
#include "canvas/root/kv_absolute_layout_container_view.h"
#include "dashboards/dashboard_test.h"
#include "environment/preferences/local_settings.h"

namespace sarvik {
namespace {

class RootCanvas : public DashboardTest {
 protected:
  // Looked up on each call, because show() puts a new canvas in place of the old one.
  KvAbsoluteLayoutContainerView& canvas() const { return find<KvAbsoluteLayoutContainerView>("canvas"); }

  // Where the root panel is seen on the canvas.
  QRectF shownPanel() const {
    // Both corners go through global coordinates, so the rectangle includes the scale and the
    // alignment offset, not just the panel's own width and height.
    const Component& panel = find("panel");
    return {canvas().globalToLocal(panel.localToGlobal({})),
            canvas().globalToLocal(panel.localToGlobal({panel.width(), panel.height()}))};
  }

  void showOn800(const QString& attributes) {
    show(storedDashboard("", attributes));
    canvas().setWidth(800);
    canvas().setHeight(800);
    // Lets the canvas be 800 by 800 without being clipped by the container around it.
    find<Container>("main").setClipContent(false);
    wait(100);
  }
};

TEST_F(RootCanvas, PlacesItsContentByScaleMode) {
  const QString wide = R"(contentWidth="1024" contentHeight="768" )",
                tall = R"(contentWidth="200" contentHeight="400" )";
  // Unscaled content measures one less than its size, 799 for 800. Percentages win over
  // contentWidth, 25 % giving 199, and 150 % is held to the full height. Scaling needs both sizes:
  // 600 alone with fit stays 599. For 1024 by 768, fitRatio takes 800 / 1024, giving 800 by 600
  // and a centred offset of 100. For 200 by 400 it takes the smaller factor, 2, so right alignment
  // starts at 400.
  const std::pair<QString, QRectF> cases[] = {
      {"", {0, 0, 799, 799}},
      {R"(percentContentWidth="50" percentContentHeight="150")", {0, 0, 399, 799}},
      {R"(contentWidth="600" scaleMode="fit")", {0, 0, 599, 799}},
      {R"(contentWidth="600" percentContentWidth="25" scaleMode="unheardOf")", {0, 0, 199, 799}},
      {wide, {0, 0, 1023, 767}},
      {wide + R"(scaleMode="fit")", {0, 0, 800, 800}},
      {wide + R"(scaleMode="fitRatio")", {0, 100, 800, 600}},
      {wide + R"(scaleMode="fitRatio" valign="top")", {0, 0, 800, 600}},
      {wide + R"(scaleMode="fitRatio" valign="bottom")", {0, 200, 800, 600}},
      {wide + R"(scaleMode="fitWidth")", {0, 16, 800, 768}},
      {tall + R"(scaleMode="fitRatio" halign="right")", {400, 0, 400, 800}},
      {tall + R"(scaleMode="fitHeight")", {300, 0, 200, 800}},
  };
  for (const auto& [attributes, place] : cases) {
    showOn800(attributes);
    EXPECT_EQ(shownPanel(), place) << attributes.toStdString();
  }
}

TEST_F(RootCanvas, ReportsAnImpossibleSizeOnceAndTakesItsOwn) {
  const std::pair<QString, QRectF> cases[] = {
      {R"(contentWidth="0" contentHeight="0" scaleMode="fitRatio")", {0, 0, 800, 800}},
      {R"(contentWidth="800" contentHeight="-5" scaleMode="fitRatio")", {0, 0, 800, 800}},
      {R"(contentWidth="Infinity" contentHeight="-5" scaleMode="fit")", {0, 0, 800, 800}},
      {R"(contentWidth="-5")", {0, 0, 799, 799}},
      {R"(contentWidth="NaN")", {0, 0, 799, 799}},
  };
  for (const auto& [attributes, place] : cases) {
    showOn800(attributes);
    EXPECT_EQ(shownPanel(), place) << attributes.toStdString();
    ASSERT_EQ(errors.size(), 1) << attributes.toStdString();
    // takeFirst also empties the list, which the size check of the next case relies on.
    EXPECT_TRUE(errors.takeFirst().startsWith(canvas().describe() + ": The content "));
  }
  showOn800(R"(contentWidth="{panel.data}")");
  // Drops whatever was reported while the panel had no data yet.
  errors.clear();
  // The run of unset and -1 brings one report; the second 300 makes the size good again, so -2 is
  // reported anew.
  for (const double width : {300.0, unset, -1.0, 300.0, -2.0}) {
    find<Container>("panel").setData(width);
    wait(100);
  }
  EXPECT_EQ(std::exchange(errors, {}).size(), 2) << "once each time that it goes bad";
}

TEST_F(RootCanvas, KeepsItsPlacingUnderAnUnknownScaleMode) {
  showOn800(R"(contentWidth="400" contentHeight="200" scaleMode="fitRatio")");
  canvas().setScaleMode("zoom");
  frame();
  EXPECT_TRUE(std::exchange(errors, {}).join(' ').contains("Invalid argument for scaleMode: 'zoom'"));
  // The factor is still min(800 / 400, 800 / 200) = 2, giving 800 by 400 with 200 above.
  EXPECT_EQ(shownPanel(), QRectF(0, 200, 800, 400));
}

TEST_F(RootCanvas, ScrollsOnlyAlongWhatIsTooLarge) {
  // 805 is barely too wide. The bar it causes takes height from the view, and the panel must
  // shrink by that much, or a vertical bar would be needed too.
  for (const int width : {805, 2000}) {
    showOn800(QStringLiteral(R"(contentWidth="%1")").arg(width));
    const Container& surface = *canvas().getEditor();
    EXPECT_TRUE(surface.horizontalScrollBar() && !surface.verticalScrollBar()) << width;
    EXPECT_EQ(shownPanel(), QRectF(0, 0, width - 1, 799 - surface.viewMetrics().bottom));
  }
}

TEST_F(RootCanvas, MirrorsItsPanel) {
  // Values set on the canvas before it has a panel are not kept; later ones are passed on to the
  // panel.
  show(storedDashboard("", R"(layout="vertical" panelHorizontalGap="3" maskComp="x")"));
  EXPECT_EQ(read("canvas.layout").toText(), "absolute");
  EXPECT_EQ(read("canvas.panelHorizontalGap").toInt(), 8) << "it was set before there was a panel";
  canvas().setStyle("panelHorizontalGap", 20);
  canvas().setArrangement("htile");
  frame();
  EXPECT_EQ(read("panel.horizontalGap").toInt(), 20);
  EXPECT_EQ(read("panel.layout").toText(), "htile");

  show(document(R"(<absoluteLayout:KvAbsoluteLayoutContainer id="canvas"/>)"));
  EXPECT_EQ(read("canvas.rootPanel.horizontalScrollPolicy").toText(), "off");
}

TEST_F(RootCanvas, ClearsItselfWhenItStaysOffTheDisplay) {
  show(storedDashboard(""));
  // The callback returns false at the match to end the enumeration; going on would let the next
  // entry overwrite found.
  auto isRegistered = [&] {
    bool found = false;
    stage().absoluteLayoutRegistry().enumerate(
        [&](Container& known) { return !(found = &known == &canvas()); });
    return found;
  };
  Container& wrapper = find<Container>("main");
  wrapper.removeChild(&canvas());
  // The canvas clears itself between 80 and 120 ms after removal. Coming back in time must cancel
  // that, which the wait of 200 confirms by outlasting the delay.
  wait(80);
  wrapper.addChild(&canvas());
  wait(200);
  EXPECT_TRUE(isRegistered() && !canvas().isClean());
  wrapper.removeChild(&canvas());
  wait(120);
  EXPECT_TRUE(!isRegistered() && canvas().isClean());
}

TEST_F(RootCanvas, StandsOnTheBackgroundThatTheUserPrefers) {
  show(storedDashboard(""));
  SarvikLocalSettings& preferences = SarvikLocalSettings::instance();
  preferences.setBackgroundSettings(
      make<BackgroundSettingsModel>(Record::of({{"type", 1}, {"color", 0x336699}})));
  const QRgb colored = picture().pixel(300, 300);
  // The settings are one shared instance, so the default goes back in before the checks; the
  // coloured pixel has been read already.
  preferences.setBackgroundSettings(make<BackgroundSettingsModel>());
  EXPECT_EQ(colored, 0xFF336699);
  EXPECT_NE(picture().pixel(300, 300), colored);
}

TEST_F(RootCanvas, ShowsTheSameAfterItWasWrittenBack) {
  // The pictures are comparable only once the first value has arrived.
  host.setTime(1'767'000'000'000);
  open("file:!kvml/glance.kvml");
  ASSERT_TRUE(waitUntil([&] { return read("supply.text").toText().endsWith("°C"); }));
  const QImage first = picture();
  const QString markup = save();
  show(markup);
  wait(1000);
  EXPECT_TRUE(picture() == first);
  // Writing the reread document must give the same text again, so repeated saving changes nothing.
  EXPECT_EQ(save(), markup);

  host.setValue("/AHU1/SupplyTemp", "31.5");
  EXPECT_TRUE(waitUntil([&] { return read("supply.text").toText() == "31.5 °C"; }));
}

}  // namespace
}  // namespace sarvik
