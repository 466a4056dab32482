/*
 * Picks one plain colour to stand for a paint, and a text colour that reads on a given ground.
 */
#include "toolkit/charts/renderers/series_colors.h"

#include "toolkit/painting/contrast.h"

namespace sarvik {

uint32_t colorOf(const Paint* paint, uint32_t otherwise) {
  const List* entries = nullptr;
  if (auto* gradient = dynamic_cast<const GradientBase*>(paint)) entries = gradient->entries();
  if (auto* gradient = dynamic_cast<const GradientStrokeBase*>(paint)) entries = gradient->entries();
  if (entries && entries->size() > 0)
    if (auto* first = (*entries)[0].as<GradientEntry>()) return first->color();
  // A gradient without a usable first entry gets here as well. No paint at all passes through the
  // casts as null and ends at `otherwise`.
  if (auto* solid = dynamic_cast<const SolidColor*>(paint)) return solid->color();
  auto* stroke = dynamic_cast<const Stroke*>(paint);
  return stroke ? stroke->color() : otherwise;
}

uint32_t textColorOn(uint32_t ground) {
  return isLight(ground) ? 0x16232E : 0xFFFFFF;
}

}  // namespace sarvik
