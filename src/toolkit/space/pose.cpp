/*
 * Keeps the slant, depth and tilts of nodes in a table beside them and combines these with the
 * node's own place, rotation and scale. A change through set() has the node take up its matrix
 * again, unless a projection from elsewhere covers the pose. A node without an entry reads as
 * Pose(), which is flat.
 */
#include "toolkit/space/pose.h"

#include "core/weak_table.h"
#include "toolkit/node.h"

namespace sarvik {

static WeakTable<Pose>& poses() {
  static auto& table = *new WeakTable<Pose>;
  return table;
}

Pose Pose::of(const Node& node) {
  const Pose* pose = poses().find(&node);
  return pose ? *pose : Pose();
}

void Pose::set(Node& node, double Pose::*part, double value) {
  if (!std::isfinite(value)) value = 0;
  const Pose old = of(node);
  if (old.*part == value) return;
  // Must be asked before the change, while the old pose still accounts for the matrix. A projected
  // node keeps its projection and only stores the value.
  const bool isProjected = node.matrix() != old.matrix(node);
  poses()[&node].*part = value;
  if (!isProjected) node.setProjection({});  // has the node ask again
  node.dispatch("poseChanged"_n);
}

void Pose::clear(Node& node) {
  set(node, &Pose::z, 0);
  set(node, &Pose::rotationX, 0);
  set(node, &Pose::rotationY, 0);
  set(node, &Pose::slant, 0);
}

QPointF Pose::center(const Node& node) {
  return {node.Node::x() + node.width() / 2, node.Node::y() + node.height() / 2};
}

Matrix Pose::inSpace(const Node& node) const {
  return Matrix()
      .scale(node.scaleX(), node.scaleY(), 1)
      .slant(slant)
      .rotate(rotationX, Matrix::Axis::X)
      .rotate(rotationY, Matrix::Axis::Y)
      .rotate(node.rotation(), Matrix::Axis::Z)
      .translate(node.Node::x(), node.Node::y(), z);
}

QTransform Pose::matrix(const Node& node) const {
  // A pose that cannot be projected, as with a scale of 0, falls through to the flat matrix, which
  // leaves the pose out.
  if (*this != Pose())
    if (const auto seen = inSpace(node).projection(center(node))) return *seen;
  QTransform flat = QTransform::fromTranslate(node.Node::x(), node.Node::y());
  if (node.rotation() != 0) flat.rotate(node.rotation());
  if (node.scaleX() != 1 || node.scaleY() != 1) flat.scale(node.scaleX(), node.scaleY());
  return flat;
}

}  // namespace sarvik
