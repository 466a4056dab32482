#include "toolkit/container.h"
#include "toolkit/input/pointer.h"

namespace sarvik {

namespace {

using NodeList = std::vector<Ref<Node>>;

Node* hit(const Node& node, QPointF point);

Node* hitAny(const NodeList& nodes, QPointF point) {
  for (auto node = nodes.rbegin(); node != nodes.rend(); ++node) {
    if (!(*node)->visible()) continue;
    bool invertible = false;
    const QTransform inverse = (*node)->matrix().inverted(&invertible);
    if (!invertible) continue;
    if (Node* found = hit(**node, inverse.map(point))) return found;
  }
  return nullptr;
}

// A node that is deaf itself still lets its children hear; one whose children are deaf is hit in their place.
Node* hit(const Node& node, QPointF point) {
  if (const Node* mask = node.mask(); mask && !mask->bounds(&node).contains(point)) return nullptr;
  const Node::Children& children = node.children();
  Node* found = hitAny(children.above, point);
  if (!found && !children.content.empty()) {
    auto* container = dynamic_cast<const Container*>(&node);
    if (!container || !container->clipContent() || container->contentClip().contains(point))
      found = hitAny(children.content, node.childrenToOwn().inverted().map(point));
  }
  if (!found) found = hitAny(children.behind, point);
  if (found && node.mouseChildren()) return found;
  if (!node.mouseEnabled()) return nullptr;
  return found || node.containsPoint(point) ? const_cast<Node*>(&node) : nullptr;
}

void gather(const Node& node, const QTransform& toStage, QPointF point, std::vector<Node*>& found) {
  bool invertible = false;
  const QTransform inverse = toStage.inverted(&invertible);
  if (invertible && node.containsPoint(inverse.map(point))) found.push_back(const_cast<Node*>(&node));
  const Node::Children& children = node.children();
  for (const NodeList* list : {&children.behind, &children.content, &children.above})
    for (const Ref<Node>& child : *list)
      if (child->visible())
        gather(*child, child->matrix() * (list == &children.content ? node.childrenToOwn() : QTransform()) * toStage, point, found);
}

}  // namespace

Node* hitTest(const Node& root, QPointF stagePoint) { return hit(root, root.globalToLocal(stagePoint)); }

std::vector<Node*> Node::objectsUnder(QPointF stagePoint) const {
  std::vector<Node*> found;
  gather(*this, toStage(), stagePoint, found);
  return found;
}

}  // namespace sarvik
