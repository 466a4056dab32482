/*
 * Registers Point and Rectangle with their properties, and holds the two edge setters that change
 * a size as well as a position.
 */
#include "toolkit/geometry.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Point, Object, "").element("mx", "Point");

KV_REGISTER(Rectangle, Object, "")
    .element("mx", "Rectangle")
    .property("left", &Rectangle::x, &Rectangle::setLeft)
    .silent()
    .transient()
    .property("top", &Rectangle::y, &Rectangle::setTop)
    .silent()
    .transient()
    .property("right", &Rectangle::right, &Rectangle::setRight)
    .silent()
    .transient()
    .property("bottom", &Rectangle::bottom, &Rectangle::setBottom)
    .silent()
    .transient();

void Rectangle::setLeft(double left) {
  // right() reads x_, so the width comes first: from x 10 and width 30, left 15 gives width 25.
  setWidth(right() - left);
  setX(left);
}

void Rectangle::setTop(double top) {
  setHeight(bottom() - top);
  setY(top);
}

}  // namespace sarvik
