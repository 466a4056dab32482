#pragma once

#include "toolkit/effects/effect.h"

// Effects that put a filter on their target while they play.
namespace sarvik {

// Unless told otherwise it brings the target into focus, and out of it when the target is hidden.
class Blur : public Effect {
  KV_OBJECT(Blur)
  KV_MEMBER(double, blurXFrom, setBlurXFrom, unset)
  KV_MEMBER(double, blurXTo, setBlurXTo, unset)
  KV_MEMBER(double, blurYFrom, setBlurYFrom, unset)
  KV_MEMBER(double, blurYTo, setBlurYTo, unset)

 protected:
  std::unique_ptr<Look> lookOf(Node& target, Trigger trigger) const override;
};

// A glow around the target, which fades unless told otherwise.
class Glow : public Effect {
  KV_OBJECT(Glow)
  KV_MEMBER(uint32_t, color, setColor, 0x009DFF)
  KV_MEMBER(double, alphaFrom, setAlphaFrom, 1)
  KV_MEMBER(double, alphaTo, setAlphaTo, 0)
  KV_MEMBER(double, blurXFrom, setBlurXFrom, 12)
  KV_MEMBER(double, blurXTo, setBlurXTo, 0)
  KV_MEMBER(double, blurYFrom, setBlurYFrom, 12)
  KV_MEMBER(double, blurYTo, setBlurYTo, 0)
  KV_MEMBER(double, strength, setStrength, 2)
  KV_MEMBER(bool, inner, setInner, false)
  KV_MEMBER(bool, knockout, setKnockout, false)

 protected:
  std::unique_ptr<Look> lookOf(Node& target, Trigger trigger) const override;
};

// The target comes out of a plain colour, or goes into it. The alphas say how much of the target is seen.
class Dissolve : public Effect {
  KV_OBJECT(Dissolve)
  KV_MEMBER(uint32_t, color, setColor, 0xFFFFFF)
  KV_MEMBER(double, alphaFrom, setAlphaFrom, unset)
  KV_MEMBER(double, alphaTo, setAlphaTo, unset)

 protected:
  std::unique_ptr<Look> lookOf(Node& target, Trigger trigger) const override;
};

}  // namespace sarvik
