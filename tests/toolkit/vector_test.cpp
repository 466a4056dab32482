/*
 * Parses SVG path data and compares the bounds and the end point of the resulting path.
 */
#include <gtest/gtest.h>

#include "toolkit/vector/path_data.h"

namespace sarvik {
namespace {

TEST(PathData, IsReadAsSvgHasIt) {
  // Numbers after a move are lines: "m10-10 20,0 0 2e1" goes to 30,-10 and 30,10. Arc radii of 1,2
  // are too small for a chord of 20 and grow to 10,20. Unknown commands and surplus numbers are
  // passed over.
  const struct {
    const char* data;
    QRect bounds;
    QPoint end;
  } cases[] = {{"m10-10 20,0 0 2e1", {10, -10, 20, 20}, {30, 10}},
               {"M10,10 h10 v10 z l-5,0", {5, 10, 15, 10}, {5, 10}},
               {"M0,0 q10,20 20,0 t20,0", {0, -10, 40, 20}, {40, 0}},
               {"M0,0 c0,40 20,40 20,0 s20,-40 20,0", {0, -30, 40, 60}, {40, 0}},
               {"M0,0 A10,10 0 0,1 20,0 10,10 0 0,1 40,0", {0, -10, 20, 10}, {20, 0}},
               {"M0,0 a1,2 0 0,0 20,0", {0, 0, 20, 20}, {20, 0}},
               {"M0,0 A10,10 0 1,1 10,10", {0, -10, 20, 20}, {10, 10}},
               {"M0,0 A20,10 90 0,1 0,40", {0, 0, 10, 40}, {0, 40}},
               {"7 M0,0 X 9,9 L10,10 5 A0,0 0 0 0 20,20", {0, 0, 20, 20}, {20, 20}}};
  for (const auto& [data, bounds, end] : cases) {
    const QPainterPath path = parsePathData(QString(data));
    EXPECT_EQ(path.boundingRect().toRect(), bounds) << data;
    EXPECT_EQ(path.currentPosition().toPoint(), end) << data;
  }
}

}  // namespace
}  // namespace sarvik
