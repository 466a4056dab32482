#pragma once

#include "toolkit/controls/progress/base_loading_animation.h"
#include "toolkit/effects/steps.h"

namespace sarvik {

// A turning ring of markers that fade along it. It is drawn once and then only turned.
class MarkerAnimation : public BaseLoadingAnimation {
  KV_OBJECT(MarkerAnimation)

 public:
  // Without a colour it is the theme's "markerColor", else that style of the whole application.
  explicit MarkerAnimation(int markers = 24, double radius = 35, double markerSize = 9,
                           std::optional<uint32_t> color = {}, bool active = true);

  void start() override { steps_.start(); }
  void stop() override { steps_.stop(); }
  bool active() const override { return steps_.isRunning(); }

 private:
  void draw(double radius, double markerSize, uint32_t color);

  double angle_;  // between neighbours, and of one step
  Steps steps_;
};

// For a component's own area. It turns when it is told to.
class SmallMarkerAnimation : public MarkerAnimation {
  KV_OBJECT(SmallMarkerAnimation)

 public:
  SmallMarkerAnimation() : MarkerAnimation(15, 15, 7, {}, false) {}
};

}  // namespace sarvik
