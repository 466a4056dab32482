#pragma once

#include "toolkit/effects/effect.h"
#include "toolkit/images/bitmap.h"

namespace sarvik {

// A picture of a part of the stage, on an opaque ground.
class AnimationAssert : public Component {
  KV_OBJECT(AnimationAssert)

 public:
  void draw(const QRectF& stageArea);  // and takes that place

 private:
  Bitmap* picture_ = nullptr;
};

// As both "hideEffect" and "showEffect" of the pages of a navigator: a picture of the page that leaves fades
// out over the one that comes. It does nothing until it is enabled.
class TabNavCrossFade : public Effect {
  KV_OBJECT(TabNavCrossFade)

 public:
  static inline bool enabled = false;

  TabNavCrossFade() { setDuration(600); }

 protected:
  void playFor(Component& page, Trigger trigger) override;
  std::vector<Change> changesOf(const Node&, Trigger) const override { return {}; }

 private:
  void takeSnapshot(Component& page);
  void fadeSnapshot(Component& page);

  Ref<AnimationAssert> snapshot_;
  double snapshotTime_ = 0;
};

}  // namespace sarvik
