#pragma once

#include "toolkit/effects/effect.h"

namespace sarvik {

// Moves to a place or by a way, from the present place unless told otherwise.
class Move : public Effect {
  KV_OBJECT(Move)
  KV_MEMBER(double, xFrom, setXFrom, unset)
  KV_MEMBER(double, xTo, setXTo, unset)
  KV_MEMBER(double, xBy, setXBy, unset)
  KV_MEMBER(double, yFrom, setYFrom, unset)
  KV_MEMBER(double, yTo, setYTo, unset)
  KV_MEMBER(double, yBy, setYBy, unset)

 protected:
  std::vector<Change> changesOf(const Node& target, Trigger trigger) const override;
};

}  // namespace sarvik
