#pragma once

#include "toolkit/gauges/circular/circular_scale_renderer.h"
#include "toolkit/gauges/circular/picture_element.h"
#include "toolkit/gauges/numeric_gauge.h"

namespace sarvik {

// A dial with one needle. The style "skinColor" is added to the colours of its face and its cap.
class NumericCircularGauge : public NumericGauge {
  KV_OBJECT(NumericCircularGauge)

 public:
  NumericCircularGauge();
  PictureElement* cap() const { return cap_; }

 protected:
  void setPictures(PictureElement::Artwork face, PictureElement::Artwork cap);
  void useUpperHalf();  // in an area twice as wide as high
  void styleChanged(Name name) override;

 private:
  Ref<PictureElement> face_, cap_;
};

// The parts of round faces, which all dials share.
constexpr double roundCapRadius = 6;
Ref<CircularScaleRenderer> makeDialScale();
Ref<TrackRenderer> makeDialTrack();  // a thin band between bezel and ticks

// The same for half faces, in percent of their height.
constexpr double halfDialPivot = 88;
Ref<CircularScaleRenderer> makeHalfDialScale();

}  // namespace sarvik
