/*
 * Keeps the children of a pane on a canvas without scroll bars, named so that the pane can find
 * it. In single-object mode each added child replaces the rest.
 */
#include "px/panes/px_content_holder.h"

#include "core/class_info.h"
#include "px/panes/px_pane.h"

namespace sarvik {

KV_REGISTER(PxContentHolder, Canvas, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxContentHolder")
    .include(holdsWidgets);

PxContentHolder::PxContentHolder() {
  setHorizontalScrollPolicy("off"_n.text());
  setVerticalScrollPolicy("off"_n.text());
  setName(CONTENT_NAME);
}

Node* PxContentHolder::addChildAt(Node* child, int index) {
  if (!singleObjectHolder_) return Canvas::addChildAt(child, index);
  // Keeps the child alive if it is already in here, as all children are removed next.
  const Ref<Node> kept = child;
  removeAllChildren();
  if (auto* component = dynamic_cast<Component*>(child)) {
    component->setPercentWidth(100);
    component->setPercentHeight(100);
  }
  return Canvas::addChildAt(child, 0);
}

}  // namespace sarvik
