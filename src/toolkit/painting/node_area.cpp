/*
 * Measures what a node and its visible descendants draw, by uniting their rectangles in the
 * coordinates asked for, and sizes shapes by scaling them.
 */
#include "toolkit/component.h"

namespace sarvik {

namespace {

QTransform childTransform(const Node& parent, const Node& child, const QTransform& parentTransform) {
  const QTransform inParent = child.isChrome() ? child.matrix() : child.matrix() * parent.childrenToOwn();
  return inParent * parentTransform;
}

void addBounds(const Node& node, const QTransform& transform, QRectF& bounds) {
  if (const QRectF own = node.drawnBounds(); !own.isNull()) bounds |= transform.mapRect(own);
  const Node::Children& children = node.children();
  for (const auto* list : {&children.behind, &children.content, &children.above})
    for (const Ref<Node>& child : *list)
      if (child->visible()) addBounds(*child, childTransform(node, *child, transform), bounds);
}

}  // namespace

QRectF Node::drawnBounds() const {
  return drawing_ ? drawing_->bounds() : QRectF();
}

QRectF Node::bounds(const Node* space) const {
  QTransform transform;
  // Without a space the result is in stage coordinates; for the node itself the transform stays
  // the identity.
  if (space != this) transform = toStage() * (space ? space->toStage().inverted() : QTransform());
  QRectF bounds;
  addBounds(*this, transform, bounds);
  return bounds;
}

bool Node::containsPoint(QPointF local) const {
  return drawing_ && drawing_->contains(local);
}

// The drawn width is taken before scaling, so the result does not depend on the present scale: 50
// drawn and 100 wanted give 2. With nothing drawn, the scale is left alone.
void Shape::setWidth(double width) {
  if (const double drawn = drawnBounds().width(); drawn > 0 && std::isfinite(width)) setScaleX(width / drawn);
}
void Shape::setHeight(double height) {
  if (const double drawn = drawnBounds().height(); drawn > 0 && std::isfinite(height))
    setScaleY(height / drawn);
}

}  // namespace sarvik
