/*
 * Finds nodes at a point by walking down the tree and mapping the point into the coordinates of
 * each node on the way. One walk goes from front to back and stops at the first node that may take
 * the pointer; the other collects everything that draws there, whatever its mouse settings.
 */
#include "toolkit/container.h"
#include "toolkit/input/pointer.h"

namespace sarvik {

namespace {

using NodeList = std::vector<Ref<Node>>;

Node* hit(const Node& node, QPointF point, WantsArea wantsArea);

Node* hitAny(const NodeList& nodes, QPointF point, WantsArea wantsArea) {
  // Later nodes lie in front, so the search runs backwards.
  for (auto node = nodes.rbegin(); node != nodes.rend(); ++node) {
    if (!(*node)->visible()) continue;
    bool invertible = false;
    const QTransform inverse = (*node)->matrix().inverted(&invertible);
    // A node scaled to nothing covers no point and has no way back into its coordinates.
    if (!invertible) continue;
    if (Node* found = hit(**node, inverse.map(point), wantsArea)) return found;
  }
  return nullptr;
}

// A node that is deaf itself still lets its children hear; one whose children are deaf is hit in their place.
Node* hit(const Node& node, QPointF point, WantsArea wantsArea) {
  if (const Node* mask = node.mask(); mask && !mask->bounds(&node).contains(point)) return nullptr;
  const Node::Children& children = node.children();
  Node* found = hitAny(children.above, point, wantsArea);
  if (!found && !children.content.empty()) {
    auto* container = dynamic_cast<const Container*>(&node);
    // The clip holds for the content only; children above and behind are tried even outside it.
    if (!container || !container->clipContent() || container->contentClip().contains(point))
      found = hitAny(children.content, node.childrenToOwn().inverted().map(point), wantsArea);
  }
  if (!found) found = hitAny(children.behind, point, wantsArea);
  // With deaf children the hit falls to this node; if it is deaf too, the point goes on to
  // whatever lies behind it.
  if (found && node.mouseChildren()) return found;
  if (!node.mouseEnabled()) return nullptr;
  // Lets a node be hit anywhere in its own rectangle, even where it draws nothing, if the caller
  // wants that.
  const bool isInArea = wantsArea && QRectF(QPointF(), node.ownSize()).contains(point) && wantsArea(node);
  return found || isInArea || node.containsPoint(point) ? const_cast<Node*>(&node) : nullptr;
}

void gatherUnder(const Node& node, QPointF point, std::vector<Node*>& found);

void gatherUnder(const NodeList& nodes, QPointF point, std::vector<Node*>& found) {
  for (const Ref<Node>& node : nodes) {
    bool invertible = false;
    const QTransform inverse = node->matrix().inverted(&invertible);
    if (node->visible() && invertible) gatherUnder(*node, inverse.map(point), found);
  }
}

void gatherUnder(const Node& node, QPointF point, std::vector<Node*>& found) {
  // A parent is listed before its children, and those in the order behind, content, above.
  if (node.containsPoint(point)) found.push_back(const_cast<Node*>(&node));
  const Node::Children& children = node.children();
  gatherUnder(children.behind, point, found);
  if (!children.content.empty())
    if (const std::optional<QRectF> clip = node.childrenClip(); !clip || clip->contains(point))
      gatherUnder(children.content, node.childrenToOwn().inverted().map(point), found);
  gatherUnder(children.above, point, found);
}

}  // namespace

std::vector<Node*> Node::objectsUnder(QPointF stagePoint) const {
  std::vector<Node*> found;
  gatherUnder(*this, globalToLocal(stagePoint), found);
  return found;
}

Node* hitTest(const Node& root, QPointF stagePoint, WantsArea wantsArea) {
  return hit(root, root.globalToLocal(stagePoint), wantsArea);
}

}  // namespace sarvik
