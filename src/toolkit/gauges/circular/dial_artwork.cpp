/*
 * Paints faces and caps as stacks of shapes with vertical gradients, from the outermost layer
 * inwards. Round faces are made of rings under a full dial, half faces and the half cap of domes
 * laid over each other, and caps of discs on a shadow. The public functions differ mainly in the
 * colour tables they hand to the shared helpers.
 */
#include "toolkit/gauges/circular/dial_artwork.h"

namespace sarvik {

namespace {

// One of the layers of a face, each of which leaves a rim of the one before.
struct FaceLayer {
  double inset;  // in radii
  // The two ends of the layer's gradient, as downwards() takes them.
  uint32_t top, bottom;
};
using Face = std::array<FaceLayer, 4>;

// The edge, the bezel, its inner bevel, the dial.
constexpr Face blackFace{{{0, 0x7B8590, 0x48515B},
                          {0.012, 0x525B66, 0x2C333A},
                          {0.062, 0x07090B, 0x4A535D},
                          {0.08, 0x20262D, 0x0F1317}}};
// The insets match those of the black face; only the colours differ.
constexpr Face whiteFace{{{0, 0xC3CBD3, 0x8B96A1},
                          {0.012, 0xFBFCFD, 0xC4CCD4},
                          {0.062, 0x9BA6B1, 0xF4F6F8},
                          {0.08, 0xF1F4F7, 0xFFFFFF}}};

// The rims are rings that end under the dial: gradients are dear.
void drawFace(Drawing& drawing, QPointF center, double radius, const Face& face) {
  // At radius 100 the hole is 89 wide from the centre while the dial reaches 92, so the two
  // overlap by 3 and no seam shows. On tiny faces the hole shrinks to 0.
  const double covered = std::max(0.0, radius * (0.99 - face.back().inset) - 2);
  for (const FaceLayer& layer : face) {
    // The gradient spans the whole face and not just the layer, so all layers share the same
    // light.
    drawing.beginFill(downwards(squareAround(center, radius), layer.top, layer.bottom));
    drawing.circle(center.x(), center.y(), radius * (1 - layer.inset));
    // A second circle within the same fill cuts the hole; the last layer, the dial, stays whole.
    if (&layer != &face.back()) drawing.circle(center.x(), center.y(), covered);
    drawing.endFill();
  }
}

// Half a disc on a foot of that depth with rounded corners.
void fillDome(Drawing& drawing, QPointF center, double radius, double foot, const QBrush& brush) {
  // A foot of 12 under a radius of 88 gets corners of 7.2.
  const double corner = std::min(foot, radius) * 0.6, bottom = center.y() + foot;
  const double left = center.x() - radius, right = center.x() + radius;
  // The outline starts at the right end of the diameter and runs anticlockwise: over the top, down
  // the left side, around both lower corners. Closing it adds the right side.
  QPainterPath dome({right, center.y()});
  dome.arcTo(squareAround(center, radius), 0, 180);
  dome.arcTo(squareAround({left + corner, bottom - corner}, corner), 180, 90);
  dome.arcTo(squareAround({right - corner, bottom - corner}, corner), 270, 90);
  dome.closeSubpath();
  drawing.beginFill(brush);
  drawing.path(dome);
  drawing.endFill();
}

void drawHalfFace(Drawing& drawing, QPointF center, double radius, const Face& face) {
  // With the radius at 88 percent of the height, the foot fills the other 12; halfDialPivot relies
  // on this ratio.
  const double foot = radius * 12 / 88;
  const QRectF span(center.x() - radius, center.y() - radius, 2 * radius, radius + foot);
  // The foot shrinks by only 0.55 of the inset: at radius 100 the dial is 92 in radius and its
  // foot goes from about 13.6 to 9.2.
  for (const FaceLayer& layer : face)
    fillDome(drawing, center, radius * (1 - layer.inset), foot - radius * layer.inset * 0.55,
             downwards(span, layer.top, layer.bottom));
}

void drawCap(Drawing& drawing, QPointF center, double radius, const std::array<FaceLayer, 3>& layers) {
  // The shadow is the same disc, a tenth of the radius lower. Painted first, it shows only below
  // the cap.
  fillDisc(drawing, center + QPointF(0, radius * 0.1), radius, toColor(0, 0.22));
  for (const FaceLayer& layer : layers)
    fillDisc(drawing, center, radius * (1 - layer.inset),
             downwards(squareAround(center, radius), layer.top, layer.bottom));
}

}  // namespace

QRectF squareAround(QPointF center, double radius) {
  return {center.x() - radius, center.y() - radius, 2 * radius, 2 * radius};
}

QBrush downwards(const QRectF& span, uint32_t top, uint32_t bottom) {
  QLinearGradient gradient(span.topLeft(), span.bottomLeft());
  gradient.setStops({{0, toColor(top)}, {1, toColor(bottom)}});
  return gradient;
}

void drawBlackFace(Drawing& drawing, QPointF center, double radius) {
  drawFace(drawing, center, radius, blackFace);
}

void drawWhiteFace(Drawing& drawing, QPointF center, double radius) {
  drawFace(drawing, center, radius, whiteFace);
}

void drawBlackHalfFace(Drawing& drawing, QPointF center, double radius) {
  drawHalfFace(drawing, center, radius, blackFace);
}

void drawWhiteHalfFace(Drawing& drawing, QPointF center, double radius) {
  drawHalfFace(drawing, center, radius, whiteFace);
}

void drawDarkCap(Drawing& drawing, QPointF center, double radius) {
  drawCap(drawing, center, radius,
          {{{0, 0x87919C, 0x20252B}, {0.1, 0x4A535D, 0x262C33}, {0.62, 0x171B20, 0x39414A}}});
}

void drawLightCap(Drawing& drawing, QPointF center, double radius) {
  drawCap(drawing, center, radius,
          {{{0, 0xB9C2CB, 0x77828D}, {0.1, 0xFFFFFF, 0xC4CCD4}, {0.62, 0xA5AFB9, 0xE9EDF0}}});
}

void drawBlackHalfCap(Drawing& drawing, QPointF center, double radius) {
  // Both domes have the same foot, so the rim shows around the arc and at the sides but not along
  // the bottom.
  const double foot = radius * 0.29, rim = radius * 0.035;
  const QRectF span(center.x() - radius, center.y() - radius, 2 * radius, radius + foot);
  fillDome(drawing, center, radius, foot, downwards(span, 0x7B8590, 0x2A3037));
  fillDome(drawing, center, radius - rim, foot, downwards(span, 0x39414A, 0x171B20));
}

}  // namespace sarvik
