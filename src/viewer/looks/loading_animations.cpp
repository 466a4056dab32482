/*
 * Draws the busy indicators. In the plain one, Steps calls step() again and again to turn two
 * arcs. The one with a bar inherits that clockwork but redraws its bar just after updateProgress()
 * has emptied the drawing, and its paint() writes the percentage.
 */
#include "viewer/looks/loading_animations.h"

#include <QPainter>
#include <QRandomGenerator>

#include "core/class_builder.h"
#include "toolkit/design/design.h"
#include "toolkit/painting/drawing.h"
#include "toolkit/text/fonts.h"
#include "toolkit/text/text_format.h"

namespace sarvik {

KV_REGISTER(OrvaltLoadingAnimation, BaseLoadingAnimation, "");
KV_REGISTER(OrvaltLoadingProgressAnimation, OrvaltLoadingAnimation, "");
KV_REGISTER(OrvaltLoadingProgressAnimationSimple, OrvaltLoadingProgressAnimation, "");

OrvaltLoadingAnimation::OrvaltLoadingAnimation() {
  // Random first angles keep several indicators on one screen from looking alike.
  for (double& angle : angles_) angle = QRandomGenerator::global()->bounded(360);
}

void OrvaltLoadingAnimation::start() {
  if (active()) return;
  // The first picture is drawn at once and does not wait for the first tick.
  step();
  steps_.start();
}

void OrvaltLoadingAnimation::step() {
  constexpr uint32_t blue = 0x2F8FE8;  // is seen on light and on dark
  constexpr struct { double radius, sweep, pace; } arcs[] = {{16, 110, 11}, {9, 140, -7}};
  drawing().clear();
  for (size_t i = 0; i < angles_.size(); ++i) {
    // The remainder keeps the angles within one turn: 355 and a pace of 11 give 6. The inner arc
    // turns backwards and may go below zero, as from 3 to -4.
    angles_[i] = std::fmod(angles_[i] + arcs[i].pace, 360);
    drawing().lineStyle(3, blue, 0.2);
    drawing().circle(0, 0, arcs[i].radius);
    drawing().lineStyle(3, blue);
    drawing().arc({}, arcs[i].radius, angles_[i], arcs[i].sweep);
    drawing().noLine();
  }
}

void OrvaltLoadingProgressAnimation::updateProgress(double fraction) {
  // A negative fraction, or one that is not a number, counts as 0, and one above 1 as 1.
  fraction_ = fraction > 0 ? std::min(fraction, 1.0) : 0;
  // step() draws into an empty drawing and nowhere else, so the old bar has to go first.
  drawing().clear();
  step();
}

QString OrvaltLoadingProgressAnimation::progressLabel() const {
  return QString::number(std::lround(100 * fraction_)) + u'%';
}

void OrvaltLoadingProgressAnimation::step() {
  // Ticks between two updates end here, since the bar does not move by itself.
  if (!drawing().isEmpty()) return;
  const QRectF bar(-80, 9, 160, 6);
  auto fill = [this](const QRectF& area, double radius, uint32_t color, double alpha) {
    drawing().beginFill(color, alpha);
    drawing().roundRect(area, radius);
    drawing().endFill();
  };
  fill({-100, -32, 200, 64}, Design::gap, Design::night, 0.92);
  fill(bar, 3, Design::onNight, 0.2);
  // The lit part grows from the left: a fraction of 0.25 makes it 40 of the 160 wide.
  fill({bar.topLeft(), QSizeF(bar.width() * fraction_, bar.height())}, 3, Design::accentOnNight, 1);
}

void OrvaltLoadingProgressAnimation::paint(QPainter& painter) const {
  painter.setFont(fontOf({.size = Design::bodyFont, .bold = true}));
  painter.setPen(toColor(Design::onNight));
  painter.drawText(QRectF(-80, -22, 160, 24), Qt::AlignCenter, progressLabel());
}

}  // namespace sarvik
