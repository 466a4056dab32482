/*
 * Keeps the rarer settings of a node in a separate object, which is made when one is first set;
 * until then the getters answer with defaults. Setters mark the tree as damaged so that it is
 * painted anew. Masking ties two nodes to each other, so it is begun and ended on both sides
 * together. The end turns a transform into the scale and reach of the filters.
 */
#include "toolkit/painting/node_look.h"

#include "core/list_of.h"
#include "toolkit/component.h"
#include "toolkit/lengths.h"
#include "toolkit/painting/painting.h"
#include "toolkit/painting/picture_cache.h"
#include "toolkit/space/pose.h"

namespace sarvik {

Node::Node() = default;
Node::~Node() {
  if (!look_) return;
  endMasking();
  PictureCache::drop(this);
}

Node::Look& Node::look() {
  if (!look_) look_ = std::make_unique<Look>();
  return *look_;
}

const QString& Node::blendMode() const {
  static const QString normal = QStringLiteral("normal");
  return look_ ? look_->blendMode : normal;
}

// Comparing through the getter first means that setting the default on a plain node creates no
// look.
void Node::setBlendMode(const QString& mode) {
  if (mode != blendMode()) assign(look().blendMode, mode, "blendMode"_n, [this] { damageTree(); });
}

const std::vector<Ref<Filter>>& Node::filters() const {
  static const std::vector<Ref<Filter>> none;
  return look_ ? look_->filters : none;
}

void Node::setFilters(std::vector<Ref<Filter>> filters) {
  if (filters.empty() && this->filters().empty()) return;
  look().filters = std::move(filters);
  damageTree();
}

Ref<List> Node::filterList() const {
  return listOf(filters());
}

// A missing list clears the filters, and entries of other types are skipped.
void Node::setFilterList(const Ref<List>& list) {
  std::vector<Ref<Filter>> filters;
  for (size_t i = 0; list && i < list->size(); ++i)
    if (auto* filter = (*list)[i].as<Filter>()) filters.emplace_back(filter);
  setFilters(std::move(filters));
}

Node* Node::mask() const {
  return look_ ? look_->mask.get() : nullptr;
}

void Node::setMask(Node* mask) {
  const Ref<Node> old = this->mask();
  // A node can mask neither its ancestors nor its descendants.
  if (mask == old || (mask && (contains(mask) || mask->contains(this)))) return;
  endMasking();
  if (mask) {
    mask->endMasking();
    look().mask = mask;
    mask->look().masked = this;
    mask->damageTree();
    auto& masked = Painting::instance().masked_;
    // Removes an earlier entry of this node too, so that it is not listed twice.
    std::erase_if(masked, [this](const WeakRef<Node>& node) { return !node || node == this; });
    masked.emplace_back(this);
  }
  damageTree();
  announce("mask"_n, old, mask);
}

// Both partners are shown as they are again.
void Node::endMasking() {
  if (!look_) return;
  for (Node* partner : {look_->mask.get(), look_->masked.get()}) {
    if (!partner) continue;
    partner->look_->mask = partner->look_->masked = nullptr;
    partner->damageTree();
  }
  look_->mask = look_->masked = nullptr;
}

bool Node::cacheAsBitmap() const {
  return look_ && look_->cacheAsBitmap;
}

void Node::setCacheAsBitmap(bool cached) {
  if (cached != cacheAsBitmap())
    assign(look().cacheAsBitmap, cached, "cacheAsBitmap"_n, [this] { damageTree(); });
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

// Worked out on demand and kept until the flag is cleared. A projection other than the identity
// replaces the pose altogether.
const QTransform& Node::matrix() const {
  if (matrixIsCurrent_) return matrix_;
  matrixIsCurrent_ = true;
  if (look_ && !look_->projection.isIdentity()) return matrix_ = look_->projection;
  return matrix_ = (look_ ? Pose::of(*this) : Pose()).matrix(*this);
}

static double reachOf(const std::vector<Ref<Filter>>& filters) {
  double reach = 0;
  for (const Ref<Filter>& filter : filters) reach += filter->reach();
  return reach;
}

// Filters reaching 10 at a scale of 50 would spread 500 pixels, so the scale is cut to 400 / 10 =
// 40. Without any reach the test fails, and nothing is divided by zero.
double Node::Look::filterScale(const QTransform& transform) const {
  constexpr double farthest = 400, largest = 100;
  const double scale = lengthOrZero(std::sqrt(std::abs(transform.determinant())), largest);
  const double reach = reachOf(filters);
  return reach * scale > farthest ? farthest / reach : scale;
}

int Node::Look::reach(const QTransform& transform) const {
  return int(std::ceil(reachOf(filters) * filterScale(transform))) + 1;
}

}  // namespace sarvik
