#pragma once

#include "toolkit/effects/effect.h"

// Effects that change members of their target.
namespace sarvik {

// To a size or by an amount, from the present size unless told otherwise.
class Resize : public Effect {
  KV_OBJECT(Resize)
  KV_MEMBER(double, widthFrom, setWidthFrom, unset)
  KV_MEMBER(double, widthTo, setWidthTo, unset)
  KV_MEMBER(double, widthBy, setWidthBy, unset)
  KV_MEMBER(double, heightFrom, setHeightFrom, unset)
  KV_MEMBER(double, heightTo, setHeightTo, unset)
  KV_MEMBER(double, heightBy, setHeightBy, unset)

 protected:
  std::vector<Change> changesOf(const Node& target, Trigger trigger) const override;
};

// One point of the target stays where it is: the middle, unless another is given in the target's coordinates.
class PivotedEffect : public Effect {
  KV_OBJECT(PivotedEffect)
  KV_MEMBER(double, originX, setOriginX, unset)
  KV_MEMBER(double, originY, setOriginY, unset)

 protected:
  PivotedEffect() = default;
  std::vector<Change> changesOf(const Node& target, Trigger trigger) const override;
  std::unique_ptr<Look> lookOf(Node& target, Trigger trigger) const override;
};

// Once round from the present angle, unless told otherwise.
class Rotate : public PivotedEffect {
  KV_OBJECT(Rotate)
  KV_MEMBER(double, angleFrom, setAngleFrom, unset)
  KV_MEMBER(double, angleTo, setAngleTo, unset)

 protected:
  std::vector<Change> changesOf(const Node& target, Trigger trigger) const override;
};

// Scales from the present scale to the natural one, unless told otherwise.
class Zoom : public PivotedEffect {
  KV_OBJECT(Zoom)
  KV_MEMBER(double, scaleFrom, setScaleFrom, unset)
  KV_MEMBER(double, scaleTo, setScaleTo, 1)

 protected:
  std::vector<Change> changesOf(const Node& target, Trigger trigger) const override;
};

// Moves one style that is a number, from its present value unless told otherwise.
class AnimateStyle : public Effect {
  KV_OBJECT(AnimateStyle)
  KV_MEMBER(Name, style, setStyle)
  KV_MEMBER(double, fromValue, setFromValue, unset)
  KV_MEMBER(double, toValue, setToValue, 0)

 protected:
  std::vector<Change> changesOf(const Node& target, Trigger trigger) const override;
};

}  // namespace sarvik
