#include "viewer/selection/navigation_breadcrumbs.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(NavigationBreadcrumbs, HBox, "")
    .style("verticalAlign", StyleType::Text, "middle")
    .style("horizontalGap", StyleType::Number, 0)
    .style("horizontalScrollBarStyleName", StyleType::Text, "hiddenScrollBar")
    .event("currentItemChanged")
    .event("currentItemChange");

NavigationBreadcrumbs::NavigationBreadcrumbs() {
  setPercentWidth(100);
  setMinWidth(0);
  setHeight(Design::fingerSize);
  setVerticalScrollPolicy("off");
  addEventListener("maxHorizontalScrollPositionChanged"_n, {this, &NavigationBreadcrumbs::showEnd});
}

void NavigationBreadcrumbs::setItem(Xml& node) {
  if (&node == currentItem_ || !node.attribute("ord").isEmpty()) return;
  currentItem_ = &node;
  if (std::ranges::find(trail_, currentItem_) == trail_.end()) trail_.push_back(currentItem_);
  currentItemChanged_ = true;
  invalidateProperties();
}

void NavigationBreadcrumbs::clear() {
  removeAllChildren();
  trail_.clear();
  currentItem_ = nullptr;
  currentItemChanged_ = false;
}

void NavigationBreadcrumbs::commitProperties() {
  HBox::commitProperties();
  if (!std::exchange(currentItemChanged_, false)) return;
  trail_.erase(std::ranges::find(trail_, currentItem_) + 1, trail_.end());
  makeCells();
  dispatch("currentItemChanged"_n);
  dispatch("currentItemChange"_n);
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
