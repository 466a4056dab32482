/*
 * Gives a scale its circular parts and turns the value into an angle. The constructor hands the
 * parts to setParts(), and each commit step first runs the base class's step and then adds angles
 * or radii. commitOutput() comes last and reads the angles back from the scale itself.
 */
#include "gauges/scales/kv_gauge_scale.h"

#include "core/stored_as.h"
#include "gauges/parts/gauge_features.h"
#include "toolkit/gauges/circular/circular_scale_renderer.h"
#include "toolkit/gauges/circular/circular_track_renderer.h"

namespace sarvik {

// Once the scale's settings are in force the count is saved, also the usual ten: without it the document
// would open with the eleven ticks of a scale that was never set.
static Value storedTickCount(const Object& object) {
  const auto& scale = static_cast<const KvGaugeScale&>(object);
  return scale.hasRange() ? Value(scale.majorTickCount()) : Value(unset);
}

// "majorTickCount" is registered again so that storedTickCount() decides what is saved for it.
KV_REGISTER(KvGaugeScale, BareScale, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvGaugeScale")
    .include(takesOneNumber)
    .member("valueAngle")
    .bindingOnly()
    .property("majorTickCount", &KvGaugeScale::majorTickCount, &KvGaugeScale::setMajorTickCount)
    .with(StoredAs{storedTickCount})
    .property("startAngle", &KvGaugeScale::startAngle, &KvGaugeScale::setStartAngle)
    .property("endAngle", &KvGaugeScale::endAngle, &KvGaugeScale::setEndAngle)
    .property("orientation", &KvGaugeScale::orientation, &KvGaugeScale::setOrientation);

KvGaugeScale::KvGaugeScale() {
  setParts(make<CircularScale>(), make<CircularTrackRenderer>(), make<CircularScaleRenderer>());
}

void KvGaugeScale::commitScale(GaugeScale& scale) const {
  BareScale::commitScale(scale);
  // A scale of another type gets just the settings common to all scales.
  if (auto* circular = dynamic_cast<CircularScale*>(&scale)) {
    circular->setStartAngle(startAngle_);
    circular->setEndAngle(endAngle_);
    circular->setOrientation(orientation_);
  }
}

void KvGaugeScale::commitTrack(TrackRenderer& track) const {
  BareScale::commitTrack(track);
  if (auto* circular = dynamic_cast<CircularTrackRenderer*>(&track))
    circular->setPercentRadius(trackPercentRadius_);
}

void KvGaugeScale::commitTicks(ScaleRenderer& renderer) const {
  BareScale::commitTicks(renderer);
  if (auto* circular = dynamic_cast<CircularScaleRenderer*>(&renderer)) {
    circular->setPercentRadius(scalePercentRadius_);
    circular->setPercentLabelRadius(scaleLabelPercentRadius_);
  }
}

void KvGaugeScale::commitOutput() {
  const auto* circular = dynamic_cast<const CircularScale*>(scale());
  if (!circular || maximum() == minimum()) return setValueAngle(0);
  // The angles come from the scale and not from startAngle_ and endAngle_, because the scale may
  // still have its own. A start angle of 210, a sweep of -240 and a share of 0.5 give -(210 - 120)
  // = -90.
  setValueAngle(-(circular->startAngle() + valueShare() * circular->sweep()));
}

}  // namespace sarvik
