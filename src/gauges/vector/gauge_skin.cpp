/*
 * Draws the face, needle, crown or glass of a vector gauge as shapes scaled from half the width it
 * is given. Each pass clears the drawing and picks one part by the skin's name. The face also
 * needs a PelmetGauge as its parent, whose angles and value conversion place the alert bands and
 * marks. The bands are read from the styles whenever the face is drawn, and the skin keeps them
 * between passes.
 */
#include "gauges/vector/gauge_skin.h"

#include "core/class_info.h"
#include "gauges/vector/pelmet_gauge.h"
#include "toolkit/gauges/circular/circular_scale.h"
#include "toolkit/gauges/circular/dial_artwork.h"

namespace sarvik {

KV_REGISTER(GaugeSkin, Skin, "com.lumbrae.controls.gauge");

namespace {

// From the gauge's angles, clockwise from six o'clock, to those counter-clockwise from three.
double fromThreeOClock(double angle) {
  // Both ways of counting run in opposite directions: 0 (six o'clock) becomes 270, 90 (nine)
  // becomes 180 and 180 (twelve) becomes 90.
  return 270 - angle;
}

void fillShadedDisc(Drawing& drawing, double radius, uint32_t color, double top, double bottom) {
  fillDisc(drawing, {}, radius,
           downwards(squareAround({}, radius), brightness(color, top), brightness(color, bottom)));
}

}  // namespace

void GaugeSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  const double radius = size.width() / 2;
  // The negated test also stops a NaN width.
  if (!(radius > 0)) return;
  if (name() == u"faceSkin") drawFace(radius);
  if (name() == u"indicatorSkin") drawNeedle(radius);
  if (name() == u"indicatorCrownSkin") drawCrown(radius);
  if (name() == u"highlightSkin") drawHighlight(radius);
}

void GaugeSkin::drawFace(double radius) {
  const uint32_t bezel = color("bezelColor"_n, 0xAAAAAA), face = color("backgroundColor"_n, 0x327BC2);
  fillShadedDisc(drawing(), radius, bezel, 10, -45);
  fillShadedDisc(drawing(), radius * 0.988, bezel, 65, -20);
  fillShadedDisc(drawing(), radius * 0.93, bezel, -55, 40);
  QRadialGradient dial({0, -radius * 0.2}, radius * 1.1);
  dial.setStops({{0, toColor(brightness(face, 10))}, {1, toColor(brightness(face, -30))}});
  fillDisc(drawing(), {}, radius * 0.91, dial);
  const auto* gauge = dynamic_cast<const PelmetGauge*>(parent());
  if (!gauge) return;
  drawBands(*gauge, radius);
  drawMarks(*gauge, radius);
}

void GaugeSkin::readBands() {
  if (std::ranges::any_of(std::array{"alertValues"_n, "alertColors"_n, "alertAlphas"_n},
                          [this](Name list) { return getStyle(list).isNone(); }))
    return bands_.clear();
  const std::vector<double> values = numbers("alertValues"_n), alphas = numbers("alertAlphas"_n);
  const std::vector<uint32_t> colors = this->colors("alertColors"_n);
  // With n colours there must be n + 1 values and n alphas: 50, 70, 100 and two colours give bands
  // from 50 to 70 and 70 to 100. Lists that disagree return before the clear, so a change made
  // list by list keeps the earlier bands until all three fit.
  if (colors.size() + 1 != values.size() || alphas.size() != colors.size()) return;
  bands_.clear();
  for (size_t i = colors.size(); i-- > 0;)
    bands_.push_back({values[i], values[i + 1], toColor(colors[i], alphas[i])});
}

