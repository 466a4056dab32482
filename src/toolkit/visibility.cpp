#include "toolkit/visibility.h"

#include "toolkit/component.h"

namespace sarvik {

bool canBeSeen(const Node& node) {
  if (!isOnView(node)) return false;
  QRectF area(QPointF(), node.ownSize());
  for (const Node* place = &node; const Component* parent = place->parent(); place = parent) {
    if (!(place->alpha() > 0)) return false;
    area = place->matrix().mapRect(area);
    if (place->isChrome()) continue;
    area = parent->childrenToOwn().mapRect(area);
    if (const std::optional<QRectF> clip = parent->childrenClip(); clip && !clip->intersects(area))
      return false;
  }
  return true;
}

}  // namespace sarvik
