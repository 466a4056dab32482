#include "toolkit/tree_painter.h"

#include "toolkit/component.h"
#include "toolkit/damaged_area.h"
#include "toolkit/node_look.h"
#include "toolkit/pixels.h"

namespace sarvik {

void addClip(TreePainter::Place& place, const QRectF& clip) {
  const QRectF mapped = place.transform.mapRect(clip);
  if (place.transform.type() <= QTransform::TxScale) {
    const QPoint topLeft = mapped.topLeft().toPoint(), bottomRight = mapped.bottomRight().toPoint();
    place.clip &= QRect(topLeft, bottomRight - QPoint(1, 1));
    return;
  }
  QPainterPath outline;
  outline.addRect(clip);
  outline = place.transform.map(outline);
  place.turnedClip = place.turnedClip.isEmpty() ? outline : place.turnedClip.intersected(outline);
  place.clip &= pixelsAround(mapped);
}

TreePainter::TreePainter(QImage& surface, const DamagedArea* area)
    : painter_(&surface), surface_(surface.rect()), area_(area) {
  painter_.setRenderHint(QPainter::Antialiasing);
}

void TreePainter::clear(const QColor& color) {
  painter_.setCompositionMode(QPainter::CompositionMode_Source);
  area_->eachAt(surface_, [&](const QRect& part) { painter_.fillRect(part, color); });
  painter_.setCompositionMode(QPainter::CompositionMode_SourceOver);
}

void TreePainter::paint(const Node& node, const Place& parent) {
  if (!node.visible_ || node.alpha_ == 0 || (area_ && !area_->touches(node.treeArea_))) return;
  if (node.look_ && node.look_->masked) return;
  Place own = parent;
  own.transform = node.matrix() * parent.transform;
  own.opacity *= node.alpha_;
  if (node.look_ && node.look_->flattens())
    paintFlattened(node, own);
  else
    paintContent(node, own);
}

void TreePainter::paintContent(const Node& node, const Place& own) {
  paintOwn(node, own);
  const Node::Children& children = node.children();
  for (const Ref<Node>& child : children.behind) paint(*child, own);
  if (!children.content.empty()) {
    Place content = own;
    if (const std::optional<QRectF> clip = node.childrenClip()) addClip(content, *clip);
    content.transform = node.childrenToOwn() * own.transform;
    if (!content.clip.isEmpty())
      for (const Ref<Node>& child : children.content) paint(*child, content);
  }
  for (const Ref<Node>& child : children.above) paint(*child, own);
}

void TreePainter::paintOwn(const Node& node, const Place& own) {
  auto paintWithin = [&](const QRect& limit) {
    limitTo(limit, own);
    painter_.setTransform(own.transform);
    painter_.setOpacity(own.opacity);
    if (node.drawing_) area_ ? node.drawing_->paintKept(painter_) : node.drawing_->paint(painter_);
    node.paint(painter_);
  };
  if (!area_) return paintWithin(own.clip);
  area_->eachAt(node.ownArea_ & own.clip,
                [&](const QRect& part) { paintWithin(part == node.ownArea_ ? surface_ : part); });
}

void TreePainter::limitTo(const QRect& rect, const Place& place) {
  const bool isTurned = !place.turnedClip.isEmpty();
  if (rect == limit_ && !isTurned && !limitIsTurned_) return;
  painter_.resetTransform();
  painter_.setClipRect(rect);
  if (isTurned) painter_.setClipPath(place.turnedClip, Qt::IntersectClip);
  limit_ = rect;
  limitIsTurned_ = isTurned;
}

void TreePainter::paintFlattened(const Node& node, const Place& own) {
  paintContent(node, own);
}

}  // namespace sarvik
