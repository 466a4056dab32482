/*
 * Puts together a round dial from default parts: scale, track, ticks, needle and value label. A
 * subclass adds the artwork with setPictures and may then call useUpperHalf, which rearranges the
 * same gauge around a low pivot. The skin colour reaches face and cap through styleChanged.
 */
#include "toolkit/gauges/circular/numeric_circular_gauge.h"

#include "core/class_info.h"
#include "toolkit/gauges/circular/circular_track_renderer.h"
#include "toolkit/gauges/circular/circular_value_renderer.h"

namespace sarvik {

KV_REGISTER(NumericCircularGauge, NumericGauge, "").abstract().property("cap", &NumericCircularGauge::cap);

Ref<CircularScaleRenderer> makeDialScale() {
  auto scale = make<CircularScaleRenderer>();
  scale->setPercentRadius(42.5);
  return scale;
}

Ref<TrackRenderer> makeDialTrack() {
  auto track = make<CircularTrackRenderer>();
  track->setPercentRadius(44);
  track->setPercentThickness(3.6);
  return track;
}

Ref<CircularScaleRenderer> makeHalfDialScale() {
  auto scale = make<CircularScaleRenderer>();
  scale->setOriginY(halfDialPivot);
  scale->setPercentRadius(76);
  return scale;
}

NumericCircularGauge::NumericCircularGauge() {
  // Parts passed through ownPart count as the gauge's own, which Gauge leaves out when it stores
  // its properties.
  setScale(ownPart(make<CircularScale>()));
  setTrack(ownPart(makeDialTrack()));
  setScaleRenderer(ownPart(makeDialScale()));
  scaleRenderer()->setPercentLabelFontSize(14);
  setValueRenderer(make<CircularValueRenderer>());
  valueRenderer()->setPercentRadius(41);
  valueLabel()->setOriginY(76);
  valueLabel()->labelRenderer()->setPercentLabelFontSize(19);
}

void NumericCircularGauge::setPictures(PictureElement::Artwork face, PictureElement::Artwork cap) {
  face_ = make<PictureElement>(face);
  cap_ = make<PictureElement>(cap, roundCapRadius);
  setBackgroundElements(ownList({face_}));
  setForegroundElements(ownList({cap_}));
}

// Needs setPictures first, since the face and the cap are moved here too.
void NumericCircularGauge::useUpperHalf() {
  setAspectRatio(2);
  auto scale = make<CircularScale>();
  // Clockwise from 180 to 0 is a sweep of 180, over the top.
  scale->setStartAngle(180);
  scale->setEndAngle(0);
  setScale(ownPart(scale));
  setScaleRenderer(ownPart(makeHalfDialScale()));
  // The new renderer starts with its own label size of 10, so the size is set again.
  scaleRenderer()->setPercentLabelFontSize(14);
  // All four turn about the same pivot, so the radii only have to fit inside each other.
  const std::pair<GaugeElement*, double> radii[] = {
      {face_, halfDialPivot}, {track(), 78.3}, {valueRenderer(), 73}, {cap_, 7}};
  for (const auto& [element, radius] : radii) {
    element->setOriginY(halfDialPivot);
    element->setPercentRadius(radius);
  }
  valueLabel()->setOriginY(62);
  valueLabel()->setPercentRadius(80);
}

void NumericCircularGauge::styleChanged(Name name) {
  NumericGauge::styleChanged(name);
  // There are no pictures before setPictures, which makes both at once, so one check serves for
  // both. An empty name stands for a change of any style.
  if (!face_ || (name && name != "skinColor"_n)) return;
  tintBySkinColor(*face_, *this);
  tintBySkinColor(*cap_, *this);
}

}  // namespace sarvik
