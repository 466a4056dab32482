/*
 * Draws lines across the data region at the ticks of the axis renderers. draw asks the chart for
 * tick positions from 0 to 1 and scales them to its own size, so the chart must have prepared its
 * renderers before. In a chart that is not a CartesianChart it draws nothing.
 */
#include "toolkit/charts/cartesian/grid_lines.h"

#include "core/class_info.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"

namespace sarvik {

KV_REGISTER(GridLines, ChartElement, "mx.charts")
    .element("mx", "GridLines")
    .style("direction", StyleType::Text, "horizontal")
    .style("horizontalStroke", StyleType::Object)
    .style("verticalStroke", StyleType::Object);

// Grey and translucent, it is as faint on a dark ground as on a light one.
Ref<IStroke> gridStroke(const Component& element, Name style) {
  return element.getStyle(style).isUndefined() ? make<Stroke>(0x8494A0, 1, 0.22) : element.stroke(style);
}

void GridLines::draw() {
  auto* flat = dynamic_cast<CartesianChart*>(chart());
  if (!flat) return;
  const QRectF area(QPointF(), ownSize());
  const QString direction = text("direction"_n);
  if (const Ref<IStroke> line = gridStroke(*this, "horizontalStroke"_n);
      line && (direction == u"horizontal" || direction == u"both")) {
    line->apply(drawing(), area);
    for (const double position : flat->gridPositions(Dimension::Vertical)) {
      // Positions count from the bottom, y from the top: 0.25 in a height of 200 gives 150.
      const double y = (1 - position) * area.height();
      drawing().polyline({{0, y}, {area.width(), y}});
    }
  }
  if (const Ref<IStroke> line = gridStroke(*this, "verticalStroke"_n);
      line && (direction == u"vertical" || direction == u"both")) {
    line->apply(drawing(), area);
    for (const double position : flat->gridPositions(Dimension::Horizontal))
      drawing().polyline({{position * area.width(), 0}, {position * area.width(), area.height()}});
  }
}

}  // namespace sarvik
