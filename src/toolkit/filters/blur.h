#pragma once

#include <QImage>
#include <vector>

namespace sarvik {

// One value from 0 to 255 for each pixel: the alpha of a picture, and what is made of it.
class AlphaPlane {
 public:
  explicit AlphaPlane(const QImage& image);  // 32-bit

  int width() const { return width_; }
  int height() const { return height_; }
  // 0 beside the picture.
  int at(int x, int y) const {
    return x >= 0 && y >= 0 && x < width_ && y < height_ ? values_[size_t(y) * size_t(width_) + size_t(x)]
                                                         : 0;
  }
  void blur(double sizeX, double sizeY, int passes);

 private:
  int width_, height_;
  std::vector<uchar> values_;
};

// Averages each pixel with those in a box around it, as often as `passes` says; sizes are pixels, up to 1 for
// no blur.
void blur(QImage& image, double sizeX, double sizeY, int passes);  // premultiplied 32-bit

constexpr int mostBlurPasses = 15;

// How far a blur carries a picture beyond itself.
inline double blurReach(double sizeX, double sizeY, int passes) {
  const double size = std::max(sizeX, sizeY);
  return (size > 0 ? (size + 1) / 2 : 0) * std::clamp(passes, 1, mostBlurPasses);
}

}  // namespace sarvik
