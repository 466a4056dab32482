/*
 * Builds a half dial with its pivot near the lower edge instead of at the centre. The constructor
 * fixes the shape, the artwork, the scale and the presets for needles made later. Each layout then
 * moves the track, the value label and the needles to the same pivot again, since these can be
 * replaced after construction.
 */
#include "gauges/dials/semi_circular_gauge.h"

#include "gauges/needles/kv_needle_renderer.h"
#include "gauges/needles/multiple_gauge_binder.h"
#include "toolkit/gauges/circular/dial_artwork.h"
#include "toolkit/gauges/circular/numeric_circular_gauge.h"

namespace sarvik {

KV_REGISTER(MultipleBlackSemiCircularGauge, SkinnedGauge, "com.tolvane.sarvik.components.gauges.multiple");
KV_REGISTER(KvBlackSemiCircularGauge, MultipleBlackSemiCircularGauge, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvBlackSemiCircularGauge")
    .include(takesNeedles);

MultipleBlackSemiCircularGauge::MultipleBlackSemiCircularGauge() {
  // The artwork's pivot and the header's must agree; changing one alone stops the build here.
  static_assert(NEEDLE_Y_ORIGIN == halfDialPivot);
  setAspectRatio(2);
  setStartAngle(180);
  setEndAngle(0);
  const auto face = make<PictureElement>(drawBlackHalfFace, NEEDLE_Y_ORIGIN);
  const auto cap = make<PictureElement>(drawBlackHalfCap, 25);
  face->setOriginY(NEEDLE_Y_ORIGIN);
  cap->setOriginY(NEEDLE_Y_ORIGIN);
  const Ref<CircularScaleRenderer> scale = makeHalfDialScale();
  scale->setTickShape(ScaleRenderer::TickShape::Circle);
  scale->setTickPlacement(QStringLiteral("cross"));
  scale->setPercentLabelRadius(93);
  setSkin(face, cap, scale);
  track()->setPercentThickness(6);
  // These reach only needles that the factory makes, not those handed in through valueRenderers.
  presetNeedles(KvNeedleRenderer::staticClass(), Record::of({{"percentRadius"_n, 76},
                                                             {"percentThickness"_n, 10},
                                                             {"percentPointThickness"_n, 0},
                                                             {"liveDragging"_n, true},
                                                             {"originY"_n, NEEDLE_Y_ORIGIN}}));
}

// The base goes first, so that the origins set here have the last word.
void MultipleBlackSemiCircularGauge::layoutElements() {
  SkinnedGauge::layoutElements();
  if (const Ref<TrackRenderer> track = this->track()) {
    track->setOriginY(NEEDLE_Y_ORIGIN);
    track->setPercentRadius(47);
  }
  valueLabel()->setOriginY(NEEDLE_Y_ORIGIN);
  for (const Ref<GaugeElement>& needle : valueElements()) needle->setOriginY(NEEDLE_Y_ORIGIN);
}

}  // namespace sarvik
