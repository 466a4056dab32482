/*
 * Writes a tree of nodes onto a page as shapes, and makes a picture only of a node whose filters,
 * mask, colours or perspective ask for one. The work goes round in a circle: a node's content is
 * drawn, its lists of children are placed one by one, and each child starts over. The painter's
 * transform and opacity carry the state downwards and are put back afterwards, while `view` stays
 * in page coordinates throughout.
 */
#include "core/error.h"
#include "toolkit/filters/shadow_filter.h"
#include "toolkit/painting/node_look.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/tree_painter.h"
#include "toolkit/painting/within_view.h"

namespace sarvik {

// What the filters lay behind a picture, if they leave the picture itself as it is.
static std::optional<Shadow> shadowBehind(const std::vector<Ref<Filter>>& filters) {
  const auto* filter = filters.size() == 1 ? dynamic_cast<const ShadowFilter*>(filters[0].get()) : nullptr;
  if (!filter) return {};
  Shadow shadow = filter->shadow();
  if (shadow.inner || shadow.knockout || shadow.hideObject) return {};
  // The picture is to hold the shadow alone, since the caller then draws the object over it as
  // shapes.
  shadow.hideObject = true;
  return shadow;
}

void TreePainter::paintOnPage(QPainter& painter, const Node& node, const QRectF& view) {
  const Node::Look* look = node.look_.get();
  const QTransform transform = painter.transform();
  const bool isFiltered =
      look && (look->mask || !look->filters.empty() || !look->colorTransform.isIdentity());
  if (!isFiltered && transform.isAffine()) return paintContentOnPage(painter, node, view);

  const QTransform toDots = QTransform::fromScale(dotsOfAPoint, dotsOfAPoint), ownToDots = transform * toDots;
  const int reach = look ? look->reach(ownToDots) : 0;
  // The view is widened first because a node beyond it may still cast its shadow inside; the
  // second widening gives the effect its room. With a reach of 10 and a view that ends at 300
  // dots, a node from 305 to 400 is cut to 305 to 310, then grown to 295 to 320.
  const QRect rect = grown(
      pixelsAround(ownToDots.mapRect(node.bounds(&node))) & grown(pixelsAround(toDots.mapRect(view)), reach),
      reach);
  if (rect.isEmpty()) return;
  // Of a card with a shadow only the shadow needs pixels, unless it would show through.
  const bool isPlain = look && !look->mask && look->colorTransform.isIdentity() && transform.isAffine() &&
                       painter.opacity() == 1;
  const std::optional<Shadow> shadow = isPlain ? shadowBehind(look->filters) : std::nullopt;
  QImage picture = shadow ? renderContent(node, ownToDots, rect) : render(node, ownToDots, rect);
  if (shadow && !picture.isNull()) shadow->apply(picture, look->filterScale(ownToDots));
  painter.setTransform(toDots.inverted());
  painter.drawImage(rect.topLeft(), picture);
  painter.setTransform(transform);
  if (shadow) paintContentOnPage(painter, node, view);
}

void TreePainter::paintContentOnPage(QPainter& painter, const Node& node, const QRectF& view) {
  const QTransform transform = painter.transform();
  // The margin keeps flat things: bounds of 100 by 0 would intersect nothing, but count as 102 by
  // 2. The children are visited even when this test fails.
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
    // `transform` was taken before childrenToOwn() joined the painter, so it still leads from the
    // node's own coordinates, in which the clip counts, to the page.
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
