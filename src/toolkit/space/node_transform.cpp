/*
 * Lets scripts read and replace a node's placement and colors as whole values. Reading goes
 * through inSpace(), which decides whether the node stands in space: if so matrix3D() and
 * projectionCenter() answer, otherwise matrix(). Writing in space goes through placeInSpace(),
 * which remembers the 16 numbers and the center beside the node. setMatrix() forgets them and
 * takes a flat matrix apart into scale, slant, rotation and place.
 */
#include "toolkit/space/node_transform.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "core/weak_table.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/space/matrix.h"
#include "toolkit/space/pose.h"

namespace sarvik {

KV_REGISTER(NodeTransform, Object, "")
    .property("matrix", &NodeTransform::matrix, &NodeTransform::setMatrix)
    .silent()
    .property("matrix3D", &NodeTransform::matrix3D, &NodeTransform::setMatrix3D)
    .silent()
    .property("projectionCenter", &NodeTransform::projectionCenter, &NodeTransform::setProjectionCenter)
    .silent()
    .property("colorTransform", &NodeTransform::colorTransform, &NodeTransform::setColorTransform)
    .silent();

namespace {

constexpr const char* flatParts[] = {"a", "b", "c", "d", "tx", "ty"};
constexpr const char* channelNames[] = {"red", "green", "blue", "alpha"};

struct InSpace {
  Matrix matrix;
  QPointF center;
};

// A node keeps only how its placement looks; this is what that was made of.
WeakTable<InSpace>& givenPlacements() {
  static auto& table = *new WeakTable<InSpace>;
  return table;
}

std::optional<InSpace> inSpace(const Node& node) {
  const QTransform& seen = node.matrix();
  const InSpace* given = givenPlacements().find(&node);
  // The comparison is exact: a remembered placement counts just while the node still looks the way
  // it makes it look, and is passed over after another change. It counts even when that look is
  // affine, so matrix() can be null for a node that seems flat.
  if (given && given->matrix.projection(given->center) == seen) return *given;
  const Pose pose = Pose::of(node);
  // A projection given to the node goes before its pose, so the pose answers only if it accounts
  // for the present look.
  if (!pose.isFlat() && seen == pose.matrix(node)) return InSpace{pose.inSpace(node), Pose::center(node)};
  if (seen.isAffine()) return {};
  // Only the look is known here. The matrix made from it fits the center (0, 0), which is what the
  // empty point stands for.
  return InSpace{Matrix::seenAs(seen), {}};
}

void placeInSpace(Node& node, const InSpace& placement) {
  // Worked out before the node is touched, so that an unusable matrix or center changes nothing.
  const std::optional<QTransform> seen = placement.matrix.projection(placement.center);
  if (!seen) return;
  givenPlacements()[&node] = placement;
  node.setProjection(*seen);
  node.setX(placement.matrix.origin().x());
  node.setY(placement.matrix.origin().y());
}

Name channelMember(size_t channel, const char* kind) {
  return Name(QString(channelNames[channel]) + kind);
}

}  // namespace

Ref<Record> toRecord(const QTransform& matrix) {
  const double values[] = {matrix.m11(), matrix.m12(), matrix.m21(), matrix.m22(), matrix.dx(), matrix.dy()};
  const auto record = make<Record>();
  for (size_t i = 0; i < std::size(values); ++i) record->set(flatParts[i], values[i]);
  return record;
}

std::optional<QTransform> toFlatMatrix(const Object* record) {
  double values[std::size(flatParts)];
  for (size_t i = 0; i < std::size(values); ++i) {
    // Asked inside the loop, so a null record ends at the first part.
    if (!record || !record->hasMember(flatParts[i])) return {};
    values[i] = record->get(flatParts[i]).toNumber();
    if (!std::isfinite(values[i])) return {};
  }
  return QTransform(values[0], values[1], values[2], values[3], values[4], values[5]);
}

void NodeTransform::copyFrom(const NodeTransform& other) {
  const Ref<Node> node = node_.get();
  if (!node || !other.node_) return;
  setColorTransform(other.colorTransform());
  // Space is tried first because matrix() is null for such a node, and setMatrix() ignores null.
  if (const std::optional<InSpace> placement = inSpace(*other.node_)) return placeInSpace(*node, *placement);
  setMatrix(other.matrix());
}

Ref<Record> NodeTransform::matrix() const {
  return node_ && !inSpace(*node_) ? toRecord(node_->matrix()) : nullptr;
}

// Place, rotation and scale read back from it.
void NodeTransform::setMatrix(const Ref<Object>& record) {
  const std::optional<QTransform> flat = toFlatMatrix(record);
  const Ref<Node> node = node_.get();
  if (!node || !flat || !flat->isInvertible()) return;
  // Inverts scale, then slant, then rotation, the order of Pose::inSpace(). With a = 2, b = 0, c =
  // 3, d = 3 the determinant is 6, so the scales are 2 and 6 / 2 = 3 and the slant is 6 / 6 = 1.
  // scaleX is never negative: a mirrored x axis (a = -1, d = 1) comes back as scaleY = -1 and a
  // rotation of 180.
  const double scaleX = std::hypot(flat->m11(), flat->m12()), scaleY = flat->determinant() / scaleX;
  const double slant = (flat->m11() * flat->m21() + flat->m12() * flat->m22()) / flat->determinant();
  // If it stayed and happened to look the same as the new matrix, inSpace() would still report the
  // node as standing in space.
  givenPlacements().remove(node);
  Pose::clear(*node);
  // Smaller slants are taken for rounding and dropped, so that the pose stays equal to Pose() and
  // Pose::matrix() can take its flat path.
  Pose::set(*node, &Pose::slant, std::abs(slant) > 1e-9 ? slant : 0);
  node->setProjection({});
  node->setScaleX(scaleX);
  node->setScaleY(scaleY);
  node->setRotation(std::atan2(flat->m12(), flat->m11()) * 180 / M_PI);
  node->setX(flat->dx());
  node->setY(flat->dy());
}

Ref<List> NodeTransform::matrix3D() const {
  const std::optional<InSpace> placement = node_ ? inSpace(*node_) : std::nullopt;
  return placement ? listOf(placement->matrix.values()) : nullptr;
}

void NodeTransform::setMatrix3D(const Ref<List>& values) {
  const Ref<Node> node = node_.get();
  const std::optional<Matrix> matrix = Matrix::of(values);
  if (!node || !matrix) return;
  const std::optional<InSpace> present = inSpace(*node);
  // A node already in space keeps its center. One that was flat is seen towards its present
  // middle: at (10, 20) and 100 x 40 in size, that is (60, 40).
  placeInSpace(*node, {*matrix, present ? present->center : Pose::center(*node)});
}

Ref<Record> NodeTransform::projectionCenter() const {
  const std::optional<InSpace> placement = node_ ? inSpace(*node_) : std::nullopt;
  if (!placement) return {};
  return Record::of({{"x"_n, placement->center.x()}, {"y"_n, placement->center.y()}});
}

void NodeTransform::setProjectionCenter(const Ref<Object>& point) {
  const Ref<Node> node = node_.get();
  const std::optional<InSpace> placement = node ? inSpace(*node) : std::nullopt;
  if (!placement || !point || !point->hasMember("x"_n) || !point->hasMember("y"_n)) return;
  // The matrix keeps its numbers and only the look changes. A coordinate that is NaN makes
  // projection() give nothing, and the node stays as it was.
  placeInSpace(*node, {placement->matrix, {point->get("x"_n).toNumber(), point->get("y"_n).toNumber()}});
}

Ref<Record> NodeTransform::colorTransform() const {
  const ColorTransform* own = node_ ? node_->colorTransform() : nullptr;
  const ColorTransform colors = own ? *own : ColorTransform();
  const auto record = make<Record>();
  for (size_t channel = 0; channel < std::size(channelNames); ++channel) {
    record->set(channelMember(channel, "Multiplier"), colors.multipliers[channel]);
    record->set(channelMember(channel, "Offset"), colors.offsets[channel]);
  }
  return record;
}

void NodeTransform::setColorTransform(const Ref<Object>& record) {
  const auto take = [&](Name member, double& part) {
    const double value = record && record->hasMember(member) ? record->get(member).toNumber() : part;
    // NaN keeps the part as it is, for clamp would let it through. Other numbers are limited: 300
    // becomes 255.
    if (!std::isnan(value)) part = std::clamp(value, -255.0, 255.0);
  };
  // Starts from a fresh ColorTransform and not from the node's present colors: a record with
  // nothing but redOffset puts the other seven parts back to their defaults.
  ColorTransform colors;
  for (size_t channel = 0; channel < std::size(channelNames); ++channel) {
    take(channelMember(channel, "Multiplier"), colors.multipliers[channel]);
    take(channelMember(channel, "Offset"), colors.offsets[channel]);
  }
  if (node_) node_->setColorTransform(colors);
}

}  // namespace sarvik
