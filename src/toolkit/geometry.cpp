#include "toolkit/geometry.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Point, Object, "")
    .element("mx", "Point")
    .property("x", &Point::x, &Point::setX)
    .property("y", &Point::y, &Point::setY);

KV_REGISTER(Rectangle, Object, "")
    .element("mx", "Rectangle")
    .property("x", &Rectangle::x, &Rectangle::setX)
    .property("y", &Rectangle::y, &Rectangle::setY)
    .property("width", &Rectangle::width, &Rectangle::setWidth)
    .property("height", &Rectangle::height, &Rectangle::setHeight);

}  // namespace sarvik