void GaugeSkin::drawBands(const PelmetGauge& gauge, double radius) {
  readBands();
  // Values beyond the scale are clamped to its ends; minmax keeps the bounds in order when the end
  // angle is the smaller one.
  const auto [low, high] = std::minmax({gauge.startAngle(), gauge.endAngle()});
  const auto angleOf = [&, low = low, high = high](double value) {
    return fromThreeOClock(std::clamp(gauge.calculateAngleFromValue(value), low, high));
  };
  const QRectF outer = squareAround({}, radius * 0.875), inner = squareAround({}, radius * 0.835);
  for (const Band& band : bands_) {
    // With angles 20 to 340 on a scale of 0 to 100, the band from 50 to 70 starts at 90 and sweeps
    // -64, which Qt draws clockwise. The inner arc runs back by the same amount to close the ring
    // segment.
    const double start = angleOf(band.from), sweep = angleOf(band.to) - start;
    QPainterPath path;
    path.arcMoveTo(outer, start);
    path.arcTo(outer, start, sweep);
    path.arcTo(inner, start + sweep, -sweep);
    path.closeSubpath();
    drawing().beginFill(QBrush(band.color));
    drawing().path(path);
    drawing().endFill();
  }
}

// A major mark about every 30 degrees, and four minor ones between.
void GaugeSkin::drawMarks(const PelmetGauge& gauge, double radius) {
  const double span = gauge.endAngle() - gauge.startAngle();
  // A span of 320 gives 11 major steps, so 55 in all. The lower bound of 1 also keeps the division
  // by steps below from dividing by zero.
  const int steps = 5 * int(std::clamp(std::abs(std::floor(-span / 30 + 0.5)), 1.0, 24.0));
  for (const bool isMajor : {false, true}) {
    drawing().lineStyle({.width = std::max(radius * (isMajor ? 0.02 : 0.009), isMajor ? 1.0 : 0.5),
                         .color = color("measureMarksColor"_n, 0xFFFFFF),
                         .alpha = number("measureMarksAlpha"_n, 1) * (isMajor ? 1 : 0.6),
                         .caps = QStringLiteral("none")});
    QPainterPath marks;
    for (int step = 0; step <= steps; ++step) {
      if ((step % 5 == 0) != isMajor) continue;
      const double angle = fromThreeOClock(gauge.startAngle() + span * step / steps);
      marks.moveTo(pointAt({}, angle, radius * 0.815));
      marks.lineTo(pointAt({}, angle, radius * (isMajor ? 0.7 : 0.76)));
    }
    drawing().path(marks);
  }
}

void GaugeSkin::drawNeedle(double radius) {
  const uint32_t color = this->color("indicatorColor"_n, 0xFC5976);
  // Positive y points down, so an unturned needle shows six o'clock and its rotation equals the
  // gauge's angle.
  const double base = radius * 0.04, tip = radius * 0.008, tail = -radius * 0.2, length = radius * 0.8;
  QLinearGradient across(-base, 0, base, 0);
  across.setStops({{0, toColor(brightness(color, 30))}, {1, toColor(color)}});
  drawing().lineStyle(radius * 0.005, brightness(color, 25));
  drawing().beginFill(QBrush(across));
  drawing().polyline({{-base, tail}, {-tip, length}, {tip, length}, {base, tail}, {-base, tail}});
  drawing().endFill();
}

void GaugeSkin::drawCrown(double radius) {
  const uint32_t color = this->color("indicatorCrownColor"_n, 0xAAAAAA);
  fillShadedDisc(drawing(), radius * 0.115, color, 50, 8);
  fillShadedDisc(drawing(), radius * 0.095, color, 22, -10);
}

// The glass catches the light in its upper half.
void GaugeSkin::drawHighlight(double radius) {
  const QRectF glass = squareAround({}, radius * 0.9);
  QPainterPath path;
  path.arcMoveTo(glass, 8);
  path.arcTo(glass, 8, 164);
  // Curves back to the arc's start with a control point above the centre, so the lower edge of the
  // glass arches upwards.
  path.quadTo({0, -radius * 0.42}, pointAt({}, 8, radius * 0.9));
  QLinearGradient light(0, glass.top(), 0, 0);
  light.setStops({{0, toColor(0xFFFFFF, 0.14)}, {1, toColor(0xFFFFFF, 0)}});
  drawing().beginFill(QBrush(light));
  drawing().path(path);
  drawing().endFill();
}

}  // namespace sarvik
