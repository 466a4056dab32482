/*
 * Hooks the placing of children into the layout pass and keeps a content pane to one content. The
 * layout calls placeChildren, which subclasses fill in.
 */
#include "px/panes/placing/px_placing_pane.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PxPlacingPane, PxPane, "com.tolvane.px.components.panes").abstract();
KV_REGISTER(PxContentPane, PxPlacingPane, "com.tolvane.px.components.panes")
    .abstract()
    .property("content", &PxContentPane::content)
    .changes("childrenChanged");

class PxPlacingPane::PaneLayout : public AbsoluteLayout {
 public:
  void update(Container& container, QSizeF content) const override {
    AbsoluteLayout::update(container, content);
    // The cast holds because only the constructor of PxPlacingPane installs this layout.
    static_cast<PxPlacingPane&>(container).placeChildren();
  }
};

PxPlacingPane::PxPlacingPane() {
  setLayout(std::make_unique<PaneLayout>());
}

Node* PxContentPane::addChildAt(Node* child, int index) {
  // Keeps the child alive if it is the present content, which is about to be removed.
  const Ref<Node> kept = child;
  if (child->name() == CONTENT_NAME) removeChild(content());
  // The removal may have shortened the list: with 3 children before it, an index of 3 becomes 2.
  return PxPlacingPane::addChildAt(child, std::min(index, numChildren()));
}

void PxContentPane::measure() {
  if (content())
    measureAround(*content());
  else
    PxPlacingPane::measure();
}

void PxContentPane::placeChildren() {
  if (const Ref<Component> shown = content()) place(*shown, clientRect());
}

}  // namespace sarvik
