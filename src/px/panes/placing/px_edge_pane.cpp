/*
 * Lays out up to five named children along the edges and in the middle of the pane. Measuring asks
 * each region for its preferred size and adds up what they need beside and above each other;
 * placing then cuts the actual size into strips. Regions are looked up by name in each pass, so
 * nothing is remembered between the two.
 */
#include "px/panes/placing/px_edge_pane.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PxEdgePane, PxPlacingPane, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxEdgePane")
    .feature(PxElement{"EdgePane"})
    .include(holdsWidgets);

Node* PxEdgePane::addChildAt(Node* child, int index) {
  // Both casts must succeed: a component that is no IPxComponent keeps its size.
  if (auto* widget = dynamic_cast<Component*>(child); widget && dynamic_cast<IPxComponent*>(child)) {
    widget->setWidth(unset);
    widget->setHeight(unset);
    widget->setPercentWidth(unset);
    widget->setPercentHeight(unset);
  }
  return PxPlacingPane::addChildAt(child, index);
}

QSizeF PxEdgePane::sizeOf(const char* region) const {
  const Component* child = childNamed(QLatin1String(region));
  return child ? QSizeF(child->preferredWidth(), child->preferredHeight()) : QSizeF(0, 0);
}

void PxEdgePane::placeRegion(const char* region, const QRectF& rect) const {
  if (const Ref<Component> child = childNamed(QLatin1String(region))) place(*child, rect);
}

void PxEdgePane::measure() {
  const QSizeF top = sizeOf("top"), bottom = sizeOf("bottom");
  const QSizeF left = sizeOf("left"), center = sizeOf("center"), right = sizeOf("right");
  // Widths of 20, 50 and 20 in the middle row and 80 at the top give 90.
  setMeasured(std::max({top.width(), bottom.width(), left.width() + center.width() + right.width()}),
              top.height() + bottom.height() + std::max({left.height(), center.height(), right.height()}));
}

void PxEdgePane::placeChildren() {
  const double width = ownSize().width(), height = ownSize().height();
  const double top = sizeOf("top").height(), bottom = sizeOf("bottom").height();
  const double left = sizeOf("left").width(), right = sizeOf("right").width();
  const double between = height - top - bottom;
  placeRegion("top", {0, 0, width, top});
  placeRegion("bottom", {0, height - bottom, width, bottom});
  placeRegion("left", {0, top, left, between});
  placeRegion("right", {width - right, top, right, between});
  // In 200 by 100 with top 20, bottom 10, left 30 and right 40, the center gets 130 by 70 at 30,
  // 20.
  placeRegion("center", {left, top, width - left - right, between});
}

}  // namespace sarvik
