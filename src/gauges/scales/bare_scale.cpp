/*
 * Collects the settings of a scale without a pointer and writes them to its parts in one commit.
 * Setters store a value and raise a flag, and commitProperties() works through range, track, ticks
 * and output in that order. A committed range raises the other flags, because track limits and
 * output are computed from it. Subclasses extend the commit steps and supply commitOutput().
 */
#include "gauges/scales/bare_scale.h"

#include "core/class_info.h"
#include "dashboard/documents/live_source.h"
#include "gauges/parts/gauge_label_renderer.h"
#include "toolkit/gauges/circular/circular_logarithmic_scale.h"

namespace sarvik {

KV_REGISTER(BareScale, StyledScaleGauge, "com.tolvane.sarvik.components.gauges")
    .property("minimum", &BareScale::minimum, &BareScale::setMinimum)
    .property("maximum", &BareScale::maximum, &BareScale::setMaximum)
    .property("majorTickCount", &BareScale::majorTickCount, &BareScale::setMajorTickCount)
    .property("minorTickCount", &BareScale::minorTickCount, &BareScale::setMinorTickCount)
    .property("trackMinimum", &BareScale::trackMinimum, &BareScale::setTrackMinimum)
    .property("trackMaximum", &BareScale::trackMaximum, &BareScale::setTrackMaximum);

// Gives the place of the value within the range: in a range from 0 to 100, 25 gives 0.25 and 150
// gives 1.5. A logarithmic scale works out its own fraction, except for NaN, which passes through
// the formula and stays NaN. Callers must rule out equal ends first, as they would divide by zero.
double BareScale::valueShare() const {
  if (awaitsLiveValue(*this)) return 0;
  if (dynamic_cast<const CircularLogarithmicScale*>(scale()) && !std::isnan(value_))
    return scale()->fractionOf(value_);
  return (value_ - minimum_) / (maximum_ - minimum_);
}

void BareScale::setParts(const Ref<GaugeScale>& scale, const Ref<TrackRenderer>& track,
                         const Ref<ScaleRenderer>& renderer) {
  setScale(ownPart(scale));
  setTrack(ownPart(track));
  renderer->setLabelRenderer(GaugeLabelRenderer::plainFactory());
  setScaleRenderer(ownPart(renderer));
}

void BareScale::setTrack(const Ref<TrackRenderer>& track) {
  StyledScaleGauge::setTrack(track);
  trackChanged();
}

// One that a document gives keeps its own settings until one of the scale's is written.
void BareScale::setScaleRenderer(const Ref<ScaleRenderer>& renderer) {
  StyledScaleGauge::setScaleRenderer(renderer);
  // The renderer from setParts() is marked by ownPart() and so receives the tick settings with the
  // first commit.
  ticksChanged_ = isOwnPart(renderer);
}

void BareScale::setTrackMinimum(double percent) {
  // 120 is stored as 99 and -5 as 0, so some of the range is left above the minimum.
  assign(trackMinimum_, percent >= 100 ? 99 : std::max(0.0, percent), "trackMinimum"_n,
         [this] { trackChanged(); });
}

void BareScale::setTrackMaximum(double percent) {
  // With a track minimum of 30, 20 is stored as 30 and 150 as 100. The comparison uses the minimum
  // stored at this moment, so write that one first.
  const double stored = std::min(std::max(percent > 0 ? percent : 1e-7, trackMinimum_), 100.0);
  assign(trackMaximum_, stored, "trackMaximum"_n, [this] { trackChanged(); });
}

void BareScale::rangeChanged() {
  // The commit takes rangeChanged_ back, while hasRange_ stays set.
  hasRange_ = rangeChanged_ = true;
  invalidateProperties();
}

void BareScale::trackChanged() {
  trackChanged_ = true;
  invalidateProperties();
}

void BareScale::ticksChanged() {
  ticksChanged_ = true;
  invalidateProperties();
}

void BareScale::invalidateOutput() {
  outputIsStale_ = true;
  invalidateProperties();
}

void BareScale::commitProperties() {
  // The flag is tested last, so without a scale it stays up for a later commit.
  if (const Ref<GaugeScale> scale = this->scale(); scale && std::exchange(rangeChanged_, false)) {
    commitScale(*scale);
    trackChanged_ = ticksChanged_ = outputIsStale_ = true;
  }
  // A hidden track likewise leaves its flag up, and gets its settings in a commit after it is
  // shown.
  if (const Ref<TrackRenderer> track = this->track();
      track && showsTrack() && std::exchange(trackChanged_, false))
    commitTrack(*track);
  if (const Ref<ScaleRenderer> renderer = scaleRenderer(); renderer && std::exchange(ticksChanged_, false))
    commitTicks(*renderer);
  StyledScaleGauge::commitProperties();
  if (!std::exchange(outputIsStale_, false)) return;
  // A change of the live value marks the output as stale again, which leads back here through the
  // next commit.
  hearLiveValueOf(*this, {this, &BareScale::invalidateOutput});
  commitOutput();
}

void BareScale::commitScale(GaugeScale& scale) const {
  // The count includes the ticks at both ends: 11 ticks from 0 to 100 stand 10 apart, and 3 minor
  // ticks between them stand 10 / 4 = 2.5 apart. setMajorTickCount() keeps the count at 2 or more,
  // so the divisor is at least 1.
  const double major = (maximum_ - minimum_) / (majorTickCount_ - 1);
  scale.setMinimum(minimum_);
  scale.setMaximum(maximum_);
  scale.setMajorTickInterval(major);
  scale.setMinorTickInterval(major / (minorTickCount_ + 1));
}

void BareScale::commitTrack(TrackRenderer& track) const {
  // Turns percent into scale values: in a range from 50 to 250, 25 percent is 200 * 25 / 100 + 50
  // = 100.
  track.setMinimum((maximum_ - minimum_) * trackMinimum_ / 100 + minimum_);
  track.setMaximum((maximum_ - minimum_) * trackMaximum_ / 100 + minimum_);
  track.setPlacement(trackPlacement_);
  track.setGradientEntries(trackFill_);
  track.setPercentStartThickness(startThickness_);
  track.setPercentEndThickness(endThickness_);
}

void BareScale::commitTicks(ScaleRenderer& renderer) const {
  renderer.setPercentLabelFontSize(scaleLabelFontScale_);
  renderer.setPercentMajorTickLength(percentMajorTickLength_);
  renderer.setMajorTickWidth(majorTickWidth_);
  renderer.setPercentMinorTickLength(percentMinorTickLength_);
  renderer.setMinorTickWidth(minorTickWidth_);
  renderer.setLabelPlacement(labelPlacement_);
  renderer.setTickPlacement(tickPlacement_);
  renderer.setMajorTickFill(majorTickFill_);
  renderer.setMinorTickFill(minorTickFill_);
}

}  // namespace sarvik
