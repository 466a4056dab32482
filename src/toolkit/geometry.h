/*
 * Wraps a QPointF and a QRectF as objects with settable coordinates, convertible both ways. A
 * rectangle stores its left, top, width and height; right and bottom are worked out from these on
 * each call.
 */
#pragma once

#include <QRectF>

#include "core/object.h"

namespace sarvik {

// Places and areas as members hold them.
class Point : public Object {
  KV_OBJECT(Point)
  KV_MEMBER(double, x, setX, 0)
  KV_MEMBER(double, y, setY, 0)

 public:
  explicit Point(QPointF point = {}) : x_(point.x()), y_(point.y()) {}
  QPointF toPoint() const { return {x_, y_}; }
};

class Rectangle : public Object {
  KV_OBJECT(Rectangle)
  KV_MEMBER(double, x, setX, 0)
  KV_MEMBER(double, y, setY, 0)
  KV_MEMBER(double, width, setWidth, 0)
  KV_MEMBER(double, height, setHeight, 0)

 public:
  explicit Rectangle(const QRectF& rect = {})
      : x_(rect.x()), y_(rect.y()), width_(rect.width()), height_(rect.height()) {}
  // An edge moves by itself; the opposite one stays.
  double right() const { return x_ + width_; }
  double bottom() const { return y_ + height_; }
  void setLeft(double left);
  void setTop(double top);
  // With x 10, right 50 gives width 40; the position is left alone, unlike in setLeft().
  void setRight(double right) { setWidth(right - x_); }
  void setBottom(double bottom) { setHeight(bottom - y_); }
  QRectF toRect() const { return {x_, y_, width_, height_}; }
};

}  // namespace sarvik
