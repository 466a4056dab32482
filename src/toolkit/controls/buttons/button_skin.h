#pragma once

#include <array>

#include "toolkit/controls/skin.h"

namespace sarvik {

// The ground of a button in each of its eight states: a frame, a fill and a light upper half.
class ButtonSkin : public Skin {
  KV_OBJECT(ButtonSkin)

 protected:
  using Radii = std::array<double, 4>;  // top left, top right, bottom right, bottom left
  virtual Radii radii() const;
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  void drawFrame(uint32_t color, double darker, double alpha, double thickness);
  void drawFill(double inset, uint32_t top, uint32_t bottom, double topAlpha, double bottomAlpha);
  void drawHighlight(double inset);
  QRectF inner(double inset) const;
  Radii innerRadii(double inset) const;
};

}  // namespace sarvik
