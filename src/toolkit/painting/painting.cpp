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
  Painting::instance().tellMasked(*this);
  if (!stage_ || (damage_ & Own)) return;
  damage_ |= Own;
  damageParents();
}

void Node::damageTree() {
  Painting& painting = Painting::instance();
  painting.tellMasked(*this);
  if (!painting.masked_.empty()) Frames::instance().request();  // it may carry a mask along
  if (!stage_) return;
  if (!treeArea_.isEmpty()) painting.leave(*this);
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

// A mask need not be on the display, where marks travel: whom it masks changes with all that is in it.
void Painting::tellMasked(const Node& changed) {
  if (masked_.empty()) return;
  for (const Node* node = &changed; node; node = node->parent_) {
    Node::Look* look = node->look_.get();
    if (!look || !look->masked || std::exchange(look->isAtWork, true)) continue;
    look->masked->damageTree();
    look->isAtWork = false;
  }
}

void Painting::leave(const Node& node) {
  int reach = 0;
  for (const Node* parent = node.parent_; parent; parent = parent->parent_)
    if (parent->look_) reach += parent->look_->paintedReach;
  left_.push_back(grown(std::exchange(node.treeArea_, {}), reach));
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
  if (node.look_) node.look_->paintedReach = node.look_->flattens() ? node.look_->reach(transform) : 0;
  if (node.look_ && node.look_->flattens()) {
    updateFlattened(node, transform, clip, moved, damage & Node::Own);
  } else {
    if (moved || (damage & Node::Own)) updateOwn(node, transform, clip, moved);
    node.treeArea_ = updateContent(node, transform, clip, moved);
  }
  if (movedItself) repaint(node.treeArea_);
}

void Painting::updateOwn(const Node& node, const QTransform& transform, const QRect& clip, bool moved) {
  const int margin = node.drawing_ ? node.drawing_->screenMargin(transform) : 0;
  const QRect own =
      pixelsAround(transform.mapRect(node.drawnBounds())).adjusted(-margin, -margin, margin, margin);
  const QRect old = std::exchange(node.ownArea_, own);
  if (moved) return;
  repaint(old & clip);
  repaint(own & clip);
}

// What changes under filters shows as far around as they reach.
void Painting::updateFlattened(const Node& node, const QTransform& transform, const QRect& clip, bool moved,
                               bool drawn) {
  PictureCache::drop(&node);
  const int reach = node.look_->paintedReach;
  spread_ += reach;
  if (moved || drawn) updateOwn(node, transform, grown(clip, reach), moved);
  const QRect inner = updateContent(node, transform, grown(clip, reach), moved);
  spread_ -= reach;
  const QRect old = std::exchange(node.treeArea_, grown(inner, reach) & clip);
  if (moved) return;
  for (const QRect& rect : QRegion(old) ^ QRegion(node.treeArea_)) repaint(rect);  // a filter may fill it all
}

void Painting::repaint(const QRect& rect) {
  area_.add(grown(rect, spread_));
}

// Else what moves inside a hidden node would have the place painted where it was last seen.
void Painting::forgetAreas(const Node& node) {
  node.ownArea_ = node.treeArea_ = {};
  const Node::Children& children = node.children();
  for (const auto* list : {&children.behind, &children.content, &children.above})
    for (const Ref<Node>& child : *list)
      if (!child->treeArea_.isEmpty()) forgetAreas(*child);
}

// A mask also moves with its parents, and so does whom it masks.
void Painting::updateMasks() {
  std::erase_if(masked_, [](const WeakRef<Node>& node) { return !node || !node->mask(); });
  for (const WeakRef<Node>& masked : masked_) {
    const QTransform place = masked->mask()->toStage() * masked->toStage().inverted();
    if (std::exchange(masked->look_->maskPlace, place) != place) masked->damageTree();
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
    const QRect room = inner ? clip & clipPixels(transform, *inner) : clip;
    if (!room.isEmpty()) {
      updateAll(children.content, node.childrenToOwn() * transform, room);
    } else if (moved) {  // as good as hidden: its marks stay until a move shows it again
      for (const Ref<Node>& child : children.content) forgetAreas(*child);
    }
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
