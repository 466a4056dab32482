#include "toolkit/painting/painting.h"

#include "toolkit/painting/node_look.h"
#include "toolkit/painting/picture_cache.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/tree_painter.h"
#include "toolkit/stage.h"

namespace sarvik {

// --- marking ---

// A marked node has marked parents up to the stage, or up to one that is hidden. So a mark travels no further
// than to the first that is marked already, and what changes inside a hidden node wakes nobody.

void Node::damage() {
  if (!stage_ || (damage_ & Own)) return;
  damage_ |= Own;
  damageParents();
}

void Node::damageTree() {
  if (!stage_) return;
  if (!treeArea_.isEmpty()) Painting::instance().left_.push_back(std::exchange(treeArea_, {}));
  damage_ |= Tree;
  damageParents();
}

void Node::damageParents() {
  for (Node* parent = parent_; parent; parent = parent->parent_) {
    if (parent->damage_ & Below) return;
    parent->damage_ |= Below;
  }
  Frames::instance().request();
}

void Painting::setCovered(Node& node, bool covered) {
  node.look().isCovered = covered;
  node.damageTree();
}

// --- finding out what has changed ---

Painting& Painting::instance() {
  static Painting& painting = *new Painting;
  return painting;
}

void Painting::update(const Node& node, const QTransform& parentTransform, const QRect& clip, bool moved) {
  const uint8_t damage = std::exchange(node.damage_, 0);
  if (!damage && !moved) return;
  const bool movedItself = !moved && (damage & Node::Tree);
  moved |= movedItself;
  const bool isMask = node.look_ && node.look_->masked;
  if (isMask || (node.look_ && node.look_->isCovered) || !node.visible_ || node.alpha_ == 0) {
    forgetAreas(node);
    if (!isMask) node.damage_ = Node::Below;
    return;
  }

  const QTransform transform = node.matrix() * parentTransform;
  if (moved || (damage & Node::Own)) {
    const int margin = node.drawing_ ? node.drawing_->screenMargin(transform) : 0;
    const QRect own =
        pixelsAround(transform.mapRect(node.drawnBounds())).adjusted(-margin, -margin, margin, margin);
    const QRect old = std::exchange(node.ownArea_, own);
    if (!moved) {
      area_.add(old & clip);
      area_.add(node.ownArea_ & clip);
    }
  }
  if (!node.look_ || !node.look_->flattens()) {
    node.treeArea_ = updateContent(node, transform, clip, moved);
    if (movedItself) area_.add(node.treeArea_);
    return;
  }

  // A picture of the whole: it changes as a whole.
  PictureCache::drop(&node);
  const int reach = node.look_->reach(transform);
  const QRect old = node.treeArea_;
  const QRect inner = updateContent(node, transform, clip.adjusted(-reach, -reach, reach, reach), moved);
  node.treeArea_ = inner.isEmpty() ? QRect() : inner.adjusted(-reach, -reach, reach, reach) & clip;
  area_.add(old);
  area_.add(node.treeArea_);
}

// Else what moves inside a hidden node would have the place painted where it was last seen.
void Painting::forgetAreas(const Node& node) {
  node.ownArea_ = node.treeArea_ = {};
  const Node::Children& children = node.children();
  for (const auto* list : {&children.behind, &children.content, &children.above})
    for (const Ref<Node>& child : *list)
      if (!child->treeArea_.isEmpty()) forgetAreas(*child);
}

// A mask is not painted itself, and may stand where nothing is: whom it masks changes with it.
void Painting::updateMasks() {
  std::erase_if(masked_, [](const WeakRef<Node>& node) { return !node || !node->mask(); });
  for (const WeakRef<Node>& masked : masked_) {
    const Node& mask = *masked->mask();
    const QTransform place = mask.toStage() * masked->toStage().inverted();
    if (mask.damage_ == 0 && place == masked->look_->maskPlace) continue;
    masked->look_->maskPlace = place;
    masked->damageTree();
    mask.damage_ = 0;
    updateContent(mask, {}, {}, false);  // takes the marks off, so that the next change comes up here again
  }
}

QRect Painting::updateContent(const Node& node, const QTransform& transform, const QRect& clip, bool moved) {
  QRect tree = node.ownArea_ & clip;
  const Node::Children& children = node.children();
  auto updateAll = [&](const auto& list, const QTransform& transform, const QRect& clip) {
    for (const Ref<Node>& child : list) {
      update(*child, transform, clip, moved);
      tree |= child->treeArea_;
    }
  };
  updateAll(children.behind, transform, clip);
  if (!children.content.empty()) {
    const std::optional<QRectF> inner = node.childrenClip();
    updateAll(children.content, node.childrenToOwn() * transform,
              inner ? clip & clipPixels(transform, *inner) : clip);
  }
  updateAll(children.above, transform, clip);
  return tree;
}

// --- painting it ---

QRegion Painting::paint(QImage& surface, double devicePixelRatio, bool everything) {
  Stage& stage = Stage::instance();
  if (surface.size() != surfaceSize_ || devicePixelRatio != ratio_) {
    everything = true;
    surfaceSize_ = surface.size();
    ratio_ = devicePixelRatio;
    area_ = DamagedArea(surfaceSize_);
    stage.damageTree();
  }
  updateMasks();
  update(stage, QTransform::fromScale(ratio_, ratio_), surface.rect(), false);
  for (const QRect& rect : std::exchange(left_, {})) area_.add(rect);
  if (everything) area_.addAll();
  if (area_.isEmpty()) return {};

  area_.settle();
  TreePainter painter(surface, &area_);
  painter.clear(Qt::white);
  painter.paint(stage, {QTransform::fromScale(ratio_, ratio_), surface.rect()});
  const QRegion painted = area_.region(ratio_);
  area_.clear();
  return painted;
}

}  // namespace sarvik
