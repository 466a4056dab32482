/*
 * Draws the part of an arc between two fractions as one polygon of short straight pieces, filled
 * with a conical gradient that follows the arc. The scale gives the start and the signed sweep,
 * from which both the outline and the brush are made.
 */
#include "toolkit/gauges/circular/circular_track_renderer.h"

#include "core/class_info.h"
#include "toolkit/gauges/circular/circular_scale_renderer.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(CircularTrackRenderer, TrackRenderer, "")
    .element("varnix", "CircularTrackRenderer")
    .include(addRoundMembers);

namespace {

// The seam of the gradient lies in the middle of the gap that the band leaves.
QBrush alongArc(QPointF center, double start, double sweep, const QGradientStops& colors) {
  const double share = std::abs(sweep) / 360, margin = (1 - share) / 2;
  // From 210 with a sweep of -240 the margin is a sixth, or 60 degrees: the lower end -30 less 60
  // is -90, turned into 270, the middle of the gap.
  QConicalGradient gradient(center, std::fmod(std::min(start, start + sweep) - margin * 360 + 1440, 360));
  // A conical gradient runs anticlockwise, so a clockwise band takes its colours in reverse.
  for (const auto& [ratio, color] : colors)
    gradient.setColorAt(std::clamp(margin + share * (sweep > 0 ? ratio : 1 - ratio), 0.0, 1.0), color);
  return gradient;
}

}  // namespace

void CircularTrackRenderer::drawBand(double from, double to, const QGradientStops& colors) {
  const auto* scale = dynamic_cast<const CircularScale*>(this->scale());
  if (!scale) return;
  const double start = scale->angleAt(from), sweep = scale->sweep() * (to - from), radius = getRadius();
  // Larger arcs get more pieces: a sweep of 240 at radius 100 makes 80.
  const int pieces = std::clamp(int(std::abs(sweep) * std::sqrt(radius) / 30), 2, 360);
  const double outwards = outwardsBy(placement());
  const auto edgePoint = [&](int piece, double side) {
    const double part = double(piece) / pieces;
    const double thickness =
        lengthOrZero(radius * std::lerp(percentStartThickness(), percentEndThickness(), part) / 100);
    return pointAt(origin(), start + sweep * part, radius + (outwards + side) * thickness / 2);
  };
  QPolygonF outline;
  // Out along one edge and back along the other, which makes a single closed outline.
  for (int piece = 0; piece <= pieces; ++piece) outline.push_back(edgePoint(piece, 1));
  for (int piece = pieces; piece >= 0; --piece) outline.push_back(edgePoint(piece, -1));
  const QBrush brush = alongArc(origin(), start, sweep, colors);
  drawShared(likenessOf(outline, brush), [&](Drawing& drawing) {
    drawing.beginFill(brush);
    drawing.polyline(std::vector(outline.cbegin(), outline.cend()));
    drawing.endFill();
  });
}

}  // namespace sarvik
