/*
 * Adds angles, orientation and radii to the settings of a bare scale and holds the resulting
 * angle. Angles and orientation belong to the range, so a change of them recomputes all parts,
 * while a radius marks just the ticks or the track.
 */
#pragma once

#include "gauges/scales/bare_scale.h"

namespace sarvik {

// A round scale. `valueAngle` is the rotation that turns a picture pointing to three o'clock onto the value.
class KvGaugeScale : public BareScale {
  KV_OBJECT(KvGaugeScale)
  KV_MEMBER(double, valueAngle, setValueAngle, unset)
  KV_MEMBER_THEN(double, scalePercentRadius, setScalePercentRadius, ticksChanged, 43)
  KV_MEMBER_THEN(double, scaleLabelPercentRadius, setScaleLabelPercentRadius, ticksChanged, 90)
  KV_MEMBER_THEN(double, trackPercentRadius, setTrackPercentRadius, trackChanged, 43)

 public:
  KvGaugeScale();

  double startAngle() const { return startAngle_; }
  // Goes through setRangeMember(), so writing an angle also puts minimum, maximum and tick counts
  // in force.
  void setStartAngle(double angle) { setRangeMember(startAngle_, angle, "startAngle"_n); }
  double endAngle() const { return endAngle_; }
  void setEndAngle(double angle) { setRangeMember(endAngle_, angle, "endAngle"_n); }
  const QString& orientation() const { return orientation_; }
  void setOrientation(const QString& orientation) {
    setRangeMember(orientation_, orientation, "orientation"_n);
  }

 protected:
  bool hasScaleColor() const override { return !getStyle("scaleColor"_n).isNone(); }  // black is one here
  void commitScale(GaugeScale& scale) const override;
  void commitTrack(TrackRenderer& track) const override;
  void commitTicks(ScaleRenderer& renderer) const override;
  void commitOutput() override;

 private:
  // These reach the scale only through commitScale(), so they have no effect while the scale still
  // keeps its own angles.
  double startAngle_ = 210, endAngle_ = 330;
  QString orientation_ = QStringLiteral("clockwise");
};

}  // namespace sarvik
