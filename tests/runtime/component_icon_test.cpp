/*
 * Checks that an icon shows its component centered with its proportions kept, by sampling pixels
 * inside and outside the drawn area.
 */
#include "runtime/pictures/component_icon.h"

#include <gtest/gtest.h>

#include "toolkit/component.h"

namespace sarvik {
namespace {

TEST(ComponentIcon, ShowsTheComponentInTheMiddle) {
  auto component = make<Component>();
  component->setActualSize(36, 18);
  component->drawing().beginFill(0xFF0000);
  component->drawing().rect(0, 0, 36, 18);
  const QImage icon = createIconForComponent(*component, {20, 20});
  // At half size, 18 by 9, the picture covers x 1 to 19 and y 5.5 to 14.5. The half-covered rows 5
  // and 14 are not sampled.
  ASSERT_EQ(icon.size(), QSize(20, 20));
  for (const QPoint inside : {QPoint(10, 10), QPoint(2, 6), QPoint(17, 13)})
    EXPECT_EQ(icon.pixelColor(inside), QColor(Qt::red)) << inside.x() << ' ' << inside.y();
  for (const QPoint outside : {QPoint(0, 10), QPoint(10, 4), QPoint(10, 15), QPoint(19, 10)})
    EXPECT_EQ(icon.pixelColor(outside).alpha(), 0) << outside.x() << ' ' << outside.y();
  EXPECT_EQ(createIconForComponent(*make<Component>(), {8, 8}).size(), QSize(8, 8));
}

}  // namespace
}  // namespace sarvik
