#pragma once

#include "px/labels/px_label.h"
#include "toolkit/geometry.h"

namespace sarvik {

// The label that shows a point: with a padding, and an effect under the pointer. A border takes no room.
class PxBoundLabel : public PxLabel {
  KV_OBJECT(PxBoundLabel)
  KV_MEMBER_THEN(QString, mouseOver, setMouseOver, effectChanged, PxMouseOverEffect::NONE)
  KV_MEMBER_THEN(double, leftMargin, setLeftMargin, invalidateLayout, 0)
  KV_MEMBER_THEN(double, topMargin, setTopMargin, invalidateLayout, 0)
  KV_MEMBER_THEN(double, rightMargin, setRightMargin, invalidateLayout, 0)
  KV_MEMBER_THEN(double, bottomMargin, setBottomMargin, invalidateLayout, 0)

 public:
  void registerSetters() override;

  Ref<Rectangle> padding() const;  // a copy; its edges are the four margins
  void setPadding(const Ref<Rectangle>& padding);

 protected:
  QRectF calculateClientRect(const QRectF& rect) const override;
  void updateDisplay(QSizeF size) override;

 private:
  void effectChanged();
  void pointerCrossed(Event& event);

  bool isPointerOver_ = false;
  bool isHighlighted_ = false;
};

}  // namespace sarvik
