/*
 * Paints a heat picture in two stages: discs are first summed into one byte of heat per pixel, and
 * that byte then picks a colour from a palette of 256. setDisc() must come before paint(), as it
 * computes the quarter disc that addDisc() mirrors for each spot. The palette is built separately
 * by heatPalette(), so the discs know nothing of colours.
 */
#include "charts/heat_map/heat_picture.h"

#include "runtime/objects/list_items.h"
#include "runtime/pictures/gradient.h"
#include "toolkit/filters/blur.h"
#include "toolkit/painting/drawing.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

namespace {

struct HeatStop {
  double ratio;
  QRgb color;
};

// Entries without a ratio are spread evenly.
std::vector<HeatStop> heatStops(const List* entries) {
  std::vector<HeatStop> stops;
  for (const Value& item : itemsOf(entries))
    if (const auto* entry = item.as<GradientEntry>())
      stops.push_back({entry->ratio(), toColor(entry->color(), entry->alpha()).rgba()});
  // The default gradient has three entries, so this recursion ends after one step.
  if (stops.size() < 2) return heatStops(defaultHeatGradient());
  // The third of five entries gets 2 / 4 = 0.5. Ratios that were given stay, and the stops are not
  // sorted.
  for (size_t i = 0; i < stops.size(); ++i)
    if (!std::isfinite(stops[i].ratio)) stops[i].ratio = double(i) / double(stops.size() - 1);
  return stops;
}

QRgb colorBetween(const HeatStop& lower, const HeatStop& upper, double ratio) {
  // Two stops at the same ratio make a hard edge; catching them here also keeps an empty interval
  // out of the interpolation.
  if (ratio >= upper.ratio || lower.ratio >= upper.ratio) return upper.color;
  if (ratio <= lower.ratio) return lower.color;
  return colorInterpolation(lower.color, upper.color, lower.ratio, upper.ratio, ratio);
}

}  // namespace

Ref<List> defaultHeatGradient() {
  return make<List>(std::vector<Value>{make<GradientEntry>(0x0000FF, 0.0), make<GradientEntry>(0x00FF00, 0.5),
                                       make<GradientEntry>(0xFF0000, 1.0)});
}

HeatPalette heatPalette(const List* entries) {
  const std::vector<HeatStop> stops = heatStops(entries);
  HeatPalette palette{};
  // The ratio only grows with the heat, so `upper` never has to go back.
  size_t upper = 1;
  for (int heat = 1; heat <= 255; ++heat) {
    // Heat 1 maps to ratio 0 and heat 255 to 1. In the default gradient heat 128 gives 127 / 254 =
    // 0.5, which is pure green. Entry 0 is skipped and stays transparent.
    const double ratio = (heat - 1) / 254.0;
    while (stops[upper].ratio < ratio && upper + 1 < stops.size()) ++upper;
    palette[heat] = colorBetween(stops[upper - 1], stops[upper], ratio);
  }
  return palette;
}

void HeatPicture::setDisc(int radius, int coreRadius) {
  radius = std::clamp(radius, 0, longestSide);
  coreRadius = std::clamp(coreRadius, 0, radius);
  // The quarter depends on the two radii alone, so repeated paints with the same ones reuse it.
  if (radius == radius_ && coreRadius == coreRadius_) return;
  radius_ = radius;
  coreRadius_ = coreRadius;
  quarter_.resize(size_t(radius) * size_t(radius));
  // At least 1, or a core as large as the disc would divide by zero.
  const double rim = std::max(radius - coreRadius, 1);
  for (int y = 0; y < radius; ++y)
    for (int x = 0; x < radius; ++x) {
      // Measured from the middle of each pixel. With radius 30 and core 25 the rim is 5: up to
      // distance 25 the share is 1 or more and is cut to 255, at 27.5 it is 0.5 and gives 128, and
      // from 30 on it is 0.
      const double share = (radius - std::sqrt((x + 0.5) * (x + 0.5) + (y + 0.5) * (y + 0.5))) / rim;
      quarter_[size_t(y) * radius + x] = uint8_t(std::lround(255 * std::clamp(share, 0.0, 1.0)));
    }
}

// As light adds up on a screen: it never passes full heat.
void HeatPicture::addDisc(std::vector<uint8_t>& heat, QSize size, const Spot& spot) const {
  // Cut to the picture, so a spot may lie outside it and still warm its edge.
  const QRect area =
      QRect(spot.center - QPoint(radius_, radius_), QSize(2 * radius_, 2 * radius_)) & QRect(QPoint(), size);
  // The centre lies between pixels: offsets 0 and -1 both read entry 0, and with radius 30 the
  // offsets 29 and -30 both read entry 29.
  const auto mirrored = [](int offset) { return offset < 0 ? -offset - 1 : offset; };
  for (int y = area.top(); y <= area.bottom(); ++y) {
    const uint8_t* disc = &quarter_[size_t(mirrored(y - spot.center.y())) * radius_];
    uint8_t* row = &heat[size_t(y) * size.width()];
    for (int x = area.left(); x <= area.right(); ++x) {
      const int added = (spot.level * disc[mirrored(x - spot.center.x())] + 127) / 255;
      // Adding 127 before dividing by 255 rounds to the nearest. Heat 128 on 128 gives 256 - 64 =
      // 192, and a pixel at 255 stays there.
      row[x] = uint8_t(row[x] + added - (row[x] * added + 127) / 255);
    }
  }
}

QImage HeatPicture::paint(QSize size, const std::vector<Spot>& spots, const HeatPalette& palette) const {
  constexpr int faintest = 4;
  constexpr double softness = 4;
  std::vector<uint8_t> heat(size_t(size.width()) * size.height());
  for (const Spot& spot : spots) addDisc(heat, size, spot);

  // Heats 1 to 3 keep the zero they start with, so the faintest edge of a disc is transparent. The
  // rest is premultiplied to match the format of the picture.
  HeatPalette pixels{};
  std::transform(palette.begin() + faintest, palette.end(), pixels.begin() + faintest,
                 [](QRgb color) { return qPremultiply(color); });
  QImage picture(size, QImage::Format_ARGB32_Premultiplied);
  // A row of 32-bit pixels has no padding in a QImage, so the whole picture can be filled in one
  // run.
  std::transform(heat.begin(), heat.end(), reinterpret_cast<QRgb*>(picture.bits()),
                 [&](uint8_t at) { return pixels[at]; });
  blur(picture, softness, softness, 1);
  return picture;
}

}  // namespace sarvik
