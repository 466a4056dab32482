/*
 * Keeps a pane's own parts apart from the widgets given to it. A new widget first stands beside
 * the parts, and the next commit nests it in the content.
 */
#include "px/panes/nesting/px_nesting_pane.h"

#include "core/class_info.h"
#include "dashboard/contracts/icomponent_container.h"

namespace sarvik {

KV_REGISTER(PxNestingPane, PxPlacingPane, "com.tolvane.px.components.panes")
    .abstract()
    .property("content", &PxNestingPane::content);

std::vector<Node*> PxNestingPane::givenChildren() const {
  std::vector<Node*> given = content_->getChildren();
  // Widgets still waiting for the commit count as given too.
  for (const Ref<Node>& child : children().content)
    if (std::ranges::find(parts_, child) == parts_.end()) given.push_back(child);
  return given;
}

Node* PxNestingPane::addChildAt(Node* child, int index) {
  invalidateProperties();
  return PxPlacingPane::addChildAt(child, index);
}

void PxNestingPane::commitProperties() {
  PxPlacingPane::commitProperties();
  // The loop runs over a copy, because nesting takes children out of the list.
  for (const Ref<Node>& child : NodeList(children().content))
    if (dynamic_cast<IPxComponent*>(child.get()) || dynamic_cast<ISarvikComponentContainer*>(child.get()))
      if (auto* widget = dynamic_cast<Component*>(child.get())) nest(*widget);
}

}  // namespace sarvik
