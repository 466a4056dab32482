#pragma once

#include <QImage>
#include <array>

namespace sarvik {

// Four rows, for red, green, blue and alpha of the result: multipliers of the four channels and an offset (0
// to 255). It starts as the identity; each step is applied after those before, and its default changes
// nothing.
class ColorMatrix {
 public:
  using Values = std::array<double, 20>;

  const Values& values() const { return values_; }

  // Of a premultiplied 32-bit image; results are clamped.
  static void apply(const Values& values, QImage& image);

  ColorMatrix& tint(uint32_t rgb);      // white: none
  ColorMatrix& colorize(uint32_t rgb);  // luminance times the colour
  ColorMatrix& invert();
  ColorMatrix& brightness(double amount);  // -100 to 100
  ColorMatrix& contrast(double amount);    // -100 to 100
  ColorMatrix& saturation(double amount);  // -100 to 100
  ColorMatrix& hue(double degrees);        // -180 to 180

 private:
  ColorMatrix& then(const Values& step);

  Values values_{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};
};

}  // namespace sarvik
