/*
 * Records a function for each scrolled node that puts its position back, and runs them all on
 * destruction.
 */
#include "dialogs/exports/base/scrolled_to_start.h"

#include "dashboard/contracts/ichart_widget.h"
#include "toolkit/lists/list_base.h"

namespace sarvik {

template <class Scroller>
static void scrollToStart(Node& node, std::vector<std::function<void()>>& scrollBack) {
  const Ref<Scroller> scroller = dynamic_cast<Scroller*>(&node);
  if (!scroller) return;
  const QPointF position(scroller->horizontalScrollPosition(), scroller->verticalScrollPosition());
  // A node already at its start is not recorded, so it is not touched later either.
  if (position.isNull()) return;
  // The captured reference keeps the node alive until it has been scrolled back.
  scrollBack.emplace_back([scroller, position] {
    scroller->setHorizontalScrollPosition(position.x());
    scroller->setVerticalScrollPosition(position.y());
  });
  scroller->setHorizontalScrollPosition(0);
  scroller->setVerticalScrollPosition(0);
}

ScrolledToStart::~ScrolledToStart() {
  for (const auto& scrollBack : scrollBack_) scrollBack();
}

void ScrolledToStart::add(Node& node) {
  scrollToStart<Container>(node, scrollBack_);
  scrollToStart<ListBase>(node, scrollBack_);
  // Loops over a copy of the children, as scrolling may change the list itself.
  for (const Ref<Node>& child : std::vector(node.children().content)) add(*child);
}

void ScrolledToStart::addLegends(Node& node) {
  // From a legend downwards add() takes everything, so the search ends there.
  if (dynamic_cast<ILegend*>(&node)) return add(node);
  for (const Ref<Node>& child : std::vector(node.children().content)) addLegends(*child);
}

}  // namespace sarvik
