/*
 * Walks a tree of nodes with an explicit stack, showing each node before its children. An included
 * document ends its branch unless the caller asks to go into it.
 */
#include "dashboard/walks/tree_walk.h"

#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "kvml/ikvml_runtime.h"

namespace sarvik {

void forEachBelow(Node* first, bool intoIncludes, const std::function<void(Node& node)>& show) {
  const auto isEntered = [intoIncludes](Node* node) {
    return intoIncludes || !dynamic_cast<IKVMLInclude*>(node);
  };
  if (!first || !isEntered(first)) return;
  std::vector<Ref<Node>> open{first};
  while (!open.empty()) {
    const Ref<Node> node = std::move(open.back());
    open.pop_back();
    show(*node);
    if (!isEntered(node)) continue;
    const auto* canvas = dynamic_cast<const IKvAbsoluteLayoutContainer*>(node.get());
    const Node* holder = canvas ? canvas->rootPanel() : node.get();
    // A canvas without a root panel was shown itself, but has nothing below it that counts.
    if (!holder) continue;
    // Children are read after show(), so changes it made to them are followed. They are stacked in
    // reverse to come out in their own order.
    const auto& children = holder->children().content;
    open.insert(open.end(), children.rbegin(), children.rend());
  }
}

bool isDocumentStage(const Object* object) {
  return dynamic_cast<const IKVMLStageContainer*>(object);
}

}  // namespace sarvik
