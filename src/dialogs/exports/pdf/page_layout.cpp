/*
 * Gives a component another size while a page is drawn and its old size afterwards. It is laid out
 * once at the wanted size, measured for placed children that reach beyond it, and laid out again
 * larger if they do.
 */
#include "dialogs/exports/pdf/page_layout.h"

#include "canvas/root/kv_absolute_layout_container_view.h"

namespace sarvik {

namespace {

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
  // Children reaching to 1.2 times the width turn 800 by 600 into 988.8 by 741.6, that is 1.2 *
  // 1.03. An excess of up to half a percent is left alone.
  constexpr double harmless = 1.005, margin = 1.03, largest = 8;
  scrolled_.add(component);
  resize(size);
  const double crowding = crowdingOf(component);
  if (crowding > harmless) resize(size * std::min(crowding * margin, largest));
}

LaidOutForPage::~LaidOutForPage() {
  // This runs before scrolled_ is destroyed, so the size is back first.
  resize(sizeBefore_);
}

void LaidOutForPage::resize(QSizeF size) {
  component_->setActualSize(size.width(), size.height());
  component_->validateNow();
}

}  // namespace sarvik
