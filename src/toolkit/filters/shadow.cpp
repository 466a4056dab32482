/*
 * Paints a shadow from the blurred alpha of a picture and puts it together with the picture, in
 * place.
 */
#include "toolkit/filters/shadow.h"

#include <cmath>

#include "toolkit/filters/blur.h"

namespace sarvik {

// Rounds to the nearest: with 128 of alpha above, 127 is free, and 255 below adds 127.
// Premultiplied input keeps the sums within 255.
QRgb paintOver(QRgb above, QRgb below) {
  const int free = 255 - qAlpha(above);
  auto mix = [free](int a, int b) { return a + (b * free + 127) / 255; };
  return qRgba(mix(qRed(above), qRed(below)), mix(qGreen(above), qGreen(below)),
               mix(qBlue(above), qBlue(below)), mix(qAlpha(above), qAlpha(below)));
}

double Shadow::reach() const {
  return blurReach(blurX, blurY, quality) + std::max(std::abs(offset.x()), std::abs(offset.y()));
}

void Shadow::apply(QImage& image, double scale) const {
  // Copied before the loop writes to the image, so shifted reads still see the old alpha.
  AlphaPlane outline(image);
  outline.blur(blurX * scale, blurY * scale, quality);
  const QPoint shift = (offset * scale).toPoint();
  for (int y = 0; y < image.height(); ++y) {
    auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
    for (int x = 0; x < image.width(); ++x) {
      const int covered = qAlpha(line[x]);
      const int blurred = outline.at(x - shift.x(), y - shift.y());
      // Strength is capped before alpha counts, so a strong shadow gets a harder edge but never
      // more than alpha.
      double shade = std::min((inner ? 255 - blurred : blurred) * strength, 255.0) * alpha;
      if (inner)
        shade = shade * covered / 255;
      else if (knockout)
        shade = shade * (255 - covered) / 255;
      // The top byte of color is dropped; opacity comes from shade alone.
      const QRgb shadow = qPremultiply((color & 0xFFFFFF) | uint32_t(shade + 0.5) << 24);
      line[x] = knockout || hideObject ? shadow
                : inner                ? paintOver(shadow, line[x])
                                       : paintOver(line[x], shadow);
    }
  }
}

}  // namespace sarvik
