#pragma once

#include "gauges/parts/styled_scale_gauge.h"

namespace sarvik {

// Ticks, labels and a track without a pointer: a document binds a picture of its own to what a subclass makes
// of `value`. All settings reach scale, track and scale renderer with the next commit.
class BareScale : public StyledScaleGauge {
  KV_OBJECT(BareScale)
  KV_MEMBER_THEN(double, value, setValue, invalidateOutput, unset)
  KV_MEMBER_THEN(double, scaleLabelFontScale, setScaleLabelFontScale, ticksChanged, 10)
  KV_MEMBER_THEN(double, percentMajorTickLength, setPercentMajorTickLength, ticksChanged, 10)
  KV_MEMBER_THEN(double, majorTickWidth, setMajorTickWidth, ticksChanged, 2)
  KV_MEMBER_THEN(double, percentMinorTickLength, setPercentMinorTickLength, ticksChanged, 5)
  KV_MEMBER_THEN(double, minorTickWidth, setMinorTickWidth, ticksChanged, 1)
  KV_MEMBER_THEN(QString, labelPlacement, setLabelPlacement, ticksChanged, "inside")
  KV_MEMBER_THEN(QString, tickPlacement, setTickPlacement, ticksChanged, "inside")
  KV_MEMBER_THEN(Ref<IFill>, majorTickFill, setMajorTickFill, ticksChanged, make<SolidColor>(0xFFFFFF, 0.7))
  KV_MEMBER_THEN(Ref<IFill>, minorTickFill, setMinorTickFill, ticksChanged, make<SolidColor>(0xFFFFFF, 0.7))
  KV_MEMBER_THEN(QString, trackPlacement, setTrackPlacement, trackChanged, "cross")
  KV_MEMBER_THEN(Ref<List>, trackFill, setTrackFill, trackChanged, TrackRenderer::trafficLightEntries())
  KV_MEMBER_THEN(double, startThickness, setStartThickness, trackChanged, 5)
  KV_MEMBER_THEN(double, endThickness, setEndThickness, trackChanged, 5)

 public:
  // Until one of the scale's settings is written, even with the value that it has, the scale keeps its own.
  double minimum() const { return minimum_; }
  void setMinimum(double value) { setRangeMember(minimum_, value, "minimum"_n); }
  double maximum() const { return maximum_; }
  void setMaximum(double value) { setRangeMember(maximum_, value, "maximum"_n); }
  double majorTickCount() const { return majorTickCount_; }
  void setMajorTickCount(double count) {
    setRangeMember(majorTickCount_, std::max(2.0, count), "majorTickCount"_n);
  }
  double minorTickCount() const { return minorTickCount_; }
  void setMinorTickCount(double count) { setRangeMember(minorTickCount_, count, "minorTickCount"_n); }
  bool hasRange() const { return hasRange_; }  // one of them was written

  // In percent of the range.
  double trackMinimum() const { return trackMinimum_; }
  void setTrackMinimum(double percent);
  double trackMaximum() const { return trackMaximum_; }
  void setTrackMaximum(double percent);

  void setTrack(const Ref<TrackRenderer>& track) override;
  void setScaleRenderer(const Ref<ScaleRenderer>& renderer) override;

 protected:
  void setParts(const Ref<GaugeScale>& scale, const Ref<TrackRenderer>& track,
                const Ref<ScaleRenderer>& renderer);
  template <class T>
  void setRangeMember(T& member, const T& value, Name name) {
    rangeChanged();
    assign(member, value, name);
  }
  void rangeChanged();
  void trackChanged();
  void ticksChanged();
  void invalidateOutput();
  double valueShare() const;  // on a linear scale it goes on beyond the ends

  virtual void commitScale(GaugeScale& scale) const;
  virtual void commitTrack(TrackRenderer& track) const;
  virtual void commitTicks(ScaleRenderer& renderer) const;
  virtual void commitOutput() = 0;
  void commitProperties() override;

 private:
  double minimum_ = 0, maximum_ = 100, majorTickCount_ = 10, minorTickCount_ = 3;
  double trackMinimum_ = 0, trackMaximum_ = 100;
  bool hasRange_ = false;
  bool rangeChanged_ = false, trackChanged_ = false, ticksChanged_ = true, outputIsStale_ = false;
};

}  // namespace sarvik
