#pragma once

#include "gauges/dials/skinned_gauge.h"

namespace sarvik {

// Rings of metal around a dark face, by the styles "outerColor", "innerColor" and "lightAngle".
class CircularBackground1 : public PictureElement {
  KV_OBJECT(CircularBackground1)

 protected:
  void drawPicture(QPointF center, double radius) override;
};

// A cap of the same metal.
class NeedleCap1 : public PictureElement {
  KV_OBJECT(NeedleCap1)

 public:
  NeedleCap1() : PictureElement(nullptr, 3.4) {}

 protected:
  void drawPicture(QPointF center, double radius) override;
};

// The grey dial, whose scale spans 280 degrees.
class ConnectionGauge : public SkinnedGauge {
  KV_OBJECT(ConnectionGauge)
  KV_MEMBER_THEN(uint32_t, outerColor, setOuterColor, applyColors, 0x888888)
  KV_MEMBER_THEN(uint32_t, innerColor, setInnerColor, applyColors, 0x252222)
  KV_MEMBER_THEN(uint32_t, tickColor, setTickColor, applyColors, 0xCECECE)
  KV_MEMBER_THEN(uint32_t, tickColor2, setTickColor2, applyColors, 0xFFFFFF)

 public:
  ConnectionGauge();

 private:
  void applyColors();

  Ref<CircularBackground1> background_ = make<CircularBackground1>();
  Ref<ScaleRenderer> ticks_;
};

}  // namespace sarvik
