#pragma once

#include "toolkit/component.h"

namespace sarvik {

// The launch picture: the scale of a large gauge, faint on the dark ground. It fills any size and shape.
// A picture in the style "backgroundImageTile" is repeated over it, half transparent.
class CobbrelSplashScreenImage : public Component {
  KV_OBJECT(CobbrelSplashScreenImage)

 public:
  CobbrelSplashScreenImage();

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void drawTiles(QSizeF size);
};

}  // namespace sarvik
