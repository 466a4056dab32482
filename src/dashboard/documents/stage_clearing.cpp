/*
 * Empties a stage, starting with what its dock holders contain, and makes box containers
 * transparent throughout the tree below a container.
 */
#include "dashboard/documents/stage_clearing.h"

#include "dashboard/contracts/idock_parts.h"

namespace sarvik {

void clearStageContainer(StageContainer& stage) {
  // Goes over a copy, since clearing a holder may change the children of the stage.
  for (const auto& child : std::vector(stage.children().content))
    if (auto* holder = dynamic_cast<IDockHolder*>(child.get())) holder->clearChildren();
  stage.clearStage();
}

void resetBackgroundAlpha(Container& container) {
  std::vector<Container*> open{&container};
  while (!open.empty()) {
    const Container* parent = open.back();
    open.pop_back();
    for (Node* node : parent->getChildren()) {
      auto* child = dynamic_cast<Container*>(node);
      if (!child) continue;
      // The container that was passed in keeps its own background. Containers with another layout
      // are not styled either, but the search still goes on below them.
      if (dynamic_cast<BoxLayout*>(&child->layout())) child->setStyle("backgroundAlpha"_n, 0);
      open.push_back(child);
    }
  }
}

}  // namespace sarvik
