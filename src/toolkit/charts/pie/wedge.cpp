/*
 * Holds the geometry of a wedge and draws it. Wedge answers hit tests and builds the outline,
 * PieSeriesItem carries a wedge along with its value, and WedgeItemRenderer paints either the
 * wedge of its own item or, through drawWedge(), one handed in by the series.
 */
#include "toolkit/charts/pie/wedge.h"

#include <QtMath>

#include "core/class_info.h"
#include "core/error.h"

namespace sarvik {

KV_REGISTER(PieSeriesItem, ChartItem, "mx.charts.series.items")
    .property("innerRadius", [](const PieSeriesItem& item) { return item.wedge.innerRadius; })
    .property("outerRadius", [](const PieSeriesItem& item) { return item.wedge.outerRadius; })
    .property("startAngle", [](const PieSeriesItem& item) { return item.wedge.startAngle; })
    .property("angle", [](const PieSeriesItem& item) { return item.wedge.angle; });

KV_REGISTER(WedgeItemRenderer, CircleItemRenderer, "mx.charts.renderers");

// arcTo() counts degrees counter-clockwise as Wedge does, so the sign stays. It also draws a line
// from the present point to the start of the arc, which outline() uses for an edge.
static void addArc(QPainterPath& path, QPointF center, double radius, double start, double sweep) {
  path.arcTo(center.x() - radius, center.y() - radius, 2 * radius, 2 * radius, qRadiansToDegrees(start),
             qRadiansToDegrees(sweep));
}

bool Wedge::contains(QPointF point) const {
  const QPointF way = point - origin;
  const double radius = std::hypot(way.x(), way.y());
  // y is negated because it grows downwards on the screen. The floor below brings the difference
  // into one turn: for a start of 350 degrees and a point at 10, -340 becomes 20. The end angle is
  // excluded, so a shared edge belongs to the next wedge.
  const double turned = std::atan2(-way.y(), way.x()) - startAngle;
  return radius >= innerRadius && radius <= outerRadius &&
         turned - 2 * M_PI * std::floor(turned / (2 * M_PI)) < angle;
}

QPainterPath Wedge::outline() const {
  QPainterPath path(pointAt(startAngle, outerRadius));
  addArc(path, origin, outerRadius, startAngle, angle);
  // The inner arc runs backwards, so the path goes around the ring piece once and closes along the
  // starting edge.
  if (innerRadius > 0)
    addArc(path, origin, innerRadius, startAngle + angle, -angle);
  else
    path.lineTo(origin);
  path.closeSubpath();
  return path;
}

Ref<ChartItem> PieSeriesItem::clone() const {
  const Ref<ChartItem> copy = ChartItem::clone();
  // The cast depends on ChartItem::clone() making a PieSeriesItem.
  static_cast<PieSeriesItem&>(*copy).wedge = wedge;
  return copy;
}

void WedgeItemRenderer::setData(const Value& data) {
  // None passes, so that a renderer can be emptied; updateDisplay() then just clears the drawing.
  if (!data.isNone() && !data.as<PieSeriesItem>())
    throw Error(QStringLiteral("%1 shows only the items of a pie").arg(describe()));
  CircleItemRenderer::setData(data);
}

void WedgeItemRenderer::drawWedge(Drawing& drawing, Wedge wedge, const IFill* fill) const {
  // The wedge is a copy, so the inset does not alter the item.
  const double radius = wedge.outerRadius = std::max(wedge.outerRadius - inset(), wedge.innerRadius);
  if (!(wedge.angle > 0) || radius <= wedge.innerRadius) return;
  const QRectF square(wedge.origin - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
  const double end = wedge.startAngle + wedge.angle;
  if (fill) {
    // The fill gets the square around the full circle and not the bounds of the wedge, so wedges
    // of the same ring share one frame.
    fill->begin(drawing, square);
    drawing.path(wedge.outline());
    fill->end(drawing);
  }
  if (const Ref<IStroke> edge = stroke("radialStroke"_n)) {
    edge->apply(drawing, square);
    for (const double at : {wedge.startAngle, end})
      drawing.polyline({wedge.pointAt(at, wedge.innerRadius), wedge.pointAt(at, radius)});
  }
  if (const Ref<IStroke> rim = stroke("stroke"_n)) {
    rim->apply(drawing, square);
    for (const double distance : {wedge.innerRadius, radius}) {
      QPainterPath arc(wedge.pointAt(wedge.startAngle, distance));
      addArc(arc, wedge.origin, distance, wedge.startAngle, wedge.angle);
      if (distance > 0) drawing.path(arc);
    }
  }
  // Keeps the last stroke from carrying over to what is drawn next.
  drawing.noLine();
}

void WedgeItemRenderer::updateDisplay(QSizeF size) {
  CircleItemRenderer::updateDisplay(size);
  drawing().clear();
  if (const auto* item = data().as<PieSeriesItem>()) drawWedge(drawing(), item->wedge, item->fill());
}

}  // namespace sarvik
