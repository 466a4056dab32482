/*
 * Builds 4 x 4 placements step by step and works out how a flat rectangle placed so is seen in
 * perspective. The step methods multiply through then() and return the same matrix, so a chain of
 * calls reads in the order it takes effect. seenAs() and ofCorners() go the other way, from a look
 * to a matrix that projection() turns into that look again. Numbers are not checked when a matrix
 * is made; projection() gives nothing for those that isUsable() refuses.
 */
#include "toolkit/space/matrix.h"

#include <QMatrix4x4>
#include <cmath>

#include "core/list.h"

namespace sarvik {

Matrix& Matrix::then(const Values& step) {
  Values result{};
  // The step stands on the left: a move to x = 10, then a scale by 2, gives x = 20. values_ is
  // read until the last sum, so the product needs its own array.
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

Matrix& Matrix::slant(double amount) {
  return then({1, 0, 0, 0, amount, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1});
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

bool Matrix::isUsable() const {
  // Finiteness is asked first, since a determinant of NaN would pass as not 0.
  return std::ranges::all_of(values_, [](double value) { return std::isfinite(value); }) &&
         determinant() != 0;
}

std::optional<Matrix> Matrix::of(const List* list) {
  Values values;
  if (!list || list->size() != values.size()) return {};
  for (size_t i = 0; i < values.size(); ++i) values[i] = (*list)[i].toNumber();
  return Matrix(values);
}

Matrix Matrix::seenAs(const QTransform& seen) {
  // Undoes projection() for the center (0, 0): an m33 of 1.2 becomes a depth of 500 * 0.2 = 100,
  // and 1 + 100 / 500 is 1.2 again.
  return Matrix({seen.m11(), seen.m12(), distance * seen.m13(), 0,  //
                 seen.m21(), seen.m22(), distance * seen.m23(), 0,  //
                 0, 0, 1, 0,                                        //
                 seen.m31(), seen.m32(), distance * (seen.m33() - 1), 1});
}

Matrix Matrix::ofCorners(QPointF topLeft, QPointF topRight, QPointF bottomLeft, QPointF bottomRight,
                         QSizeF size) {
  const auto cross = [](QPointF a, QPointF b) { return a.x() * b.y() - b.x() * a.y(); };
  const QPointF skew = topLeft - topRight + bottomRight - bottomLeft;
  const QPointF right = topRight - bottomRight, bottom = bottomLeft - bottomRight;
  // Both are 0 for a parallelogram, whose skew is 0. If the three corners other than topLeft lie
  // on one line, the division gives no finite number and projection() refuses the matrix.
  const double g = cross(skew, bottom) / cross(right, bottom), k = cross(right, skew) / cross(right, bottom);
  // The share topLeft * g is left out because projection() adds it, as long as its center is
  // topLeft.
  const QPointF across = (topRight - topLeft) * ((1 + g) / size.width());
  const QPointF down = (bottomLeft - topLeft) * ((1 + k) / size.height());
  return Matrix({across.x(), across.y(), distance * g / size.width(), 0,  //
                 down.x(), down.y(), distance * k / size.height(), 0,     //
                 0, 0, 1, 0,                                              //
                 topLeft.x(), topLeft.y(), 0, 1});
}

// Divided by the distance, what lies flat in the plane is an affine transform, which paints faster and
// sharper.
std::optional<QTransform> Matrix::projection(QPointF center) const {
  if (!isUsable() || !std::isfinite(center.x() + center.y())) return {};
  const Values& m = values_;
  // What lies z deep is drawn towards the center by 500 / (500 + z), so at a depth of 500 it looks
  // half as far from it. The third column is not read, as points of the node itself have z = 0.
  const double x = center.x() / distance, y = center.y() / distance;
  // Row by row: where the x axis, the y axis and the origin of the node go.
  return QTransform(m[0] + x * m[2], m[1] + y * m[2], m[2] / distance,  //
                    m[4] + x * m[6], m[5] + y * m[6], m[6] / distance,  //
                    m[12] + x * m[14], m[13] + y * m[14], 1 + m[14] / distance);
}

}  // namespace sarvik
