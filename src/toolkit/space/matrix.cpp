#include "toolkit/space/matrix.h"

#include <QMatrix4x4>
#include <cmath>

namespace sarvik {

Matrix& Matrix::then(const Values& step) {
  Values result{};
  for (size_t column = 0; column < 4; ++column)
    for (size_t row = 0; row < 4; ++row)
      for (size_t k = 0; k < 4; ++k) result[column * 4 + row] += step[k * 4 + row] * values_[column * 4 + k];
  values_ = result;
  return *this;
}

Matrix& Matrix::translate(double x, double y, double z) {
  return then({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, x, y, z, 1});
}

Matrix& Matrix::scale(double x, double y, double z) {
  return then({x, 0, 0, 0, 0, y, 0, 0, 0, 0, z, 0, 0, 0, 0, 1});
}

Matrix& Matrix::rotate(double degrees, Axis axis) {
  const double c = std::cos(degrees * M_PI / 180), s = std::sin(degrees * M_PI / 180);
  switch (axis) {
    case Axis::X:
      return then({1, 0, 0, 0, 0, c, s, 0, 0, -s, c, 0, 0, 0, 0, 1});
    case Axis::Y:
      return then({c, 0, -s, 0, 0, 1, 0, 0, s, 0, c, 0, 0, 0, 0, 1});
    default:
      return then({c, s, 0, 0, -s, c, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1});
  }
}

double Matrix::determinant() const {
  QMatrix4x4 matrix;
  for (int i = 0; i < 16; ++i) matrix.data()[i] = float(values_[size_t(i)]);
  matrix.optimize();
  return matrix.determinant();
}

std::optional<QTransform> Matrix::projection(QPointF center) const {
  constexpr double distance = 500;
  for (double value : values_)
    if (!std::isfinite(value)) return {};
  if (determinant() == 0) return {};
  const Values& m = values_;
  const double x = center.x(), y = center.y();
  // Row by row: where the x axis, the y axis and the origin of the node go.
  return QTransform(distance * m[0] + x * m[2], distance * m[1] + y * m[2], m[2], distance * m[4] + x * m[6],
                    distance * m[5] + y * m[6], m[6], distance * m[12] + x * m[14],
                    distance * m[13] + y * m[14], distance + m[14]);
}

}  // namespace sarvik
