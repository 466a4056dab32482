/*
 * Keeps four margins and four paddings as separate numbers and turns them into the rectangles in
 * which the pane draws and places its content. The rectangle setters split a value into the
 * single-edge setters, which invalidate the layout, and the getters put the edges together again.
 * In layout the margin comes off first, then what the base class takes, then the padding.
 */
#include "px/panes/placing/px_border_pane.h"

#include "core/class_info.h"
#include "px/attributes/brush_setters.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(PxBorderPane, PxContentPane, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxBorderPane")
    .feature(PxElement{"BorderPane"})
    .include(holdsWidgets)
    .property("margin", &PxBorderPane::margin, &PxBorderPane::setMargin)
    .silent()
    .bindingOnly()
    .property("padding", &PxBorderPane::padding, &PxBorderPane::setPadding)
    .silent()
    .bindingOnly()
    .property("fill", &PxBorderPane::fill, &PxBorderPane::setFill)
    .silent()
    .bindingOnly();

// An edge that is no number takes no room.
static QRectF inset(const QRectF& rect, const Edges& by) {
  // With 5 on all edges, a rectangle at 0, 0 of 100 by 50 becomes one at 5, 5 of 90 by 40.
  return rect.adjusted(lengthOrZero(by.left), lengthOrZero(by.top), -lengthOrZero(by.right),
                       -lengthOrZero(by.bottom));
}

void PxBorderPane::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<BorderSetter>({"border"})
      .registerSetter<BackgroundSetter>({"fill"})
      .registerSetter<MarginSetter>({"margin", "padding"})
      .registerSetter<SimplePropertySetter>({"label"});
}

Ref<Rectangle> PxBorderPane::margin() const {
  // The corners are amounts, not places: a left of 5 and a right of 2 give a width of -3, from
  // which right() is again 2. Normalizing the rectangle would swap the two edges.
  return make<Rectangle>(QRectF(QPointF(leftMargin_, topMargin_), QPointF(rightMargin_, bottomMargin_)));
}

void PxBorderPane::setMargin(const Ref<Rectangle>& margin) {
  // A null rectangle sets all four margins to 0.
  const QRectF edges = margin ? margin->toRect() : QRectF();
  setTopMargin(edges.top());
  setRightMargin(edges.right());
  setBottomMargin(edges.bottom());
  setLeftMargin(edges.left());
}

Ref<Rectangle> PxBorderPane::padding() const {
  return make<Rectangle>(QRectF(QPointF(leftPadding_, topPadding_), QPointF(rightPadding_, bottomPadding_)));
}

void PxBorderPane::setPadding(const Ref<Rectangle>& padding) {
  const QRectF edges = padding ? padding->toRect() : QRectF();
  setTopPadding(edges.top());
  setRightPadding(edges.right());
  setBottomPadding(edges.bottom());
  setLeftPadding(edges.left());
}

QRectF PxBorderPane::calculateBorderRect(const QRectF& rect) const {
  return inset(rect, {leftMargin_, topMargin_, rightMargin_, bottomMargin_});
}

QRectF PxBorderPane::calculateClientRect(const QRectF& rect) const {
  return inset(PxContentPane::calculateClientRect(calculateBorderRect(rect)),
               {leftPadding_, topPadding_, rightPadding_, bottomPadding_});
}

}  // namespace sarvik
