#pragma once

#include "toolkit/gauges/value_renderer.h"

namespace sarvik {

// A needle. Its shape is drawn once, along x from the pivot, and only turned when the value moves.
class CircularValueRenderer : public ValueRenderer {
  KV_OBJECT(CircularValueRenderer)
  KV_MEMBER(bool, dirty, setDirty, false)  // the shape is drawn again with the next display update

 public:
  CircularValueRenderer();

  double angle() const;            // where it points now; NaN without a scale
  double transitionAngle() const;  // the same, but only while it moves
  bool containsPoint(QPointF local) const override;
  void invalidateShape();

 protected:
  virtual void drawShape(Drawing& drawing, double radius);
  // One closed outline in the styles "fill" and "stroke"; gradients span the rectangle.
  void drawOutline(Drawing& drawing, const QPainterPath& outline, const QRectF& span) const;

  double fractionAt(QPointF local) const override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  void geometryChanged() override { invalidateShape(); }

 private:
  Ref<Shape> surface_ = make<Shape>();
  double drawnRadius_ = unset;
};

}  // namespace sarvik
