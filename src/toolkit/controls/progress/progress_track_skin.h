#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// The groove that the bar fills.
class ProgressTrackSkin : public Skin {
  KV_OBJECT(ProgressTrackSkin)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
