#pragma once

#include <QTransform>
#include <array>
#include <optional>

namespace sarvik {

class List;

// A placement in space: 4 x 4 numbers, column by column. x goes right, y down, z away from who looks. Each
// step is applied after those before it.
class Matrix {
 public:
  using Values = std::array<double, 16>;
  enum class Axis : uint8_t { X, Y, Z };

  Matrix() = default;
  explicit Matrix(const Values& values) : values_(values) {}
  static std::optional<Matrix> of(const List* values);  // nothing unless they are 16
  static Matrix seenAs(const QTransform& projection);   // one that looks so when seen towards (0, 0)
  // Carries the corners of a rectangle of that size onto these points, when seen towards the first.
  static Matrix ofCorners(QPointF topLeft, QPointF topRight, QPointF bottomLeft, QPointF bottomRight,
                          QSizeF size);

  const Values& values() const { return values_; }
  QPointF origin() const { return {values_[12], values_[13]}; }  // where (0, 0, 0) goes, without its depth
  double determinant() const;
  bool isUsable() const;  // not singular, and all numbers

  Matrix& translate(double x, double y, double z);
  Matrix& rotate(double degrees, Axis axis);
  Matrix& scale(double x, double y, double z);
  Matrix& slant(double amount);  // moves each point along x by that share of its y

  // How it looks in the plane of the parent, seen towards `center` from 500 pixels before it: what
  // Node::setProjection() takes. Nothing for a matrix that is not usable.
  std::optional<QTransform> projection(QPointF center) const;

 private:
  static constexpr double distance = 500;

  Matrix& then(const Values& step);

  Values values_{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
};

}  // namespace sarvik
