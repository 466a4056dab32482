#include "core/error.h"
#include "toolkit/painting/node_look.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/tree_painter.h"
#include "toolkit/painting/within_view.h"

namespace sarvik {

void TreePainter::paintOnPage(QPainter& painter, const Node& node, const QRectF& view) {
  const Node::Look* look = node.look_.get();
  const QTransform transform = painter.transform();
  const bool isFiltered =
      look && (look->mask || !look->filters.empty() || !look->colorTransform.isIdentity());
  if (!isFiltered && transform.isAffine()) return paintContentOnPage(painter, node, view);

  const QTransform toDots = QTransform::fromScale(dotsOfAPoint, dotsOfAPoint), ownToDots = transform * toDots;
  const int reach = look ? look->reach(ownToDots) : 0;
  const QRect rect = grown(
      pixelsAround(ownToDots.mapRect(node.bounds(&node))) & grown(pixelsAround(toDots.mapRect(view)), reach),
      reach);
  if (rect.isEmpty()) return;
  painter.setTransform(toDots.inverted());
  painter.drawImage(rect.topLeft(), render(node, ownToDots, rect));
  painter.setTransform(transform);
}

void TreePainter::paintContentOnPage(QPainter& painter, const Node& node, const QRectF& view) {
  const QTransform transform = painter.transform();
  if (view.intersects(transform.mapRect(node.drawnBounds()).adjusted(-1, -1, 1, 1))) {
    if (node.drawing_) node.drawing_->paint(painter);
    guard(&node, [&] { node.paint(painter); });
  }
  const Node::Children& children = node.children();
  paintAllOnPage(painter, children.behind, view);
  if (!children.content.empty()) {
    const std::optional<QRectF> clip = node.childrenClip();
    painter.save();
    if (clip) painter.setClipRect(*clip, Qt::IntersectClip);
    painter.setTransform(node.childrenToOwn(), true);
    paintAllOnPage(painter, children.content, clip ? view & transform.mapRect(*clip) : view);
    painter.restore();
  }
  paintAllOnPage(painter, children.above, view);
}

void TreePainter::paintAllOnPage(QPainter& painter, const std::vector<Ref<Node>>& nodes, const QRectF& view) {
  if (nodes.empty() || view.isEmpty()) return;
  const QTransform parent = painter.transform();
  const double opacity = painter.opacity();
  for (const Ref<Node>& node : nodes) {
    const bool standsAside = node->look_ && (node->look_->masked || node->look_->isCovered);
    const QTransform own = node->matrix() * parent;
    if (!node->visible_ || node->alpha_ == 0 || standsAside || !isPaintable(own)) continue;
    painter.setTransform(own);
    painter.setOpacity(opacity * node->alpha_);
    paintOnPage(painter, *node, view);
  }
  painter.setTransform(parent);
  painter.setOpacity(opacity);
}

}  // namespace sarvik
