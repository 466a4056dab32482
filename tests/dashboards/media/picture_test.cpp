/*
 * Loads pictures from the test host into a media component and checks them mostly by the color of
 * single pixels. The striped picture makes this possible: where a stripe lands tells how the
 * picture was scaled, cut or replaced. Further tests cover placeholders, taps through transparent
 * parts, animation, references in the url and drawings that take long.
 */
#include <QBuffer>

#include "core/observable_list.h"
#include "dashboard/editing/snapping_point.h"
#include "dashboards/media/media_test.h"
#include "live/ords/relativizable_data_item.h"
#include "toolkit/component_events.h"

namespace sarvik {
namespace {

// Its left quarter is red, the next has the alpha 128, the next 127, and the last is blue.
QByteArray stripedPng(QSize size = {40, 20}) {
  QImage image(size, QImage::Format_ARGB32);
  const QRgb stripes[] = {0xFFFF0000, 0x80000000, 0x7F000000, 0xFF0000FF};
  // x * 4 / width turns a column into the index of its stripe: at a width of 40, columns 10 to 19
  // give 1.
  for (int y = 0; y < size.height(); ++y)
    for (int x = 0; x < size.width(); ++x) image.setPixel(x, y, stripes[x * 4 / size.width()]);
  QBuffer file;
  image.save(&file, "png");
  return file.data();
}

class Pictures : public MediaTest {
 protected:
  Pictures() { host.setFile("pictures/stripes.png", stripedPng()); }
  const QString stripes = "file:!pictures/stripes.png";
};

TEST_F(Pictures, AreFetchedByTheirOrdAndAgainOnlyWhenForced) {
  show(storedDashboard(placedMedia("station:|" + stripes)));
  EXPECT_EQ(media().url(), stripes);
  EXPECT_TRUE(media().contentLoaded());
  EXPECT_EQ(colorAt({10, 50}), 0xFF0000u);
  EXPECT_FALSE(save().contains(host.address() + "/pictures"));

  host.setFile("pictures/stripes.png", stripedPng({1600, 1600}));  // so large that another thread decodes it
  media().unrelativize();
  media().relativize();
  wait(100);
  EXPECT_EQ(media().url(), stripes);
  EXPECT_EQ(media().contentWidth(), 40);
  // Setting the property at all forces the new fetch, even with false. Until then the width is
  // still the 40 of the first file.
  media().set("forceReload"_n, false);
  wait(100);
  // The square picture fits the place of 200 by 100 as 100 by 100 in the middle, from 50 to 150,
  // so its blue quarter covers 125 to 150. In the old picture 140 lay in the third stripe.
  EXPECT_EQ(colorAt({140, 50}), 0x0000FFu);
  media().doAutoSize();
  EXPECT_EQ(media().width(), 1600);
}

TEST_F(Pictures, ThatCannotBeShownLeaveAPlaceholderAndTheDocumentAsItWas) {
  host.setFile("pictures/damaged.png", stripedPng().left(50));
  host.setFile("widgets/custom.wmod", "a program");
  for (const char* url : {"file:!pictures/missing.png", "file:!pictures/damaged.png",
                          "file:!widgets/custom.wmod", "file:!widgets/fire.WMOD"}) {
    SCOPED_TRACE(url);
    show(storedDashboard(placedMedia(url, recordMarkup("speed", "7"))));
    EXPECT_FALSE(media().contentLoaded());
    ASSERT_EQ(media().children().above.size(), 1u);
    EXPECT_EQ(media().children().above[0]->get("text"_n).toText(), QString(url).section(u'/', -1));
    EXPECT_TRUE(save().contains(url));
    EXPECT_TRUE(save().contains(R"(name="speed" value="7")"));
  }
  // Widget files are not fetched from the host, whether the catalogue knows them or not.
  for (const auto& request : host.log()) EXPECT_FALSE(request.path.contains("wmod", Qt::CaseInsensitive));
}

TEST_F(Pictures, LetAFingerThroughWhereTheyAreTransparent) {
  show(storedDashboard(R"(<mx:Button id="behind" x="0" y="0" width="200" height="100" toggle="true"/>)" +
                       placedMedia(stripes)));
  // Each stripe is 50 wide here, so 25, 75 and 125 hit the alphas 255, 128 and 127. A tap passes
  // where the alpha is below the threshold: at 128 the 127 lets it through and the 128 does not.
  // With 0 nothing passes, and 300 still stops at full alpha.
  const std::tuple<double, double, bool> cases[] = {
      {0, 125, false}, {128, 75, false}, {128, 125, true}, {300, 75, true}, {300, 25, false}};
  for (const auto& [threshold, x, passes] : cases) {
    media().setThreshold(threshold);
    find("behind").set("selected"_n, false);
    tap(media().localToGlobal({x, 50}));
    EXPECT_EQ(read("behind.selected").toBoolean(), passes) << threshold << " at " << x;
  }
}

TEST_F(Pictures, StretchBetweenTheirEndsWithAGridWhichTakesTheSnappingPointsAlong) {
  host.setFile("pictures/stripes.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="20">
    <rect width="10" height="20" fill="red"/><rect x="30" width="10" height="20" fill="blue"/></svg>)");
  for (const QString& url : {stripes, QString("file:!pictures/stripes.svg")}) {
    show(storedDashboard(placedMedia(url)));
    // The grid leaves 10 pixels at each side unstretched. Red therefore ends before 14, while
    // plain scaling would carry it to 50.
    media().setContentScale9(make<Rectangle>(QRectF(10, 5, 20, 10)));
    frame();
    EXPECT_FALSE(media().maintainAspectRatio());
    EXPECT_EQ(colorAt({8, 50}), 0xFF0000u);
    EXPECT_NE(colorAt({14, 50}), 0xFF0000u);
    EXPECT_EQ(colorAt({192, 50}), 0x0000FFu);
  }

  // The wrapper grows from 200 to 250. The point at 195 lies in the right end and moves along by
  // 50; the one in the middle stays.
  const auto end = make<SnappingPoint>(195, 50), middle = make<SnappingPoint>(100, 50);
  find("w").set("snappingPoints"_n, make<ObservableList>(std::vector<Value>{end, middle}));
  find("w").setWidth(250);
  wait(1500);
  EXPECT_EQ(end->x(), 245);
  EXPECT_EQ(middle->x(), 100);
  media().setMaintainAspectRatio(true);
  EXPECT_FALSE(media().getDuctMode());
}

TEST_F(Pictures, EndAtTheirPlaceWhenTheyAreNotScaled) {
  show(storedDashboard(placedMedia(stripes, {}, R"(width="15" height="10" scaleContent="false")")));
  // Of the 40 by 20 picture only 15 by 10 may show. The points below and to the right must match
  // one outside the media.
  EXPECT_EQ(colorAt({5, 5}), 0xFF0000u);
  const QRgb around = colorAt({-5, 5});
  EXPECT_EQ(colorAt({5, 15}), around);
  EXPECT_EQ(colorAt({35, 5}), around);
}

TEST_F(Pictures, MoveOnlyWhileTheyCanBeSeen) {
  const QByteArray frame = QByteArray::fromHex("21f904000a0000002c0000000001000100000202440100");
  host.setFile("pictures/moving.gif",
               QByteArray::fromHex("47494638396101000100800000ff0000000000") + frame + frame + ';');
  show(storedDashboard(placedMedia("file:!pictures/moving.gif")));
  int updates = 0;
  media().addEventListener("update"_n, Listener(nullptr, [&](Event&) { ++updates; }));
  // The first wait and the painting let the component notice its new state; only updates after
  // that are counted, so late ones from the state before do not matter.
  const auto moves = [&] {
    wait(300);
    picture();
    updates = 0;
    wait(500);
    return updates > 0;
  };
  EXPECT_TRUE(moves());
  find("w").setVisible(false);
  EXPECT_FALSE(moves());
  find("w").setVisible(true);
  EXPECT_TRUE(moves());
  find("w").setX(5000);
  EXPECT_FALSE(moves());
}

TEST_F(Pictures, AreReferencesOfTheDocument) {
  show(storedDashboard(placedMedia("https://127.0.0.1:1/ord?slot:/A/plan")));
  ASSERT_EQ(media().getRelativizableDataItems().size(), 1u);
  EXPECT_EQ(media().getRelativizableDataItems()[0]->navOrd(), "slot:/A/plan");
  media().setUrl("slot:/A/plan");
  // A replacement needs the right kind of operation and, with the strict path, a match from the
  // start: slot:/A is replaced, the last name plan alone is not.
  EXPECT_FALSE(media().findAndReplace("slot:/A", "slot:/B", FIND_REPLACE_OPERATION_DATA));
  EXPECT_FALSE(media().findAndReplace("plan", "map", FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH));
  EXPECT_TRUE(media().findAndReplace("slot:/A", "slot:/B", FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH));
  EXPECT_EQ(media().url(), "slot:/B/plan");
}

TEST_F(Pictures, ThatAreSlowToDrawShowAtOnceAndTurnSharp) {
  QByteArray plan = "<svg width='4000' height='2000'><rect width='1001' height='2000' fill='#F00'/>";
  // Thousands of small paths make the drawing slow enough that the first frame shows a coarse
  // picture. The red is 1001 wide, so pixel 1000 is its last column and turns red only once the
  // sharp drawing is there.
  for (int i = 0; i < 3000; ++i) plan += "<path d='M3000 100h9v9h-9z'/>";
  host.setFile("pictures/plan.svg", plan + "</svg>");
  show(document(R"(<mx:Canvas width="100%" height="100%" backgroundColor="0xFFFFFF">
    <components:KvMedia id="m" url="file:!pictures/plan.svg" width="4000" height="2000"/></mx:Canvas>)"));
  EXPECT_EQ(colorAt({990, 50}), 0xFF0000u);
  EXPECT_NE(colorAt({1000, 50}), 0xFF0000u) << "the frame has waited for the drawing";
  wait(20);
  EXPECT_EQ(colorAt({1000, 50}), 0xFF0000u);
  EXPECT_EQ(colorAt({1001, 50}), 0xFFFFFFu);
  EXPECT_EQ(media().originalBitmapData()->alphaAt(0, {900, 1900}), 255);
  EXPECT_EQ(media().originalBitmapData()->alphaAt(0, {1100, 50}), 0);
}

}  // namespace
}  // namespace sarvik
