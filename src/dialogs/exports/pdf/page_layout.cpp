#include "dialogs/exports/pdf/page_layout.h"

#include "canvas/root/kv_absolute_layout_container_view.h"
#include "toolkit/lists/list_base.h"

namespace sarvik {

namespace {

template <class Scroller>
void noteScrollingOf(Node& node, std::vector<std::function<void()>>& scrollBack) {
  const Ref<Scroller> scroller = dynamic_cast<Scroller*>(&node);
  if (!scroller) return;
  const QPointF position(scroller->horizontalScrollPosition(), scroller->verticalScrollPosition());
  if (position.isNull()) return;
  scrollBack.emplace_back([scroller, position] {
    scroller->setHorizontalScrollPosition(position.x());
    scroller->setVerticalScrollPosition(position.y());
  });
  scroller->setHorizontalScrollPosition(0);
  scroller->setVerticalScrollPosition(0);
}

// By what factor the canvases in it would have to grow to show all that is placed on them.
double crowdingOf(const Node& node) {
  double crowding = 1;
  const auto* canvas = dynamic_cast<const KvAbsoluteLayoutContainerView*>(&node);
  const Node* holder = canvas ? canvas->rootPanel() : &node;
  if (!holder || node.ownSize().isEmpty()) return crowding;
  for (const Ref<Node>& child : holder->children().content) {
    if (!child->visible()) continue;
    if (!canvas) {
      crowding = std::max(crowding, crowdingOf(*child));
      continue;
    }
    const QRectF place =
        (child->toStage() * node.toStage().inverted()).mapRect(QRectF(QPointF(), child->ownSize()));
    crowding = std::max(
        {crowding, place.right() / node.ownSize().width(), place.bottom() / node.ownSize().height()});
  }
  return crowding;
}

}  // namespace

LaidOutForPage::LaidOutForPage(Component& component, QSizeF size)
    : component_(&component), sizeBefore_(component.width(), component.height()) {
  constexpr double harmless = 1.005, margin = 1.03, largest = 8;
  noteScrolling(component);
  resize(size);
  const double crowding = crowdingOf(component);
  if (crowding > harmless) resize(size * std::min(crowding * margin, largest));
}

LaidOutForPage::~LaidOutForPage() {
  resize(sizeBefore_);
  for (const auto& scrollBack : scrollBack_) scrollBack();
}

void LaidOutForPage::resize(QSizeF size) {
  component_->setActualSize(size.width(), size.height());
  component_->validateNow();
}

void LaidOutForPage::noteScrolling(Node& node) {
  noteScrollingOf<Container>(node, scrollBack_);
  noteScrollingOf<ListBase>(node, scrollBack_);
  for (const Ref<Node>& child : std::vector(node.children().content)) noteScrolling(*child);
}

}  // namespace sarvik
