/*
 * Draws two concentric half rings, one per value, whose segments run from green over yellow to
 * red. A change of either value leads through the base's valueChanged to showValue, which picks a
 * frame for each ring separately. The rings share the one range of the indicator, and a ring's
 * frame is all that its painter knows of the value.
 */
#include "media/indicators/frame_indicator.h"
#include "media/indicators/indicator_art.h"
#include "runtime/pictures/gradient.h"

namespace sarvik {

// A half ring of segments that light up from green to red.
static Ref<Clip> makeSpectrumBand(double radius) {
  const auto paint = [radius](QPainter& painter, double level) {
    using namespace IndicatorArt;
    constexpr int segments = 20;
    const Dial dial{{110, 108}, 180, 180};
    // Places are fractions of 180 degrees, so dividing by the radius gives both rings the same
    // gap: 0.35 * pi, about 1.1 units, at either end of a segment.
    const double gap = 0.35 / radius;
    for (int index = 0; index < segments; ++index) {
      const double from = double(index) / segments + gap, to = double(index + 1) / segments - gap;
      // The colour comes from the middle of the segment, not from the level, so a segment keeps
      // its colour while the ring fills.
      const uint32_t color = getColorFromGradient((from + to) / 2, {green, yellow, red}, {40, 150, 240});
      // The level splits a segment in two. At 0.52 the one from 0.5 to 0.55 is lit up to 0.52 and
      // the rest is track; elsewhere one of the two arcs has no length and Dial::arc leaves it
      // out.
      dial.arc(painter, from, std::min(to, level), radius, pen(color, 22, Qt::FlatCap));
      dial.arc(painter, std::max(from, level), to, radius, pen(track, 22, Qt::FlatCap));
    }
  };
  return make<Clip>(QSizeF(220, 110), 100, ValueIndicator::byLevel(paint, 1, 100));
}

class CurveSpectrumSymbol : public FrameIndicator {
  KV_OBJECT(CurveSpectrumSymbol)
  KV_MEMBER_THEN(double, valueInner, setValueInner, valueChanged, 0)
  KV_MEMBER_THEN(double, valueOuter, setValueOuter, valueChanged, 0)

 public:
  CurveSpectrumSymbol() : FrameIndicator({220, 110}) {}
  void showValue() override {
    inner_->gotoAndStop(frameFor(valueInner_, inner_->totalFrames()));
    outer_->gotoAndStop(frameFor(valueOuter_, outer_->totalFrames()));
  }

 protected:
  // One missing value is enough to make the whole symbol pale; its ring then stands on frame 1, as
  // frameFor returns 1 for NaN.
  bool hasNumber() const override { return !std::isnan(valueInner_) && !std::isnan(valueOuter_); }

 private:
  Ref<Clip> inner_ = addPart("inner", makeSpectrumBand(68));
  Ref<Clip> outer_ = addPart("outer", makeSpectrumBand(95));
};

KV_REGISTER(CurveSpectrumSymbol, FrameIndicator, "").include(declares(R"(
  <property displayName="Inner Value" variable="valueInner" type="number" category="Gauge" default="true"/>
  <property displayName="Outer Value" variable="valueOuter" type="number"/>
  <property displayName="Maximum" variable="maximum" type="number"/>
  <property displayName="Minimum" variable="minimum" type="number"/>)"));

}  // namespace sarvik
