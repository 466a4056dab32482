#pragma once

#include <QTransform>
#include <array>
#include <optional>

namespace sarvik {

// A placement in space: 4 x 4 numbers, column by column. x goes right, y down, z away from who looks. Each
// step is applied after those before it.
class Matrix {
 public:
  using Values = std::array<double, 16>;
  enum class Axis : uint8_t { X, Y, Z };

  Matrix() = default;
  explicit Matrix(const Values& values) : values_(values) {}

  const Values& values() const { return values_; }
  double determinant() const;

  Matrix& translate(double x, double y, double z);
  Matrix& rotate(double degrees, Axis axis);
  Matrix& scale(double x, double y, double z);

  // How it looks in the plane of the parent, seen towards `center` from 500 pixels before it: what
  // Node::setProjection() takes. Nothing for a matrix that is singular or holds what is no number.
  std::optional<QTransform> projection(QPointF center) const;

 private:
  Matrix& then(const Values& step);

  Values values_{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
};

}  // namespace sarvik
