#pragma once

#include "toolkit/controls/progress/base_loading_animation.h"
#include "toolkit/effects/steps.h"

namespace sarvik {

// The product's busy indicator: arcs that turn out of step. It shows nothing before the first start().
class OrvaltLoadingAnimation : public BaseLoadingAnimation {
  KV_OBJECT(OrvaltLoadingAnimation)

 public:
  OrvaltLoadingAnimation();

  void start() override;
  void stop() override { steps_.stop(); }
  bool active() const override { return steps_.isRunning(); }

 protected:
  virtual void step();

 private:
  std::array<double, 2> angles_;
  Steps steps_{*this, [this] { step(); }};
};

// A bar with its percentage.
class OrvaltLoadingProgressAnimation : public OrvaltLoadingAnimation {
  KV_OBJECT(OrvaltLoadingProgressAnimation)

 public:
  void updateProgress(double fraction) override;
  QString progressLabel() const;  // "50%"
  void paint(QPainter& painter) const override;

 protected:
  void step() override;

 private:
  double fraction_ = 0;
};

// The same, under the name of the ordinary role.
class OrvaltLoadingProgressAnimationSimple : public OrvaltLoadingProgressAnimation {
  KV_OBJECT(OrvaltLoadingProgressAnimationSimple)
};

}  // namespace sarvik
