#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// A round knob as wide as the style thumbSize, for all states of a slider's thumb.
class SliderThumbSkin : public Skin {
  KV_OBJECT(SliderThumbSkin)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

// A groove along its longer side, as thick as the style trackThickness.
class SliderTrackSkin : public Skin {
  KV_OBJECT(SliderTrackSkin)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
