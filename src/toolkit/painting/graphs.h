#pragma once

#include <QPainter>
#include <QPainterPath>
#include <vector>

namespace sarvik {

// Points whose x never falls. Each vertical meets a line through them, or the area between two such lines, in
// one stretch; so they are painted column by column, without an outline, however they zigzag.
struct Graph {
  std::vector<QPointF> points;
  std::vector<QPointF> lowerEdge;  // of an area; empty for a line

  QRectF bounds() const;
  QPainterPath outline() const;
};

// Whether the painter paints pixels; on any other a graph is drawn by its outline.
bool canPaintGraphs(const QPainter& painter);
// A line has round ends and joints, and is `width` pixels of the screen wide.
void paintGraph(QPainter& painter, const Graph& graph, const QBrush& brush, double width = 0);

}  // namespace sarvik
