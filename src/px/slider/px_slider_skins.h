#pragma once

#include "toolkit/sliders/slider_skins.h"

namespace sarvik {

// With a fill in the style "thumbBrush", a marker that points down; else the usual knob.
class PxSliderThumbSkin : public SliderThumbSkin {
  KV_OBJECT(PxSliderThumbSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

// With a fill in the style "trackBrush", a plain bar; else the usual groove.
class PxSliderTrackSkin : public SliderTrackSkin {
  KV_OBJECT(PxSliderTrackSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
