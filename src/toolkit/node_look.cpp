/*
 * Keeps the rarer parts of a look in a Look that is made when one is first set; until then the
 * getters answer with defaults. It also builds the cached matrix.
 */
#include "toolkit/node_look.h"

#include "toolkit/component.h"

namespace sarvik {

Node::Node() = default;
Node::~Node() = default;

Node::Look& Node::look() {
  if (!look_) look_ = std::make_unique<Look>();
  return *look_;
}

const QString& Node::blendMode() const {
  static const QString normal = QStringLiteral("normal");
  return look_ ? look_->blendMode : normal;
}

void Node::setBlendMode(const QString& mode) {
  // Compared first, so that setting "normal" on a plain node makes no Look.
  if (mode != blendMode()) assign(look().blendMode, mode, "blendMode"_n, [this] { damageTree(); });
}

const std::vector<Ref<Filter>>& Node::filters() const {
  static const std::vector<Ref<Filter>> none;
  return look_ ? look_->filters : none;
}

void Node::setFilters(std::vector<Ref<Filter>> filters) {
  // Damaged before and after, because the old and the new filters may reach differently far.
  damageTree();
  look().filters = std::move(filters);
  damageTree();
}

Node* Node::mask() const {
  return look_ ? look_->mask.get() : nullptr;
}

void Node::setMask(Node* mask) {
  // contains() is true for the node itself, so it cannot be its own mask; null takes the mask off.
  if (mask == this->mask() || (mask && (contains(mask) || mask->contains(this)))) return;
  look().mask = mask;
  damageTree();
}

const ColorTransform* Node::colorTransform() const {
  return look_ && !look_->colorTransform.isIdentity() ? &look_->colorTransform : nullptr;
}

void Node::setColorTransform(const ColorTransform& transform) {
  look().colorTransform = transform;
  damageTree();
}

void Node::setProjection(const QTransform& projection) {
  look().projection = projection;
  matrixIsCurrent_ = false;
  damageTree();
}

const QTransform& Node::matrix() const {
  if (matrixIsCurrent_) return matrix_;
  matrixIsCurrent_ = true;
  if (look_ && !look_->projection.isIdentity()) return matrix_ = look_->projection;
  // Points are scaled first, then turned, then moved: (10, 0) at scale 2, rotation 90 and x 100
  // goes to (20, 0), (0, 20) and (100, 20).
  matrix_ = QTransform::fromTranslate(x_, y_);
  if (rotation_ != 0) matrix_.rotate(rotation_);
  if (scaleX_ != 1 || scaleY_ != 1) matrix_.scale(scaleX_, scaleY_);
  return matrix_;
}

}  // namespace sarvik
