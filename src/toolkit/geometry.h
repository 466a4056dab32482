#pragma once

#include "core/object.h"

namespace sarvik {

// Places and areas as members hold them.
class Point : public Object {
  KV_OBJECT(Point)
  KV_MEMBER(double, x, setX, 0)
  KV_MEMBER(double, y, setY, 0)
};

class Rectangle : public Object {
  KV_OBJECT(Rectangle)
  KV_MEMBER(double, x, setX, 0)
  KV_MEMBER(double, y, setY, 0)
  KV_MEMBER(double, width, setWidth, 0)
  KV_MEMBER(double, height, setHeight, 0)
};

}  // namespace sarvik
