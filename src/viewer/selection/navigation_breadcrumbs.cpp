/*
 * Keeps the trail of folders and makes a cell for each. setItem() only records the folder and asks
 * for a commit; commitProperties() then cuts the trail behind it, rebuilds the cells and
 * dispatches the events. A tapped cell calls setItem() as well, so going down and going back take
 * the same path.
 */
#include "viewer/selection/navigation_breadcrumbs.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(NavigationBreadcrumbs, ScrollStrip, "")
    .style("verticalAlign", StyleType::Text, "middle")
    .style("horizontalGap", StyleType::Number, 0)
    .event("currentItemChanged")
    .event("currentItemChange");

NavigationBreadcrumbs::NavigationBreadcrumbs() {
  setPercentWidth(100);
  setMinWidth(0);
  setHeight(Design::fingerSize);
  addEventListener("focusIn"_n, {this, &NavigationBreadcrumbs::focusEntered});
}

void NavigationBreadcrumbs::focusEntered(Event& event) {
  const auto* cell = dynamic_cast<Component*>(event.target());
  // The focus may have gone to something that is not a direct child, which has no index here.
  if (getChildIndex(cell) >= 0) scrollIntoView(*cell);
}

void NavigationBreadcrumbs::setItem(Xml& node) {
  if (&node == currentItem_ || !node.attribute("ord").isEmpty()) return;
  currentItem_ = &node;
  // A folder already in the trail keeps its place, which tells the commit where to cut: with Top,
  // A and B there, setItem(A) leaves Top and A.
  if (std::ranges::find(trail_, currentItem_) == trail_.end()) trail_.push_back(currentItem_);
  currentItemChanged_ = true;
  invalidateProperties();
}

void NavigationBreadcrumbs::clear() {
  removeAllChildren();
  trail_.clear();
  currentItem_ = nullptr;
  // A pending change must go too, because the commit expects to find the current item in the
  // trail.
  currentItemChanged_ = false;
}

void NavigationBreadcrumbs::commitProperties() {
  ScrollStrip::commitProperties();
  if (!std::exchange(currentItemChanged_, false)) return;
  trail_.erase(std::ranges::find(trail_, currentItem_) + 1, trail_.end());
  makeCells();
  dispatch("currentItemChanged"_n);
  dispatch("currentItemChange"_n);
}

void NavigationBreadcrumbs::updateDisplay(QSizeF size) {
  ScrollStrip::updateDisplay(size);
  const auto* closing = dynamic_cast<Component*>(getChildAt(numChildren() - 1));
  if (!closing) return;
  const double overhang = closing->x() + closing->width() - size.width();
  // Scrolls only when the overhang has changed, so that another layout at the same size leaves the
  // user's scroll position alone.
  if (std::exchange(overhang_, overhang) != overhang) scrollIntoView(*closing);
}

void NavigationBreadcrumbs::makeCells() {
  constexpr double widestCrumb = 180, widestClosingCell = 280;
  removeAllChildren();
  for (const Ref<Xml>& node : trail_) {
    const bool isClosing = node == currentItem_;
    Button* cell = add(Design::button(node->attribute("name"), isClosing ? "closingCrumb" : "crumb",
                                      Listener(this, [this, node](Event&) { setItem(*node); })));
    cell->setLabelPlacement("left");
    cell->setMaxWidth(isClosing ? widestClosingCell : widestCrumb);
    cell->setTabEnabled(!isClosing);
    cell->setMouseEnabled(!isClosing);
  }
}

}  // namespace sarvik
