/*
 * Turns a list of coloured entries into gradient stops and hands them to drawBand() of the derived
 * class, with the ends of the band as fractions of the scale. The setters store their values and
 * ask for a redraw; updateDisplay() does the conversion.
 */
#include "toolkit/gauges/track_renderer.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TrackRenderer, GaugeElement, "")
    .property("gradientEntries", &TrackRenderer::gradientEntries, &TrackRenderer::setGradientEntries)
    .method("setColors", &TrackRenderer::setColors);

Ref<List> TrackRenderer::trafficLightEntries() {
  return make<List>(std::vector<Value>{make<GradientEntry>(0x00DD00, 0.0), make<GradientEntry>(0xDDDD00, 0.5),
                                       make<GradientEntry>(0xDD0000, 1.0)});
}

// Invalidates outside of assign(), since the entries within the same list may have changed.
void TrackRenderer::setGradientEntries(const Ref<List>& entries) {
  assign(gradientEntries_, entries, "gradientEntries"_n);
  invalidateDisplay();
}

void TrackRenderer::setColors(const Ref<List>& steps) {
  if (!steps) return;
  const std::vector<Value> items(steps->begin(), steps->end());
  std::vector<double> places;
  // Red, 3, yellow, 1, green gives the places 0, 3 and 4, and so the fractions 0, 0.75 and 1.
  // Negative steps count as 0, and a number after the last colour is ignored.
  for (size_t i = 0; i < items.size(); i += 2)
    places.push_back(i == 0 ? 0 : places.back() + std::max(0, items[i - 1].toInt()));
  auto entries = make<List>();
  // The divisor is at least 1 for the sake of a single colour, whose place is 0.
  for (size_t i = 0; i < places.size(); ++i)
    entries->add(
        make<GradientEntry>(fromValue<uint32_t>(items[2 * i]), places[i] / std::max(places.back(), 1.0)));
  setGradientEntries(entries);
}

void TrackRenderer::setPercentThickness(double percent) {
  setPercentStartThickness(percent);
  setPercentEndThickness(percent);
}

void TrackRenderer::updateDisplay(QSizeF size) {
  GaugeElement::updateDisplay(size);
  drawing().clear();
  const QBrush colors = linearBrush(gradientEntries_, 0, {0, 0, 1, 1});
  // The drawing is already cleared, so no old band remains when there is nothing to show.
  if (!scale() || !colors.gradient() || !(scale()->maximum() > scale()->minimum())) return;
  const double from = scale()->fractionOf(minimum_), to = scale()->fractionOf(maximum_);
  if (from < to) drawBand(from, to, colors.gradient()->stops());
}

}  // namespace sarvik
