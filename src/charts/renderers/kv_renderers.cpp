/*
 * Registers the drawing classes and fills in what they add to their toolkit bases: dashes read
 * from a style, room around a pie, and a legend marker that mirrors its area's fill and stroke.
 */
#include "charts/renderers/kv_renderers.h"

#include "core/class_info.h"
#include "toolkit/painting/dashes.h"

namespace sarvik {

KV_REGISTER(KvBoxItemRenderer, BoxItemRenderer, "com.tolvane.sarvik.components.chartHelpers");
KV_REGISTER(KvWedgeItemRenderer, WedgeItemRenderer, "com.tolvane.sarvik.components.chartHelpers");
KV_REGISTER(DashedLineRenderer, LineRenderer, "com.tolvane.sarvik.components.chartHelpers");
KV_REGISTER(KvAreaRenderer, AreaRenderer, "com.tolvane.sarvik.components.chartHelpers");
KV_REGISTER(KvAreaSeriesLegendMarker, Skin, "com.tolvane.sarvik.components.chartHelpers");

// Half of an outline lies outside the wedge. A weight of 10 needs 5, so the 8 for the shadow still
// holds, while a weight of 20 raises the inset to 10.
double KvWedgeItemRenderer::inset() const {
  const Ref<IStroke> outline = stroke("stroke"_n);
  return outline ? std::max(SHADOW_INSET, outline->weight() / 2) : SHADOW_INSET;
}

std::vector<double> DashedLineRenderer::dashes() const {
  return parseDashes(text("dashingPattern"_n));
}

std::vector<double> KvAreaRenderer::dashes() const {
  return parseDashes(text("dashingPattern"_n));
}

void KvAreaSeriesLegendMarker::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const Value outline = getStyle("areaStroke"_n);
  const auto* solid = outline.as<Stroke>();
  // The line is 1 wide and centred on its path, so half a unit of inset keeps it within the
  // marker: a box of 10 by 10 is traced at 9 by 9.
  const double inset = solid ? 0.5 : 0;
  const QRectF box = QRectF(QPointF(), size).adjusted(inset, inset, -inset, -inset);
  drawing().clear();
  if (solid)
    drawing().lineStyle({1, solid->color(), solid->alpha(), solid->pixelHinting(), solid->scaleMode(),
                         solid->caps(), solid->joints(), solid->miterLimit()});
  if (const Ref<IFill> inside = fill("areaFill"_n)) inside->begin(drawing(), box);
  drawing().rect(box.x(), box.y(), box.width(), box.height());
  drawing().endFill();
}

}  // namespace sarvik
