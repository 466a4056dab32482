/*
 * Shades each pixel by comparing the blurred outline at two points on either side of it, along the
 * light's way. The difference picks highlight or shadow and its strength, and the type decides on
 * which side of the outline it shows.
 */
#include "toolkit/filters/bevel_filter.h"

#include <cmath>

#include "core/class_info.h"
#include "toolkit/filters/blur.h"
#include "toolkit/filters/filter_limits.h"
#include "toolkit/filters/shadow.h"

namespace sarvik {

KV_REGISTER(BevelFilter, Filter, "");

double BevelFilter::reach() const {
  // The Manhattan length is never less than the true one: an offset of (3, 4) counts as 7, not 5.
  return blurReach(FilterLimits::blur(blurX()), FilterLimits::blur(blurY()), quality()) +
         FilterLimits::offset(distance(), angle()).manhattanLength();
}

// The blurred outline falls off towards an edge: where it rises along the light's way there is light, where
// it sinks shadow.
void BevelFilter::apply(QImage& image, double scale) const {
  const bool isInner = type() == QLatin1String("inner"), isOuter = type() == QLatin1String("outer");
  const QPoint step = (FilterLimits::offset(distance(), angle()) * scale).toPoint();
  AlphaPlane outline(image);
  outline.blur(FilterLimits::blur(blurX()) * scale, FilterLimits::blur(blurY()) * scale, quality());
  for (int y = 0; y < image.height(); ++y) {
    auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
    for (int x = 0; x < image.width(); ++x) {
      const int covered = qAlpha(line[x]);
      const int rise = outline.at(x + step.x(), y + step.y()) - outline.at(x - step.x(), y - step.y());
      const double most = FilterLimits::alpha(rise > 0 ? highlightAlpha() : shadowAlpha());
      // At a strength of 2 a rise of 100 gives 200, while one of 150 is held at 255; the alpha
      // scales it after that.
      double shade = std::min(std::abs(rise) * FilterLimits::strength(strength()), 255.0) * most;
      // On a pixel with alpha 128, inner keeps 128/255 of the shade and outer 127/255; any other
      // type keeps it whole.
      if (isInner) shade = shade * covered / 255;
      if (isOuter) shade = shade * (255 - covered) / 255;
      const QRgb edge = qPremultiply(((rise > 0 ? highlightColor() : shadowColor()) & 0xFFFFFF) |
                                     uint32_t(shade + 0.5) << 24);
      line[x] = knockout() ? edge : paintOver(edge, line[x]);
    }
  }
}

}  // namespace sarvik
