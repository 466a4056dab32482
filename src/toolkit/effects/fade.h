#pragma once

#include "toolkit/effects/effect.h"

namespace sarvik {

// Changes the opacity, from the present one unless told otherwise.
class Fade : public Effect {
  KV_OBJECT(Fade)
  KV_MEMBER(double, alphaFrom, setAlphaFrom, unset)
  KV_MEMBER(double, alphaTo, setAlphaTo, unset)

 protected:
  std::vector<Change> changesOf(const Node& target, Trigger trigger) const override;
};

}  // namespace sarvik
