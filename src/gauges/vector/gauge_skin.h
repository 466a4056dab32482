#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

class PelmetGauge;

// Draws one part of a vector gauge around its own origin, which the gauge puts at the dial's centre. Its name
// says which: "faceSkin", "indicatorSkin" (pointing down), "indicatorCrownSkin" or "highlightSkin".
class GaugeSkin : public Skin {
  KV_OBJECT(GaugeSkin)

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  struct Band {
    double from, to;  // values
    QColor color;
  };

  void drawFace(double radius);
  void readBands();
  void drawBands(const PelmetGauge& gauge, double radius);
  void drawMarks(const PelmetGauge& gauge, double radius);
  void drawNeedle(double radius);
  void drawCrown(double radius);
  void drawHighlight(double radius);

  std::vector<Band> bands_;  // they stay while the lists of the styles do not match
};

}  // namespace sarvik
