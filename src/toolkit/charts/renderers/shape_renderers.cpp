/*
 * Draws boxes and circles for chart items, either into a drawing that the caller passes to
 * drawItem() or, through updateDisplay(), into the renderer's own. Both shapes start with
 * beginShape(), which sets the paints and shrinks the place, and finish with endFill().
 */
#include "toolkit/charts/renderers/shape_renderers.h"

#include "core/class_info.h"
#include "toolkit/charts/base/chart_item.h"

namespace sarvik {

KV_REGISTER(ShapeRenderer, Skin, "mx.charts.renderers")
    .implements<IDataRenderer>()
    .property("data", &ShapeRenderer::data, &ShapeRenderer::setData)
    .transient()
    .changes("dataChange");
KV_REGISTER(BoxItemRenderer, ShapeRenderer, "mx.charts.renderers");
KV_REGISTER(CircleItemRenderer, ShapeRenderer, "mx.charts.renderers");

// Takes up both paints, and returns the place within the outline.
static QRectF beginShape(Drawing& drawing, const QRectF& place, const IFill* fill, const IStroke* stroke) {
  const double weight = stroke && stroke->weight() > 0 ? stroke->weight() : 0;
  // Half the stroke falls outside its path, so a weight of 4 in a place of 20 by 10 leaves 16 by
  // 6. The minimum keeps a place thinner than the stroke from turning inside out.
  const double inset = std::min({weight, place.width(), place.height()}) / 2;
  const QRectF inner = place.adjusted(inset, inset, -inset, -inset);
  // Without a stroke, the line of an earlier shape must not carry over.
  drawing.noLine();
  if (stroke) stroke->apply(drawing, inner);
  if (fill) fill->begin(drawing, inner);
  return inner;
}

void ShapeRenderer::setData(const Value& data) {
  assign(data_, data, "data"_n, [this] { invalidateDisplay(); });
}

void ShapeRenderer::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const auto* item = data_.as<ChartItem>();
  // A fill of the item itself goes before the style "fill"; data that is no ChartItem gets the
  // style.
  drawing().clear();
  drawItem(drawing(), {QPointF(), size}, item && item->fill() ? item->fill() : fill("fill"_n),
           stroke("stroke"_n));
}

void BoxItemRenderer::drawItem(Drawing& drawing, const QRectF& place, const IFill* fill,
                               const IStroke* stroke) const {
  drawing.sharpRect(beginShape(drawing, place, fill, stroke));
  drawing.endFill();
}

void CircleItemRenderer::drawItem(Drawing& drawing, const QRectF& place, const IFill* fill,
                                  const IStroke* stroke) const {
  const QRectF inner = beginShape(drawing, place, fill, stroke);
  const double radius = std::min(inner.width(), inner.height()) / 2;
  if (radius > 0) drawing.circle(inner.center().x(), inner.center().y(), radius);
  drawing.endFill();
}

}  // namespace sarvik
