#pragma once

#include "toolkit/effects/effect.h"

namespace sarvik {

// Reveals its target through a rectangle that grows, or hides it behind one that shrinks.
class MaskEffect : public Effect {
  KV_OBJECT(MaskEffect)

 protected:
  // Where the rectangle grows from, in a target of 1 by 1. A hidden target ends at the opposite side.
  explicit MaskEffect(const QRectF& seed) : seed_(seed) {}
  std::unique_ptr<Look> lookOf(Node& target, Trigger trigger) const override;

 private:
  QRectF seed_;
};

class Iris : public MaskEffect {
  KV_OBJECT(Iris)

 public:
  Iris() : MaskEffect({0.5, 0.5, 0, 0}) {}
};

class WipeDown : public MaskEffect {
  KV_OBJECT(WipeDown)

 public:
  WipeDown() : MaskEffect({0, 0, 1, 0}) {}
};

class WipeUp : public MaskEffect {
  KV_OBJECT(WipeUp)

 public:
  WipeUp() : MaskEffect({0, 1, 1, 0}) {}
};

class WipeRight : public MaskEffect {
  KV_OBJECT(WipeRight)

 public:
  WipeRight() : MaskEffect({0, 0, 0, 1}) {}
};

class WipeLeft : public MaskEffect {
  KV_OBJECT(WipeLeft)

 public:
  WipeLeft() : MaskEffect({1, 0, 0, 1}) {}
};

}  // namespace sarvik
