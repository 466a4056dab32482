#pragma once

#include "toolkit/gauges/scale_renderer.h"

namespace sarvik {

// Ticks along a straight line that spans the element, with the labels before them or, when "trailing", after.
// Ticks stand at the "leading" or "trailing" edge of the tick area, else in its middle; their lengths are
// percentages of its thickness. Sends "tickAreaBoundsChanged".
class RectangularScaleRenderer : public ScaleRenderer {
  KV_OBJECT(RectangularScaleRenderer)

 public:
  const QRectF& tickAreaBounds() const { return tickArea_; }
  double labelDepth() const { return largestLabel().height(); }  // across the scale
  double getRadius() const override;

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  QSizeF largestLabel() const;
  void drawRow(bool isMajor, const QRectF& area);
  double roomBesideScale() const;
  void placeLabels(const QRectF& strip);

  QRectF tickArea_;
};

// Straight elements are laid out as if horizontal: x along the scale from its start, y across it. This leads
// from there to the element's own space, in which a vertical scale rises.
QTransform alongScale(const GaugeElement& element);
QSizeF lyingSize(const GaugeElement& element);

}  // namespace sarvik
