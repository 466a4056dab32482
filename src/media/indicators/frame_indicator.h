#pragma once

#include "media/catalogue/widget_contract.h"
#include "toolkit/clips/clip.h"

namespace sarvik {

// A clip that shows numbers of a range by stopping on one of its frames. It is pale while it has none.
class FrameIndicator : public Clip, public IReadingWidget {
  KV_OBJECT(FrameIndicator)
  KV_MEMBER_THEN(double, maximum, setMaximum, setScale, 100)
  KV_MEMBER_THEN(double, minimum, setMinimum, setScale, 0)

 public:
  using Clip::Clip;
  virtual void showValue() = 0;
  virtual void setScale() { showValue(); }
  void setAwaitsReading(bool awaits) override;

 protected:
  bool awaitsReading() const { return awaitsReading_; }
  virtual bool hasNumber() const = 0;
  void valueChanged();
  int frameFor(double value, int frames) const;  // from 1 for the minimum to `frames` for the maximum

 private:
  bool awaitsReading_ = false;
};

// One that shows one value.
class ValueIndicator : public FrameIndicator {
  KV_OBJECT(ValueIndicator)
  KV_MEMBER_THEN(double, value, setValue, valueChanged, 0)

 public:
  using LevelArt = std::function<void(QPainter& painter, double level)>;  // 0: empty, 1: full

  using FrameIndicator::FrameIndicator;
  ValueIndicator(QSizeF size, const LevelArt& art) : FrameIndicator(size, 100, byLevel(art, 1, 100)) {}
  void showValue() override { gotoAndStop(frameFor(value_, totalFrames())); }

  static Art byLevel(const LevelArt& art, int firstFrame, int frames);

 protected:
  bool hasNumber() const override { return !std::isnan(value_); }
  QString valueText() const { return awaitsReading() ? QStringLiteral("–") : Value(value_).toText(); }
};

// The declarations of those that have nothing but value and range.
inline const char* const plainRange = R"(
  <property displayName="Value" variable="value" type="number"/>
  <property displayName="Maximum" variable="maximum" type="number"/>
  <property displayName="Minimum" variable="minimum" type="number"/>)";
inline const char* const gaugeRange = R"(
  <property displayName="Value" variable="value" type="number" category="Gauge" default="true"/>
  <property displayName="Maximum" variable="maximum" type="number"/>
  <property displayName="Minimum" variable="minimum" type="number"/>)";

}  // namespace sarvik
