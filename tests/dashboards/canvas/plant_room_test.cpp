/*
 * Drives a stored sample dashboard through live values, scaling and docking, and checks after each
 * change that it still shows what the host delivers. expectLive sends new values and reads them
 * back from labels; expectSamePictureWhenReadAgain saves the document, shows the result and
 * compares pixels. Both can be called repeatedly within a test, at any stage of the rearranging.
 */
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "dashboards/docking/docking_test.h"

namespace sarvik {
namespace {

// The sample that has everything at once: docked panels, tabs, a scaled canvas, nested groups, symbols with a
// mask, logic groups, a script and a repeater.
class PlantRoom : public DockingTest {
 protected:
  PlantRoom() {
    host.setTime(1'700'000'000'000);
    open("file:!kvml/plant-room.kvml");
    wait(2000);
  }

  // The texts of all labels inside it.
  static QStringList textsIn(const Node& node) {
    // A label ends the descent and gives one entry, so the list follows the order of the children,
    // and last() is the text of the last label.
    if (node.classInfo().shortName() == u"KvBoundLabel") return {node.get("text"_n).toText()};
    QStringList texts;
    for (const Ref<Node>& child : node.children().content) texts += textsIn(*child);
    return texts;
  }

  // New values pass through a symbol, the logic and the script, and into the last row of the repeater.
  void expectLive() {
    // The number rises with each call, 101 first and 102 next, so a display that stopped updating
    // cannot pass with the value of the round before.
    const int power = 100 + ++round_;
    for (const char* point : {"/Chillers/Chiller1", "/Chillers/Chiller2", "/Meters/Tenant108"})
      host.setValue(QString(point) + "/Power", QString::number(power));
    host.setValue("/Chillers/Chiller3/Power", "200");
    wait(12'000);
    const QString shown = QString("%1.0 kW").arg(power);
    EXPECT_EQ(textsIn(find("chiller2")).last(), shown);
    EXPECT_EQ(textsIn(find("chiller3")).last(), "200.0 kW");
    // In the first round this is 2 * 101 + 200 = 402.
    EXPECT_EQ(read("total.text").toText(), QString("%1 kW").arg(2 * power + 200));
    // Past the first 14 texts just the last row's name and value may remain.
    EXPECT_EQ(textsIn(find("tenants")).mid(14), QStringList({"Lantern Travel", shown}));
  }

  // Of the second chiller's round window, which is 150 wide.
  QColor colorInWindow(double x, double y) {
    // The offsets are in the card's own units and localToGlobal applies the scale, so the same x
    // and y hit the same spot in every scale mode.
    return picture().pixelColor(find("chiller2").localToGlobal({53 + x, 62 + y}).toPoint());
  }

  void expectSamePictureWhenReadAgain() {
    const QImage before = picture();
    // This replaces the displayed document, so component references taken earlier must not be used
    // afterwards; call find again.
    show(save());
    wait(2000);
    EXPECT_TRUE(picture() == before);
  }

  const QColor water{0x8FC3EE}, dry{0xE6EEF5};

 private:
  int round_ = 0;
};

TEST_F(PlantRoom, ShowsLiveValues) {
  expectLive();
  // expectLive has left a total of 402, and 520 - 402 = 118. This text therefore depends on being
  // read after exactly one round.
  EXPECT_EQ(read("advice.text").toText(), "The chillers draw 118 kW less than their limit of 520 kW.");
  host.setValue("/Chillers/Chiller3/Power", "398");
  host.setValue("/Meters/Main$20Supply/Power", "1200");
  host.setValue("/Chillers/Chiller2/Load", "90");
  host.setValue("/AHU1/SupplyTemp", "15.5");
  wait(12'000);
  // The total is now 101 + 101 + 398 = 600, which is 80 above 520 and half of the 1200 of the main
  // supply.
  EXPECT_EQ(read("advice.text").toText(), "The chillers draw 80 kW more than their limit of 520 kW.");
  EXPECT_EQ(read("share.text").toText(), "50 %");
  // A load of 90 fills the 150 high window up to y = 15, so 10 is dry and 20 is under water.
  EXPECT_EQ(colorInWindow(75, 10), dry);
  EXPECT_EQ(colorInWindow(75, 20), water);

  tap(centerOf(tabOf("airTab")));
  wait(2000);
  EXPECT_TRUE(textsIn(find("airPoints")).contains("15.5 °C"));
}

TEST_F(PlantRoom, IsScaledInEveryModeAndReadAgainToTheSamePicture) {
  resize({1700, 1000});
  wait(100);
  // Taken once as plain numbers, so it stays valid while the loop replaces the document. The
  // canvas content is designed at 864 by 736.
  const QRectF room = rectOf(find("canvas"));
  const double wide = room.width() / 864, high = room.height() / 736;
  const struct {
    const char* mode;
    double scaleX, scaleY;
  } cases[] = {{"none", 1, 1},
               {"fit", wide, high},
               {"fitRatio", high, high},
               {"fitWidth", wide, 1},
               {"fitHeight", 1, high}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.mode);
    find("canvas").set("scaleMode"_n, each.mode);
    wait(100);
    const QRectF card = rectOf(find("chiller2"));
    EXPECT_NEAR(card.width(), 256 * each.scaleX, 0.01);
    EXPECT_NEAR(card.height(), 340 * each.scaleY, 0.01);
    // Unscaled content stays at the left, with its middle at 864 / 2 = 432; in the other modes the
    // card is in the middle of the room.
    EXPECT_NEAR(card.center().x(), each.mode == QString("none") ? room.left() + 432 : room.center().x(), 1);
    EXPECT_EQ(colorInWindow(75, 5), dry);
    EXPECT_EQ(colorInWindow(75, 145), water);
    // The point is about 88 from the window's centre at (75, 75), outside the radius of 75.
    EXPECT_EQ(colorInWindow(15, 140), Qt::white) << "the mask takes the corners";
    expectSamePictureWhenReadAgain();
  }
  expectLive();
}

TEST_F(PlantRoom, StaysLiveWhileAFingerMovesItsPanels) {
  doubleTap(gripOf(find("plantPanel")));
  // In the layout text a dash marks the place that a maximized or floating panel has left.
  EXPECT_EQ(layout(), "H(- Tenants) max:CoolingAir");
  expectLive();
  // On the maximized panel this button leads back to its docked place, as the next layout text
  // shows.
  useTool(panelOf("coolingTab"), &ClosablePanel::closeButton);

  useTool(panelOf("tenantTab"), &ClosablePanel::maxButton);
  EXPECT_EQ(layout(), "H(CoolingAir -) float:Tenants");
  auto& floating = panelOf<FloatPanel>("tenantTab");
  const QRectF start = rectOf(floating);
  drag(gripOf(floating), gripOf(floating) + QPointF(-300, 40));
  EXPECT_EQ(rectOf(floating), start.translated(-300, 40));
  expectLive();
  useTool(floating, &ClosablePanel::minButton);

  drag(gripOf(find("tenantPanel")), at(find("plantPanel"), 0.5, 0.8));
  wait(1500);
  EXPECT_EQ(layout(), "V(CoolingAir Tenants)");
  EXPECT_EQ(picture().pixelColor(100, rectOf(panelOf("tenantTab")).top() - 4), QColor(0xE6EAEE)) << "the gap";
  save();  // sweeps the document
  expectLive();
  tap(centerOf(find("canvas")));  // the tools of the header go
  wait(1000);
  expectSamePictureWhenReadAgain();
  expectLive();
}

}  // namespace
}  // namespace sarvik
