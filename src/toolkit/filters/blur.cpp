/*
 * Box blur over tightly packed 8-bit channels: one for an AlphaPlane, four for a 32-bit image. A
 * pass averages the rows into a scratch buffer that is turned on its side, then does the same from
 * there back, so the result ends in the buffer it came from. Pixels beyond the edges count as 0,
 * so a picture fades towards its borders.
 */
#include "toolkit/filters/blur.h"

#include <array>
#include <cmath>

namespace sarvik {

namespace {

// Averages along the rows, and writes rows as columns: two turns give both directions and the old order. The
// ends of the box count in part, so that any size works and nothing is shifted.
template <int channels>
void blurRows(const uchar* source, uchar* target, int width, int height, double size) {
  // A size of 4 gives half 1.5, whole 1 and rest 0.5: three full pixels and half of one at each
  // end, 4 in all, hence the scale of 1/4.
  const double half = (std::max(size, 1.0) - 1) / 2;
  const int whole = int(half);
  const float rest = float(half - whole), scale = float(1 / std::max(size, 1.0));
  static constexpr std::array<uchar, channels> nothing{};
  for (int y = 0; y < height; ++y, source += width * channels) {
    auto pixel = [&](int x) { return x >= 0 && x < width ? source + x * channels : nothing.data(); };
    std::array<int, channels> sum{};
    // Leaves out the pixel at +whole, which the loop below adds before it writes.
    for (int x = 0; x < whole; ++x)
      for (int c = 0; c < channels; ++c) sum[c] += pixel(x)[c];
    for (int x = 0; x < width; ++x) {
      const uchar *before = pixel(x - whole - 1), *first = pixel(x - whole), *last = pixel(x + whole),
                  *after = pixel(x + whole + 1);
      uchar* result = target + (x * height + y) * channels;
      for (int c = 0; c < channels; ++c) {
        sum[c] += last[c];
        result[c] = uchar((float(sum[c]) + rest * float(before[c] + after[c])) * scale + 0.5f);
        sum[c] -= first[c];
      }
    }
  }
}

template <int channels>
void blurPixels(uchar* pixels, int width, int height, double sizeX, double sizeY, int passes) {
  // With just one size above 1 both turns still run: at size 1 blurRows copies and turns, which
  // the old order needs.
  if (sizeX <= 1 && sizeY <= 1) return;
  std::vector<uchar> turned(size_t(width) * size_t(height) * channels);
  for (int pass = 0; pass < std::clamp(passes, 1, mostBlurPasses); ++pass) {
    blurRows<channels>(pixels, turned.data(), width, height, sizeX);
    blurRows<channels>(turned.data(), pixels, height, width, sizeY);
  }
}

}  // namespace

AlphaPlane::AlphaPlane(const QImage& image) : width_(image.width()), height_(image.height()) {
  values_.reserve(size_t(width_) * size_t(height_));
  for (int y = 0; y < height_; ++y) {
    const auto* line = reinterpret_cast<const QRgb*>(image.constScanLine(y));
    for (int x = 0; x < width_; ++x) values_.push_back(uchar(qAlpha(line[x])));
  }
}

void AlphaPlane::blur(double sizeX, double sizeY, int passes) {
  blurPixels<1>(values_.data(), width_, height_, sizeX, sizeY, passes);
}

void blur(QImage& image, double sizeX, double sizeY, int passes) {
  blurPixels<4>(image.bits(), image.width(), image.height(), sizeX, sizeY, passes);
}

}  // namespace sarvik
