/*
 * Opens stored dashboards, changes them, saves them and opens the result again, comparing the two
 * pictures pixel by pixel. The comparison is sensitive to anything that moves by itself, so the
 * clock is fixed or time is allowed to pass before a picture is taken. Further tests look at
 * single pixels or mapped points to settle how space, clipping and fills work. The last one feeds
 * in extreme numbers and only asks that drawing ends and the layout comes to rest.
 */
#include <QBuffer>

#include "dashboards/dashboard_test.h"
#include "px/widgets/px_widget.h"

namespace sarvik {
namespace {

using StoredGraphicsTest = DashboardTest;

TEST_F(StoredGraphicsTest, TheDrawnSampleScalesAndSurvivesSaving) {
  // The sample is compared with itself over time, so the clock is set before it opens.
  host.setTime(1'767'000'000'000);
  open("file:!kvml/hydraulics.kvml");
  const QImage before = picture();
  resize({480, 300});
  wait(500);
  EXPECT_EQ(picture().pixel(centerOf(find("tower")).toPoint() + QPoint(0, 22)) & 0xFFFFFF, 0xE6ECF1u);
  // Saved while the window is small but shown at the first size: the saved text must not carry the
  // scaled measures.
  const QString saved = save();
  resize(before.size());
  show(saved);
  EXPECT_EQ(picture(), before);
}

TEST_F(StoredGraphicsTest, LookTheSameAfterSaving) {
  show(document(R"xml(
    <absoluteLayout:KvAbsoluteLayoutContainer><absoluteLayout:KvAbsoluteLayoutPanel>
      <components:SarvikComponentContainer id="turned" x="50" y="50" width="160" height="60">
        <components:transformManager><uiHelpers:TransformManager rotationZ="30" rotationY="40" hue="90"/></components:transformManager>
        <components:KvBoundLabel text="21.5" width="100%" height="100%" fontSize="30" color="#cc2200">
          <components:border><gx:PxBorderSkin asString="top(4 solid red) left(3 dashed blue)"/></components:border>
        </components:KvBoundLabel>
      </components:SarvikComponentContainer>
      <components:SarvikComponentContainer id="box" x="250" y="50" width="100" height="50">
        <componentsShapes:KvRoundRect id="shape" cornerRadius="5,0,10,20" stroke="black" fill="linearGradient( stop(0% white) stop(100% teal) )">
          <componentsShapes:pen><pxComponentsUtils:PxPen weight="4"/></componentsShapes:pen>
          <componentsShapes:pointList><mx:ArrayCollection><mx:Point/><mx:Point x="100" y="50"/></mx:ArrayCollection></componentsShapes:pointList>
        </componentsShapes:KvRoundRect>
      </components:SarvikComponentContainer>
      <pxPanes:PxCanvasPane x="450" y="50" width="200" height="100" scaleMode="fit" viewSizeWidth="100" viewSizeHeight="50">
        <px:PxLabel id="middle" percentX="50" text="Fan"/>
      </pxPanes:PxCanvasPane>
      <componentsShapes:KvPath id="repainted" width="50" height="50" geom="M0,0 L50,0 L50,50 Z" fill="red" stroke="blue"/>
      <components:KvWhiteCircularGauge id="dial" x="50" y="200" width="200" height="200" value="40"/>
    </absoluteLayout:KvAbsoluteLayoutPanel></absoluteLayout:KvAbsoluteLayoutContainer>)xml"));
  // These changes are made after reading, so the saved text has to come from the state of the
  // objects and not from the attributes they were read from.
  find("box").setWidth(150);
  read("repainted.graphicsFill").object()->set("color", 0x00FF00);
  read("repainted.lineStroke").object()->set("color", 0x00FFFF);
  find("dial").setStyle("color", 0xFF0000);
  find("dial").setStyle("scaleFontWeight", "bold");
  wait(100);
  // The text holds the position, the new size and the four corner radii. The width has followed
  // the container from 100 to 150.
  EXPECT_EQ(read("shape.geom").toText(), "0 0 150 50 5 0 10 20");
  // The centre is the position plus half the size: 50 + 160 / 2 = 130 and 50 + 60 / 2 = 80.
  EXPECT_EQ(read("turned.transformProxy.centerPoint").toText(), "130,80");
  const QImage before = picture();

  show(save());
  wait(100);
  EXPECT_EQ(picture(), before);
  EXPECT_EQ(find<PxWidget>("middle").percentX(), 50);
}

TEST_F(StoredGraphicsTest, ABitmapPaintKeepsTheTextOfItsSource) {
  QImage red(4, 4, QImage::Format_ARGB32);
  red.fill(Qt::red);
  QBuffer file;
  red.save(&file, "PNG");
  host.setFile("red.png", file.data());
  // The same fill is written once as a child element and once as an attribute; both have to
  // survive saving with their source.
  for (const QString fill : {R"x(><pxShapes:graphicsFill><pelmetPaint:RazorudBitmapFill tile="true"
                                 source="file:!red.png"/></pxShapes:graphicsFill>)x",
                             R"x( fill="image( source(file:!red.png) tile(true) )">)x"}) {
    show(document(R"(<mx:Canvas width="400" height="300"><pxShapes:PxRect id="shape" geom="0,0,100,50")" +
                  fill + "</pxShapes:PxRect></mx:Canvas>"));
    for (const char* when : {"as read", "after saving"}) {
      wait(500);
      // The point at 20, 20 lies well outside the first tile of 4 by 4.
      EXPECT_EQ(picture().pixelColor(find("shape").localToGlobal({20, 20}).toPoint()), Qt::red) << when;
      show(save());
    }
  }
}

TEST_F(StoredGraphicsTest, AComponentStandsInSpaceByItself) {
  // Each component is seen from straight in front of its own centre, and the numbers fit an eye
  // 500 away. At a depth of 500 everything halves: the corner of far is 100 and 50 from its centre
  // at 200, 150, which gives 150, 125.
  show(document(R"xml(<mx:Canvas width="800" height="600">
      <mx:Canvas id="far" x="100" y="100" width="200" height="100" z="500" backgroundColor="0xFF0000"/>
      <mx:Canvas id="door" x="400" y="100" width="200" height="100" rotationY="-420" backgroundColor="0xFF"/>
      <mx:Canvas id="behind" x="300" y="300" width="200" height="100" z="-600" backgroundColor="0xFF00"/>
      </mx:Canvas>)xml"));
  const auto seen = [this](const char* id, QPointF own) { return find(id).matrix().map(own).toPoint(); };
  EXPECT_EQ(seen("far", {0, 0}), QPoint(150, 125));
  EXPECT_EQ(read("door.rotationY").toNumber(), -60);
  // The door turns about its left edge: 400 + 200 * cos 60 = 500. That edge lies about 173 deep,
  // so the scale is 500 / 673, or 0.74, and y is 150 - 50 * 0.74 = 113.
  EXPECT_EQ(seen("door", {200, 0}), QPoint(500, 113));
  // A new width moves the centre to 300, and the corner with it to 300 - 200 / 2 = 200.
  find("far").setWidth(400);
  const QImage before = picture();
  EXPECT_EQ(seen("far", {0, 0}), QPoint(200, 125));
  // A depth of -600 lies behind the eye, so nothing of that canvas may appear along its middle
  // row.
  for (int x = 0; x < 800; x += 20) EXPECT_NE(before.pixelColor(x, 350), Qt::green) << "behind the eye";

  show(save());
  EXPECT_EQ(picture(), before);
}

TEST_F(StoredGraphicsTest, AContainerCutsOnlyAWidgetThatDoesNotFit) {
  show(document(R"xml(<mx:Canvas width="400" height="300">
      <components:SarvikComponentContainer x="20" y="20" width="100" height="0">
        <componentsShapes:KvLine id="line" geom="0,0,100,0" stroke="red">
          <componentsShapes:pen><pxComponentsUtils:PxPen weight="4"/></componentsShapes:pen>
        </componentsShapes:KvLine>
      </components:SarvikComponentContainer></mx:Canvas>)xml"));
  // The container has no height, and this point lies above its edge, within the upper half of the
  // thick stroke. It shows only while nothing is cut.
  const QPoint onLine = find("line").localToGlobal({50, -1}).toPoint();
  EXPECT_EQ(picture().pixelColor(onLine), Qt::red);
  // At 200 the line no longer fits the width of 100, so the container cuts to its own area, which
  // has no height.
  find("line").setWidth(200);
  frame();
  EXPECT_NE(picture().pixelColor(onLine), Qt::red);
}

TEST_F(StoredGraphicsTest, OddNumbersHarmNothing) {
  for (const char* odd : {"NaN", "Infinity", "-1e308", "1e9", "1e-9"}) {
    show(document(QStringLiteral(R"xml(
      <pxPanes:PxCanvasPane width="300" height="200" scaleMode="fitRatio" viewSizeWidth="%1" viewSizeHeight="200">
        <pxPanes:border><gx:PxBorderSkin asString="top(%1 dotted red) left(%1 solid linearGradient( angle(%1) stop(%1 red) ))"/></pxPanes:border>
        <components:KvBoundLabel text="a" textIconGap="%1" leftMargin="%1" percentX="%1" ductMode="true" ductAngle="%1"/>
        <pxShapes:PxEllipse geom="0,0,%1,50" fill="red" stroke="blue"/>
        <pxShapes:PxPath geom="M0,0 A%1,5 %1 1 1 50,50 L%1,9" stroke="blue">
          <pxShapes:pen><pxComponentsUtils:PxPen weight="%1" type="1"/></pxShapes:pen>
        </pxShapes:PxPath>
      </pxPanes:PxCanvasPane>)xml")
                      .arg(odd)));
    // The picture itself is not judged; it only has to be finished.
    picture();
    const uint64_t frames = Frames::instance().count();
    // A number that never settles would ask for a new layout in each frame, so a second of rest
    // may bring at most two more.
    wait(1000);
    EXPECT_LE(Frames::instance().count(), frames + 2) << odd << " keeps the layout busy";
  }
}

}  // namespace
}  // namespace sarvik
