/*
 * Gives the content a rectangle at least as large as the client area, so that whatever exceeds it
 * can be scrolled. The client area shrinks by the scroll bars that are present; on each axis the
 * content then takes the larger of that area and its own need. A canvas pane as content is asked
 * for its fixed view instead of its preferred size, and can make the scroll pane fill its parent.
 */
#include "px/panes/placing/px_scroll_pane.h"

#include "core/class_info.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/panes/px_canvas_pane.h"
#include "registry/component_service.h"

namespace sarvik {

KV_REGISTER(PxScrollPane, PxContentPane, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxScrollPane")
    .feature(PxElement{"ScrollPane"})
    .include(holdsWidgets);

// Where a canvas pane scales its view, any room will do.
static QSizeF roomNeededBy(const Component& content) {
  const auto* canvas = dynamic_cast<const PxCanvasPane*>(&content);
  if (!canvas) return {content.preferredWidth(), content.preferredHeight()};
  return canvas->forceFitRatio() ? QSizeF(0, 0) : canvas->fixedView();
}

PxScrollPane::PxScrollPane() {
  setBackgroundEnabled(false);
  setBorderEnabled(false);
  setHorizontalScrollPolicy("auto"_n.text());
  setVerticalScrollPolicy("auto"_n.text());
}

void PxScrollPane::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<ScrollPolicySetter>({"hpolicy", "vpolicy"})
      .registerSetter<BaseVisualSetter>({"borderPolicy", "viewportBackground"});
}

// Placed on a dashboard, it keeps the size that was saved.
Node* PxScrollPane::addChildAt(Node* child, int index) {
  // The parent counts as it is when the content is added; an IPxComponent or a content holder as
  // parent means that this is no dashboard placement.
  const bool isOnDashboard = ComponentService::checkContainer(parent()) &&
                             !dynamic_cast<IPxComponent*>(parent()) &&
                             !dynamic_cast<PxContentHolder*>(parent());
  if (child->name() == CONTENT_NAME && dynamic_cast<PxCanvasPane*>(child) && !isOnDashboard) {
    setPercentWidth(100);
    setPercentHeight(100);
  }
  return PxContentPane::addChildAt(child, index);
}

QRectF PxScrollPane::calculateClientRect(const QRectF& rect) const {
  const Edges bars = viewMetrics();
  // One more unit comes off beside each bar that exists.
  return PxContentPane::calculateClientRect(rect).adjusted(0, 0, verticalScrollBar() ? -bars.right - 1 : 0,
                                                           horizontalScrollBar() ? -bars.bottom - 1 : 0);
}

void PxScrollPane::placeChildren() {
  const Ref<Component> shown = content();
  if (!shown) return;
  const QRectF client = clientRect();
  // A client area of 300 by 200 and a need of 400 by 100 give 400 by 200.
  place(*shown, {client.topLeft(), client.size().expandedTo(roomNeededBy(*shown))});
}

}  // namespace sarvik
