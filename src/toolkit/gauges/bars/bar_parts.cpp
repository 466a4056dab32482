/*
 * Draws the filled parts of a bar gauge: the bar, the panels and the black housing. Bar and
 * pointer positions are worked out lying and turned with alongScale, so that both directions share
 * the same sums. Bar and panels take their colour from the style "fill".
 */
#include "toolkit/gauges/bars/bar_parts.h"

#include "core/class_info.h"
#include "toolkit/gauges/bars/rectangular_scale_renderer.h"
#include "toolkit/gauges/circular/dial_artwork.h"

namespace sarvik {

KV_REGISTER(BarRenderer, ValueRenderer, "");
KV_REGISTER(PanelElement, GaugeElement, "").style("fill", StyleType::Object);
KV_REGISTER(BlackGaugeSkin, Skin, "");

// A gradient spans the whole element, so that a colour stands for a value.
static void fillRounded(GaugeElement& element, const QRectF& rect) {
  // Cleared before the checks, so that a missing fill or a value at the start leaves nothing of
  // the last drawing.
  element.drawing().clear();
  const Ref<IFill> fill = element.fill("fill"_n);
  if (!fill || rect.isEmpty()) return;
  fill->begin(element.drawing(), {QPointF(), element.ownSize()});
  // Corners follow the size of the element and not of the filled part, so they ask for the same
  // size at every value.
  element.drawing().roundRect(rect, std::min(element.width(), element.height()) * 0.12);
  fill->end(element.drawing());
}

bool BarRenderer::containsPoint(QPointF local) const {
  // While it can be seized anywhere, the empty part beyond the value counts too.
  return isSeizedAnywhere() ? QRectF(QPointF(), ownSize()).contains(local)
                            : ValueRenderer::containsPoint(local);
}

double BarRenderer::fractionAt(QPointF local) const {
  // Undoes the turn first: on an upright bar 200 high, a point at y = 50 lies 150 along the scale,
  // which is 0.75.
  return std::clamp(alongScale(*this).inverted().map(local).x() / lyingSize(*this).width(), 0.0, 1.0);
}

void BarRenderer::updateDisplay(QSizeF size) {
  ValueRenderer::updateDisplay(size);
  const QSizeF room = lyingSize(*this);
  // Upright and 200 high, a fraction of 0.25 fills from 0 to 50 lying, which becomes y 150 to 200.
  fillRounded(*this, alongScale(*this).mapRect(QRectF(0, 0, room.width() * shownFraction(), room.height())));
}

void PanelElement::updateDisplay(QSizeF size) {
  GaugeElement::updateDisplay(size);
  fillRounded(*this, {QPointF(), size});
}

void BlackGaugeSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  const QRectF whole(QPointF(), size);
  const double side = std::min(size.width(), size.height());
  // Insets as shares of the shorter side, from the outside in; each layer covers the one before
  // except for a thin rim.
  const std::tuple<double, uint32_t, uint32_t> layers[] = {{0, 0x7B8590, 0x48515B},
                                                           {0.012, 0x525B66, 0x2C333A},
                                                           {0.045, 0x07090B, 0x4A535D},
                                                           {0.058, 0x20262D, 0x0F1317}};
  for (const auto& [share, top, bottom] : layers) {
    const double inset = side * share;
    drawing().beginFill(downwards(whole, top, bottom));
    // The corners shrink by the inset, which keeps the rims even: with a side of 200 they go from
    // 26 at the edge to 14.4 at an inset of 11.6.
    drawing().roundRect(whole.adjusted(inset, inset, -inset, -inset), side * 0.13 - inset);
    drawing().endFill();
  }
}

}  // namespace sarvik
