/*
 * Checks a label that repeats its picture as a duct at a given angle. One test looks at painted
 * pixels, the other at how snapping points move when the label is resized.
 */
#include "controls/labels/kv_bound_label.h"
#include "dashboard/editing/snapping_point.h"
#include "dashboards/dashboard_test.h"
#include "platform/files.h"
#include "toolkit/component_events.h"
#include "toolkit/images/image_source.h"

namespace sarvik {
namespace {

using DuctTest = DashboardTest;

TEST_F(DuctTest, RepeatsItsPictureAlongItsAngle) {
  QImage piece(10, 10, QImage::Format_ARGB32);
  piece.fill(Qt::red);
  // Has to be registered before the dashboard that names the picture is shown.
  addBuiltInImage("http://pictures/duct.png", encodePng(piece));
  show(document(R"(<mx:Canvas width="100" height="60" backgroundColor="#ffffff">
      <px:PxBoundLabel id="duct" width="100" height="60" image="http://pictures/duct.png" ductMode="true"/></mx:Canvas>)"));
  auto& duct = find<KvBoundLabel>("duct");
  const auto isPainted = [&](QPointF at) {
    return picture().pixelColor(duct.localToGlobal(at).toPoint()) == Qt::red;
  };
  const struct {
    double angle;
    // The strip is 10 wide, so points 5 from an edge lie in its middle, away from blurred borders.
    QPointF on, off;
  } cases[] = {
      {0, {95, 5}, {50, 30}}, {90, {5, 55}, {95, 5}}, {45, {55, 55}, {5, 55}}, {270, {95, 5}, {5, 5}}};
  for (const auto& [angle, on, off] : cases) {
    duct.setDuctAngle(angle);
    frame();
    EXPECT_TRUE(isPainted(on) && !isPainted(off)) << angle;
  }
  duct.setDuctMode(false);
  frame();
  EXPECT_TRUE(isPainted({50, 30}) && !isPainted({95, 5}));
  duct.set("visible"_n, false);
  EXPECT_FALSE(duct.visible());
}

TEST(Duct, ItsEndsTakeTheirSnappingPointsAlong) {
  // The label grows from 100 by 100 to 150 by 120, and only points at a moving end follow. At 45
  // degrees y follows the width, so 90 becomes 140 although the height is 120. At 135 the lower
  // end lies at width minus height: 0 before and 30 after, so x goes from 10 to 40.
  const struct {
    double angle;
    QPointF from, to;
  } cases[] = {{0, {100, 10}, {150, 10}},   {0, {3, 10}, {3, 10}},    {0, {90, 10}, {90, 10}},
               {45, {100, 90}, {150, 140}}, {-30, {0, 90}, {0, 110}}, {190, {100, 90}, {150, 110}},
               {90, {10, 100}, {10, 120}},  {135, {90, 0}, {140, 0}}, {135, {10, 100}, {40, 120}}};
  const auto duct = make<KvBoundLabel>();
  duct->setActualSize(150, 120);
  for (const auto& [angle, from, to] : cases) {
    const auto point = make<SnappingPoint>(from.x(), from.y());
    duct->setDuctAngle(angle);
    // The event carries the old size; the new one is read from the label, so setActualSize must
    // come first.
    duct->adjustSnappingPoints(make<ObservableList>(std::vector<Value>{point}), *make<ResizeEvent>(100, 100));
    EXPECT_EQ(QPointF(point->x(), point->y()), to) << angle;
  }
}

}  // namespace
}  // namespace sarvik
