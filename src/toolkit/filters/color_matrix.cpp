/*
 * Builds colour changes as 4 by 5 matrices and applies them to the pixels of an image. Each step
 * goes through then(), which folds it into the one matrix kept, so a chain of steps costs no more
 * per pixel than one. Nothing is clamped between steps, just at the end in apply(). Amounts pass
 * through limited() first, where NaN becomes 0 and so changes nothing.
 */
#include "toolkit/filters/color_matrix.h"

#include <algorithm>
#include <cmath>

#include "toolkit/filters/filter_limits.h"

namespace sarvik {

namespace {

// What each channel adds to how light a colour looks.
constexpr double red = 0.213, green = 0.715, blue = 0.072;

double limited(double amount, double most) {
  return FilterLimits::within(amount, -most, most);
}

}  // namespace

void ColorMatrix::apply(const Values& values, QImage& image) {
  std::array<std::array<float, 4>, 5> columns;
  // Limited to a million either way, so that the float sums stay finite whatever the caller put
  // in.
  for (size_t column = 0; column < 5; ++column)
    for (size_t row = 0; row < 4; ++row) columns[column][row] = float(limited(values[row * 5 + column], 1e6));
  // A pixel of 0 has no colour or alpha to multiply, so its new alpha is the alpha offset alone.
  // Unless that is above 0 the pixel stays 0 and can be skipped.
  const bool fillsNothing = values[19] > 0;

  for (int y = 0; y < image.height(); ++y) {
    auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
    for (int x = 0; x < image.width(); ++x) {
      if (line[x] == 0 && !fillsNothing) continue;
      // The matrix works on plain colours; with premultiplied ones an offset would brighten faint
      // pixels too much.
      const QRgb color = qUnpremultiply(line[x]);
      const float r = float(qRed(color)), g = float(qGreen(color)), b = float(qBlue(color)),
                  a = float(qAlpha(color));
      int result[4];
      for (size_t i = 0; i < 4; ++i) {
        const float sum =
            columns[0][i] * r + columns[1][i] * g + columns[2][i] * b + columns[3][i] * a + columns[4][i];
        result[i] = int(std::min(std::max(sum, 0.0f), 255.0f) + 0.5f);
      }
      line[x] = qPremultiply(qRgba(result[0], result[1], result[2], result[3]));
    }
  }
}

// Multiplies step by the present matrix as if both had a fifth row 0 0 0 0 1, so old offsets go
// through the multipliers of the step before its own are added. Brightness 100 and then -100 gives
// 255 - 255 = 0, the identity again. The result is gathered apart because values_ is read until
// the end.
ColorMatrix& ColorMatrix::then(const Values& step) {
  Values result{};
  for (size_t row = 0; row < 4; ++row)
    for (size_t column = 0; column < 5; ++column) {
      double sum = column == 4 ? step[row * 5 + 4] : 0;
      for (size_t k = 0; k < 4; ++k) sum += step[row * 5 + k] * values_[k * 5 + column];
      result[row * 5 + column] = sum;
    }
  values_ = result;
  return *this;
}

ColorMatrix& ColorMatrix::tint(uint32_t rgb) {
  const double r = (rgb >> 16 & 0xFF) / 255.0, g = (rgb >> 8 & 0xFF) / 255.0, b = (rgb & 0xFF) / 255.0;
  return then({r, 0, 0, 0, 0, 0, g, 0, 0, 0, 0, 0, b, 0, 0, 0, 0, 0, 1, 0});
}

ColorMatrix& ColorMatrix::colorize(uint32_t rgb) {
  // The three weights add up to 1, so white becomes exactly the colour and greys become shades of
  // it.
  const double r = (rgb >> 16 & 0xFF) / 255.0, g = (rgb >> 8 & 0xFF) / 255.0, b = (rgb & 0xFF) / 255.0;
  return then({r * red, r * green, r * blue, 0, 0, g * red, g * green, g * blue, 0, 0,
               b * red, b * green, b * blue, 0, 0, 0,       0,         0,        1, 0});
}

ColorMatrix& ColorMatrix::invert() {
  return then({-1, 0, 0, 0, 255, 0, -1, 0, 0, 255, 0, 0, -1, 0, 255, 0, 0, 0, 1, 0});
}

ColorMatrix& ColorMatrix::brightness(double amount) {
  const double offset = limited(amount, 100) * 2.55;
  return then({1, 0, 0, 0, offset, 0, 1, 0, 0, offset, 0, 0, 1, 0, offset, 0, 0, 0, 1, 0});
}

// About the middle grey: flat at -100, four times as steep at 100.
ColorMatrix& ColorMatrix::contrast(double amount) {
  // At 50 the factor is 1.5 squared, 2.25, and the offset 127.5 * -1.25 = -159.375, which leaves
  // 127.5 where it was.
  const double factor = std::pow(1 + limited(amount, 100) / 100, 2), offset = 127.5 * (1 - factor);
  return then({factor, 0, 0, 0, offset, 0, factor, 0, 0, offset, 0, 0, factor, 0, offset, 0, 0, 0, 1, 0});
}

// Grey at -100, twice as colourful at 100.
ColorMatrix& ColorMatrix::saturation(double amount) {
  // Each row adds up to s + (1 - s) = 1, so greys keep their value at any amount.
  const double s = 1 + limited(amount, 100) / 100, r = red * (1 - s), g = green * (1 - s), b = blue * (1 - s);
  return then({r + s, g, b, 0, 0, r, g + s, b, 0, 0, r, g, b + s, 0, 0, 0, 0, 0, 1, 0});
}

// Turns the colours about the greys; each looks about as light as before.
ColorMatrix& ColorMatrix::hue(double degrees) {
  // In each row the parts with c and those with s add up to 0 and the rest to 1, which keeps greys
  // unchanged. At 0 degrees c is 1 and s is 0, the identity.
  const double radians = limited(degrees, 180) * M_PI / 180, c = std::cos(radians), s = std::sin(radians);
  return then({red + c * (1 - red) - s * red,
               green - c * green - s * green,
               blue - c * blue + s * (1 - blue),
               0,
               0,
               red - c * red + s * 0.143,
               green + c * (1 - green) + s * 0.140,
               blue - c * blue - s * 0.283,
               0,
               0,
               red - c * red - s * (1 - red),
               green - c * green + s * green,
               blue + c * (1 - blue) + s * blue,
               0,
               0,
               0,
               0,
               0,
               1,
               0});
}

}  // namespace sarvik
