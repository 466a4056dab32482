/*
 * Shows a flat pie as a disc with a rim, seen at an angle. The wedges are placed as in a flat pie;
 * one transform then turns and flattens them, and its inverse takes the pointer back to the flat
 * pie to find hits. The sign of the elevation runs through it all: from below, the thickness is
 * negative and the rim goes upwards. All rims are painted before the faces, which cover their
 * upper edges.
 */
#include "toolkit/charts/space/pie_chart_3d.h"

#include <QtMath>

#include "toolkit/charts/renderers/series_colors.h"

namespace sarvik {

KV_REGISTER(PieChart3D, PieChart, "varnix.charts3d")
    .element("varnix", "PieChart3D")
    .include([](auto& builder) { PieChart3D::registerView(builder); });

KV_REGISTER(PieSeries3D, PieSeries, "varnix.charts3d").element("varnix", "PieSeries3D");

// How high its top and its rim look, for a radius of 1.
static double flattening(const IChart3D& view) {
  // At an elevation of 30 a circle looks half as high as wide. The lower limit keeps the transform
  // invertible when the pie is seen edge-on.
  return std::max(std::sin(qDegreesToRadians(std::abs(view.elevationAngle()))), 0.02);
}

static double rimHeight(const IChart3D& view) {
  return 2 * view.depth() / 100 * std::cos(qDegreesToRadians(view.elevationAngle()));
}

double PieChart3D::radiusWithin(QSizeF room) const {
  // The pie needs two flattened radii and its rim in height, so that sum for a radius of 1 divides
  // the room.
  return std::min(room.width() / 2, room.height() / (2 * flattening(*this) + rimHeight(*this))) * zoom();
}

// From the face that is seen to the other one.
double PieSeries3D::thickness() const {
  const auto* pie = dynamic_cast<PieChart3D*>(chart());
  return pie ? std::copysign(rimHeight(*pie) * pie->fullRadius(), pie->elevationAngle()) : 0;
}

QTransform PieSeries3D::topFace() const {
  const auto* pie = dynamic_cast<PieChart3D*>(chart());
  if (!pie) return {};
  // Read from the bottom up: the centre goes to the origin, the pie is turned, then flattened, and
  // put back half the thickness off the middle, so that face and rim together are centred.
  return QTransform::fromTranslate(width() / 2, (height() - thickness()) / 2)
      .scale(1, std::copysign(flattening(*pie), pie->elevationAngle()))
      .rotate(std::fmod(pie->rotationAngle(), 360))
      .translate(-width() / 2, -height() / 2);
}

QPointF PieSeries3D::project(QPointF point) const {
  return topFace().map(point);
}

QPointF PieSeries3D::projectRim(QPointF point) const {
  const QPointF top = project(point);
  // Multiplying by the thickness makes the near half count as in front from above and from below
  // alike.
  const bool isInFront = (top.y() - project({width() / 2, height() / 2}).y()) * thickness() > 0;
  return isInFront ? top + QPointF(0, thickness()) : top;
}

std::vector<Ref<HitData>> PieSeries3D::findDataPoints(double x, double y, double sensitivity) {
  const QTransform back = topFace().inverted();
  // The pointer may be on the rim, so it is tried as if on the seen face, halfway down and at the
  // lower edge; the first with a hit wins.
  for (const double down : {0.0, 0.5, 1.0}) {
    const QPointF flat = back.map(QPointF(x, y - down * thickness()));
    if (auto hits = PieSeries::findDataPoints(flat.x(), flat.y(), sensitivity); !hits.empty()) return hits;
  }
  return {};
}

// The stretches of it that face the eye.
void PieSeries3D::drawRim(const Wedge& wedge, double radius, bool outer, uint32_t color) {
  const QTransform face = topFace();
  const QPointF down(0, thickness());
  const double middle = face.map(wedge.origin).y();
  // Steps of at most a sixtieth of a radian look round: a wedge of 1.5 radians gets 91 pieces.
  const int pieces = int(wedge.angle * 60) + 1;
  std::vector<QPointF> edge;
  for (int i = 0; i <= pieces; ++i) {
    const QPointF point = face.map(wedge.pointAt(wedge.startAngle + wedge.angle * i / pieces, radius));
    // The outer rim is seen on the near half, the wall of a hole on the far half.
    const bool isSeen = ((point.y() - middle) * down.y() >= 0) == outer;
    if (isSeen) edge.push_back(point);
    // A stretch is painted when it ends, at an unseen point or the last one, so one wedge can give
    // two.
    if (edge.empty() || (isSeen && i < pieces)) continue;
    // Goes back along the other edge to close the shape.
    for (size_t top = edge.size(); top-- > 0;) edge.push_back(edge[top] + down);
    drawing().beginFill(brightness(color, -25));
    drawing().polyline(std::exchange(edge, {}));
  }
}

void PieSeries3D::draw() {
  const std::vector<DrawnWedge> wedges = placeWedges();
  for (const DrawnWedge& drawn : wedges) {
    const uint32_t color = colorOf(drawn.fill, 0);
    if (drawn.wedge.innerRadius > 0 && palettePosition() <= 0)
      drawRim(drawn.wedge, drawn.wedge.innerRadius, false, color);
    drawRim(drawn.wedge, drawn.wedge.outerRadius, true, color);
  }
  const QTransform face = topFace();
  const Ref<IStroke> line = stroke("stroke"_n);
  for (const DrawnWedge& drawn : wedges) {
    const QPainterPath top = face.map(drawn.wedge.outline());
    constexpr double narrowest = 8;  // pixels; narrower ones would be all outline
    drawing().noLine();
    // The length of the arc decides: 0.05 radians at a radius of 100 is 5 pixels, too narrow for a
    // line.
    if (line && drawn.wedge.angle * drawn.wedge.outerRadius >= narrowest)
      line->apply(drawing(), top.boundingRect());
    drawn.fill->begin(drawing(), top.boundingRect());
    if (drawn.wedge.angle > 0) drawing().path(top);
  }
  drawing().endFill();
  drawLabels(0);
}

}  // namespace sarvik
