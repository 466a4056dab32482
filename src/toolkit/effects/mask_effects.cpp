/*
 * Shows or hides a target through a rectangle measured in fractions of its size. lookOf picks the
 * first and last rectangle; MaskLook adds a shape to the target's parent, makes it the target's
 * mask and redraws it at each step. Its destructor gives the earlier mask back.
 */
#include "toolkit/effects/mask_effects.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(MaskEffect, Effect, "");
KV_REGISTER(Iris, MaskEffect, "");
KV_REGISTER(WipeDown, MaskEffect, "");
KV_REGISTER(WipeUp, MaskEffect, "");
KV_REGISTER(WipeRight, MaskEffect, "");
KV_REGISTER(WipeLeft, MaskEffect, "");

namespace {

// The mask stands beside the target, in the place of the target's own.
class MaskLook : public Effect::Look {
 public:
  MaskLook(Node& target, const QRectF& from, const QRectF& to)
      : target_(&target), ownMask_(target.mask()), from_(from), to_(to) {
    mask_->setMouseEnabled(false);
    target.parent()->addChrome(mask_, Component::Layer::Behind);
    target.setMask(mask_);
  }

  ~MaskLook() override {
    // A mask that was set meanwhile is left in place.
    if (target_ && target_->mask() == mask_) target_->setMask(ownMask_);
    if (mask_->parent()) mask_->parent()->removeChrome(mask_);
  }

  void show(double way) override {
    if (!target_ || !mask_->parent()) return;
    way = std::clamp(way, 0.0, 1.0);
    const QRectF open(from_.topLeft() * (1 - way) + to_.topLeft() * way,
                      from_.size() * (1 - way) + to_.size() * way);
    const QSizeF size = target_->ownSize();
    // Worked out anew at each step, so the mask follows a target that moves, turns or scales
    // within its parent.
    mask_->setProjection(target_->toStage() * mask_->parent()->toStage().inverted());
    mask_->drawing().clear();
    mask_->drawing().fillRect(QTransform::fromScale(size.width(), size.height()).mapRect(open), 0);
  }

 private:
  WeakRef<Node> target_;
  WeakRef<Node> ownMask_;
  Ref<Shape> mask_ = make<Shape>();
  QRectF from_, to_;
};

}  // namespace

std::unique_ptr<Effect::Look> MaskEffect::lookOf(Node& target, Trigger trigger) const {
  if (!target.parent()) return nullptr;
  const QRectF whole(0, 0, 1, 1);
  if (trigger != Trigger::Hide) return std::make_unique<MaskLook>(target, seed_, whole);
  // The seed is mirrored through the middle: WipeRight's (0, 0, 0, 1) has its bottom right at (0,
  // 1), so hiding ends at (1, 0), a line along the right edge.
  return std::make_unique<MaskLook>(target, whole, QRectF(QPointF(1, 1) - seed_.bottomRight(), seed_.size()));
}

}  // namespace sarvik
