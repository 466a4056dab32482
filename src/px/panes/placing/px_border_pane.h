/*
 * Declares a pane with one content, whose frame is described by eight separate edge lengths that
 * start at 0. The rectangle forms of margin and padding are put together from these numbers on
 * each call, so the numbers are the only state behind them. The fill is the pane's background
 * under another name.
 */
#pragma once

#include "px/brushes/px_background_skin.h"
#include "px/panes/placing/px_placing_pane.h"
#include "toolkit/geometry.h"

namespace sarvik {

// Frames its content. From the outside in: margin, border and fill, padding.
class PxBorderPane : public PxContentPane {
  KV_OBJECT(PxBorderPane)
  KV_MEMBER_THEN(double, topMargin, setTopMargin, invalidateLayout, 0)
  KV_MEMBER_THEN(double, rightMargin, setRightMargin, invalidateLayout, 0)
  KV_MEMBER_THEN(double, bottomMargin, setBottomMargin, invalidateLayout, 0)
  KV_MEMBER_THEN(double, leftMargin, setLeftMargin, invalidateLayout, 0)
  KV_MEMBER_THEN(double, topPadding, setTopPadding, invalidateLayout, 0)
  KV_MEMBER_THEN(double, rightPadding, setRightPadding, invalidateLayout, 0)
  KV_MEMBER_THEN(double, bottomPadding, setBottomPadding, invalidateLayout, 0)
  KV_MEMBER_THEN(double, leftPadding, setLeftPadding, invalidateLayout, 0)

 public:
  void registerSetters() override;

  // The four edges as those of a rectangle, which is a copy.
  Ref<Rectangle> margin() const;
  void setMargin(const Ref<Rectangle>& margin);
  Ref<Rectangle> padding() const;
  void setPadding(const Ref<Rectangle>& padding);
  // Null when there is no background or it is of another kind.
  PxBackgroundSkin* fill() const { return dynamic_cast<PxBackgroundSkin*>(background()); }
  void setFill(const Ref<PxBackgroundSkin>& skin) { setBackground(skin); }

 protected:
  // The margin lies outside this rectangle; the client rectangle is worked out from it.
  QRectF calculateBorderRect(const QRectF& rect) const override;
  QRectF calculateClientRect(const QRectF& rect) const override;
};

}  // namespace sarvik
